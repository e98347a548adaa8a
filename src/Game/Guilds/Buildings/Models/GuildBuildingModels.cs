using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Guilds.Buildings.Models.GuildParts;

namespace Kestrel.Tidewood.Game.Guilds.Buildings.Models;

/// <summary>The buildings that a guild upgrades with its funds.</summary>
static class GuildBuildingModels
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("guild/hall", 3, Hall);
        models.AddLevels("guild/depot", 3, Depot);
        models.AddLevels("guild/signal-mast", 3, SignalMast);
        models.AddLevels("guild/theatre", 3, Theatre);
    }

    /// <summary>A hall with a long table; then an upper floor; then a round tower.</summary>
    static void Hall(MeshBuilder b, int level)
    {
        var height = level == 1 ? 1.4f : 2.2f;
        var hall = b.At(0, 0, -.45f);
        Walls(hall, 2.6f, height, 1.7f);
        Roofs.Gable(hall.At(0, height, 0), 2.6f, 1.05f, 1.7f, Roof, Palette.Wall);
        Parts.Door(hall.At(0, .2f, .92f), Roof);
        Parts.Windows(hall.At(0, .65f, .85f), 2, 1.5f, Roof);
        Parts.Window(hall.At(1.3f, .65f, 0, QuarterTurn), Roof);
        Parts.Chimney(hall.At(-.8f, height + .6f, -.2f));
        b.Box(-.8f, 0, 1.15f, .8f, .3f, .12f, Palette.WoodDark);
        b.Box(-.8f, .3f, 1.15f, 1.1f, .06f, .45f, Palette.White);
        for (var i = 0; i < 3; i++)
            b.Ball(-1.15f + i * .35f, .42f, 1.15f, .09f, i == 1 ? Palette.Berry : Palette.Wheat);
        if (level == 1)
        {
            Parts.Flag(b.At(1.35f, 0, .75f), 2.1f, Palette.Gold);
            return;
        }

        Parts.Windows(hall.At(0, 1.5f, .85f), 2, 1.5f, Roof, flowers: false);
        Banner(hall.At(0, 2.1f, .85f), .65f);
        Banner(hall.At(1.3f, 2.5f, 0, QuarterTurn));
        if (level == 2) return;

        var tower = b.At(1.05f, 0, .65f);
        tower.Cone(0, 0, 0, .5f, .46f, 3, 8, Palette.Stone);
        tower.Cone(0, 3, 0, .46f, .6f, .15f, 8, Palette.Gold);
        tower.Cone(0, 3.15f, 0, .64f, 0, 1.2f, 8, Roof);
        for (var i = 0; i < 2; i++) Parts.Panel(tower.At(0, 0, 0, .4f), 0, 1.1f + i, .46f, .2f, .42f, Palette.Glass);
        Parts.Flag(tower.At(0, 4.25f, 0), .6f, Palette.Gold);
    }

    /// <summary>An open shed full of goods; then a loft with a hoist; then a silo.</summary>
    static void Depot(MeshBuilder b, int level)
    {
        var height = level == 1 ? 1.3f : 2.1f;
        var shed = b.At(-.3f, 0, -.3f);
        Walls(shed, 2, height, 2);
        Roofs.Gable(shed.At(0, height, 0, QuarterTurn), 2, .95f, 2, Roof, Palette.WoodLight);
        shed.Box(0, 0, 1.06f, 1.15f, 1.1f, .08f, Palette.WoodLight);
        Parts.Panel(shed, 0, 0, 1.11f, .95f, 1, Palette.Timber);
        Parts.Crate(b.At(-1.15f, 0, 1.15f, .2f), Palette.Carrot);
        Parts.Crate(b.At(.55f, 0, 1.15f, -.2f), Palette.Cabbage);
        Parts.Sack(b.At(-.45f, 0, 1.05f), Palette.WallWarm);
        Parts.Barrel(b.At(1.15f, 0, 1.1f));
        Star(shed.At(0, height + .35f, 1.02f), .22f, Palette.Gold);
        if (level < 3) Parts.Windows(shed.At(1, .65f, 0, QuarterTurn), 2, .8f, Roof, flowers: false);
        if (level == 1) return;

        Parts.Panel(shed, 0, 1.3f, 1.02f, .6f, .6f, Palette.Timber);
        shed.Box(0, 2.05f, 1.3f, .1f, .1f, .7f, Palette.WoodDark);
        shed.At(0, 2.05f, 1.55f).Swinging(.12f, 1.5f, load =>
        {
            load.Box(0, -.45f, 0, .02f, .45f, .02f, Palette.Hair);
            Parts.Sack(load.At(0, -.75f, 0), Palette.Wheat);
        });
        if (level == 2) return;

        var silo = b.At(1.05f, 0, -.3f);
        silo.Cone(0, 0, 0, .5f, .5f, 2.6f, 10, Palette.Stone);
        for (var i = 1; i < 4; i++) silo.Cone(0, i * .65f, 0, .52f, .52f, .07f, 10, Palette.Gold);
        silo.Cone(0, 2.6f, 0, .62f, 0, .7f, 10, Roof);
        Parts.Flag(silo.At(0, 3.2f, 0), .6f, Palette.Gold);
    }

    /// <summary>A mast beside a hut. It grows, and gets a lookout and more flags.</summary>
    static void SignalMast(MeshBuilder b, int level)
    {
        var height = 2.4f + level * .7f;
        var hut = b.At(-.65f, 0, -.6f);
        Walls(hut, 1.3f, 1.2f, 1.3f);
        Roofs.Hip(hut.At(0, 1.2f, 0), 1.3f, .75f, 1.3f, Roof);
        Parts.Door(hut.At(0, .2f, .72f), Roof);
        var mast = b.At(.55f, 0, .3f, MathF.PI / 4);
        mast.Cone(0, 0, 0, .5f, .42f, .25f, 8, Palette.StoneDark);
        mast.Cone(0, .25f, 0, .09f, .05f, height, 6, Palette.White);
        mast.Box(0, height - .5f, 0, 1.3f, .07f, .07f, Palette.White);
        Parts.Flag(mast.At(0, height, 0), .6f, Roof);
        foreach (var side in Parts.Sides)
            Hoist(mast.At(side * .62f, height - .5f, 0), side, flags: level + 1);
        Parts.Barrel(b.At(-.9f, 0, .9f));
        if (level == 1) return;

        mast.Cone(0, height * .5f, 0, .22f, .36f, .35f, 8, Palette.Wood);
        if (level == 2) return;

        mast.Cone(0, height * .5f + .35f, 0, .38f, .38f, .05f, 8, Palette.Gold);
        mast.At(0, height - 1, .12f)
            .Swinging(.3f, 2.2f, bell => bell.Cone(0, -.3f, 0, .2f, .08f, .3f, 7, Palette.Gold));
        Lamp(b.At(.1f, 0, 1.25f));
    }

    /// <summary>A line that hangs down from here, with two-coloured flags on one side.</summary>
    static void Hoist(MeshBuilder b, float side, int flags)
    {
        Rgb[] colors = [Palette.Berry, Palette.Lemon, Palette.Cobalt, Palette.White, Palette.Teal];
        b.Box(0, -flags * .42f - .2f, 0, .025f, flags * .42f + .2f, .025f, Palette.WoodDark);
        for (var i = 0; i < flags * 2; i++)
            Parts.Panel(b, side * (.11f + i % 2 * .22f), -.42f - i / 2 * .42f, 0, .22f, .33f,
                colors[(i + (side > 0 ? 0 : 2)) % colors.Length]);
    }

    /// <summary>A sheet for lantern pictures; then curtains and a roof; then lights all around.</summary>
    static void Theatre(MeshBuilder b, int level)
    {
        var stage = b.At(0, 0, -.9f);
        stage.Box(0, 0, 0, 2.7f, .3f, 1, Palette.WoodLight);
        stage.Box(0, .45f, -.3f, 2.1f, 1.25f, .06f, Palette.White);
        Parts.Panel(stage, 0, .55f, -.26f, 1.9f, 1.05f, Palette.Ice);
        Parts.Panel(stage, 0, .55f, -.25f, 1.9f, .35f, Palette.Lagoon);
        stage.At(0, .85f, -.23f)
            .Moving(seconds => Matrix4x4.CreateTranslation(.55f * MathF.Sin(seconds * .6f), 0, 0), Boat);
        foreach (var side in Parts.Sides) stage.Box(side * 1.15f, .3f, -.3f, .12f, 1.6f, .12f, Palette.WoodDark);
        for (var i = 0; i < level + 1; i++) Bench(b.At(i % 2 * 1.4f - .7f, 0, .3f + i / 2 * .7f, MathF.PI));
        b.Cone(0, 0, 1.25f, .14f, .04f, .6f, 3, Palette.WoodDark);
        b.Box(0, .6f, 1.25f, .24f, .24f, .34f, Palette.Gold);
        if (level == 1) return;

        foreach (var side in Parts.Sides) stage.Box(side * 1.15f, .3f, -.15f, .36f, 1.6f, .3f, Palette.Wine, .04f);
        Roofs.Hip(stage.At(0, 1.9f, -.2f), 2.5f, .45f, .4f, Roof);
        if (level == 2) return;

        Star(stage.At(0, 2.6f, -.15f), .36f, Palette.Gold);
        for (var i = 0; i < 7; i++) stage.Ball(-1.2f + i * .4f, 1.85f, .18f, .07f, Palette.Lemon, 1, 5, 3);
        foreach (var side in Parts.Sides) Lamp(b.At(side * 1.38f, 0, 1.35f), 1.1f);
    }

    static void Boat(MeshBuilder b)
    {
        b.Quad(new(-.15f, 0, 0), new(.15f, 0, 0), new(.25f, .13f, 0), new(-.25f, .13f, 0), Palette.Wood);
        b.Tri(new(-.12f, .16f, 0), new(.2f, .16f, 0), new(-.05f, .55f, 0), Palette.Berry);
    }
}
