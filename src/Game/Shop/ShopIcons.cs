/*
 * Builds five small models from boxes, balls and cones and registers each under a name as a
 * portrait icon. AddTo passes one callback per model, and each callback gets a builder that is
 * already turned and tilted by the same angles, so the icons share one view. The coin models are
 * put together from the same helpers: Pile, Leaning and Mound place coins, and Coin draws a single
 * one.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Pim's stall, and the packs of coins.</summary>
static class ShopIcons
{
    const int Sides = 24;
    const float Radius = .3f, Thickness = .1f, ToCamera = .6f;

    public static void AddTo(Portraits portraits)
    {
        Add("stall", Stall);
        Add("coin-stack", Stack);
        Add("coin-heap", Heap);
        Add("coin-sack", Sack);
        Add("coin-barrel", Barrel);

        void Add(string name, Action<MeshBuilder> shape) =>
            portraits.AddIcon(name, b => shape(b.At(0, 0, 0, ToCamera).Pitched(-.2f)));
    }

    static void Stall(MeshBuilder b)
    {
        var stall = b.Pitched(-.3f);
        stall.Box(0, 0, 0, 1.3f, .45f, .6f, Palette.Wood);
        stall.Box(0, .45f, 0, 1.44f, .09f, .72f, Palette.WoodLight);
        foreach (var x in (ReadOnlySpan<float>)[-.6f, .6f]) stall.Box(x, .5f, -.1f, .09f, .75f, .09f, Palette.WoodDark);
        ReadOnlySpan<Rgb> fruit = [Palette.Tile, Palette.Gold, Palette.Bamboo];
        for (var i = 0; i < fruit.Length; i++) stall.Ball((i - 1) * .33f, .68f, .15f, .15f, fruit[i], 1, Sides, 12);
        // The centres run from -.64 to .64 in steps of .32, the width of a stripe, so the stripes
        // touch without a gap. In C# -1 % 2 is -1, so -2, 0 and 2 get the tile colour and -1 and 1
        // get white.
        for (var i = -2; i <= 2; i++)
        {
            var stripe = stall.At(i * .32f, 1.36f, 0).Pitched(.6f);
            var color = i % 2 == 0 ? Palette.Tile : Palette.White;
            stripe.Box(0, 0, 0, .32f, .06f, .7f, color);
            stripe.Cone(0, 0, .35f, .16f, .16f, .06f, Sides, color);
        }
    }

    static void Stack(MeshBuilder b)
    {
        Pile(b, -.15f, -.1f, 6);
        Leaning(b, .3f, .35f);
    }

    static void Heap(MeshBuilder b)
    {
        Pile(b, 0, -.4f, 10);
        Pile(b, -.55f, -.05f, 6);
        Pile(b, .55f, -.1f, 7);
        Pile(b, -.15f, .4f, 3);
        Leaning(b, .45f, .55f);
    }

    static void Sack(MeshBuilder b)
    {
        b.Ball(0, .62f, 0, .75f, Palette.WoodLight, .88f, Sides, 14);
        b.Cone(0, 1.08f, 0, .5f, .46f, .12f, Sides, Palette.Wine);
        b.Cone(0, 1.2f, 0, .44f, .62f, .18f, Sides, Palette.WoodLight);
        Mound(b.At(0, 1.36f, 0, 0, .75f));
        Pile(b, -.65f, .6f, 3);
        Leaning(b, .55f, .75f);
    }

    static void Barrel(MeshBuilder b)
    {
        // The three parts stand on each other: heights .5, .35 and .45 add up to 1.3, where the
        // mound begins, and the radii agree at both joints. Changing one height means moving
        // everything above it.
        b.Cone(0, 0, 0, .68f, .82f, .5f, Sides, Palette.Wood);
        b.Cone(0, .5f, 0, .82f, .82f, .35f, Sides, Palette.Wood);
        b.Cone(0, .85f, 0, .82f, .72f, .45f, Sides, Palette.Wood);
        foreach (var y in (ReadOnlySpan<float>)[.36f, .9f]) b.Cone(0, y, 0, .84f, .84f, .1f, Sides, Palette.WoodDark);
        Mound(b.At(0, 1.3f, 0));
        Pile(b, -.9f, .55f, 6);
        Pile(b, .95f, .45f, 4);
        Pile(b, -.35f, 1, 2);
        Leaning(b, .4f, 1.05f);
    }

    static void Mound(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .68f, .1f, .3f, Sides, Palette.RoofStraw);
        // Each coin is first turned by a seventh of a circle and then moved out by .42 along its
        // own turned axis, which makes the ring. Odd coins lie .05 higher than even ones.
        for (var i = 0; i < 7; i++)
            Coin(b.At(0, 0, 0, i * MathF.Tau / 7).At(0, .13f + i % 2 * .05f, .42f).Pitched(.45f));
        Coin(b.At(0, .38f, 0).Pitched(.6f));
    }

    static void Pile(MeshBuilder b, float x, float z, int count)
    {
        // Sine and cosine shift each coin by at most .03, so a pile looks uneven yet comes out the
        // same each time.
        for (var i = 0; i < count; i++)
            Coin(b.At(x + .03f * MathF.Sin(i * 2.4f), i * Thickness, z + .03f * MathF.Cos(i * 1.7f)));
    }

    /// <summary>
    /// Raised by Radius because a coin is built around the middle of its base and, tilted by about
    /// 66 degrees, would otherwise sink into the ground.
    /// </summary>
    static void Leaning(MeshBuilder b, float x, float z) => Coin(b.At(x, Radius, z, -.3f).Pitched(1.15f));

    static void Coin(MeshBuilder b)
    {
        // The two lower layers, a quarter and three quarters, add up to Thickness, the step that
        // Pile uses. The thin face on top reaches .012 into the next coin.
        b.Cone(0, 0, 0, Radius * .94f, Radius * .94f, Thickness * .25f, Sides, Palette.Flame);
        b.Cone(0, Thickness * .25f, 0, Radius, Radius, Thickness * .75f, Sides, Palette.Gold);
        b.Cone(0, Thickness, 0, Radius * .7f, Radius * .66f, .012f, Sides, Palette.RoofStraw);
    }
}
