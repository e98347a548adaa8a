/*
 * Builds five workshops, which AddTo registers with three levels each. Each method sets out its
 * ground, calls Shop for the hall at the back, and then adds the tools of its trade in front, some
 * of them in motion. Shop hands back a builder on top of the roof, which NoodleShop uses for its
 * bowl and LanternWorkshop for its kite; the others ignore it. Line hangs a row of things through
 * a callback, and Dyes is the shared list of colours for silk, vats, lanterns and rockets.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>Where Lantern Isle cooks, brews, weaves and folds.</summary>
static class LanternWorkshops
{
    const float Floor = LanternParts.Footing;

    /// <summary>
    /// The order ties things together: silk and vats both take Dyes[i + 1], so a vat matches the
    /// silk with the same number. The indexes reach 3, so at least four entries must remain, while
    /// the carousel grows an arm for each entry.
    /// </summary>
    static readonly Rgb[] Dyes = [Palette.Lacquer, Palette.Gold, Palette.Turquoise, Palette.Orchid, Palette.Carrot];

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("noodle-shop", 3, NoodleShop);
        models.AddLevels("tea-house", 3, TeaHouse);
        models.AddLevels("paper-mill", 3, PaperMill);
        models.AddLevels("silk-weaver", 3, SilkWeaver);
        models.AddLevels("lantern-workshop", 3, LanternWorkshop);
    }

    /// <summary>The hall at the back of a yard, with an upper room from the third level on.</summary>
    /// <returns>The builder for what stands on its ridge.</returns>
    static MeshBuilder Shop(MeshBuilder b, int level, float width, Rgb tiles)
    {
        // At level 3 the roof is kept low, with its peak at .18 + 1.15 - .04 + .5 = 1.79, so that
        // the upper room, whose walls run from 1.4 to 2.25, swallows it.
        LanternParts.Hall(b, width, 1.15f, 1.2f, tiles, level < 3 ? .75f : .5f);
        LanternParts.RoundWindow(b.At(width / 2, .72f, 0, MathF.PI / 2));
        // The heights returned here and below are worked out by hand from the roofs: .18 + 1.15 -
        // .04 + .75 = 2.04 without the upper room, and 1.4 + .85 - .04 + .55 = 2.76 with it.
        // Changing a storey or roof height means changing them as well.
        if (level < 3) return b.At(0, 2.05f, 0);
        LanternParts.Storey(b.At(0, 1.4f, 0), width - .6f, .85f, .75f, tiles, .55f);
        // The width has to stay well above 1, or nothing is left for this screen. The narrowest
        // shop, at 1.6, gets one of .6.
        LanternParts.Screen(b.At(0, 1.62f, .38f), width - 1, .3f);
        return b.At(0, 2.75f, 0);
    }

    /// <summary>A counter under a giant bowl with busy chopsticks; then steamers; then upstairs.</summary>
    static void NoodleShop(MeshBuilder b, int level)
    {
        LanternParts.Yard(b);
        var house = b.At(0, 0, -.55f);
        NoodleBowl(Shop(house, level, 2.1f, Palette.Maple));
        Parts.Panel(house, 0, .5f, .62f, 1.7f, .6f, Palette.Timber);
        for (var i = -2; i <= 2; i++) Parts.Panel(house, i * .35f, .82f, .66f, .32f, .34f, Palette.RoofBlue);
        b.Box(0, 0, .3f, 1.9f, .45f, .4f, Palette.Lacquer);
        b.Box(0, .45f, .32f, 2, .05f, .5f, Palette.WoodLight);
        for (var i = -1; i <= 1; i++)
        {
            b.Cone(i * .55f, .5f, .4f, .06f, .13f, .1f, 7, Palette.White);
            b.Cone(i * .55f, 0, .85f, .12f, .14f, .27f, 6, Palette.Wood);
        }
        LanternParts.LanternPost(b.At(-1.25f, 0, 1.1f), Palette.Lacquer);
        if (level < 2) return;
        b.Box(1.1f, 0, 1.05f, .5f, .3f, .5f, Palette.Slate);
        // The stack has 4 baskets at level 2 and 5 at level 3, standing on the stove, whose top is
        // at .3.
        LanternParts.Steamer(b.At(1.1f, .3f, 1.05f, 0, 1.15f), 2 + level);
        Parts.Smoke(b.At(1.1f, .8f, 1.05f), .55f);
    }

    /// <summary>
    /// Stands on y = 0, which NoodleShop sets to the top of the roof by passing in what Shop
    /// returns.
    /// </summary>
    static void NoodleBowl(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .2f, .42f, .22f, 10, Palette.White);
        b.Cone(0, .22f, 0, .42f, .47f, .12f, 10, Palette.RoofBlue);
        b.Ball(0, .34f, 0, .4f, Palette.Lemon, .25f, 10, 4);
        // Chopsticks and noodles share one moving part, so they rise and fall together by .1,
        // about once in 3.1 seconds. Even at the top the noodles end at .25 + .1 = .35, below the
        // heap's top at .44, so they do not come loose from the bowl.
        b.Moving(seconds => Matrix4x4.CreateTranslation(0, .1f * MathF.Sin(seconds * 2), 0), bite =>
        {
            foreach (var side in Parts.Sides)
                bite.Rod(new(-.25f, .7f, side * .04f), new(.6f, .85f, side * .08f), .025f, Palette.Timber, 4);
            for (var i = -1; i <= 1; i++) bite.Box(i * .08f - .05f, .25f, 0, .05f, .52f, .12f, Palette.Lemon);
        });
    }

    /// <summary>A veranda with a pot that pours; then a parasol and blossoms; then upstairs.</summary>
    static void TeaHouse(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2.7f, .12f, 2.7f, Palette.WoodLight);
        var house = b.At(-.15f, 0, -.6f);
        Shop(house, level, 1.9f, Palette.Jade);
        // The hall is 1.2 deep, so its front wall is at z = .6. Screens are placed by that number
        // here and in the other shops, and must follow if the depth changes.
        LanternParts.Screen(house.At(0, Floor, .6f), 1.4f, .8f);
        var table = b.At(.55f, .12f, .8f);
        table.Cone(0, 0, 0, .5f, .55f, .16f, 10, Palette.Lacquer);
        table.Cone(.36f, .16f, .05f, .07f, .11f, .13f, 7, Palette.White);
        table.Cone(.36f, .29f, .05f, .085f, .085f, .005f, 7, Palette.Cabbage);
        // Max holds the pot upright for half of the sine's cycle of about 4.8 seconds, and in the
        // other half it tips by up to .5 radians towards +x, where the cup stands. At full tilt
        // the spout's tip comes to about x = .33, y = .38, over the cup at .36 with its rim at
        // .29.
        table.At(-.15f, .44f, 0).Moving(
            seconds => Matrix4x4.CreateRotationZ(-.5f * MathF.Max(0, MathF.Sin(seconds * 1.3f))), Teapot);
        Parts.Smoke(table.At(.36f, .35f, .05f), .4f);
        LanternParts.Lantern(house.At(-1.2f, 1.4f, .85f), Palette.Lacquer);
        LanternParts.Lantern(house.At(1.2f, 1.4f, .85f), Palette.Lacquer);
        b.Box(-.35f, .12f, .9f, .34f, .07f, .34f, Palette.Violet, .03f);
        if (level < 2) return;
        b.Cone(-.95f, .12f, .9f, .025f, .025f, 1, 4, Palette.Timber);
        b.Cone(-.95f, .95f, .9f, .5f, 0, .22f, 12, Palette.Lacquer);
        LanternParts.CloudTree(b.At(1.2f, .1f, -1.05f, 2, 1.1f + level * .1f), Palette.Blossom);
    }

    /// <summary>
    /// Drawn around the middle of the belly, which is the point it tips about, with the spout
    /// towards +x. A spout on another side would miss the cup.
    /// </summary>
    static void Teapot(MeshBuilder b)
    {
        b.Ball(0, 0, 0, .29f, Palette.White, .9f, 9, 5);
        b.Cone(0, -.05f, 0, .295f, .295f, .1f, 9, Palette.RoofBlue);
        b.Ball(0, .28f, 0, .06f, Palette.RoofBlue, 1, 5, 3);
        b.Rod(new(.2f, -.05f, 0), new(.45f, .18f, 0), .05f, Palette.White);
        b.Rod(new(-.2f, .15f, 0), new(-.44f, .12f, 0), .03f, Palette.RoofBlue);
        b.Rod(new(-.44f, .12f, 0), new(-.25f, -.14f, 0), .03f, Palette.RoofBlue);
    }

    /// <summary>A water wheel in its race; one more line of drying sheets with each level; then upstairs.</summary>
    static void PaperMill(MeshBuilder b, int level)
    {
        LanternParts.Yard(b);
        var house = b.At(-.45f, 0, -.6f);
        Shop(house, level, 1.6f, Palette.Tile);
        LanternParts.Screen(house.At(0, Floor, .6f), .8f, .8f);
        b.Box(1, 0, 0, .75f, .16f, 2.8f, Palette.Stone);
        b.Box(1, .16f, 0, .55f, .005f, 2.65f, Palette.Pond);
        b.Rod(new(.4f, .8f, .3f), new(1.3f, .8f, .3f), .06f, Palette.Timber);
        b.Box(.5f, 0, .3f, .14f, .85f, .14f, Palette.Timber);
        // WaterWheel is drawn lying flat around y. Pitched stands it up and the quarter turn lays
        // its axis along x, in line with the axle above, so the wheel runs along the race. Its
        // paddles reach .73 from the axle, down to .07, and so dip into the water at .165.
        b.At(1, .8f, .3f, MathF.PI / 2).Pitched().Turning(1, WaterWheel);
        // There are at most two lines, at z = 1.2 and .7; level 3 adds the upper room and no third
        // line.
        for (var line = 0; line < Math.Min(level, 2); line++)
            Line(b.At(-.5f, 0, 1.2f - line * .5f), .75f, 3, (sheet, _) => Hanging(sheet, .45f, Palette.White));
    }

    static void WaterWheel(MeshBuilder b)
    {
        const int paddles = 8;
        for (var i = 0; i < paddles; i++)
        {
            var spoke = b.Around(i, paddles);
            spoke.Box(.3f, .1f, 0, .6f, .05f, .06f, Palette.Wood);
            spoke.Box(.6f, -.18f, 0, .26f, .36f, .05f, Palette.WoodLight);
            // The rim pieces sit half a step between the spokes. At .55 from the centre they need
            // to be about .46 long to meet, so .5 closes the ring.
            foreach (var side in Parts.Sides)
                b.Around(i + .5f, paddles).Box(.55f, side * .16f - .03f, 0, .09f, .06f, .5f, Palette.Lacquer);
        }
    }

    /// <summary>A line along x between two posts, from which things swing in the wind.</summary>
    static void Line(MeshBuilder b, float height, int count, Action<MeshBuilder, int> thing)
    {
        const float spacing = .46f;
        // Three things give 3 * .46 + .1 = 1.48 between the posts, and hang at -.46, 0 and .46.
        var length = count * spacing + .1f;
        foreach (var side in Parts.Sides) b.Box(side * length / 2, 0, 0, .06f, height + .08f, .06f, Palette.Timber);
        b.Box(0, height, 0, length, .035f, .035f, Palette.Timber);
        // The foreach gives each callback an i of its own. The variable of a plain for loop would
        // be shared, and a callback run after the loop would see its last value. The i in the
        // swing's second argument keeps neighbours from moving alike.
        foreach (var i in Enumerable.Range(0, count))
            b.At((i - (count - 1) / 2f) * spacing, height, 0).Swinging(.18f, 1.6f + i * .15f, part => thing(part, i));
    }

    /// <summary>
    /// Hangs down from y = 0, where Line ties it, with its lower edge drawn forward by .08. It is
    /// .38 wide, less than Line's spacing of .46, so neighbours keep a gap.
    /// </summary>
    static void Hanging(MeshBuilder b, float length, Rgb color) =>
        b.Sheet(new(-.19f, -length, .08f), new(.19f, -length, .08f), new(.19f, 0, 0), new(-.19f, 0, 0), color);

    /// <summary>A turning reel and lengths of silk; then dye vats; then upstairs.</summary>
    static void SilkWeaver(MeshBuilder b, int level)
    {
        LanternParts.Yard(b);
        var house = b.At(0, 0, -.65f);
        Shop(house, level, 2.1f, Palette.Wine);
        LanternParts.Screen(house.At(.3f, Floor, .6f), 1, .8f);
        Line(b.At(-.6f, 0, .75f), 1.15f, 3, (silk, i) => Hanging(silk, .95f, Dyes[i + 1]));
        b.Box(.9f, 0, .65f, .5f, .62f, .08f, Palette.Timber, .03f);
        b.At(.9f, .6f, .7f).Pitched().Turning(2.5f, reel =>
        {
            reel.Cone(0, .03f, 0, .3f, .3f, .2f, 6, Palette.Orchid);
            // Each bar is .84 long and crosses the centre, so three of them at sixths of a turn
            // make six spokes.
            for (var i = 0; i < 3; i++) reel.Around(i, 6).Box(0, .23f, 0, .84f, .04f, .06f, Palette.WoodLight);
        });
        // Level 1 has no vats; levels 2 and 3 have two and three.
        for (var i = 0; i < level && level > 1; i++)
        {
            b.Cone(-1 + i * .45f, 0, 1.2f, .16f, .2f, .22f, 7, Palette.Wood);
            b.Cone(-1 + i * .45f, .22f, 1.2f, .16f, .16f, .005f, 7, Dyes[i + 1]);
        }
    }

    /// <summary>A carousel of lanterns; then a kite above the roof; then upstairs, and rockets.</summary>
    static void LanternWorkshop(MeshBuilder b, int level)
    {
        LanternParts.Yard(b);
        var house = b.At(-.1f, 0, -.65f);
        var ridge = Shop(house, level, 2, Palette.Tile);
        LanternParts.Screen(house.At(-.1f, Floor, .6f), .8f, .8f);
        Line(b.At(-.75f, 0, .95f), .85f, 2,
            (lantern, i) => LanternParts.Lantern(lantern.At(0, 0, 0, 0, 1.2f), Dyes[i]));
        b.Cone(.85f, 0, .85f, .06f, .04f, 1.3f, 5, Palette.Timber);
        b.At(.85f, 1.2f, .85f).Turning(.9f, carousel =>
        {
            carousel.Cone(0, 0, 0, .3f, 0, .25f, 5, Palette.Gold);
            foreach (var (i, dye) in Dyes.Index())
            {
                // Arms and lanterns use the same Around call, so each lantern hangs under its own
                // arm. They are .33 wide and hang .42 from the pole; with five there is .49
                // between centres, but from eight dyes on they would touch.
                carousel.Around(i, Dyes.Length).Box(.22f, 0, 0, .46f, .03f, .03f, Palette.Timber);
                LanternParts.Lantern(carousel.Around(i, Dyes.Length).At(.42f, .02f, 0, 0, 1.1f), dye);
            }
        });
        if (level > 1) ridge.At(.2f, 0, 0, .6f).Swinging(.15f, 1.1f, Kite);
        for (var i = 0; i < 3 && level > 2; i++)
        {
            // The rolls of .2, 0 and -.2 fan the three rockets out around the upright middle one.
            var rocket = b.At(-.05f + i * .16f, 0, 1.2f).Rolled(.2f - i * .2f);
            rocket.Cone(0, 0, 0, .06f, .06f, .42f, 6, Dyes[i]);
            rocket.Cone(0, .42f, 0, .1f, 0, .16f, 6, Palette.White);
        }
    }

    static void Kite(MeshBuilder b)
    {
        b.Rod(default, new(.3f, .45f, 0), .012f, Palette.White, 3);
        // The kite starts at the point where its string ends, (.3, .45, 0), so the two must be
        // moved together.
        var kite = b.At(.3f, .45f, 0).Rolled(-.5f).Pitched(-.3f);
        foreach (var side in Parts.Sides)
            kite.Sheet(default, new(side * .28f, .45f, 0), new(0, .68f, 0), new(0, .4f, .04f),
                side < 0 ? Palette.Turquoise : Palette.Gold);
    }
}
