/*
 * Builds four workshops in three levels each: sawmill, quarry, pottery and weaver. AddLevels hands
 * the builder a level from 1 to 3, and the builder turns it into counts of goods and into extra
 * parts, so one method covers a workshop's whole growth. Houses, Roofs and Parts supply walls,
 * roofs and fittings, while Log, Kiln, Jug and the like are the pieces particular to these crafts.
 * The blade, the crane's arm and the cloths move by functions of the time alone.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Where wood, stone, clay and cloth are worked.</summary>
static class Crafts
{
    static readonly Rgb Clay = 0xC97F52;

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("sawmill", 3, Sawmill);
        models.AddLevels("quarry", 3, Quarry);
        models.AddLevels("pottery", 3, Pottery);
        models.AddLevels("weaver", 3, Weaver);
    }

    /// <summary>A turning blade in front of an open shed; the piles grow, and an office joins them.</summary>
    static void Sawmill(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2.7f, .08f, 2.7f, Palette.Path);
        b.Box(.1f, .08f, -.75f, 2.2f, .95f, .08f, Palette.WoodLight);
        for (var i = 0; i < 4; i++)
            b.Box(i % 2 == 0 ? -1 : 1.2f, .08f, i < 2 ? -1.2f : -.15f, .11f, 1.1f, .11f, Palette.WoodDark);
        Roofs.Gable(b.At(.1f, 1.15f, -.68f), 2.3f, .6f, 1.1f, Palette.RoofGreen, Palette.WoodLight);
        // Two layers of three logs: i / 3 is the layer, i % 3 the place in it. At .27 apart, logs
        // .26 thick just clear each other.
        for (var i = 0; i < 6; i++) Log(b.At(.1f, .2f + i / 3 * .24f, -.55f + i % 3 * .27f), 1.7f, .13f);

        b.Box(.35f, .08f, .6f, 1.5f, .34f, .5f, Palette.Wood);
        Log(b.At(-.05f, .54f, .6f), .8f, .12f);
        // The table's top is at .42 and the blade's centre at .46, so a little more than half of
        // the blade shows. It starts at x = .26 and the log ends at .35: the blade sits in the
        // cut.
        b.At(.6f, .46f, .6f).Moving(seconds => Matrix4x4.CreateRotationZ(-seconds * 5), Blade);
        for (var i = 0; i < level * 2; i++)
        {
            // Boards .08 thick are stacked .09 apart, 2, 4 or 6 of them. A small turn on every
            // second one keeps the pile from looking like a single block.
            var board = b.At(-.95f, .08f + i * .09f, .7f, i % 2 * .06f);
            board.Box(0, 0, 0, .42f, .08f, 1, i % 2 == 0 ? Palette.WoodLight : Palette.Wheat);
        }
        // The level stands in the loop's condition, so level 1 has no such pile. Logs 0 and 1 lie
        // at z = 1.08 and 1.34, and log 2 rests above the gap at 1.21.
        for (var i = 0; i < 3 && level > 1; i++)
            Log(b.At(.5f, .2f + i / 2 * .22f, 1.08f + i % 2 * .26f + i / 2 * .13f), 1.3f, .125f);
        if (level > 2) Parts.Chimney(b.At(.85f, 1.3f, -.85f), .85f);
    }

    static void Blade(MeshBuilder b)
    {
        // Cones stand along y. This turn lays the axis along z, the axis the caller spins the
        // blade about.
        var disc = b.At(Matrix4x4.CreateRotationX(MathF.PI / 2));
        disc.Cone(0, -.02f, 0, .34f, .34f, .04f, 9, Palette.Stone.Shaded(1.15f));
        disc.Cone(0, .01f, 0, .1f, .1f, .05f, 6, Palette.RoofRed);
    }

    /// <summary>A trunk that lies along x, its middle at y = 0.</summary>
    public static void Log(MeshBuilder b, float length, float radius)
    {
        // The shift comes first and centres the trunk, then the turn lays y along +x. In the other
        // order the log would lie half its length too low. The pale cut face ends up at the +x
        // end.
        var trunk = b.At(Matrix4x4.CreateTranslation(0, -length / 2, 0) * Matrix4x4.CreateRotationZ(-MathF.PI / 2));
        trunk.Cone(0, 0, 0, radius, radius, length, 6, Palette.Wood);
        trunk.Cone(0, length, 0, radius * .75f, radius * .75f, .01f, 6, Palette.WoodLight);
    }

    /// <summary>A rock face with a crane; cut blocks pile up, then a cutter's hut stands beside them.</summary>
    static void Quarry(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2.8f, .06f, 2.8f, Palette.Stone.Shaded(1.08f), .1f);
        // The turn belongs to the parent, so it swings the rock around the quarry's middle and not
        // around the rock's own centre. Changing an angle moves the rock as well.
        b.At(0, 0, 0, .2f).Box(-.55f, 0, -.8f, 1.5f, 1.2f, .9f, Palette.StoneDark, .15f);
        b.At(0, 0, 0, -.15f).Box(.45f, 0, -.95f, 1.2f, .8f, .8f, Palette.Stone, .12f);
        b.At(0, 0, 0, .5f).Box(-.6f, 1, -1.1f, .8f, .6f, .6f, Palette.Stone, .15f);
        // 3, 5 or 7 blocks, three to a row: i / 3 lifts a full row by .3, just over a block's
        // height of .28.
        for (var i = 0; i < 1 + level * 2; i++)
        {
            var shade = Palette.Stone.Shaded(1.1f - i % 2 * .07f);
            b.Box(-.95f + i % 3 * .45f, .05f + i / 3 * .3f, .75f + i / 3 * .05f, .4f, .28f, .4f, shade);
        }
        Crane(b.At(.75f, 0, .35f));
        // What follows is gated by these returns: the box of stones appears from level 2 on, the
        // hut at level 3.
        if (level == 1) return;
        b.Box(.95f, 0, 1.1f, .5f, .25f, .35f, Palette.Wood);
        for (var i = 0; i < 2; i++) b.Ball(.85f + i * .2f, .3f, 1.1f, .14f, Palette.StoneDark, .8f, 5, 3);
        if (level < 3) return;
        Houses.Body(b.At(-.9f, 0, -.05f), .85f, .6f, .7f, Palette.WallWarm);
        Roofs.Gable(b.At(-.9f, .8f, -.05f), .85f, .4f, .7f, Palette.RoofBlue, Palette.WallWarm);
        Parts.Panel(b, -.9f, .2f, .31f, .3f, .5f, Palette.WoodDark);
    }

    static void Crane(MeshBuilder b)
    {
        b.Box(0, 0, 0, .14f, 1.7f, .14f, Palette.Wood);
        // The arm swings between -1 and 0 radians, about once in 16 seconds. Rope and block are
        // built in the arm's space, so they stay under its tip; the block's top, at -.7, is the
        // rope's lower end.
        b.At(0, 1.6f, 0).Moving(seconds => Matrix4x4.CreateRotationY(-.5f + .5f * MathF.Sin(seconds * .4f)), arm =>
        {
            arm.Box(-.35f, 0, 0, 1.4f, .1f, .1f, Palette.WoodLight);
            arm.Box(-.95f, -.7f, 0, .025f, .7f, .025f, Palette.Hair);
            arm.Box(-.95f, -.95f, 0, .3f, .25f, .3f, Palette.Stone.Shaded(1.1f));
        });
    }

    /// <summary>A domed kiln and shelves of jugs; then a workshop; then a second kiln.</summary>
    static void Pottery(MeshBuilder b, int level)
    {
        Kiln(b.At(-.75f, 0, -.5f));
        if (level > 2) Kiln(b.At(-.9f, 0, .75f, 0, .7f));
        var width = level == 1 ? 1.1f : 1.4f;
        // With Houses.Body, the roof goes at the wall height plus .2, here 1.15, and doors start
        // at .2. The other houses in this class keep the same sum.
        Houses.Body(b.At(.6f, 0, -.5f), width, .95f, 1.2f, Palette.WallWarm);
        Roofs.Gable(b.At(.6f, 1.15f, -.5f), width, .65f, 1.2f, Clay, Palette.WallWarm);
        Parts.Door(b.At(.6f, .2f, .1f), Clay);
        // The window sits at width / 2, so it stays on the side wall when the house widens from
        // 1.1 to 1.4. The quarter turn makes it face +x.
        Parts.Window(b.At(.6f + width / 2, .52f, -.5f, MathF.PI / 2), Clay);
        b.Box(.55f, .0f, .95f, 1.4f, .3f, .4f, Palette.WoodLight);
        for (var i = 0; i < 2 + level; i++) Jug(b.At(.05f + i * .26f, .3f, .95f), i);
        for (var i = 0; i < level; i++) Jug(b.At(-.2f + i * .05f, 0, .4f + i * .35f, 0, 1.5f), i + 1);
    }

    static void Kiln(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .6f, .58f, .3f, 9, Palette.Stone);
        b.Ball(0, .35f, 0, .57f, Clay, 1.15f, 9, 5);
        Parts.Panel(b, 0, .2f, .6f, .32f, .36f, Palette.Hair);
        Parts.Panel(b, 0, .2f, .61f, .2f, .2f, Palette.Carrot);
        b.Cone(0, .9f, 0, .17f, .14f, .4f, 7, Palette.StoneDark);
        Parts.Smoke(b.At(0, 1.3f, 0));
    }

    static void Jug(MeshBuilder b, int kind)
    {
        ReadOnlySpan<Rgb> glazes = [Clay, Palette.RoofBlue, Palette.Wall, Palette.RoofGreen];
        // The modulus lets a caller pass any count from 0 up: the fifth jug on the shelf, kind 4,
        // is Clay again.
        var glaze = glazes[kind % glazes.Length];
        b.Cone(0, 0, 0, .06f, .11f, .12f, 6, glaze);
        b.Cone(0, .12f, 0, .11f, .05f, .1f, 6, glaze);
        b.Cone(0, .22f, 0, .05f, .07f, .04f, 6, glaze.Shaded(.85f));
    }

    /// <summary>A house with coloured cloth drying in the wind: more lines with each level.</summary>
    static void Weaver(MeshBuilder b, int level)
    {
        Rgb violet = 0x9B7BC4;
        Houses.Body(b.At(-.1f, 0, -.55f), 2.1f, 1.05f, 1.3f, Palette.Wall);
        Roofs.Gable(b.At(-.1f, 1.25f, -.55f), 2.1f, .85f, 1.3f, violet, Palette.Wall);
        Parts.Door(b.At(-.55f, .2f, .1f), violet);
        Parts.Window(b.At(.4f, .58f, .1f), violet);
        Parts.Window(b.At(.95f, .58f, -.55f, MathF.PI / 2), violet);
        for (var i = 0; i < level; i++) ClothLine(b.At(.2f, 0, .6f + i * .4f), i);
        // Three tapering cones, each .13 high, stacked without gaps. The next one starts .03
        // narrower than the last.
        for (var i = 0; i < 3; i++)
            b.Cone(-1.05f, i * .13f, .65f, .2f - i * .03f, .18f - i * .03f, .13f, 7, i == 1 ? violet : Palette.Flower);
    }

    static void ClothLine(MeshBuilder b, int line)
    {
        ReadOnlySpan<Rgb> cloths = [Palette.Flower, Palette.Wheat, 0x9B7BC4, Palette.Glass, Palette.RoofGreen];
        foreach (var x in (ReadOnlySpan<float>)[-.95f, .95f]) b.Box(x, 0, 0, .06f, .85f, .06f, Palette.WoodDark);
        b.Box(0, .8f, 0, 1.9f, .02f, .02f, Palette.White);
        for (var i = 0; i < 3; i++)
        {
            var color = cloths[(i + line * 2) % cloths.Length];
            // The origin lies on the rope at .8 and the cloth hangs below it, so the turn about x
            // swings the lower edge while the upper one stays on the rope.
            b.At(-.6f + i * .6f, .8f, 0).Moving(
                seconds => Matrix4x4.CreateRotationX(.22f * MathF.Sin(seconds * 1.8f + i + line)), cloth =>
                {
                    // The second panel is this one turned half round, which gives the cloth a
                    // back.
                    Parts.Panel(cloth, 0, -.55f, 0, .48f, .55f, color);
                    Parts.Panel(cloth.At(0, 0, 0, MathF.PI), 0, -.55f, 0, .48f, .55f, color);
                });
        }
    }
}
