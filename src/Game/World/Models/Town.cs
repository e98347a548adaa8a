using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>The public buildings: trade, storage, council and school.</summary>
static class Town
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("market", 3, Market);
        models.AddLevels("storage", 3, Storage);
        models.AddLevels("town-hall", 3, TownHall);
        models.AddLevels("school", 2, School);
    }

    /// <summary>One more stall with each level.</summary>
    static void Market(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2.8f, .05f, 2.8f, Palette.Path, .04f);
        Stall(b.At(-.7f, .05f, -.7f), Palette.RoofRed, Palette.Carrot, Palette.Cabbage);
        if (level > 1) Stall(b.At(.75f, .05f, -.7f), Palette.RoofBlue, Palette.Wheat, Palette.Flower);
        if (level > 2) Stall(b.At(-.7f, .05f, .75f), Palette.RoofGreen, Palette.RoofRed, Palette.Wheat);
        Parts.Barrel(b.At(.45f, .05f, .6f));
        Parts.Crate(b.At(.95f, .05f, .7f, .4f), Palette.RoofRed);
        if (level > 1) Parts.Sack(b.At(.9f, .05f, 1.15f), Palette.WallWarm);
    }

    static void Stall(MeshBuilder b, Rgb cloth, Rgb goods, Rgb more)
    {
        for (var i = 0; i < 4; i++)
            b.Box(i % 2 == 0 ? -.56f : .56f, 0, i < 2 ? -.4f : .35f, .06f, i < 2 ? 1.3f : 1, .06f, Palette.WoodDark);
        b.Box(0, 0, .25f, 1.15f, .45f, .45f, Palette.WoodLight);
        for (var i = 0; i < 8; i++)
            b.Ball(-.45f + i % 4 * .3f, .48f, .15f + i / 4 * .2f, .11f, i % 4 < 2 ? goods : more, 1, 5, 3);
        Roofs.Awning(b.At(0, 1.32f, -.42f), 1.35f, 1, cloth);
    }

    /// <summary>A red barn; then hay and a hoist; then a loft with a weathercock.</summary>
    static void Storage(MeshBuilder b, int level)
    {
        const float width = 2.3f, depth = 1.7f;
        var height = level < 3 ? 1.2f : 1.75f;
        var barn = b.At(0, 0, -.3f);
        barn.Box(0, 0, 0, width, height, depth, Palette.RoofRed);
        Roofs.Gable(barn.At(0, height, 0), width, 1, depth, Palette.StoneDark, Palette.RoofRed);
        barn.Box(0, 0, depth / 2, 1, 1, .06f, Palette.White);
        foreach (var side in Parts.Sides)
            Parts.Panel(barn, side * .225f, .04f, depth / 2 + .04f, .42f, .9f, Palette.WoodDark);
        Parts.Window(barn.At(width / 2, height - .6f, 0, MathF.PI / 2), Palette.White, flowers: false);
        Parts.Barrel(b.At(-1.15f, 0, .85f));
        Parts.Crate(b.At(1.05f, 0, .95f, .2f), Palette.Wheat);
        if (level == 1) return;
        for (var i = 0; i < 3; i++)
            b.Box(-.75f + i % 2 * .45f + i / 2 * -.2f, i / 2 * .3f, 1.05f, .42f, .3f, .36f, Palette.Wheat);
        Hoist(b.At(.3f, height, .5f));
        if (level == 2) return;
        Parts.Windows(barn.At(0, 1.2f, depth / 2), 2, 1.3f, Palette.White, flowers: false);
        barn.Box(-.4f, height + .85f, 0, .5f, .5f, .5f, Palette.White);
        Roofs.Hip(barn.At(-.4f, height + 1.35f, 0), .5f, .35f, .5f, Palette.RoofRed);
        Parts.Flag(barn.At(-.4f, height + 1.65f, 0), .4f, Palette.RoofStraw);
    }

    static void Hoist(MeshBuilder b)
    {
        b.Box(0, .15f, .3f, .1f, .1f, .8f, Palette.WoodDark);
        b.At(0, .15f, .6f).Moving(seconds => Matrix4x4.CreateTranslation(0, .25f * MathF.Sin(seconds * .8f), 0), load =>
        {
            load.Box(0, -.45f, 0, .02f, .45f, .02f, Palette.Hair);
            load.Box(0, -.7f, 0, .28f, .25f, .28f, Palette.WoodLight);
        });
    }

    /// <summary>A clock tower above a hall; then columns; then wings.</summary>
    static void TownHall(MeshBuilder b, int level)
    {
        var roof = Palette.RoofBlue;
        var width = level < 3 ? 2 : 2.7f;
        Houses.Body(b.At(0, 0, -.35f), width, 1.5f, 1.4f, Palette.Wall);
        Roofs.Hip(b.At(0, 1.7f, -.35f), width, .7f, 1.4f, roof);
        Parts.Windows(b.At(0, 1.15f, .35f), level < 3 ? 3 : 4, .62f, roof, flowers: false);
        foreach (var side in Parts.Sides) Parts.Window(b.At(side * .72f, .45f, .35f), roof);
        Parts.Windows(b.At(width / 2, 1.15f, -.35f, MathF.PI / 2), 2, .62f, roof, flowers: false);
        Parts.Door(b.At(0, .2f, .36f), Palette.RoofRed);

        var tower = b.At(0, 1.9f, -.35f);
        tower.Box(0, 0, 0, .72f, 1.15f, .72f, Palette.WallWarm);
        for (var i = 0; i < 2; i++) Clock(tower.At(i * .37f, .72f, i == 0 ? .37f : 0, i * MathF.PI / 2));
        Roofs.Hip(tower.At(0, 1.15f, 0), .72f, .8f, .72f, roof);
        Parts.Flag(tower.At(0, 1.85f, 0), .65f, Palette.RoofRed);

        if (level > 1)
        {
            b.Box(0, 0, .75f, 1.5f, .18f, .7f, Palette.Stone);
            for (var i = 0; i < 4; i++) b.Cone(-.63f + i * .42f, .18f, 1, .07f, .06f, .9f, 6, Palette.White);
            Roofs.Gable(b.At(0, 1.08f, .72f), 1.4f, .38f, .6f, roof, Palette.White);
        }
        Parts.Bush(b.At(-1.15f, 0, 1), Palette.Leaf);
        Parts.Bush(b.At(1.15f, 0, 1), Palette.Leaf);
    }

    static void Clock(MeshBuilder b)
    {
        var face = b.At(Matrix4x4.CreateRotationX(MathF.PI / 2));
        face.Cone(0, 0, 0, .25f, .25f, .03f, 10, Palette.WoodDark);
        face.Cone(0, .03f, 0, .2f, .2f, .01f, 10, Palette.White);
        Parts.Panel(b, 0, 0, .055f, .035f, .16f, Palette.Hair);
        Parts.Panel(b, .05f, 0, .055f, .12f, .035f, Palette.Hair);
    }

    /// <summary>A schoolhouse with a bell; then a wing and a slide.</summary>
    static void School(MeshBuilder b, int level)
    {
        var roof = Palette.RoofRed;
        Houses.Body(b.At(-.1f, 0, -.45f), 2.3f, 1.1f, 1.3f, Palette.WallWarm);
        Roofs.Gable(b.At(-.1f, 1.3f, -.45f), 2.3f, .8f, 1.3f, roof, Palette.WallWarm);
        Parts.Door(b.At(-.1f, .2f, .2f), Palette.RoofBlue);
        Parts.Windows(b.At(-.1f, .58f, .2f), 2, 1.44f, Palette.RoofBlue);
        Parts.Window(b.At(1.05f, .58f, -.45f, MathF.PI / 2), Palette.RoofBlue);

        var tower = b.At(-.1f, 1.95f, -.45f);
        tower.Box(0, 0, 0, .5f, .3f, .5f, Palette.White);
        foreach (var x in Parts.Sides)
            foreach (var z in Parts.Sides) tower.Box(x * .2f, .3f, z * .2f, .07f, .36f, .07f, Palette.White);
        Roofs.Hip(tower.At(0, .66f, 0), .4f, .4f, .4f, roof);
        tower.At(0, .64f, 0).Moving(Ringing, bell => bell.Cone(0, -.25f, 0, .13f, .06f, .2f, 7, Palette.Wheat));

        Parts.Fence(b.At(-.8f, 0, 1.35f), 1.2f, Palette.White);
        if (level == 1) return;
        Slide(b.At(.75f, 0, .95f));
        Parts.Flag(b.At(-1.3f, 0, .7f), 1.7f, Palette.RoofBlue);
    }

    /// <summary>Now and then.</summary>
    static Matrix4x4 Ringing(float seconds) =>
        Matrix4x4.CreateRotationZ(.5f * MathF.Sin(seconds * 3) * MathF.Max(0, MathF.Sin(seconds * .5f)));

    static void Slide(MeshBuilder b)
    {
        b.Box(-.45f, 0, 0, .1f, .7f, .3f, Palette.RoofBlue);
        var chute = b.At(Matrix4x4.CreateRotationZ(-.59f) * Matrix4x4.CreateTranslation(.05f, .34f, 0));
        chute.Box(0, 0, 0, 1.05f, .05f, .3f, Palette.Wheat);
        foreach (var side in Parts.Sides) chute.Box(0, 0, side * .15f, 1.05f, .13f, .05f, Palette.RoofRed);
    }
}
