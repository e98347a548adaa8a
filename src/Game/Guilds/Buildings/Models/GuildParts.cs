using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Guilds.Buildings.Models;

/// <summary>What the buildings of Beacon Rock share: grey stone, plum roofs, golden trim.</summary>
static class GuildParts
{
    public const float QuarterTurn = MathF.PI / 2;

    public static readonly Rgb Roof = Palette.Plum;

    static readonly Rgb[] Pennants = [Palette.Plum, Palette.Gold, Palette.White, Palette.Coral, Palette.Teal];

    /// <summary>Whitewashed walls on a stone footing, with stone corners.</summary>
    public static void Walls(MeshBuilder b, float width, float height, float depth)
    {
        b.Box(0, 0, 0, width + .14f, .4f, depth + .14f, Palette.StoneDark);
        b.Box(0, .4f, 0, width, height - .4f, depth, Palette.Wall);
        foreach (var (x, z) in Shapes.Corners)
            b.Box(x * (width / 2 - .07f), .4f, z * (depth / 2 - .07f), .2f, height - .4f, .2f, Palette.Stone);
    }

    /// <summary>A cloth with the guild's star, hanging down from here on a wall.</summary>
    public static void Banner(MeshBuilder b, float length = .8f)
    {
        b.Box(0, 0, .05f, .5f, .05f, .06f, Palette.Gold);
        Parts.Panel(b, 0, -length, .06f, .38f, length, Roof);
        b.Tri(new(-.19f, -length, .06f), new(0, -length - .18f, .06f), new(.19f, -length, .06f), Roof);
        Star(b.At(0, -length * .55f, .07f), .15f, Palette.Gold);
    }

    /// <summary>A flat star that faces +z.</summary>
    public static void Star(MeshBuilder b, float radius, Rgb color)
    {
        for (var i = 0; i < 10; i++) b.Tri(new(0, 0, radius * .2f), Point(i + 1), Point(i), color);

        Vector3 Point(int i) => new Vector3(MathF.Sin(i * MathF.Tau / 10), MathF.Cos(i * MathF.Tau / 10), 0)
            * (i % 2 == 0 ? radius : radius * .45f);
    }

    /// <summary>A sagging line of pennants.</summary>
    public static void Bunting(MeshBuilder b, Vector3 from, Vector3 to)
    {
        var count = Math.Max(2, (int)(Vector3.Distance(from, to) / .32f));
        for (var i = 0; i < count; i++)
        {
            Vector3 left = Along(i), right = Along(i + 1), tip = (left + right) / 2 - new Vector3(0, .28f, 0);
            b.Rod(left, right, .015f, Palette.WoodDark, 3);
            b.Tri(left, tip, right, Pennants[i % Pennants.Length]);
            b.Tri(right, tip, left, Pennants[i % Pennants.Length]);
        }

        Vector3 Along(float i) =>
            Vector3.Lerp(from, to, i / count) - new Vector3(0, .25f * MathF.Sin(i / count * MathF.PI), 0);
    }

    public static void Lamp(MeshBuilder b, float height = 1.3f)
    {
        b.Cone(0, 0, 0, .11f, .05f, .2f, 6, Palette.Slate);
        b.Cone(0, 0, 0, .04f, .04f, height, 5, Palette.Slate);
        b.Cone(0, height, 0, .08f, .13f, .24f, 4, Palette.Lemon);
        b.Cone(0, height + .24f, 0, .19f, 0, .16f, 4, Roof);
    }

    public static void Bench(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * .38f, 0, 0, .08f, .24f, .3f, Palette.Slate);
        b.Box(0, .24f, 0, 1, .06f, .34f, Palette.WoodLight);
        b.Box(0, .38f, -.17f, 1, .18f, .05f, Palette.WoodLight);
    }

    public static void FlowerBowl(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .12f, .26f, .2f, 7, Palette.Slate);
        for (var i = 0; i < 5; i++) b.Around(i, 5).Ball(.13f, .24f, 0, .1f, i % 2 == 0 ? Roof : Palette.Lemon);
    }

    /// <summary>A coin that stands on its edge and faces +z.</summary>
    public static void Coin(MeshBuilder b, float radius)
    {
        b.Pitched().Cone(0, -.04f, 0, radius, radius, .08f, 12, Palette.Gold);
        b.Pitched(-QuarterTurn).Cone(0, 0, 0, radius, radius, .04f, 12, Palette.Gold);
        for (var side = 0; side < 2; side++)
            Star(b.At(0, 0, 0, side * MathF.PI).At(0, 0, .045f), radius * .65f, Palette.Carrot);
    }
}
