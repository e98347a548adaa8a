using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Where people live. Each level adds something that can be seen from afar.</summary>
static class Houses
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("cottage", 3, Cottage);
        models.AddLevels("town-house", 3, TownHouse);
        models.AddLevels("manor", 3, Manor);
        models.AddLevels("villa", 3, Villa);
    }

    /// <summary>A room under a red roof; then a garden; then a second gable.</summary>
    static void Cottage(MeshBuilder b, int level)
    {
        var roof = Palette.RoofRed;
        Body(b.At(0, 0, -.2f), 2, 1.05f, 1.5f, Palette.Wall);
        Roofs.Gable(b.At(0, 1.25f, -.2f), 2, .95f, 1.5f, roof, Palette.Wall);
        Parts.Door(b.At(.4f, .2f, .55f), roof);
        Parts.Window(b.At(-.4f, .58f, .55f), roof);
        Parts.Window(b.At(1, .58f, -.2f, MathF.PI / 2), roof);
        Parts.Chimney(b.At(-.55f, 1.7f, -.55f));
        Parts.Bush(b.At(-1.15f, 0, .7f), Palette.Leaf);
        if (level < 2) return;
        Parts.Flowers(b.At(-.35f, 0, 1), .9f, .35f, [Palette.Flower, Palette.White, Palette.Wheat]);
        Parts.Fence(b.At(-.55f, 0, 1.35f), 1.5f, Palette.White);
        Parts.Fence(b.At(1.15f, 0, 1.35f), .5f, Palette.White);
        if (level < 3) return;
        b.Box(-.45f, 1.2f, .1f, .7f, .62f, .8f, Palette.Wall);
        Roofs.Gable(b.At(-.45f, 1.82f, .02f, MathF.PI / -2), .9f, .36f, .7f, roof, Palette.Wall);
        Parts.Window(b.At(-.45f, 1.35f, .5f), roof, flowers: false);
    }

    /// <summary>A floor more with each level.</summary>
    static void TownHouse(MeshBuilder b, int level)
    {
        var roof = Palette.RoofBlue;
        var height = .95f + level * .75f;
        Body(b.At(0, 0, -.15f), 1.9f, height, 1.6f, Palette.WallWarm);
        Roofs.Gable(b.At(0, height + .2f, -.15f), 1.9f, .95f, 1.6f, roof, Palette.WallWarm);
        Parts.Door(b.At(.4f, .2f, .65f), roof);
        Parts.Window(b.At(-.4f, .55f, .65f), roof);
        Parts.Windows(b.At(.95f, .55f, -.15f, MathF.PI / 2), 2, .75f, roof);
        for (var floor = 1; floor <= level; floor++)
        {
            var y = .55f + floor * .78f;
            b.Box(0, y - .2f, -.15f, 2, .07f, 1.7f, Palette.White);
            Parts.Windows(b.At(0, y + .02f, .65f), 2, .8f, roof, flowers: floor == level);
            Parts.Windows(b.At(.95f, y + .02f, -.15f, MathF.PI / 2), 2, .75f, roof, flowers: false);
        }
        Parts.Chimney(b.At(-.5f, height + .75f, -.5f));
        Parts.Bush(b.At(1.2f, 0, .9f), Palette.LeafLight, .9f);
        if (level > 1) Parts.Bush(b.At(-1.15f, 0, .85f), Palette.Leaf, .9f);
    }

    /// <summary>A long house, then a wing in front of it, then a tower.</summary>
    static void Manor(MeshBuilder b, int level)
    {
        var roof = Palette.RoofGreen;
        Body(b.At(0, 0, -.45f), 2.5f, 1.75f, 1.3f, Palette.Wall);
        Roofs.Gable(b.At(0, 1.95f, -.45f), 2.5f, .9f, 1.3f, roof, Palette.Wall);
        Parts.Windows(b.At(-.1f, 1.3f, .2f), 3, .78f, roof);
        Parts.Windows(b.At(1.25f, 1.3f, -.45f, MathF.PI / 2), 1, .6f, roof);
        Parts.Windows(b.At(1.25f, .5f, -.45f, MathF.PI / 2), 1, .6f, roof);
        Parts.Chimney(b.At(.75f, 2.45f, -.75f));
        if (level == 1) Parts.Door(b.At(0, .2f, .2f), roof);
        else
        {
            Body(b.At(0, 0, .5f), 1.05f, 1.2f, 1, Palette.WallWarm);
            Roofs.Gable(b.At(0, 1.4f, .5f, MathF.PI / -2), 1, .6f, 1.05f, roof, Palette.WallWarm);
            Parts.Door(b.At(0, .2f, 1), roof);
            Parts.Window(b.At(.52f, .6f, .55f, MathF.PI / 2), roof);
        }
        Parts.Window(b.At(-.92f, .5f, .2f), roof);
        Parts.Window(b.At(.92f, .5f, .2f), roof);
        Parts.Bush(b.At(-.95f, 0, .8f), Palette.Leaf);
        Parts.Bush(b.At(1, 0, .95f), Palette.Leaf);
        if (level < 3) return;
        b.Cone(-1.05f, 0, -.3f, .52f, .48f, 2.9f, 8, Palette.Wall);
        b.Cone(-1.05f, 2.85f, -.3f, .62f, .6f, .1f, 8, Palette.White);
        b.Cone(-1.05f, 2.95f, -.3f, .62f, 0, 1, 8, roof);
        Parts.Window(b.At(-1.05f, 2.1f, .17f), roof, flowers: false);
        Parts.Flag(b.At(-1.05f, 3.85f, -.3f), .5f, Palette.RoofRed);
    }

    /// <summary>White walls and a flat hipped roof; then a terrace with a pool; then an upper room.</summary>
    static void Villa(MeshBuilder b, int level)
    {
        var roof = Palette.RoofStraw;
        Body(b.At(-.2f, 0, -.4f), 2.3f, 1.15f, 1.5f, Palette.White);
        Roofs.Hip(b.At(-.2f, 1.35f, -.4f), 2.3f, .65f, 1.5f, roof);
        Parts.Door(b.At(-.2f, .2f, .35f), Palette.RoofBlue);
        Parts.Window(b.At(-.95f, .58f, .35f), Palette.RoofBlue);
        Parts.Window(b.At(.55f, .58f, .35f), Palette.RoofBlue);
        Parts.Window(b.At(.95f, .58f, -.4f, MathF.PI / 2), Palette.RoofBlue);
        b.Box(-.2f, 1.12f, .62f, 1.1f, .07f, .62f, roof.Shaded(.9f));
        foreach (var x in (ReadOnlySpan<float>)[-.68f, .28f]) b.Cone(x, .05f, .85f, .06f, .05f, 1.1f, 6, Palette.White);
        if (level > 1)
        {
            b.Box(.85f, 0, 1, 1, .1f, .75f, Palette.Stone);
            b.Box(.85f, .1f, 1, .8f, .01f, .56f, Palette.Glass);
            Trees.Palm(b.At(1.25f, 0, .2f, 1, .8f));
            Parts.Bush(b.At(-1.15f, 0, .75f), Palette.LeafLight);
        }
        if (level < 3) return;
        b.Box(-.55f, 1.5f, -.45f, 1.3f, .95f, 1.15f, Palette.White);
        Roofs.Hip(b.At(-.55f, 2.45f, -.45f), 1.3f, .6f, 1.15f, roof);
        Parts.Windows(b.At(-.55f, 1.85f, .13f), 2, .6f, Palette.RoofBlue, flowers: false);
        Parts.Window(b.At(.1f, 1.85f, -.45f, MathF.PI / 2), Palette.RoofBlue, flowers: false);
    }

    /// <summary>Walls on a stone footing; their top is at <paramref name="height"/> + 0.2.</summary>
    public static void Body(MeshBuilder b, float width, float height, float depth, Rgb wall)
    {
        b.Box(0, 0, 0, width + .16f, .2f, depth + .16f, Palette.Stone);
        b.Box(0, .2f, 0, width, height, depth, wall);
    }
}
