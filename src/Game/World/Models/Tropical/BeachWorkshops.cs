/*
 * Registers five workshops with three levels each and draws them from BeachParts, Parts and
 * Shells. The library calls a drawing method with a builder and a level; the method draws the
 * base, then returns as soon as its level is complete, so later lines belong to higher levels.
 * Choices that alter the base itself, such as a taller wall or a deck in place of sand, are made
 * before those returns. Small helpers such as Sails, Roller and Drink draw moving parts around
 * their own origin, because Turning spins them about it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>Where Parrot Key makes its sweets, drinks and jewellery.</summary>
static class BeachWorkshops
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("chocolate-kitchen", 3, ChocolateKitchen);
        models.AddLevels("sugar-mill", 3, SugarMill);
        models.AddLevels("beach-bar", 3, BeachBar);
        models.AddLevels("pearl-farm", 3, PearlFarm);
        models.AddLevels("shell-workshop", 3, ShellWorkshop);
    }

    /// <summary>A stirred cauldron and a bar on the roof; then a counter; then a second floor.</summary>
    static void ChocolateKitchen(MeshBuilder b, int level)
    {
        // The roof, the chocolate bar and the chimney are placed from this height, so they rise
        // together at level 3. The upper hatches end at 1.43 and need the taller wall.
        var height = level < 3 ? 1.2f : 1.85f;
        BeachParts.Deck(b, 2.7f, .1f, 2.7f);
        var house = b.At(-.15f, .1f, -.55f);
        BeachParts.Cabin(house, 2, height, 1.3f, Palette.Blossom);
        BeachParts.LongThatch(house.At(0, height - .05f, 0), 2, .85f, 1.3f);
        BeachParts.Doorway(house.At(.15f, 0, .65f), Palette.White);
        BeachParts.Hatch(house.At(-.55f, .35f, .65f), Palette.Cocoa);
        BeachParts.Hatch(house.At(1, .35f, 0, MathF.PI / 2), Palette.Cocoa);
        // The negative pitch tips the bar backwards, against the slope of the roof.
        ChocolateBar(house.At(0, height + .1f, .9f).Pitched(-.5f).Rolled(-.25f));
        Cauldron(b.At(.85f, .1f, .8f));
        Parts.Sack(b.At(-1.1f, .1f, 1.1f), Palette.Reed);
        if (level < 2) return;
        b.Box(-.75f, .1f, .55f, .9f, .34f, .4f, Palette.White);
        // The moulds stand at x -1.02, -.75 and -.48, centred on the counter, and at y .44, which
        // is its top (.1 + .34).
        for (var i = 0; i < 3; i++) b.Cone(-1.02f + i * .27f, .44f, .58f, .1f, .06f, .13f, 6, Palette.Cocoa);
        Parts.Chimney(house.At(.65f, height + .3f, -.3f), .8f);
        if (level < 3) return;
        foreach (var side in Parts.Sides) BeachParts.Hatch(house.At(side * .55f, 1.05f, .65f), Palette.Cocoa);
    }

    static void ChocolateBar(MeshBuilder b)
    {
        b.Box(0, 0, 0, .56f, .95f, .1f, Palette.Cocoa.Shaded(.85f));
        // Wrapper and gold strip are slightly wider and deeper than the bar, so they enclose it
        // and their faces do not coincide with it.
        b.Box(0, -.02f, 0, .62f, .38f, .17f, Palette.Lacquer);
        b.Box(0, .33f, 0, .63f, .07f, .18f, Palette.Gold);
        // The four pieces sit at heights .55 and .81, clear of the wrapper, which ends at .36.
        // Pitching lays them over, so their thin side points forwards.
        foreach (var (x, y) in Shapes.Corners)
            b.At(x * .135f, .68f + y * .13f, .05f).Pitched().Box(0, 0, 0, .24f, .05f, .23f, Palette.Cocoa, .03f);
    }

    static void Cauldron(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .42f, .38f, .18f, 8, Palette.Stone);
        b.Cone(0, .18f, 0, .32f, .46f, .34f, 9, Palette.Carrot.Shaded(.9f));
        // The surface lies level with the rim at .52 (.18 + .34).
        b.Cone(0, .52f, 0, .39f, .39f, .01f, 9, Palette.Cocoa);
        // The spoon slants, so its lower end circles at radius .22 while its upper end stays near
        // the axis.
        b.Turning(2, spoon => spoon.Rod(new(.22f, .5f, 0), new(.05f, 1.1f, 0), .035f, Palette.Reed));
        Parts.Smoke(b.At(0, .6f, 0), .55f);
    }

    /// <summary>Rollers driven by sails; then a boiling house; then a chimney and a heap of sugar.</summary>
    static void SugarMill(MeshBuilder b, int level)
    {
        BeachParts.Patch(b);
        var mill = b.At(-.45f, 0, -.3f);
        mill.Cone(0, 0, 0, .85f, .8f, .3f, 10, Palette.Stone);
        mill.Cone(0, .3f, 0, .74f, .56f, 1.25f, 10, Palette.White);
        BeachParts.RoundThatch(mill.At(0, 1.5f, 0), .55f, .6f);
        // The small backward pitch follows the mill wall, which narrows from .74 to .56 over its
        // height.
        BeachParts.Doorway(mill.At(0, .2f, .72f).Pitched(-.12f), Palette.Turquoise);
        // The sails turn on the tip of the roof, at 1.5 + .6.
        mill.At(0, 2.1f, 0).Turning(1.1f, Sails);
        // The rollers turn in opposite directions, as a pair that draws cane in. Their axes are .3
        // apart and their radii .13, which leaves a gap of .04. They stand on the lower beam at
        // .15 and reach the upper one at .62.
        for (var i = 0; i < 2; i++) b.At(.55f + i * .3f, .15f, .85f).Turning(i == 0 ? 2 : -2, Roller);
        b.Box(.7f, 0, .85f, .85f, .15f, .5f, Palette.Wood);
        b.Box(.7f, .62f, .85f, .85f, .07f, .14f, Palette.Wood);
        // Canes lie three to a row: the fourth, i = 3, starts a second row .1 higher, which is one
        // cane's thickness. Levels 1 to 3 show 4, 5 and 6.
        for (var i = 0; i < 3 + level; i++)
        {
            Vector3 start = new(-1.2f, .08f + i / 3 * .1f, .85f + i % 3 * .11f + i / 3 * .05f);
            b.Rod(start, start + new Vector3(.85f, 0, .15f), .05f, i % 2 == 0 ? Palette.Lemon : Palette.Cabbage);
        }
        if (level < 2) return;
        BeachParts.Cabin(b.At(.8f, 0, -.5f), .9f, .8f, 1.1f, Palette.Lemon);
        // LongThatch runs its ridge along x, so the quarter turn sets it along z, the longer side
        // of this cabin. The size .7 shrinks the overhang too: the roof reaches .735 along the
        // ridge against a wall at .55, and .63 across against .45.
        BeachParts.LongThatch(b.At(.8f, .78f, -.5f, MathF.PI / 2, .7f), 1.5f, .7f, 1.2f);
        BeachParts.Hatch(b.At(1.25f, .15f, -.5f, MathF.PI / 2), Palette.Turquoise);
        if (level < 3) return;
        b.Box(1.1f, 0, -1.2f, .42f, 1.9f, .42f, Palette.RoofRed, .07f);
        Parts.Smoke(b.At(1.1f, 1.9f, -1.2f));
        b.Cone(1.15f, 0, .35f, .3f, 0, .4f, 8, Palette.White);
    }

    static void Sails(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .05f, .04f, .95f, 5, Palette.WoodDark);
        for (var i = 0; i < 4; i++)
        {
            var arm = b.Around(i, 4);
            arm.Box(.4f, .2f, 0, .8f, .04f, .04f, Palette.Wood);
            var cloth = i % 2 == 0 ? Palette.Coral : Palette.White;
            // One corner is pulled .2 out of the plane of the others, so the cloth looks filled by
            // wind.
            arm.Sheet(new(.12f, .25f, 0), new(.8f, .25f, 0), new(.6f, .62f, .2f), new(.08f, .92f, 0), cloth);
        }
    }

    static void Roller(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .13f, .13f, .47f, 6, Palette.StoneDark);
        // Each bar passes through the axis and sticks out on both sides, so three bars make six
        // spokes.
        for (var i = 0; i < 3; i++) b.Around(i, 3).Box(0, .33f, 0, .36f, .08f, .06f, Palette.WoodDark);
    }

    /// <summary>A round counter under a turning drink; then a parasol and a palm; then a deck with torches.</summary>
    static void BeachBar(MeshBuilder b, int level)
    {
        if (level < 3) BeachParts.Patch(b);
        else BeachParts.Deck(b, 2.8f, .08f, 2.8f);
        var bar = b.At(-.3f, .05f, -.35f);
        bar.Cone(0, 0, 0, .8f, .8f, .5f, 10, Palette.Turquoise);
        bar.Cone(0, .5f, 0, .92f, .92f, .06f, 10, Palette.WoodLight);
        bar.Cone(0, .56f, 0, .35f, .35f, 1, 6, Palette.Wood);
        BeachParts.Posts(bar, 1.15f, 1.55f, 1.15f);
        BeachParts.RoundThatch(bar.At(0, 1.5f, 0), .8f, .65f);
        bar.At(0, 2.1f, 0).Turning(1, Drink);
        for (var i = 0; i < 4; i++)
        {
            // Turning first and then going out along x puts the stool at 1.15 and its glass at .76
            // on one spoke, so the glass stands on the counter before the stool. The turns from
            // -2.1 to -.06 keep them on the front.
            var seat = bar.At(0, 0, 0, -2.1f + i * .68f);
            seat.Cone(1.15f, 0, 0, .05f, .05f, .3f, 4, Palette.Wood);
            seat.Cone(1.15f, .3f, 0, .14f, .14f, .06f, 7, i % 2 == 0 ? Palette.Coral : Palette.Lemon);
            seat.Cone(.76f, .56f, 0, .05f, .07f, .16f, 5, i % 2 == 0 ? Palette.Mango : Palette.Flower);
        }
        if (level < 2) return;
        // Palm leans towards +x, so the turn of 2 sends the lean to the back of the plot.
        BeachParts.Palm(b.At(1.1f, 0, -1.05f, 2, 1.15f));
        Parasol(b.At(1, .05f, .95f));
        if (level < 3) return;
        BeachParts.Torch(b.At(-1.25f, .08f, 1.25f));
        BeachParts.Torch(b.At(1.28f, .08f, -.2f));
    }

    static void Drink(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .2f, .3f, .45f, 8, Palette.Mango);
        b.Cone(0, .45f, 0, .3f, .32f, .1f, 8, Palette.White);
        b.Cone(0, .55f, 0, .27f, .27f, .01f, 8, Palette.Coral);
        b.Rod(new(0, .5f, 0), new(-.22f, .95f, 0), .035f, Palette.Lacquer);
        b.At(.3f, .58f, 0).Stretched(1, 1, .3f).Ball(0, 0, 0, .17f, Palette.Cabbage, 1, 7, 4);
    }

    static void Parasol(MeshBuilder b)
    {
        const int stripes = 8;
        b.Cone(0, 0, 0, .03f, .03f, 1, 4, Palette.White);
        b.Cone(0, .3f, 0, .26f, .26f, .04f, 8, Palette.White);
        // The corners match those in RoundThatch: sine first, and the second corner towards -z. An
        // even number of stripes keeps the two colours alternating all the way round.
        var (z, x) = MathF.SinCos(MathF.Tau / stripes);
        for (var i = 0; i < stripes; i++)
        {
            var cloth = i % 2 == 0 ? Palette.Coral : Palette.White;
            b.Around(i, stripes).Tri(new(.5f, .88f, 0), new(.5f * x, .88f, -.5f * z), new(0, 1.1f, 0), cloth);
        }
    }

    /// <summary>A pool with one more oyster at each level; then a hut on the jetty; then coral and a flag.</summary>
    static void PearlFarm(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1.5f, 1.42f, .14f, 12, Palette.Sand);
        b.Cone(0, .14f, 0, 1.3f, 1.3f, .005f, 12, Palette.Lagoon);
        // The darker disc starts at .145, the top of the water below it, so both stay visible.
        b.Cone(.1f, .145f, .2f, .85f, .85f, .005f, 10, Palette.Lagoon.Shaded(.9f));
        BeachParts.Deck(b.At(-.3f, 0, -.85f), 2.1f, .4f, 1.05f);
        // One bed is used for each level, so there must be at least as many beds as levels. The
        // first is the largest, and the earlier oysters keep their places as the level rises.
        ReadOnlySpan<(float X, float Z, float Size)> beds = [(.3f, .5f, 1.25f), (-.65f, .45f, .8f), (.9f, -.05f, .7f)];
        for (var i = 0; i < level; i++) Shells.Oyster(b.At(beds[i].X, .14f, beds[i].Z, .6f, beds[i].Size), i);
        Parts.Crate(b.At(.45f, .4f, -.75f, .2f, .8f), Palette.Pearl);
        var hut = b.At(-.65f, .4f, -.9f);
        // At level 1 the roof rests on bare posts. Cabin brings its own corner posts, so the two
        // are alternatives under the same roof.
        if (level < 2) BeachParts.Posts(hut, 1, .95f, .75f);
        else
        {
            BeachParts.Cabin(hut, 1.1f, .95f, .8f, Palette.Violet.Shaded(1.15f));
            BeachParts.Doorway(hut.At(0, 0, .4f, 0, .85f), Palette.White);
        }
        BeachParts.LongThatch(hut.At(0, .92f, 0, 0, .8f), 1.3f, .8f, .95f);
        if (level < 3) return;
        Parts.Flag(b.At(.65f, .4f, -1.25f), 1.4f, Palette.Turquoise);
        // The branches share one foot and differ in turn and height: .2, .28 and .36, then again
        // from .2.
        for (var i = 0; i < 5; i++)
            b.At(-.35f, .14f, 1, i * 1.3f).Rod(default, new(.16f, .2f + i % 3 * .08f, 0), .045f, Palette.Coral);
    }

    /// <summary>A grindstone and a shell on the roof; then a string of pearls; then a round showroom.</summary>
    static void ShellWorkshop(MeshBuilder b, int level)
    {
        BeachParts.Deck(b, 2.7f, .1f, 2.7f);
        var house = b.At(.2f, .1f, -.55f);
        BeachParts.Cabin(house, 1.8f, 1.2f, 1.3f, Palette.Glass);
        BeachParts.LongThatch(house.At(0, 1.15f, 0), 1.8f, .85f, 1.3f);
        BeachParts.Doorway(house.At(-.3f, 0, .65f), Palette.Orchid);
        BeachParts.Hatch(house.At(.45f, .35f, .65f), Palette.Orchid);
        BeachParts.Hatch(house.At(.9f, .35f, 0, MathF.PI / 2), Palette.Orchid);
        Shells.Scallop(house.At(0, 1.25f, .95f, 0, 1.5f).Pitched(-2), Palette.Blossom);
        b.Box(.9f, .1f, .85f, .6f, .25f, .34f, Palette.Wood);
        // The pitch comes before the turning, so the axis itself is laid over and the stone spins
        // upright like a wheel. The off-centre bar makes the spin visible on a round stone.
        b.At(.9f, .55f, .8f).Pitched().Turning(4, stone =>
        {
            stone.Cone(0, 0, 0, .28f, .28f, .1f, 9, Palette.Stone);
            stone.Box(.08f, .1f, 0, .24f, .04f, .06f, Palette.WoodDark);
        });
        if (level < 2) return;
        foreach (var x in (ReadOnlySpan<float>)[-1.15f, -.25f]) b.Box(x, .1f, 1.2f, .06f, .8f, .06f, Palette.Wood);
        // The square of i makes the string sag: the middle pearl hangs at .55 and the end ones at
        // about .85, close to the two poles.
        for (var i = -3; i <= 3; i++)
            b.Ball(-.7f + i * .13f, .55f + i * i * .033f, 1.2f, .075f, Palette.Pearl, 1, 6, 4);
        if (level < 3) return;
        b.Cone(-.9f, .1f, -.1f, .46f, .44f, 1.9f, 8, Palette.White);
        BeachParts.Hatch(b.At(-.88f, 1.2f, .32f, .2f, .8f), Palette.Orchid);
        BeachParts.RoundThatch(b.At(-.9f, 1.95f, -.1f, 0, .8f), .5f, .9f);
        // The pearl sits on the roof's tip. RoundThatch ends 1.06 above its base for height .9,
        // which at size .8 comes to 2.8.
        b.Ball(-.9f, 2.9f, -.1f, .17f, Palette.Pearl, 1, 8, 5);
    }
}
