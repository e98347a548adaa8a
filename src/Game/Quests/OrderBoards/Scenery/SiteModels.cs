using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>Where orders are taken: market stall, harbour, airfield and the customers' tent.</summary>
static class SiteModels
{
    public const string Market = "orders/market", Dock = "orders/harbour", Airfield = "orders/airfield";
    public const string Customers = "orders/customers";

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Market, b => Stall(b, Palette.RoofRed, [Palette.Carrot, Palette.Cabbage, Palette.Berry]));
        models.Add(Customers, b => Stall(b, Palette.Violet, [Palette.Crystal, Palette.Orchid, Palette.Lemon]));
        models.Add(Dock, Quay);
        models.Add(Airfield, Runways);
    }

    /// <summary>A counter under a striped roof, and beside it the board with its notes.</summary>
    static void Stall(MeshBuilder b, Rgb stripes, Rgb[] goods)
    {
        b.Box(0, -.15f, 0, 3.9f, .22f, 2.4f, Palette.WoodLight);
        var stall = b.At(-.6f, .07f, 0);
        stall.Box(0, 0, .55f, 2.1f, .6f, .6f, Palette.Wood);
        stall.Box(0, 0, -.8f, 2.1f, 2.1f, .12f, Palette.WallWarm);
        foreach (var side in Parts.Sides) stall.Box(side * 1.05f, 0, .5f, .09f, 1.65f, .09f, Palette.WoodDark);
        Roofs.Awning(stall.At(0, 2.25f, -.85f), 2.5f, 1.45f, stripes);
        for (var i = 0; i < goods.Length; i++) Parts.Crate(stall.At((i - 1) * .66f, .6f, .62f, 0, 1.2f), goods[i]);

        var board = b.At(1.3f, .07f, .3f, .45f);
        Parts.Board(board, 1.15f, 1.25f);
        Roofs.Gable(board.At(0, 1.58f, 0), 1.2f, .25f, .3f, stripes, Palette.Wood);
        for (var i = 0; i < 4; i++)
        {
            var note = board.At((i % 2 - .5f) * .5f, .45f + i / 2 * .53f, .075f).Rolled((i % 3 - 1) * .09f);
            Parts.Panel(note, 0, 0, 0, .38f, .43f, Palette.White);
            Parts.Panel(note, 0, .33f, .01f, .08f, .08f, goods[i % goods.Length]);
        }

        Parts.Barrel(b.At(-1.75f, .07f, 1));
        Parts.Sack(b.At(1.5f, .07f, -.7f), Palette.Wall);
    }

    /// <summary>A warehouse on the shore, and a pier towards +z that widens where the ship lies.</summary>
    static void Quay(MeshBuilder b)
    {
        var house = b.At(0, 0, -.9f);
        house.Box(0, -.1f, .4f, 4.2f, .16f, 3.8f, Palette.Stone);
        house.Box(0, 0, 0, 3, 1.8f, 2.2f, Palette.Brick);
        Roofs.Gable(house.At(0, 1.8f, 0, MathF.PI / 2), 2.2f, 1.1f, 3, Palette.RoofBlue, Palette.Wall);
        house.Box(0, 0, 1.1f, 1.25f, 1.35f, .08f, Palette.White);
        foreach (var side in Parts.Sides)
        {
            Parts.Panel(house, side * .28f, .05f, 1.15f, .52f, 1.2f, Palette.RoofBlue.Shaded(.8f));
            Parts.Window(house.At(side * 1.05f, .8f, 1.1f), Palette.White, flowers: false);
        }

        Parts.Barrel(b.At(1.6f, .06f, .7f, 0, 1.4f));
        Parts.Sack(b.At(-1.5f, .06f, .8f), Palette.Wall);
        Planks(b.At(.4f, 0, 1.5f), width: 2, count: 9);
        Planks(b.At(1.2f, 0, 5.1f), width: 5.4f, count: 12);
        Crane(b.At(-.9f, 0, 8.6f, .9f));
    }

    static void Planks(MeshBuilder b, float width, int count)
    {
        for (var i = 0; i < count; i++)
        {
            b.Box(0, -.1f, i * .4f, width, .12f, .37f, i % 2 == 0 ? Palette.Shingle : Palette.PaleSand);
            if (i % 5 != 1) continue;
            foreach (var side in Parts.Sides)
                b.Cone(side * width / 2, -1.2f, i * .4f, .13f, .13f, 1.55f, 6, Palette.WoodDark);
        }
    }

    static void Crane(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .45f, .3f, .4f, 8, Palette.StoneDark);
        b.Box(0, .4f, 0, .26f, 2.7f, .26f, Palette.Carrot);
        b.Rod(new(0, 2.7f, -.6f), new(0, 3.5f, 2), .1f, Palette.Carrot);
        b.Box(0, 2.4f, -.6f, .4f, .4f, .4f, Palette.StoneDark);
        b.At(0, 3.45f, 1.9f).Swinging(.06f, 1.2f, rope =>
        {
            rope.Box(0, -.9f, 0, .03f, .9f, .03f, Palette.Timber);
            rope.Ball(0, -1, 0, .12f, Palette.Slate);
        });
    }

    /// <summary>A strip along x for each plane, with the tower behind them.</summary>
    static void Runways(MeshBuilder b)
    {
        b.Box(-2.5f, -.1f, 0, 4.4f, .12f, 9.6f, Palette.Stone);
        for (var joint = -2; joint <= 2; joint++)
            b.Box(-2.5f, .02f, joint * 1.6f, 4.4f, .005f, .04f, Palette.StoneDark);
        b.Box(-2.5f, .02f, 0, .04f, .005f, 9.6f, Palette.StoneDark);
        for (var strip = -1; strip <= 1; strip++)
        {
            b.Box(3, -.1f, strip * 3.2f, 6.6f, .12f, 2.3f, Palette.StoneDark);
            b.Box(-1.6f, .026f, strip * 3.2f, 2.6f, .01f, .12f, Palette.Gold);
            b.Cone(-3.2f, .026f, strip * 3.2f, .62f, .62f, .01f, 20, Palette.Gold);
            b.Cone(-3.2f, .032f, strip * 3.2f, .5f, .5f, .01f, 20, Palette.Stone);
            for (var i = 0; i < 5; i++) b.Box(.6f + i * 1.2f, .02f, strip * 3.2f, .65f, .01f, .14f, Palette.White);
        }

        var tower = b.At(-2.6f, 0, -6);
        tower.Box(1.5f, 0, 0, 2.4f, 1.1f, 1.6f, Palette.Wall);
        Roofs.Gable(tower.At(1.5f, 1.1f, 0), 2.4f, .6f, 1.6f, Palette.Teal, Palette.Wall);
        Parts.Door(tower.At(1.1f, 0, .8f), Palette.Teal);
        Parts.Window(tower.At(2, .45f, .8f), Palette.Teal);
        for (var i = 0; i < 4; i++)
            tower.Cone(0, i * .6f, 0, .65f, .65f, .6f, 8, i % 2 == 0 ? Palette.White : Palette.RoofRed);
        tower.Cone(0, 2.4f, 0, .95f, .95f, .12f, 8, Palette.White);
        tower.Cone(0, 2.52f, 0, .7f, .85f, .6f, 8, Palette.Glass);
        tower.Cone(0, 3.12f, 0, 1.05f, 0, .55f, 8, Palette.Teal);
        Parts.Flag(b.At(3.5f, 0, -5), 2.4f, Palette.Carrot);
    }
}
