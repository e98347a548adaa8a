using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What keeps the rain out. Widths and depths are those of the walls below; the eaves stand over.</summary>
static class Roofs
{
    const float Overhang = .15f, Thickness = .11f;

    /// <summary>Two thick slopes with rows of tiles. The ridge runs along x.</summary>
    public static void Gable(MeshBuilder b, float width, float height, float depth, Rgb color, Rgb gable)
    {
        for (var side = 0; side < 2; side++)
        {
            var half = b.At(0, 0, 0, side * MathF.PI);
            Slope(half, width / 2 + Overhang, height, depth / 2, color);
            half.Tri(new(width / 2, 0, depth / 2), new(width / 2, 0, -depth / 2), new(width / 2, height, 0), gable);
        }
        b.Box(0, height + Thickness * .7f, 0, width + Overhang * 2 + .04f, .08f, .14f, color.Shaded(.9f));
    }

    /// <summary>One slope of a gable roof, falling towards +z.</summary>
    static void Slope(MeshBuilder b, float end, float height, float depth, Rgb color)
    {
        var rise = height / depth;
        Vector3 At(float x, float z, float lift) => new(x, height - z * rise + lift, z);
        var eave = depth + Overhang;
        b.Quad(At(-end, eave, Thickness), At(end, eave, Thickness), At(end, 0, Thickness), At(-end, 0, Thickness), color);
        b.Quad(At(-end, eave, 0), At(end, eave, 0), At(end, eave, Thickness), At(-end, eave, Thickness), color.Shaded(.8f));
        b.Quad(At(-end, 0, 0), At(end, 0, 0), At(end, eave, 0), At(-end, eave, 0), color.Shaded(.7f));
        b.Quad(At(end, eave, 0), At(end, 0, 0), At(end, 0, Thickness), At(end, eave, Thickness), color.Shaded(.86f));
        b.Quad(At(-end, 0, 0), At(-end, eave, 0), At(-end, eave, Thickness), At(-end, 0, Thickness), color.Shaded(.86f));
        for (var row = 1; row < 4; row++)
        {
            var z = eave * row / 4;
            b.Quad(At(-end, z + .045f, Thickness + .012f), At(end, z + .045f, Thickness + .012f),
                   At(end, z, Thickness + .012f), At(-end, z, Thickness + .012f), color.Shaded(.91f));
        }
    }

    /// <summary>Four slopes that meet above the middle, or in a ridge where the house is wider than deep.</summary>
    public static void Hip(MeshBuilder b, float width, float height, float depth, Rgb color)
    {
        float x = width / 2 + Overhang, z = depth / 2 + Overhang, ridge = Math.Max(0, x - z);
        Vector3 left = new(-ridge, height, 0), right = new(ridge, height, 0);
        b.Box(0, -.02f, 0, x * 2, .1f, z * 2, color.Shaded(.84f));
        const float y = .08f;
        b.Quad(new(-x, y, z), new(x, y, z), right, left, color);
        b.Quad(new(x, y, -z), new(-x, y, -z), left, right, color);
        b.Tri(new(x, y, z), new(x, y, -z), right, color);
        b.Tri(new(-x, y, -z), new(-x, y, z), left, color);
    }

    /// <summary>Striped cloth over a stall or a shop window, falling towards +z from where it is fixed.</summary>
    public static void Awning(MeshBuilder b, float width, float reach, Rgb color)
    {
        const int stripes = 5;
        for (var i = 0; i < stripes; i++)
        {
            float left = width * (i / (float)stripes - .5f), right = left + width / stripes;
            var stripe = i % 2 == 0 ? color : Palette.White;
            var low = -reach * .45f;
            b.Quad(new(left, low, reach), new(right, low, reach), new(right, 0, 0), new(left, 0, 0), stripe);
            b.Quad(new(left, low - .1f, reach), new(right, low - .1f, reach), new(right, low, reach), new(left, low, reach),
                   stripe.Shaded(.92f));
        }
    }
}
