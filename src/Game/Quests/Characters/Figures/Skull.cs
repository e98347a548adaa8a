using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>The head that all characters share, around its own middle, and what lies close to it.</summary>
static class Skull
{
    static readonly Vector3 Radii = new(.47f, .42f, .41f);

    public static void Draw(MeshBuilder b, Rgb skin)
    {
        b.At(Matrix4x4.CreateScale(Radii)).At(0, 0, 0, MathF.PI / 16).Ball(0, 0, 0, 1, skin, 1, 16, 11);
        b.Ball(0, -.105f, .4f, .05f, skin.Mixed(0xF0806A, .3f), .85f, 8, 6);
        foreach (var side in Parts.Sides) b.Ball(side * .465f, -.07f, 0, .08f, skin.Mixed(0xF0806A, .12f), 1.2f, 8, 5);
    }

    /// <summary>The point of the face that is seen at a place from the front.</summary>
    public static Vector3 Surface(Vector2 place, float lift)
    {
        var share = place / new Vector2(Radii.X, Radii.Y);
        return new(place, Radii.Z * MathF.Sqrt(MathF.Max(0, 1 - share.LengthSquared())) + lift);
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
