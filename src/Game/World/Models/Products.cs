using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models.Eastern;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What piles up before a workshop's door. Each is about 0.45 wide and 0.3 high, to stack.</summary>
static class Products
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("product/crate", b => Box(b, Palette.WoodLight));
        models.Add("product/sack", b => Parts.Sack(b.At(0, 0, 0, 0, 1.15f), Palette.White));
        models.Add("product/loaves", b => Parts.Crate(b, Palette.Wood.Mixed(Palette.Wheat, .5f)));
        models.Add("product/eggs", b => Parts.Crate(b, Palette.White));
        models.Add("product/cheese", b => b.Cone(0, 0, 0, .22f, .22f, .29f, 9, Palette.Wheat));
        models.Add("product/fish", b => Parts.Crate(b, Palette.Glass));
        models.Add("product/barrel", b => Parts.Barrel(b.At(Matrix4x4.CreateScale(1.1f, .75f, 1.1f))));
        models.Add("product/wool", b => b.Ball(0, .17f, 0, .23f, Palette.White, .75f, 7, 4));
        models.Add("product/stone", b => b.Box(0, 0, 0, .44f, .3f, .36f, Palette.Stone.Shaded(1.1f), .03f));
        models.Add("product/planks", b => Layers(b, Palette.WoodLight, Palette.Wheat));
        models.Add("product/bricks", b => Layers(b, Palette.RoofRed, Palette.Carrot));
        models.Add("product/cloth", b => Layers(b, Palette.Flower, Palette.RoofBlue));
        models.Add("product/chocolate", b => Layers(b, Palette.Cocoa, Palette.Coral));
        models.Add("product/fruit", b => Parts.Crate(b, Palette.Mango));
        models.Add("product/pearls", b => Parts.Crate(b, Palette.Pearl));
        models.Add("product/paper", b => Layers(b, Palette.White, Palette.Paper.Shaded(.92f)));
        models.Add("product/silk", b => Layers(b, Palette.Orchid, Palette.Gold));
        models.Add("product/steamer", b => LanternParts.Steamer(b.At(0, 0, 0, 0, 1.1f), 3));
        models.Add("product/lantern", b => LanternParts.Lantern(b.At(0, .36f, 0, 0, 1.1f), Palette.Lacquer));
    }

    static void Box(MeshBuilder b, Rgb color)
    {
        b.Box(0, 0, 0, .42f, .3f, .38f, color);
        b.Box(0, 0, 0, .1f, .305f, .39f, color.Shaded(.75f));
    }

    static void Layers(MeshBuilder b, Rgb odd, Rgb even)
    {
        for (var i = 0; i < 3; i++)
            b.At(0, i * .1f, 0, i % 2 * .12f).Box(0, 0, 0, .44f, .1f, .34f, i % 2 == 0 ? odd : even);
    }
}
