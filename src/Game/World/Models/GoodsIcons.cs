using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models.Festive;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Goods that no ready-made icon shows. They are seen close up, so they have many more faces.</summary>
static class GoodsIcons
{
    const int Sides = 28, Rings = 18;

    /// <summary>Turns a shape's front towards the camera.</summary>
    const float ToCamera = .6f;

    static readonly (string Name, Action<MeshBuilder> Shape)[] All =
    [
        ("wheat", Wheat), ("flour", Flour), ("milk", Milk), ("cotton", Cotton), ("wood", Planks),
        ("cocoa", Cocoa), ("cane", b => Canes(b, Palette.Wine.Mixed(Palette.Wood, .35f), Palette.Lemon)),
        ("sugar", Sugar), ("pearl", Pearl), ("necklace", Necklace),
        ("bamboo", b => Canes(b, Palette.Bamboo, Palette.Tea)), ("tea-leaves", TeaLeaves),
        ("cocoons", Cocoons), ("silk", Silk), ("paper", Paper),
        ("painted-egg", b => FairModels.PaintedEgg(b, Palette.Blossom)), ("mist-crystal", Wild.Crystals),
        ("mist-tea", MistTea), ("fair-pumpkin", b => FairModels.Pumpkin(b, Palette.Carrot, Sides, Rings)),
        ("pumpkin-soup", PumpkinSoup), ("pumpkin-pie", PumpkinPie), ("sky-rocket", SkyRocket),
    ];

    public static void AddTo(Portraits portraits)
    {
        foreach (var (name, shape) in All) portraits.AddIcon(name, b => shape(b.At(0, 0, 0, ToCamera)));
    }

    static void Round(MeshBuilder b, float x, float y, float z, float radius, Rgb color, float squash = 1) =>
        b.Ball(x, y, z, radius, color, squash, Sides, Rings);

    /// <summary>Three ripe ears tied with a red band. Nothing in it is green, as buttons and lawns are.</summary>
    static void Wheat(MeshBuilder b)
    {
        var sheaf = b.Pitched(-.6f).Rolled(-.3f);
        for (var i = -1; i <= 1; i++)
        {
            var ear = sheaf.At(0, 0, i == 0 ? .08f : 0).Rolled(i * .56f);
            ear.Rod(new(0, -.5f, 0), new(0, 1, 0), .045f, Palette.Wood, 8);
            Round(ear, 0, 1.2f, 0, .1f, Palette.Gold, 1.9f);
            for (var grain = 0; grain < 8; grain++)
            {
                var side = grain % 2 * 2 - 1;
                var husk = ear.At(0, .33f + grain / 2 * .19f, 0).Rolled(side * .62f);
                Round(husk, 0, .17f, 0, .095f, side > 0 ? Palette.Gold : Palette.Flame, 1.8f);
            }
        }
        Round(sheaf, 0, 0, .05f, .17f, Palette.Lacquer, .6f);
    }

    /// <summary>An open sack with an ear of wheat on it.</summary>
    static void Flour(MeshBuilder b)
    {
        var sack = b.Pitched(-.3f);
        sack.Turned(Palette.WoodLight, (0, .4f), (.08f, .52f), (.25f, .57f), (.6f, .55f), (.9f, .46f));
        sack.Turned(Palette.Wood, (.84f, .48f), (.9f, .56f), (1, .56f), (1.05f, .48f));
        sack.Turned(Palette.White, (1.05f, .47f), (1.2f, .36f), (1.36f, .16f), (1.41f, .05f));
        var label = sack.At(0, .45f, .5f);
        label.Pitched().Cone(0, 0, 0, .31f, .3f, .08f, Sides, Palette.White);
        Parts.Panel(label, 0, -.24f, .09f, .03f, .3f, Palette.Carrot);
        label.Ball(0, .16f, .08f, .045f, Palette.Carrot, 1.8f);
        for (var i = 0; i < 6; i++)
            label.At(0, i / 2 * .1f - .17f, .08f).Rolled(i % 2 * 1.5f - .75f)
                .Ball(0, .1f, 0, .042f, Palette.Carrot, 1.8f);
    }

