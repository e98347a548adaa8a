using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What surprises come in.</summary>
static class Chests
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("chest", SeaChest);
        models.Add("chest/crate", Crate);
    }

    public static void AddIconsTo(Portraits portraits)
    {
        portraits.AddIcon("sea-chest", SeaChest);
        portraits.AddIcon("crate", Crate);
    }

    static void SeaChest(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1.3f, .55f, .85f, Palette.Wood);
        b.Box(0, .55f, 0, 1.36f, .07f, .91f, Palette.RoofStraw);
        ReadOnlySpan<(float Y, float Depth)> lid = [(.62f, .85f), (.74f, .72f), (.84f, .48f)];
        foreach (var (y, depth) in lid)
        {
            b.Box(0, y, 0, 1.3f, .12f, depth, Palette.WoodLight);
            foreach (var x in (ReadOnlySpan<float>)[-.45f, .45f])
                b.Box(x, y, 0, .14f, .14f, depth + .05f, Palette.RoofStraw);
        }
        foreach (var x in (ReadOnlySpan<float>)[-.45f, .45f]) b.Box(x, 0, 0, .14f, .55f, .9f, Palette.RoofStraw);
        b.Box(0, .4f, .46f, .24f, .3f, .07f, Palette.Wheat);
        b.Box(0, .47f, .5f, .06f, .12f, .02f, Palette.Wood);
    }

    static void Crate(MeshBuilder b)
    {
        b.Box(0, .02f, 0, .92f, .8f, .92f, Palette.WoodLight);
        for (var i = 0; i < 4; i++)
            b.Box((i % 2 - .5f) * .88f, 0, (i / 2 - .5f) * .88f, .14f, .88f, .14f, Palette.Wood);
        foreach (var y in (ReadOnlySpan<float>)[0, .36f, .7f]) b.Box(0, y, 0, .98f, .1f, .98f, Palette.Wood);
    }
}
