using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What keeps the rain out. Widths and depths are those of the walls below; the eaves stand over.</summary>
public static class Roofs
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
        Vector3 Low(float x, float z) => new(x, height - z * rise, z);
        Vector3 High(float x, float z) => Low(x, z) with { Y = height - z * rise + Thickness };
        var eave = depth + Overhang;
        b.Quad(High(-end, eave), High(end, eave), High(end, 0), High(-end, 0), color);
        b.Quad(Low(-end, eave), Low(end, eave), High(end, eave), High(-end, eave), color.Shaded(.8f));
        b.Quad(Low(-end, 0), Low(end, 0), Low(end, eave), Low(-end, eave), color.Shaded(.7f));
        b.Quad(Low(end, eave), Low(end, 0), High(end, 0), High(end, eave), color.Shaded(.86f));
        b.Quad(Low(-end, 0), Low(-end, eave), High(-end, eave), High(-end, 0), color.Shaded(.86f));
        for (var row = 1; row < 4; row++)
        {
            var z = eave * row / 4;
            var tiles = b.At(0, .012f, 0);
            tiles.Quad(High(-end, z + .045f), High(end, z + .045f), High(end, z), High(-end, z), color.Shaded(.91f));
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
            Parts.Panel(b, (left + right) / 2, low - .1f, reach, right - left, .1f, stripe.Shaded(.92f));
        }
    }
}