    /// <summary>A bottle with a red cap and the spots of a cow, which show on any background.</summary>
    static void Milk(MeshBuilder b)
    {
        var bottle = b.Pitched(-.35f).Rolled(-.18f);
        bottle.Turned(Palette.White, (0, .34f), (.06f, .42f), (.8f, .42f), (.95f, .36f), (1.12f, .23f), (1.3f, .22f));
        bottle.Turned(Palette.Lacquer, (1.26f, .27f), (1.4f, .27f), (1.44f, .22f));
        ReadOnlySpan<(float Turn, float Y, float Size)> spots =
            [(-.55f, .6f, .17f), (-.85f, .48f, .13f), (.35f, .25f, .18f), (.05f, .18f, .11f), (.7f, .68f, .13f)];
        foreach (var (turn, y, size) in spots)
            Round(bottle.At(0, y, 0, turn).At(0, 0, .4f).Stretched(1, 1, .3f), 0, 0, 0, size, Palette.Hair.Shaded(.7f));
    }

    static void Cotton(MeshBuilder b)
    {
        var boll = b.Pitched(-.55f);
        boll.Rod(new(-.35f, -.85f, -.1f), new(0, 0, -.1f), .06f, Palette.WoodDark, 8);
        for (var i = 0; i < 5; i++)
        {
            Round(boll.Rolled(i * MathF.Tau / 5), 0, .32f, 0, .29f, Palette.White);
            boll.Rolled((i + .5f) * MathF.Tau / 5).Cone(0, .25f, -.05f, .22f, 0, .52f, 6, Palette.Wood);
        }
        Round(boll, 0, 0, .18f, .25f, Palette.White);
    }

    /// <summary>Three of them, and a fourth across.</summary>
    static void Planks(MeshBuilder b)
    {
        var pile = b.Pitched(.35f).At(0, 0, 0, -.45f);
        for (var i = -1; i <= 1; i++) Plank(pile.At(i % 2 * .07f, 0, i * .56f));
        Plank(pile.At(0, .24f, 0, 1.1f));

        static void Plank(MeshBuilder b)
        {
            b.Box(0, 0, 0, 1.7f, .18f, .48f, Palette.Wood);
            b.Box(0, .18f, 0, 1.7f, .06f, .48f, Palette.WoodLight);
            foreach (var z in (ReadOnlySpan<float>)[-.1f, .12f]) b.Box(z, .24f, z, 1.1f, .006f, .04f, Palette.Wood);
        }
    }

    /// <summary>A ribbed pod and its beans.</summary>
    static void Cocoa(MeshBuilder b)
    {
        var pod = b.At(-.05f, .5f, -.1f).Pitched(-.4f).Rolled(-.65f);
        for (var i = 0; i < 9; i++)
            Round(pod.Around(i, 9), .17f, 0, 0, .24f, Palette.Carrot.Mixed(Palette.Lacquer, i % 2 * .3f), 3);
        pod.Cone(0, .6f, 0, .07f, .05f, .28f, 8, Palette.Tea);
        for (var i = 0; i < 3; i++)
        {
            var bean = b.At(.08f + i * .22f, i % 2 * .22f, .4f - i * .08f).Rolled(i - 1.2f);
            Round(bean, 0, 0, 0, .13f, Palette.Cocoa, 1.5f);
        }
    }

    static void Canes(MeshBuilder b, Rgb stalk, Rgb joint)
    {
        var bundle = b.Pitched(-.35f).Rolled(-.45f);
        for (var i = -1; i <= 1; i++)
        {
            var cane = bundle.At(i * .27f, -Math.Abs(i) * .12f, 0).Rolled(-i * .08f);
            for (var y = 0; y < 3; y++)
            {
                cane.At(0, y * .45f, 0).Turned(stalk, (0, .15f), (.08f, .13f), (.35f, .13f), (.41f, .15f));
                cane.Cone(0, y * .45f + .41f, 0, .16f, .16f, .045f, Sides, joint);
            }
            cane.Cone(0, 1.355f, 0, .11f, .11f, .005f, Sides, Palette.Paper);
        }
        Leaf(bundle.At(-.3f, .7f, .15f, 0, .65f).Rolled(.9f), Palette.Leaf);
        Leaf(bundle.At(.3f, .35f, .15f, 0, .6f).Rolled(-.9f), Palette.Leaf);
    }

