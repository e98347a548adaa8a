using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What most buildings have. Everything on a wall faces +z, its back at z = 0.</summary>
public static class Parts
{
    /// <summary>For what stands left and right of the middle.</summary>
    public static readonly float[] Sides = [-1, 1];

    /// <summary>A flat piece on a wall, of which only the front can be seen.</summary>
    public static void Panel(MeshBuilder b, float x, float y, float z, float width, float height, Rgb color) =>
        b.Quad(new(x - width / 2, y, z), new(x + width / 2, y, z),
               new(x + width / 2, y + height, z), new(x - width / 2, y + height, z), color);

    public static void Door(MeshBuilder b, Rgb color)
    {
        b.Box(0, 0, .02f, .52f, .88f, .08f, Palette.White);
        Panel(b, 0, 0, .07f, .38f, .78f, color.Shaded(.8f));
        Panel(b, .11f, .34f, .08f, .06f, .06f, Palette.Wheat);
        b.Box(0, -.2f, .2f, .62f, .12f, .34f, Palette.StoneDark);
    }

    public static void Window(MeshBuilder b, Rgb shutters, bool flowers = true)
    {
        b.Box(0, 0, .01f, .38f, .44f, .06f, Palette.White);
        Panel(b, 0, .06f, .05f, .28f, .32f, Palette.Glass);
        Panel(b, 0, .06f, .055f, .03f, .32f, Palette.White);
        foreach (var side in Sides) Panel(b, side * .255f, -.01f, .03f, .13f, .46f, shutters);
        if (flowers) b.Box(0, -.09f, .07f, .44f, .1f, .12f, Palette.Flower);
    }

    /// <summary>Several windows next to each other, around x = 0.</summary>
    public static void Windows(MeshBuilder b, int count, float spacing, Rgb shutters, bool flowers = true)
    {
        for (var i = 0; i < count; i++) Window(b.At((i - (count - 1) / 2f) * spacing, 0, 0), shutters, flowers);
    }

    public static void Chimney(MeshBuilder b, float height = .7f, bool smoke = true)
    {
        b.Box(0, 0, 0, .28f, height, .28f, Palette.Stone);
        b.Box(0, height, 0, .36f, .09f, .36f, Palette.StoneDark);
        if (smoke) Smoke(b.At(0, height + .1f, 0));
    }

    /// <summary>A thin thread of small puffs: it shall draw no more eyes than the animals below.</summary>
    public static void Smoke(MeshBuilder b, float size = 1)
    {
        const int puffs = 7;
        for (var i = 0; i < puffs; i++)
        {
            var start = i / (float)puffs;
            b.Moving(seconds => Puff((seconds * .22f + start) % 1, size),
                     puff => puff.Ball(0, 0, 0, .24f, Palette.Fog.Mixed(Palette.Stone, .15f)),
                     PartKind.Smoke);
        }
    }

    /// <summary>Rises, drifts, swells and thins out.</summary>
    static Matrix4x4 Puff(float age, float size) =>
        Matrix4x4.CreateScale(size * (.3f + .7f * age) * (1 - age * age * age))
        * Matrix4x4.CreateTranslation(age * age * .5f, age * 1.5f * size, 0);

    public static void Fence(MeshBuilder b, float length, Rgb color)
    {
        var posts = (int)MathF.Round(length / .5f) + 1;
        for (var i = 0; i < posts; i++)
            b.Box(length * (i / (posts - 1f) - .5f), 0, 0, .08f, .36f, .08f, color);
        foreach (var y in (ReadOnlySpan<float>)[.12f, .25f]) b.Box(0, y, 0, length, .05f, .04f, color);
    }

    /// <summary>Fences around a square plot; the front has a gate.</summary>
    public static void Enclosure(MeshBuilder b, float size, Rgb color)
    {
        var half = size / 2;
        Fence(b.At(0, 0, -half), size, color);
        Fence(b.At(-half, 0, 0, MathF.PI / 2), size, color);
        Fence(b.At(half, 0, 0, MathF.PI / 2), size, color);
        Fence(b.At(-half * .65f, 0, half), half * .7f, color);
        Fence(b.At(half * .65f, 0, half), half * .7f, color);
    }

    public static void Crate(MeshBuilder b, Rgb goods)
    {
        b.Box(0, 0, 0, .46f, .28f, .36f, Palette.WoodLight);
        Panel(b, 0, .1f, .185f, .46f, .05f, Palette.Wood);
        for (var i = 0; i < 4; i++)
            b.Ball(-.11f + i % 2 * .22f, .3f, -.08f + i / 2 * .16f, .11f, goods, sides: 5, rings: 3);
    }

    public static void Barrel(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .15f, .19f, .2f, 7, Palette.Wood);
        b.Cone(0, .2f, 0, .19f, .15f, .2f, 7, Palette.WoodLight);
    }

    public static void Sack(MeshBuilder b, Rgb color)
    {
        b.Cone(0, 0, 0, .17f, .14f, .24f, 6, color);
        b.Cone(0, .24f, 0, .05f, .09f, .08f, 6, color.Shaded(.85f));
    }

    public static void Bush(MeshBuilder b, Rgb leaf, float size = 1)
    {
        var bush = b.At(0, 0, 0, 0, size).Swaying();
        bush.Ball(0, .18f, 0, .3f, leaf, .85f, 6, 4);
        bush.Ball(.24f, .12f, .08f, .2f, leaf.Shaded(1.08f), .85f, 5, 3);
    }

    public static void Flowers(MeshBuilder b, float width, float depth, ReadOnlySpan<Rgb> colors)
    {
        b.Box(0, 0, 0, width, .07f, depth, Palette.SoilDark, .02f);
        var columns = (int)(width / .2f);
        var rows = Math.Max(1, (int)(depth / .2f));
        var swaying = b.Swaying(.1f);
        for (var i = 0; i < columns * rows; i++)
        {
            float x = ((i % columns + .5f) / columns - .5f) * width, z = ((i / columns + .5f) / rows - .5f) * depth;
            swaying.Cone(x, .06f, z, .07f, .03f, .09f, 4, Palette.Leaf);
            swaying.Ball(x, .2f, z, .075f, colors[i % colors.Length], 1, 5, 2);
        }
    }

    /// <summary>A pole with a pennant that flutters.</summary>
    public static void Flag(MeshBuilder b, float height, Rgb color)
    {
        b.Box(0, 0, 0, .05f, height, .05f, Palette.WoodDark);
        b.At(0, height - .02f, 0).Moving(
            seconds => Matrix4x4.CreateRotationY(.5f * MathF.Sin(seconds * 2.6f) - .4f),
            cloth =>
            {
                Vector3 top = new(0, 0, 0), bottom = new(0, -.3f, 0), tip = new(.55f, -.17f, 0);
                cloth.Tri(top, bottom, tip, color);
                cloth.Tri(bottom, top, tip, color);
            });
    }

    /// <summary>A wooden board on two posts; the caller paints it.</summary>
    public static void Board(MeshBuilder b, float width, float height)
    {
        foreach (var side in Sides)
            b.Box(side * width * .4f, 0, 0, .07f, height + .3f, .07f, Palette.WoodDark);
        b.Box(0, .3f, .03f, width, height, .07f, Palette.WoodLight);
    }
}
