using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Guilds.Buildings.Models.GuildParts;

namespace Kestrel.Tidewood.Game.Guilds.Buildings.Models;

/// <summary>What stands on Beacon Rock with or without a guild. It gets finer as the guild's level rises.</summary>
static class GuildPlaceModels
{
    public const int Levels = 3;

    public const string
        Lighthouse = "guild/lighthouse", ProjectHouse = "guild/project-house", Bank = "guild/bank", Log = "guild/log",
        Square = "guild/square";

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels(Lighthouse, Levels, BuildLighthouse);
        models.AddLevels(ProjectHouse, Levels, BuildProjectHouse);
        models.AddLevels(Bank, Levels, BuildBank);
        models.AddLevels(Log, Levels, BuildLog);
        models.AddLevels(Square, Levels, BuildSquare);
    }

    /// <summary>The tower that the storm broke; then a keeper's hut; then a gallery with flags.</summary>
    static void BuildLighthouse(MeshBuilder b, int level)
    {
        for (var i = 0; i < 4; i++)
        {
            var radius = 1.5f - i * .12f;
            b.Cone(0, i * 1.2f, 0, radius, radius - .12f, 1.2f, 10, i % 2 == 0 ? Palette.White : Palette.RoofRed);
        }
        for (var i = 0; i < 5; i++)
            b.At(0, 4.8f, 0, 1 + i * .7f).Box(.85f, 0, 0, .3f, .3f + i * 37 % 5 * .22f, .62f, Palette.White);
        var front = b.At(0, 0, 0, MathF.Tau / 10);
        Parts.Door(front.At(0, 0, 1.4f), Palette.RoofBlue);
        Parts.Window(front.At(0, 2.7f, 1.17f), Roof, flowers: false);
        Parts.Flag(b.At(-2.2f, 0, 1.2f), 2.6f, Roof);
        if (level == 1)
        {
            b.At(2.1f, .35f, -.3f).Rolled(-1.1f).Cone(0, 0, 0, .7f, 0, .8f, 8, Palette.RoofRed);
            Parts.Barrel(b.At(-.6f, 0, 2));
            return;
        }

        var hut = b.At(1.75f, 0, -.5f);
        Walls(hut, 1.5f, 1.1f, 1.3f);
        Roofs.Gable(hut.At(0, 1.1f, 0), 1.5f, .65f, 1.3f, Roof, Palette.Wall);
        Parts.Window(hut.At(.75f, .5f, 0, QuarterTurn), Roof);
        Lamp(b.At(-.4f, 0, 2.2f));
        if (level == 2) return;

        b.Cone(0, 3.45f, 0, 1.15f, 1.65f, .2f, 10, Palette.WoodDark);
        for (var post = 0; post < 10; post++)
        {
            b.Around(post, 10).Box(1.55f, 3.65f, 0, .07f, .42f, .07f, Palette.Gold);
            b.Around(post + .5f, 10).Box(1.48f, 4.05f, 0, .06f, .06f, 1, Palette.Gold);
        }
        Bunting(b, new(-.9f, 3.6f, 1.25f), new(-2.2f, 2.2f, 1.2f));
        Bunting(b, new(1.5f, 3.6f, .4f), new(2.7f, 1.1f, .3f));
        Banner(front.At(0, 2.35f, 1.28f), .75f);
    }

    /// <summary>A workshop with plans on a table; then a crane; then a tower.</summary>
    static void BuildProjectHouse(MeshBuilder b, int level)
    {
        var house = b.At(-.3f, 0, -.5f);
        Walls(house, 3.4f, 1.9f, 2.2f);
        Roofs.Gable(house.At(0, 1.9f, 0), 3.4f, 1.25f, 2.2f, Roof, Palette.WoodLight);
        house.Box(0, 0, 1.3f, 1.5f, 2, .7f, Palette.WallWarm);
        Roofs.Gable(house.At(0, 2, .8f, QuarterTurn), 1.7f, .75f, 1.5f, Roof, Palette.WoodLight);
        house.Box(0, 0, 1.66f, 1.1f, 1.35f, .06f, Palette.White);
        foreach (var side in Parts.Sides)
        {
            Parts.Panel(house, side * .25f, 0, 1.7f, .46f, 1.26f, Palette.WoodDark);
            Parts.Window(house.At(side * 1.2f, .9f, 1.1f), Roof);
        }
        Parts.Windows(house.At(1.7f, .9f, 0, QuarterTurn), 2, .9f, Roof, flowers: false);
        house.At(0, 1.85f, 1.7f).Moving(seconds => Matrix4x4.CreateRotationZ(seconds * .5f), Cog);
        Parts.Chimney(house.At(-1.1f, 2.6f, -.3f));
        PlanTable(b.At(-1.55f, 0, 1.45f));
        for (var i = 0; i < 3; i++) b.Box(1.2f, i * .1f, 1.3f + i % 2 * .08f, 1.1f, .09f, .5f, Palette.WoodLight);
        if (level == 1) return;

        Crane(b.At(2.05f, 0, -.9f));
        Parts.Crate(b.At(2.05f, 0, 1.2f, .3f), Palette.Brick);
        if (level == 2) return;

        var tower = house.At(.9f, 2.6f, 0);
        tower.Box(0, 0, 0, .8f, 1.2f, .8f, Palette.Wall);
        Star(tower.At(0, .85f, .41f), .26f, Palette.Gold);
        Star(tower.At(.41f, .85f, 0, QuarterTurn), .26f, Palette.Gold);
        Roofs.Hip(tower.At(0, 1.2f, 0), .8f, .8f, .8f, Palette.Gold);
        Parts.Flag(tower.At(0, 1.9f, 0), .7f, Roof);
    }

    static void Cog(MeshBuilder b)
    {
        b.Pitched().Cone(0, 0, 0, .24f, .24f, .06f, 8, Palette.Gold);
        b.Pitched().Cone(0, 0, 0, .09f, .09f, .08f, 6, Palette.WoodDark);
        for (var i = 0; i < 8; i++) b.Rolled(i * MathF.Tau / 8).Box(0, .2f, .03f, .11f, .13f, .06f, Palette.Gold);
    }

    static void PlanTable(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * .35f, 0, 0, .07f, .55f, .45f, Palette.WoodDark);
        var top = b.At(0, .55f, 0).Pitched(.4f);
        top.Box(0, 0, 0, .95f, .05f, .65f, Palette.WoodLight);
        top.Box(0, .05f, 0, .75f, .01f, .5f, Palette.RoofBlue);
        top.Box(0, .06f, .05f, .34f, .01f, .22f, Palette.White);
    }

    static void Crane(MeshBuilder b)
    {
        b.Box(0, 0, 0, .5f, .2f, .5f, Palette.StoneDark);
        b.Box(0, .2f, 0, .16f, 2.7f, .16f, Palette.WoodDark);
        b.Box(0, 2.75f, .5f, .13f, .13f, 1.7f, Palette.Wood);
        b.Rod(new(0, 1.9f, 0), new(0, 2.75f, .8f), .05f, Palette.Wood);
        b.At(0, 2.75f, 1.25f).Swinging(.1f, 1.3f, load =>
        {
            load.Box(0, -1.1f, 0, .03f, 1.1f, .03f, Palette.Hair);
            load.Box(0, -1.45f, 0, .42f, .35f, .42f, Palette.Stone);
        });
    }

    /// <summary>A strongroom behind columns; then a dome with a coin; then all in gold.</summary>
    static void BuildBank(MeshBuilder b, int level)
    {
        for (var step = 0; step < 3; step++)
            b.Box(0, step * .1f, -step * .12f, 3.1f - step * .15f, .1f, 3.3f - step * .3f, Palette.Stone);
        var hall = b.At(0, .3f, -.55f);
        hall.Box(0, 0, 0, 2.5f, 1.6f, 1.8f, Palette.Wall);
        hall.Box(0, 1.6f, .35f, 2.75f, .2f, 2.7f, Palette.Stone);
        Roofs.Gable(hall.At(0, 1.8f, .35f, QuarterTurn), 2.5f, .7f, 2.5f, Roof, Palette.White);
        for (var i = 0; i < 4; i++)
        {
            var column = hall.At(-1.1f + i * 2.2f / 3, 0, 1.45f);
            column.Cone(0, 0, 0, .13f, .11f, 1.5f, 8, Palette.White);
            column.Box(0, 1.48f, 0, .3f, .12f, .3f, level < 3 ? Palette.White : Palette.Gold);
        }
        hall.At(0, .65f, .9f).Pitched().Cone(0, 0, 0, .55f, .5f, .1f, 12, Palette.Slate);
        Cog(hall.At(0, .65f, 1));
        Coin(hall.At(0, 2.08f, 1.66f), .23f);
        Parts.Windows(hall.At(1.25f, .7f, 0, QuarterTurn), 2, .8f, Roof, flowers: false);
        Parts.Sack(b.At(1.75f, 0, 1.1f, 0, 1.4f), Palette.WallWarm);
        if (level == 1) return;

        hall.Cone(0, 2.1f, -.1f, .62f, .62f, .65f, 10, Palette.Wall);
        hall.Ball(0, 2.75f, -.1f, .66f, level < 3 ? Roof : Palette.Gold, .85f, 10, 6);
        hall.At(0, 3.65f, -.1f).Turning(1.1f, coin => Coin(coin, .32f));
        if (level == 2) return;

        foreach (var side in Parts.Sides) Lamp(b.At(side * 1.3f, 0, 1.85f));
        for (var i = 0; i < 3; i++)
            b.Cone(1.8f + i % 2 * .2f, 0, .1f + i * .24f, .15f, .15f, .5f - i * .14f, 8, Palette.Gold);
    }

    /// <summary>A roofed board with notes; then the book on its desk; then lamps and a bell.</summary>
    static void BuildLog(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1.4f, 1.3f, .14f, 12, Palette.StoneDark);
        var board = b.At(0, .14f, 0, .6f).At(0, 0, -.3f);
        foreach (var side in Parts.Sides) board.Box(side * .85f, 0, 0, .13f, 1.9f, .13f, Palette.WoodDark);
        board.Box(0, .55f, 0, 1.65f, 1.1f, .08f, Palette.Wood);
        Roofs.Gable(board.At(0, 1.9f, 0), 1.8f, .3f, .3f, Roof, Palette.WoodDark);
        Rgb[] papers = [Palette.Paper, Palette.Lemon, Palette.Blossom, Palette.Ice, Palette.Paper, Palette.Lemon];
        for (var i = 0; i < 3 + level; i++)
        {
            var note = board.At(-.5f + i % 3 * .5f, i < 3 ? 1.12f : .64f, .05f).Rolled((i * 5 % 3 - 1) * .09f);
            Parts.Panel(note, 0, 0, 0, .36f, .42f, papers[i]);
            Parts.Panel(note, 0, .34f, .01f, .06f, .06f, Palette.Berry);
        }
        if (level == 1) return;

        board.Cone(0, 0, .95f, .2f, .07f, .5f, 6, Palette.WoodDark);
        var book = board.At(0, .5f, .95f).Pitched(.45f);
        book.Box(0, 0, 0, .72f, .04f, .48f, Roof);
        foreach (var side in Parts.Sides) book.Box(side * .17f, .04f, 0, .31f, .05f, .42f, Palette.Paper);
        if (level == 2) return;

        foreach (var side in Parts.Sides) Lamp(board.At(side * 1.05f, 0, .7f), 1);
        Star(board.At(0, 2.55f, 0), .28f, Palette.Gold);
    }

    /// <summary>The paving between the buildings, around the log; then benches; then bunting.</summary>
    static void BuildSquare(MeshBuilder b, int level)
    {
        var paving = Palette.Shingle.Shaded(1.12f);
        b.Box(2.25f, 0, -3.2f, 12.5f, .02f, 1.3f, paving);
        b.Box(-2.5f, 0, 2.9f, 11.5f, .02f, 1.3f, paving);
        b.Box(5.5f, 0, 2.9f, 7, .02f, 1.3f, paving);
        b.Box(3, 0, 5.6f, 1.2f, .02f, 5, paving);
        b.Box(-2.4f, 0, 7.7f, 12, .02f, 1.1f, paving);
        b.Cone(0, 0, 0, 3.6f, 3.55f, .03f, 20, Palette.Stone);
        b.Cone(0, 0, 0, 3.3f, 3.3f, .04f, 20, paving);
        for (var i = 0; i < 8; i++)
            b.Around(i, 8).Tri(new(1.3f, .05f, .45f), new(3, .05f, 0), new(1.3f, .05f, -.45f),
                i % 2 == 0 ? Roof.Mixed(paving, .45f) : Palette.Stone);
        Vector3[] lamps = [new(-2.9f, 0, 2), new(-2.9f, 0, -2.3f), new(2.9f, 0, -2.3f)];
        foreach (var lamp in lamps) Lamp(b.At(lamp.X, 0, lamp.Z), 1.7f);
        if (level == 1) return;

        Bench(b.At(-2.7f, .04f, -.2f, QuarterTurn));
        Bench(b.At(3.2f, .04f, -.2f, -QuarterTurn));
        if (level == 2) return;

        var up = new Vector3(0, 1.7f, 0);
        Bunting(b, lamps[0] + up, lamps[1] + up);
        Bunting(b, lamps[1] + up, lamps[2] + up);
    }
}
