/*
 * Builds the containers for surprises and registers them twice, as models in the ModelLibrary and
 * as icons in the Portraits. Both registrations pass the same builder methods, so a change to a
 * mesh shows in the world and in the icon alike. The sea, season and sunken chests share one shape
 * and differ in the colours they hand to Chest, while the crate, basket and tackle box are built
 * on their own.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What surprises come in.</summary>
static class Chests
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("chest", SeaChest);
        models.Add("chest/season", SeasonChest);
        models.Add("chest/sunken", SunkenChest);
        models.Add("chest/crate", Crate);
        models.Add("chest/bait-basket", BaitBasket);
        models.Add("chest/tackle-box", TackleBox);
    }

    /// <summary>
    /// Icon names do not follow from model keys: "chest" there is "sea-chest" here, and
    /// "chest/crate" is plain "crate". A new container needs a line in both methods.
    /// </summary>
    public static void AddIconsTo(Portraits portraits)
    {
        portraits.AddIcon("sea-chest", SeaChest);
        portraits.AddIcon("season-chest", SeasonChest);
        portraits.AddIcon("sunken-chest", SunkenChest);
        portraits.AddIcon("crate", Crate);
        portraits.AddIcon("bait-basket", BaitBasket);
        portraits.AddIcon("tackle-box", TackleBox);
    }

    static void SeaChest(MeshBuilder b) => Chest(b, Palette.Wood, Palette.WoodLight, Palette.RoofStraw);

    static void SeasonChest(MeshBuilder b) => Chest(b, Palette.Violet, Palette.Orchid, Palette.Gold);

    /// <summary>Green from all the years under water.</summary>
    static void SunkenChest(MeshBuilder b) => Chest(
        b, Palette.Wood.Mixed(Palette.Jade, .45f), Palette.WoodLight.Mixed(Palette.Jade, .45f), Palette.Turquoise);

    /// <summary>
    /// Boxes stand on their y, so the heights add up: the body ends at .55, the metal rim fills .55
    /// to .62, and the lid starts there. A taller body means moving what lies above it.
    /// </summary>
    static void Chest(MeshBuilder b, Rgb wood, Rgb lidWood, Rgb bands)
    {
        b.Box(0, 0, 0, 1.3f, .55f, .85f, wood);
        b.Box(0, .55f, 0, 1.36f, .07f, .91f, bands);
        // Three slabs, each .12 high and less deep than the one below, suggest a rounded lid. The
        // top slab starts at .84 while the middle one ends at .86, so no gap shows.
        ReadOnlySpan<(float Y, float Depth)> lid = [(.62f, .85f), (.74f, .72f), (.84f, .48f)];
        foreach (var (y, depth) in lid)
        {
            b.Box(0, y, 0, 1.3f, .12f, depth, lidWood);
            // The bands are .05 deeper and .02 higher than their slab, so they stand out .025 at
            // front and back instead of sharing a face with the wood.
            foreach (var x in (ReadOnlySpan<float>)[-.45f, .45f])
                b.Box(x, y, 0, .14f, .14f, depth + .05f, bands);
        }
        foreach (var x in (ReadOnlySpan<float>)[-.45f, .45f]) b.Box(x, 0, 0, .14f, .55f, .9f, bands);
        // The plate reaches from z = .425, the front of the body, to .495, past the rim at .455.
        // The keyhole ends at .51 and so stays visible on it.
        b.Box(0, .4f, .46f, .24f, .3f, .07f, Palette.Wheat);
        b.Box(0, .47f, .5f, .06f, .12f, .02f, wood);
    }

    static void Crate(MeshBuilder b)
    {
        b.Box(0, .02f, 0, .92f, .8f, .92f, Palette.WoodLight);
        // i % 2 picks the side in x and the whole-number i / 2 the side in z: 0 to 3 give the
        // corners (-.44, -.44), (.44, -.44), (-.44, .44) and (.44, .44).
        for (var i = 0; i < 4; i++)
            b.Box((i % 2 - .5f) * .88f, 0, (i / 2 - .5f) * .88f, .14f, .88f, .14f, Palette.Wood);
        // The core reaches .46 from the middle, these rails .49 and the posts .51, so no two side
        // faces share a plane.
        foreach (var y in (ReadOnlySpan<float>)[0, .36f, .7f]) b.Box(0, y, 0, .98f, .1f, .98f, Palette.Wood);
    }

    /// <summary>Worms in fresh soil.</summary>
    static void BaitBasket(MeshBuilder chest)
    {
        const int worms = 4, joints = 6;
        var b = chest.At(0, 0, 0, 0, .8f);
        b.Basket();
        // The stretch makes the soil an oval .8 by .64. The worms are placed from b itself, so
        // they keep their round joints.
        b.Stretched(1.25f, 1, 1).Cone(0, .66f, 0, .64f, .45f, .12f, 16, Palette.SoilDark);
        for (var i = 0; i < worms; i++)
        {
            var worm = b.At(i % 2 * .7f - .35f, .8f, i / 2 * .5f - .2f, i * 1.1f);
            // A worm is a chain of balls from x = -.3 to .2. They are .1 apart with a radius of
            // .075, so they overlap, and the sine bends the chain.
            for (var joint = 0; joint < joints; joint++)
                worm.Ball(
                    (joint - joints / 2) * .1f, .09f * MathF.Sin(joint * 1.2f), 0, .075f, Palette.Flower, 1, 8, 6);
        }
    }

    /// <summary>Floats and a rod.</summary>
    static void TackleBox(MeshBuilder chest)
    {
        var b = chest.At(0, 0, 0, 0, .8f);
        ReadOnlySpan<Rgb> floats = [Palette.Lemon, Palette.Turquoise, Palette.White];
        b.Toolbox();
        for (var i = 0; i < floats.Length; i++)
        {
            b.Ball(i * .42f - .42f, .72f, .12f, .17f, floats[i], 1.1f, 10, 8);
            b.Rod(new(i * .42f - .42f, .85f, .12f), new(i * .42f - .38f, 1.02f, .14f), .03f, Palette.WoodDark);
        }
        b.Rod(new(-.62f, .5f, -.22f), new(.75f, 1.75f, -.3f), .04f, Palette.WoodLight, 8);
        // The line starts at the exact point where the rod ends, so move both together. The
        // float's top, at 1.06, hides the line's lower end at 1.05.
        b.Rod(new(.75f, 1.75f, -.3f), new(.95f, 1.05f, -.05f), .012f, Palette.White);
        b.Ball(.95f, .98f, -.05f, .08f, Palette.Lemon, 1, 8, 6);
    }
}
