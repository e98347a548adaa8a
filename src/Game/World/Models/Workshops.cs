/*
 * Builds the food workshops and registers them by name in the ModelLibrary. AddTo passes one
 * method per building with a count of 3; that method draws the whole model for its level, so the
 * parts of lower levels are drawn again and later ones are added by tests on level. Houses, Roofs
 * and Parts supply walls, roofs and fittings, and small helpers here draw the sails, oven, loaf,
 * cans, jars and pot around their own origin. The fronts face +z, and fittings are placed against
 * that wall by hand, so moving a body means moving them too.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Where food is made.</summary>
static class Workshops
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("windmill", 3, Windmill);
        models.AddLevels("bakery", 3, Bakery);
        models.AddLevels("dairy", 3, Dairy);
        models.AddLevels("kitchen", 3, Kitchen);
    }

    /// <summary>Grows taller, then gets a gallery and a store.</summary>
    static void Windmill(MeshBuilder b, int level)
    {
        // Height of the tower alone: 2.05, 2.4 or 2.75. It stands on a foot of .3, so top is
        // height + .3, and the cap, window and sails are placed from top.
        var height = 1.7f + level * .35f;
        b.Cone(0, 0, -.2f, 1.08f, 1.02f, .3f, 8, Palette.Stone);
        b.Cone(0, .3f, -.2f, .96f, .64f, height, 8, Palette.Wall);
        var top = height + .3f;
        b.Cone(0, top, -.2f, .82f, .78f, .12f, 8, Palette.WoodDark);
        b.Cone(0, top + .12f, -.2f, .78f, 0, .9f, 8, Palette.RoofBlue);
        Parts.Door(b.At(0, .3f, .72f), Palette.RoofBlue); // on the stone foot
        Parts.Window(b.At(0, top - .85f, .5f), Palette.RoofBlue);
        Parts.Sack(b.At(.75f, 0, .9f), Palette.WallWarm);
        Parts.Sack(b.At(.98f, 0, .65f, 1), Palette.Wall);
        if (level > 1)
        {
            b.Cone(0, 1.15f, -.2f, 1.12f, 1.12f, .07f, 8, Palette.Wood);
            for (var i = 0; i < 8; i++)
            {
                // SinCos returns the sine first, so z takes the sine and x the cosine. The posts
                // stand at 1.05, inside the gallery's edge of 1.12, and start within its boards.
                var (z, x) = MathF.SinCos(i * MathF.Tau / 8);
                b.Box(x * 1.05f, 1.2f, z * 1.05f - .2f, .05f, .24f, .05f, Palette.White);
            }
        }
        if (level > 2)
        {
            b.Box(-1.05f, 0, .55f, .8f, .6f, .9f, Palette.WallWarm);
            Roofs.Gable(b.At(-1.05f, .6f, .55f, MathF.PI / 2), .9f, .4f, .8f, Palette.RoofBlue, Palette.WallWarm);
        }
        // The sails turn about this point, so it must lie on their axle. At z .68 the blades pass
        // in front of the cap, whose edge reaches about .62.
        b.At(0, top - .18f, .68f).Moving(seconds => Matrix4x4.CreateRotationZ(-seconds * .7f), Sails);
    }

    static void Sails(MeshBuilder b)
    {
        // Tips the upright cone so that it points forward. Its back end, .25 behind the hub, sinks
        // into the tower and leaves no gap.
        b.At(Matrix4x4.CreateRotationX(MathF.PI / 2)).Cone(0, -.25f, 0, .13f, .1f, .42f, 6, Palette.WoodDark);
        for (var i = 0; i < 4; i++)
        {
            // Four blades a quarter turn apart; the .5 keeps them from standing as an upright
            // cross at the start.
            var blade = b.At(Matrix4x4.CreateRotationZ(i * MathF.PI / 2 + .5f));
            blade.Box(.9f, -.045f, .08f, 1.6f, .09f, .06f, Palette.Wood);
            // The cloth is drawn twice, the second time turned by half a circle, so it shows from
            // behind too. The .005 offset keeps the two faces from lying in one plane.
            foreach (var side in (ReadOnlySpan<float>)[0, MathF.PI])
                Parts.Panel(blade.At(1.12f, .25f, .08f, side), 0, -.2f, .005f, 1.2f, .4f, Palette.White);
        }
    }

    /// <summary>A house with a beehive oven; then a striped window; then a second floor and a golden loaf.</summary>
    static void Bakery(MeshBuilder b, int level)
    {
        // The second floor comes from taller walls: with the .2 base they end at 1.3, or at 1.95
        // on level 3. The roof is placed from the same value.
        var height = level < 3 ? 1.1f : 1.75f;
        var wall = Palette.WallWarm;
        Houses.Body(b.At(.25f, 0, -.2f), 1.9f, height, 1.6f, wall);
        Roofs.Gable(b.At(.25f, height + .2f, -.2f), 1.9f, .9f, 1.6f, Palette.RoofStraw, wall);
        Parts.Door(b.At(.75f, .2f, .6f), Palette.RoofRed);
        Parts.Window(b.At(-.15f, .55f, .6f), Palette.RoofRed, flowers: level == 1);
        Parts.Window(b.At(1.2f, .55f, -.2f, MathF.PI / 2), Palette.RoofRed);
        Oven(b.At(-1.05f, 0, .1f));
        Parts.Crate(b.At(.05f, 0, 1.15f, .2f), Palette.Wheat);
        if (level > 1) Roofs.Awning(b.At(.3f, 1.25f, .62f), 1.7f, .55f, Palette.RoofRed);
        if (level > 1) Parts.Crate(b.At(-.5f, 0, 1.2f, -.2f), Palette.WoodLight);
        // What follows needs the tall walls: the upper windows start at 1.42, above the eaves of
        // the lower house.
        if (level < 3) return;
        Parts.Windows(b.At(.25f, 1.42f, .6f), 2, .85f, Palette.RoofRed);
        b.Box(1.32f, 1.9f, .75f, .08f, .06f, .6f, Palette.WoodDark);
        Loaf(b.At(1.32f, 1.62f, .95f, .5f));
    }

    static void Oven(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .46f, .44f, .35f, 8, Palette.Stone);
        // Centred on the top of the stone base with the same radius, .44, so the dome continues
        // the base without a ledge.
        b.Ball(0, .35f, 0, .44f, Palette.RoofRed.Mixed(Palette.Stone, .35f), .95f, 8, 5);
        Parts.Panel(b, 0, .32f, .445f, .28f, .24f, Palette.Hair);
        // Lies .005 in front of the dark panel, which itself lies .005 in front of the dome's .44.
        // Equal depths would make the surfaces flicker.
        Parts.Panel(b, 0, .32f, .45f, .18f, .12f, Palette.Carrot);
        b.Cone(0, .65f, -.1f, .13f, .11f, .7f, 6, Palette.StoneDark);
        Parts.Smoke(b.At(0, 1.35f, -.1f));
    }

    static void Loaf(MeshBuilder b)
    {
        // The stretch applies to the crust alone; the cuts are drawn from b and keep their width.
        b.At(Matrix4x4.CreateScale(1.7f, 1, 1)).Ball(0, 0, 0, .18f, Palette.Wood.Mixed(Palette.Wheat, .4f), .9f, 7, 5);
        foreach (var x in (ReadOnlySpan<float>)[-.13f, 0, .13f]) b.Box(x, .1f, 0, .04f, .08f, .22f, Palette.Wheat);
    }

    /// <summary>A white barn with a blue roof; then milk cans and a silo; then a cheese store.</summary>
    static void Dairy(MeshBuilder b, int level)
    {
        Houses.Body(b.At(-.1f, 0, -.25f), 2, 1.05f, 1.5f, Palette.White);
        Roofs.Gable(b.At(-.1f, 1.25f, -.25f), 2, .9f, 1.5f, Palette.RoofBlue, Palette.White);
        Parts.Panel(b, -.1f, .2f, .52f, .8f, .85f, Palette.RoofBlue.Shaded(.85f));
        Parts.Panel(b, -.1f, .24f, .53f, .04f, .8f, Palette.White);
        Parts.Window(b.At(-.82f, .6f, .5f), Palette.RoofBlue, flowers: false);
        Parts.Window(b.At(.9f, .6f, -.25f, MathF.PI / 2), Palette.RoofBlue);
        // Gives 2, 3 or 4 cans in rows of two: i % 2 picks the column and the whole-number i / 2
        // the row, so can 3 stands at x .85, z 1.1.
        for (var i = 0; i < 1 + level; i++) Can(b.At(.55f + i % 2 * .3f, 0, .8f + i / 2 * .3f));
        if (level > 1)
        {
            b.Cone(1.1f, 0, -1, .36f, .36f, 1.9f, 9, Palette.Stone.Shaded(1.12f));
            b.Cone(1.1f, 1.9f, -1, .42f, 0, .4f, 9, Palette.RoofBlue);
        }
        if (level < 3) return;
        b.Box(-.95f, 0, 1, .9f, .4f, .4f, Palette.WoodLight);
        // The cheeses rest on the bench, whose top is at .4, at x -1.22, -.94 and -.66.
        for (var i = 0; i < 3; i++) b.Cone(-1.22f + i * .28f, .4f, 1, .13f, .13f, .12f, 7, Palette.Wheat);
        Roofs.Awning(b.At(-.95f, 1.15f, .52f), 1, .7f, Palette.RoofBlue);
    }

    static void Can(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .12f, .12f, .24f, 7, Palette.Stone.Shaded(1.15f));
        b.Cone(0, .24f, 0, .12f, .06f, .08f, 7, Palette.StoneDark);
        // Starts .01 below the top of the shoulder, so no slit shows between them.
        b.Cone(0, .31f, 0, .08f, .08f, .04f, 7, Palette.Stone);
    }

    /// <summary>A kitchen under a green roof with pots outside; each level adds a hearth.</summary>
    static void Kitchen(MeshBuilder b, int level)
    {
        Houses.Body(b.At(0, 0, -.3f), 2.2f, 1.1f, 1.5f, Palette.Wall);
        Roofs.Hip(b.At(0, 1.3f, -.3f), 2.2f, .75f, 1.5f, Palette.RoofGreen);
        Parts.Door(b.At(-.6f, .2f, .45f), Palette.RoofGreen);
        b.Box(.4f, .55f, .47f, 1, .5f, .07f, Palette.White);
        Parts.Panel(b, .4f, .6f, .51f, .88f, .4f, Palette.WoodDark);
        // Its top, .48 + .07, is the .55 at which the jars stand; move both together.
        b.Box(.4f, .48f, .6f, 1.1f, .07f, .35f, Palette.WoodLight);
        // The index also chooses the filling, so more jars would need more colours in Jar.
        for (var i = 0; i < 3; i++) Jar(b.At(.08f + i * .32f, .55f, .62f), i);
        Parts.Window(b.At(1.1f, .58f, -.3f, MathF.PI / 2), Palette.RoofGreen);
        // One chimney per level, at x -.7, 0 and .7. The middle one, added at level 2, gives no
        // smoke.
        for (var i = 0; i < level; i++) Parts.Chimney(b.At(-.7f + i * .7f, 1.55f, -.6f), .65f, smoke: i != 1);
        Pot(b.At(.85f, 0, 1.05f));
        if (level > 1) Roofs.Awning(b.At(.4f, 1.25f, .47f), 1.2f, .6f, Palette.RoofGreen);
        if (level > 2) Parts.Crate(b.At(-.05f, 0, 1.2f), Palette.Carrot);
        if (level > 2) Parts.Crate(b.At(-1.1f, 0, .95f, .3f), Palette.Cabbage);
    }

    static void Jar(MeshBuilder b, int kind)
    {
        // A kind outside 0 to 2 throws, as the span has three entries and there is no modulo.
        ReadOnlySpan<Rgb> fillings = [Palette.RoofRed, Palette.Wheat, Palette.Leaf];
        b.Cone(0, 0, 0, .08f, .08f, .15f, 6, fillings[kind]);
        b.Cone(0, .15f, 0, .085f, .085f, .04f, 6, Palette.White);
    }

    static void Pot(MeshBuilder b)
    {
        // Three logs about a third of a circle apart, pushed .16 out so they point away from the
        // middle under the pot.
        for (var i = 0; i < 3; i++) b.At(0, 0, 0, i * 2.1f).Box(.16f, 0, 0, .2f, .07f, .07f, Palette.WoodDark);
        b.Cone(0, .08f, 0, .2f, .28f, .25f, 8, Palette.StoneDark.Shaded(.6f));
        b.Cone(0, .29f, 0, .24f, .24f, .01f, 8, Palette.Carrot);
        Parts.Smoke(b.At(0, .35f, 0), .55f);
    }
}
