/*
 * Builds the garden ornaments of the eastern island and registers them under their keys.
 * LanternParts supplies roofs, trees, small lanterns and the stone lantern, which are placed here
 * with a turn and a scale. The carp pond grows over three levels, each keeping what the earlier
 * ones had. The carp and the ring of small lanterns are built inside Turning, so their motion
 * needs no further code here.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>What only pleases on Lantern Isle.</summary>
static class GardenDecorations
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("stepping-stones", SteppingStones);
        models.Add("stone-lantern", b => LanternParts.StoneLantern(b.At(0, 0, 0, 0, 1.15f)));
        models.Add("cloud-pine", b => LanternParts.CloudTree(b.At(0, 0, 0, .6f, 1.15f), Palette.Pine));
        // The same tree as the pine, in another colour; the different turn and scale keep the two
        // from looking alike.
        models.Add("red-maple", b => LanternParts.CloudTree(b.At(0, 0, 0, 3.6f, 1.25f), Palette.Maple));
        models.Add("moon-gate", MoonGate);
        models.AddLevels("carp-pond", 3, CarpPond);
        models.Add("festival-lantern", FestivalLantern);
    }

    /// <summary>One tile of gravel; neighbours join without a gap.</summary>
    static void SteppingStones(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1, .03f, 1, Palette.PaleSand);
        b.Cone(-.2f, .03f, -.2f, .26f, .23f, .03f, 7, Palette.Stone);
        b.Cone(.24f, .03f, .23f, .22f, .19f, .03f, 6, Palette.StoneDark.Shaded(1.12f));
    }

    /// <summary>A round opening in a white wall, on 3 × 1 tiles.</summary>
    static void MoonGate(MeshBuilder b)
    {
        const int stones = 14;
        for (var i = 0; i < stones; i++)
        {
            // The stones are pushed outwards from a centre at .7 and rolled around it, which
            // leaves a hole of radius .58. With 14 of them, neighbours need .32 at the red ring's
            // outer edge and .41 at the white one's, and the widths of .32 and .42 just cover
            // that. Fewer stones would leave gaps. The lowest ones sink into the ground.
            var stone = b.At(0, .7f, 0).Rolled(i * MathF.Tau / stones);
            stone.Box(0, .58f, 0, .32f, .12f, .3f, Palette.Lacquer);
            stone.Box(0, .7f, 0, .42f, .2f, .2f, Palette.White);
        }
        foreach (var side in Parts.Sides)
        {
            // The wall's inner edge, at .69, lies behind the red stones. Its depth of .21 against
            // the ring's .2 keeps their faces out of one plane.
            b.Box(side * 1.05f, 0, 0, .72f, .95f, .21f, Palette.White);
            b.Box(side * 1.12f, .95f, 0, .7f, .12f, .4f, Palette.Lacquer, .1f);
            Parts.Bush(b.At(side * 1.1f - .08f, 0, .26f), Palette.Orchid, .7f);
        }
        LanternParts.Roof(b.At(0, 1.52f, 0, 0, .6f), 2, .5f, .4f, Palette.Tile);
    }

    /// <summary>Carp that swim in circles; then lilies and a maple; then a red bridge.</summary>
    static void CarpPond(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1.42f, 1.36f, .12f, 12, Palette.Stone);
        b.Cone(0, .12f, 0, 1.22f, 1.22f, .005f, 12, Palette.Pond);
        // There are 3, 4 or 5 fish, on circles of radius .5, .72 and .94 by i % 3, so neighbours
        // in the sequence swim on different ones. Range gives each callback its own i.
        foreach (var i in Enumerable.Range(0, level + 2))
            b.At(0, .13f, 0).Around(i, level + 2).Turning(.45f, fish =>
                Carp(fish.At(.5f + i % 3 * .22f, 0, 0, 0, 1.35f), i % 2 == 0 ? Palette.Carrot : Palette.White));
        LanternParts.StoneLantern(b.At(1.05f, .05f, -1, 0, .85f));
        if (level < 2) return;
        LanternParts.CloudTree(b.At(-1.05f, 0, -1.05f, .6f), Palette.Maple);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(.3f, .98f), (.85f, .6f), (-.6f, .8f)])
        {
            b.Cone(x, .13f, z, .17f, .17f, .05f, 7, Palette.Leaf);
            b.Cone(x, .18f, z, .03f, .09f, .08f, 5, Palette.Blossom);
        }
        // Planks lie along a parabola: .55 high in the middle, .17 at i = 3 and -3. The roll of
        // -.21 per step follows its slope, about -.22 per step, so the planks read as one arch.
        // Changing the curve means changing the roll. Below level 3 the condition stops the loop
        // at once.
        for (var i = -3; i <= 3 && level > 2; i++)
        {
            var plank = b.At(i * .38f, .55f - i * i * .042f, -.1f).Rolled(-i * .21f);
            plank.Box(0, 0, 0, .44f, .06f, .55f, Palette.WoodLight);
            foreach (var side in Parts.Sides)
            {
                plank.Box(0, 0, side * .28f, .06f, .34f, .06f, Palette.Lacquer);
                plank.Box(0, .24f, side * .28f, .48f, .05f, .05f, Palette.Lacquer);
            }
        }
    }

    /// <summary>It swims towards -z.</summary>
    static void Carp(MeshBuilder b, Rgb scales)
    {
        // The ball becomes a flat body that ends at z = .18. The tail starts at .13, inside it, so
        // the two look joined.
        b.Stretched(1, .4f, 2.3f).Ball(0, 0, 0, .08f, scales, 1, 6, 4);
        b.Ball(0, .015f, -.05f, .05f, Palette.Lacquer, .5f, 5, 3);
        b.Tri(new(0, .01f, .13f), new(-.08f, .01f, .3f), new(.08f, .01f, .3f), scales);
    }

    /// <summary>A lantern as large as a hut, with small ones circling it. It fits 3 × 3 tiles.</summary>
    static void FestivalLantern(MeshBuilder b)
    {
        b.Cone(0, 0, 0, 1.45f, 1.4f, .15f, 8, Palette.StoneDark);
        b.Cone(0, .15f, 0, 1.15f, 1.1f, .15f, 8, Palette.Stone);
        // The foot reaches up to .65 while the lantern's belly starts at about .55, and the cap at
        // 2.15 begins below its top at 2.25. These overlaps hide the seams.
        b.Cone(0, .3f, 0, .5f, .4f, .35f, 8, Palette.Gold);
        b.Ball(0, 1.4f, 0, .92f, Palette.Lacquer, .92f, 12, 7);
        b.Cone(0, 1.3f, 0, .915f, .915f, .2f, 12, Palette.Gold);
        b.Cone(0, 2.15f, 0, .4f, .4f, .35f, 8, Palette.Gold);
        LanternParts.Roof(b.At(0, 2.45f, 0), .8f, .6f, .8f, Palette.Jade);
        b.At(0, 1.6f, 0).Turning(.4f, ring =>
        {
            // The small lanterns hang 1.25 out, clear of the belly's .92, and alternate between
            // 1.4 and 2.1 above the ground. Six is even, so the alternation also holds from the
            // last to the first.
            for (var i = 0; i < 6; i++)
                LanternParts.Lantern(ring.Around(i, 6).At(1.25f, i % 2 * .7f - .2f, 0, 0, 1.1f), Palette.Flame);
        });
    }
}
