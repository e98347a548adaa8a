using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>The head that all characters share, around its own middle, and what lies close to it.</summary>
static class Skull
{
    /// <summary>In a large picture, coarse facets would lie across the face like a pattern.</summary>
    public const int PictureSides = 48, IslandSides = 16;

    static readonly Vector3 Radii = new(.47f, .42f, .41f);

    public static void Draw(MeshBuilder b, Rgb skin, int sides)
    {
        b.At(Matrix4x4.CreateScale(Radii)).At(0, 0, 0, MathF.PI / sides)
            .Ball(0, 0, 0, 1, skin, 1, sides, sides * 2 / 3);
        b.Ball(0, -.105f, .4f, .05f, skin.Mixed(0xF0806A, .3f), .85f, sides / 2, sides / 3);
        foreach (var side in Parts.Sides) b.Ball(side * .465f, -.07f, 0, .08f, skin.Mixed(0xF0806A, .12f), 1.2f, 8, 5);
    }

    /// <summary>The point of the face that is seen at a place from the front.</summary>
    public static Vector3 Surface(Vector2 place, float lift)
    {
        var share = place / new Vector2(Radii.X, Radii.Y);
        return new(place, Radii.Z * MathF.Sqrt(MathF.Max(0, 1 - share.LengthSquared())) + lift);
    }

    /// <summary>Curls along the jaw, from ear to ear, which leave the mouth free.</summary>
    /// <param name="fullness">The radius of the curl on the chin.</param>
    public static void Beard(MeshBuilder b, Rgb color, float fullness)
    {
        Cover(b.Rolled(MathF.PI), color, .6f, 1.45f, 1.2f, 1.04f, angle => .45f * MathF.Abs(angle));
        for (var i = -4; i <= 4; i++)
        {
            var (x, y) = MathF.SinCos(i * .32f);
            var radius = float.Lerp(fullness, .085f, Math.Abs(i) / 4f);
            b.Ball(x * (.3f + radius * 1.3f), -.03f - y * (.3f + radius), .1f + y * .13f, radius, color, 1, 10, 7);
        }
    }

    /// <summary>Hair or a tight cap. The numbers say how far it comes down from the crown, in radians.</summary>
    /// <param name="fringe">Added at the front, by the angle from the nose.</param>
    public static void Cover(
        MeshBuilder b, Rgb color, float front, float sides, float back, float size = 1.08f,
        Func<float, float>? fringe = null)
    {
        const int Around = 24, Rings = 6;
        for (var i = 0; i < Around; i++)
        {
            for (var ring = 0; ring < Rings; ring++)
                b.Quad(At(i, ring + 1), At(i + 1, ring + 1), At(i + 1, ring), At(i, ring), color);
            b.Quad(At(i, Rings) * .88f, At(i + 1, Rings) * .88f, At(i + 1, Rings), At(i, Rings), color.Shaded(.85f));
        }

        Vector3 At(int around, int ring)
        {
            var angle = MathF.IEEERemainder(around * MathF.Tau / Around, MathF.Tau);
            var (sin, cos) = MathF.SinCos(Reach(angle) * ring / Rings);
            return new Vector3(sin * MathF.Sin(angle), cos, sin * MathF.Cos(angle)) * Radii * size;
        }

        float Reach(float angle) => MathF.Abs(angle) switch
        {
            < .8f => front + (fringe?.Invoke(angle) ?? 0),
            < 1.3f and var far => float.Lerp(front, sides, (far - .7f) / .6f),
            var far => float.Lerp(sides, back, MathF.Min(1, far - 1.3f)),
        };
    }
}
