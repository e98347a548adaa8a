using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Festive;

/// <summary>What stands on the island for the harvest fair and the egg hunt.</summary>
static class FairModels
{
    static readonly Rgb[] Pennants = [Palette.Berry, Palette.Lemon, Palette.Teal, Palette.Carrot];
    static readonly Rgb[] Dyes = [Palette.Blossom, Palette.Lagoon, Palette.Lemon, Palette.Violet, Palette.Cabbage];

    public static void AddTo(ModelLibrary models)
    {
        models.AddGrowing("pumpkin-patch", PumpkinPatch);
        models.Add("fair-kitchen", FairKitchen);
        models.Add("pumpkin-tower", PumpkinTower);
        models.Add("egg-basket", EggBasket);
        models.Add("painted-egg", b => PaintedEgg(b.At(0, 0, 0, 0, 1.6f), Palette.Blossom));
    }

    public static void PaintedEgg(MeshBuilder b, Rgb dye)
    {
        b.Ball(0, .26f, 0, .2f, dye, 1.3f, 10, 6);
        b.Cone(0, .21f, 0, .203f, .206f, .08f, 10, Palette.White);
        for (var i = 0; i < 6; i++) b.Around(i, 6).Ball(.165f, .38f, 0, .035f, Palette.Gold, 1, 4, 2);
    }

    static void PumpkinPatch(MeshBuilder b, float growth)
    {
        b.Box(0, 0, 0, 2.8f, .08f, 2.8f, Palette.Soil, .05f);
        for (var i = 0; i < 8; i++)
        {
            var plant = b.At((i + 1) % 3 * .88f - .88f, .08f, (i + 1) / 3 * .88f - .88f, i * 1.7f);
            plant.Cone(0, 0, 0, .38f, .3f, .04f, 7, Palette.SoilDark);
            if (growth == 0) continue;
            for (var leaf = 0; leaf < 3; leaf++)
                plant.Around(leaf, 3).Ball(.3f, .07f, 0, .08f + growth * .08f, Palette.Leaf, .35f, 5, 3);
            var size = growth * (1 - i % 3 * .1f);
            if (growth > .3f) Pumpkin(plant.At(0, .03f, 0, 0, size), Palette.Cabbage.Mixed(Palette.Carrot, growth));
        }
        Scarecrow(b.At(-.9f, .08f, -.9f, .6f));
    }

    public static void Pumpkin(MeshBuilder b, Rgb skin, int sides = 6, int rings = 4)
    {
        for (var i = 0; i < 6; i++)
            b.Around(i, 6).Ball(.13f, .22f, 0, .2f, skin.Shaded(1 - i % 2 * .07f), 1.1f, sides, rings);
        b.Cone(0, .38f, 0, .05f, .035f, .15f, 5, Palette.Pine);
    }

    static void Scarecrow(MeshBuilder b)
    {
        b.Box(0, 0, 0, .07f, 1, .07f, Palette.WoodDark);
        b.Box(0, .5f, 0, .36f, .48f, .22f, Palette.RoofBlue, .04f);
        b.Box(0, .82f, 0, .95f, .13f, .14f, Palette.RoofBlue);
        foreach (var side in Parts.Sides) b.Ball(side * .5f, .88f, 0, .08f, Palette.Wheat, 1, 5, 3);
        b.Ball(0, 1.14f, 0, .18f, Palette.Reed);
        b.Cone(0, 1.24f, 0, .32f, .15f, .06f, 8, Palette.RoofStraw);
        b.Cone(0, 1.3f, 0, .15f, .1f, .16f, 8, Palette.RoofStraw);
    }

    /// <summary>A striped tent with a counter, and a kettle beside it.</summary>
    static void FairKitchen(MeshBuilder b)
    {
        const int Stripes = 12;
        var tent = b.At(-.2f, 0, -.3f);
        tent.Cone(0, 0, 0, 1.02f, .98f, 1.15f, Stripes, Palette.Wall);
        for (var i = 0; i < Stripes; i++)
        {
            var (cloth, gore) = (i % 2 == 0 ? Palette.Carrot : Palette.White, tent.Around(i, Stripes));
            gore.Tri(new(1.14f, 1.15f, .31f), new(1.14f, 1.15f, -.31f), new(0, 2.15f, 0), cloth);
            gore.Box(1.12f, .98f, 0, .04f, .18f, .6f, cloth);
        }
        Parts.Flag(tent.At(0, 2.1f, 0), .55f, Palette.Berry);
        tent.Box(0, .5f, .9f, .95f, .48f, .2f, Palette.Timber);
        tent.Box(0, 0, 1.08f, 1.25f, .52f, .42f, Palette.WoodLight);
        foreach (var x in (ReadOnlySpan<float>)[-.38f, 0, .38f])
        {
            tent.Cone(x, .52f, 1.12f, .13f, .16f, .07f, 8, Palette.Wheat);
            tent.Cone(x, .59f, 1.12f, .13f, .1f, .02f, 8, Palette.Carrot);
        }
        b.Ball(1.05f, .34f, .7f, .33f, Palette.Ink.Mixed(Palette.Slate, .4f), .9f);
        b.Cone(1.05f, .56f, .7f, .25f, .25f, .08f, 8, Palette.Mango);
        Parts.Smoke(b.At(1.05f, .7f, .7f), .7f);
        Pumpkin(b.At(-1.1f, 0, 1.05f, 0, .8f), Palette.Carrot);
    }

    static void PumpkinTower(MeshBuilder b)
    {
        foreach (var (x, z) in Shapes.Corners) b.Box(x * .42f, 0, z * .42f, .8f, .34f, .8f, Palette.RoofStraw, .03f);
        foreach (var (x, z) in Shapes.Corners)
            Pumpkin(b.At(x * .55f, .34f, z * .55f, x, .75f), Palette.Mango, sides: 5, rings: 3);
        Pumpkin(b.At(0, .34f, 0, 0, 1.7f), Palette.Carrot);
        Pumpkin(b.At(0, 1, 0, .5f, 1.25f), Palette.Wall);
        Pumpkin(b.At(0, 1.5f, 0, 1, .85f), Palette.Carrot);
        foreach (var (i, (x, z)) in Shapes.Corners.Index().Take(3))
            Parts.Flag(b.At(x * .88f, 0, z * .88f), 1.2f, Pennants[i]);
    }

    static void EggBasket(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .6f, .82f, .5f, 12, Palette.WoodLight);
        b.Cone(0, .44f, 0, .87f, .87f, .1f, 12, Palette.Wood);
        b.Cone(0, .54f, 0, .78f, .5f, .06f, 12, Palette.LeafLight);
        for (var i = 0; i < 8; i++) b.Rod(Handle(i), Handle(i + 1), .05f, Palette.Wood);
        foreach (var (i, dye) in Dyes.Index())
            PaintedEgg(b.Around(i, Dyes.Length).At(.42f, .5f, 0, 0, 1.25f).Rolled(-.25f), dye);
        foreach (var side in Parts.Sides) b.Ball(side * .15f, 1.58f, 0, .14f, Palette.Flower, .7f, 6, 4);

        static Vector3 Handle(int i) => new(.82f * MathF.Cos(i * MathF.PI / 8), .5f + MathF.Sin(i * MathF.PI / 8), 0);
    }
}
