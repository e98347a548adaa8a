using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>What several characters wear.</summary>
static class Garments
{
    /// <summary>The torso's depth as a share of its width.</summary>
    public const float Depth = .85f;

    public static readonly Rgb Gold = 0xFFCB45, Linen = 0xFFFBF0, Leather = 0x8A5632;

    /// <summary>The torso's radius at a height.</summary>
    public static float Girth(float y) => float.Lerp(.3f, .225f, (y - .3f) / .42f);

    /// <summary>A point on the front of the torso.</summary>
    public static Vector3 Chest(float x, float y, float lift = .006f) =>
        new(x, y, Depth * MathF.Sqrt(MathF.Max(0, Girth(y) * Girth(y) - x * x)) + lift);

    public static void Button(this MeshBuilder b, float x, float y, Rgb color) =>
        b.Ball(x, y, Chest(x, y).Z, .027f, color, 1, 7, 4);

    /// <summary>Cloth on the front of the torso.</summary>
    public static void Bib(this MeshBuilder b, float left, float right, float low, float high, Rgb color)
    {
        const int Strips = 4;
        for (var i = 0; i < Strips; i++)
        {
            var (from, to) = (float.Lerp(left, right, (float)i / Strips), float.Lerp(left, right, (i + 1f) / Strips));
            b.Quad(Chest(from, low), Chest(to, low), Chest(to, high), Chest(from, high), color);
        }
    }

    public static void Belt(this MeshBuilder b, float y, float height, Rgb color) =>
        b.Stretched(1, 1, Depth).Cone(0, y, 0, Girth(y) + .022f, Girth(y + height) + .022f, height, 12, color);

    public static void Scarf(this MeshBuilder b, Rgb color) => b.Ball(0, .775f, .01f, .225f, color, .36f, 10, 4);

    /// <summary>A ring that faces the front.</summary>
    public static void Hoop(this MeshBuilder b, float radius, float thickness, Rgb color)
    {
        const int Pieces = 16;
        for (var i = 0; i < Pieces; i++) b.Rod(Rim(i - .08f), Rim(i + 1.08f), thickness, color, 4);

        Vector3 Rim(float piece) =>
            new(radius * MathF.Cos(piece * MathF.Tau / Pieces), radius * MathF.Sin(piece * MathF.Tau / Pieces), 0);
    }

    /// <summary>A tuft, a bow or a leaf: an oval that leans towards -x by an angle.</summary>
    public static void Tuft(
        this MeshBuilder b, float x, float y, float z, float width, float length, float angle, Rgb color) =>
        b.At(x, y, z).Rolled(angle).Ball(0, 0, 0, width, color, length / width, 8, 5);

    /// <summary>A cap with a peak, from its lower edge up.</summary>
    public static void PeakedCap(this MeshBuilder b, Rgb crown, Rgb band, Rgb peak)
    {
        var cap = b.Stretched(1, 1, .92f);
        cap.Cone(0, 0, 0, .42f, .41f, .1f, 14, band);
        cap.Cone(0, .1f, 0, .41f, .5f, .12f, 14, crown);
        cap.Ball(0, .22f, 0, .5f, crown, .24f, 14, 6);
        b.At(0, .005f, .33f).Pitched(.42f).Stretched(1, .13f, .62f).Ball(0, 0, 0, .33f, peak, 1, 12, 4);
        b.At(0, .17f, .43f).Pitched().Cone(0, 0, 0, .062f, .05f, .03f, 8, Gold);
    }
}