    /// <summary>One unit long, pointing up.</summary>
    static void Leaf(MeshBuilder b, Rgb color)
    {
        const int steps = 10;
        static Vector3 At(int step, float side)
        {
            var width = .28f * MathF.Sin(MathF.PI * MathF.Pow(step / (float)steps, .8f));
            return new(side * width, step / (float)steps, MathF.Abs(side) * width * .35f);
        }
        for (var i = 0; i < steps; i++)
        {
            b.Quad(At(i, -1), At(i, 0), At(i + 1, 0), At(i + 1, -1), color.Shaded(1.1f));
            b.Quad(At(i, 0), At(i, 1), At(i + 1, 1), At(i + 1, 0), color);
        }
    }

    static void TeaLeaves(MeshBuilder b)
    {
        var sprig = b.Pitched(-.7f);
        sprig.Rod(new(-.1f, -.35f, 0), new(0, .15f, 0), .04f, Palette.Tea.Shaded(.8f), 8);
        Leaf(sprig.Rolled(.85f), Palette.Tea);
        Leaf(sprig.At(0, -.05f, .02f, 0, .9f).Rolled(-1), Palette.Leaf);
        Leaf(sprig.At(0, .1f, .06f).Rolled(-.1f), Palette.Cabbage);
    }

    /// <summary>Lumps on a saucer.</summary>
    static void Sugar(MeshBuilder b)
    {
        b.Turned(Palette.Turquoise, (0, .55f), (.1f, .78f), (.14f, .8f));
        ReadOnlySpan<(float X, float Y, float Z, float Turn)> lumps =
            [(-.3f, .14f, .12f, .5f), (.32f, .14f, .08f, -.6f), (0, .6f, 0, -.75f)];
        foreach (var (x, y, z, turn) in lumps)
        {
            var lump = b.At(x, y, z, turn);
            lump.Box(0, 0, 0, .48f, .42f, .48f, Palette.White);
            lump.Box(0, .42f, 0, .48f, .04f, .48f, Palette.White, .04f);
        }
    }

    static void Pearl(MeshBuilder b)
    {
        foreach (var (tilt, color) in (ReadOnlySpan<(float, Rgb)>)[(0, Palette.Orchid), (-1.75f, Palette.Violet)])
            for (var i = -3; i <= 3; i++)
            {
                var rib = b.At(0, 0, -.45f).Pitched(tilt).At(0, 0, 0, i * .27f).Stretched(.34f, .16f, 1);
                Round(rib, 0, 0, .5f, .5f - Math.Abs(i) * .02f, color.Shaded(i % 2 == 0 ? 1.1f : 1));
            }
        Round(b, 0, .33f, .05f, .3f, Palette.Pearl);
    }

    static void Necklace(MeshBuilder b)
    {
        const int beads = 14;
        var ring = b.Pitched(-.7f);
        for (var i = 0; i < beads; i++)
            Round(ring.Rolled(i * MathF.Tau / beads), 0, .56f, 0, .13f, i % 2 == 0 ? Palette.Pearl : Palette.Blossom);
        var pendant = ring.At(0, -.78f, .1f).Stretched(1, 1, .4f);
        Round(pendant, 0, 0, 0, .26f, Palette.Gold, 1.15f);
        Round(pendant, 0, 0, .15f, .19f, Palette.Turquoise, 1.15f);
    }

    /// <summary>Three of them on a mulberry leaf.</summary>
    static void Cocoons(MeshBuilder b)
    {
        var leaf = b.Pitched(-.7f).Rolled(-.7f);
        Leaf(leaf.At(0, -.85f, -.25f).Stretched(2.3f, 1.9f, 1), Palette.Jade);
        for (var i = -1; i <= 1; i++)
        {
            var cocoon = leaf.At(i * .33f, -Math.Abs(i) * .2f + .05f, .1f).Rolled(i * -.2f);
            Round(cocoon, 0, 0, 0, .19f, i == 0 ? Palette.Lemon : Palette.White, 1.8f);
        }
    }

    /// <summary>A bolt with a length of it unrolled.</summary>
    static void Silk(MeshBuilder b)
    {
        var bolt = b.At(0, 0, 0, -.55f);
        var roll = bolt.At(-.55f, .55f, -.3f).Rolled(-MathF.PI / 2);
        roll.Cone(0, 0, 0, .3f, .3f, 1.1f, Sides, Palette.Orchid);
        roll.Cone(0, -.12f, 0, .09f, .09f, 1.36f, Sides, Palette.Gold);
        static Vector3 At(float x, int step) =>
            new(x, .5f - step * .045f + .07f * MathF.Sin(step * .7f + 3), step * .06f - .05f);
        for (var i = 0; i < 14; i++)
            bolt.Quad(At(-.55f, i + 1), At(.55f, i + 1), At(.55f, i), At(-.55f, i),
                i is 11 or 12 ? Palette.Gold : Palette.Orchid);
    }

    /// <summary>A stack of sheets tied with a red band.</summary>
    static void Paper(MeshBuilder b)
    {
        var stack = b.Pitched(.35f).At(0, 0, 0, -.4f);
        for (var i = 0; i < 5; i++)
            stack.At(0, i * .06f, 0, (4 - i) % 3 * .09f)
                .Box(0, 0, 0, 1, .05f, 1.3f, i % 2 == 0 ? Palette.White : Palette.WallWarm);
        stack.Box(0, 0, 0, 1.14f, .31f, .24f, Palette.Lacquer);
        stack.Cone(0, .31f, 0, .2f, .18f, .04f, Sides, Palette.Gold);
    }

    /// <summary>Its steam flows over the rim and down.</summary>
    static void MistTea(MeshBuilder b)
    {
        const int links = 20, puffs = 24, toRim = 6;
        var cup = b.Pitched(-.1f);
        cup.Turned(Palette.Violet, (0, .42f), (.2f, .53f), (.55f, .64f), (1.1f, .68f));
        cup.Cone(0, 1.1f, 0, .6f, .6f, .01f, Sides, Palette.Turquoise);
        for (var i = 0; i < links; i++)
            Round(cup.At(.72f, .62f, 0).Rolled(i * MathF.Tau / links), 0, .25f, 0, .08f, Palette.Violet);
        for (var strand = -1; strand <= 1; strand++)
            for (var i = 0; i < puffs; i++)
            {
                var (over, down) = (Math.Min(i, toRim) / (float)toRim, Math.Max(0, i - toRim) / (float)(puffs - toRim));
                Round(
                    cup.At(0, 0, 0, strand * .62f), .07f * MathF.Sin(i * .6f + strand), 1.15f - .8f * down,
                    .27f + .45f * over - .12f * down, .11f - .04f * down, Palette.Fog);
            }
    }

    /// <summary>Served in the pumpkin, with the lid beside it.</summary>
    static void PumpkinSoup(MeshBuilder b)
    {
        const int ribs = 10;
        for (var i = 0; i < ribs; i++)
            Round(b.Around(i, ribs), .4f, .4f, 0, .36f, Palette.Carrot.Shaded(1 - i % 2 * .1f), 1.1f);
        b.Cone(0, .7f, 0, .6f, .56f, .12f, Sides, Palette.Lemon);
        b.Cone(0, .82f, 0, .47f, .47f, .01f, Sides, Palette.Mango);
        Round(b, .05f, .83f, .08f, .17f, Palette.White, .2f);
        var lid = b.At(.72f, .3f, .35f).Rolled(-.9f);
        Round(lid, 0, 0, 0, .36f, Palette.Carrot, .45f);
        lid.Cone(0, .1f, 0, .08f, .06f, .26f, 8, Palette.Pine);
    }

    /// <summary>Open, with cream.</summary>
    static void PumpkinPie(MeshBuilder b)
    {
        const int folds = 16;
        b.Turned(Palette.Wood, (0, .62f), (.3f, .86f));
        b.Cone(0, .3f, 0, .8f, .8f, .04f, Sides, Palette.Carrot);
        for (var i = 0; i < folds; i++) Round(b.Around(i, folds), .82f, .32f, 0, .15f, Palette.WoodLight);
        for (var i = 0; i < 3; i++) Round(b, 0, .38f + i * .14f, 0, .28f - i * .08f, Palette.White, .6f);
    }

    static void SkyRocket(MeshBuilder b)
    {
        var rocket = b.Rolled(-.6f);
        rocket.Cone(0, -.85f, -.15f, .05f, .05f, 1.2f, 8, Palette.Wood);
        rocket.Cone(0, 0, 0, .22f, .22f, .8f, Sides, Palette.RoofBlue);
        rocket.Cone(0, .1f, 0, .23f, .23f, .12f, Sides, Palette.Lemon);
        rocket.Cone(0, .58f, 0, .23f, .23f, .12f, Sides, Palette.Lemon);
        rocket.Cone(0, .8f, 0, .32f, 0, .45f, Sides, Palette.Lacquer);
    }
}
