using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>What only pleases on Parrot Key.</summary>
static class BeachDecorations
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("boardwalk", Boardwalk);
        models.Add("torch", b => BeachParts.Torch(b.At(0, 0, 0, 0, 1.1f)));
        models.Add("hibiscus", b => BeachParts.Hibiscus(b.At(0, 0, 0, 0, 1.25f), Palette.Flower));
        models.Add("hammock", Hammock);
        models.Add("sandcastle", Sandcastle);
        models.AddLevels("flamingo-pond", 3, FlamingoPond);
    }

    /// <summary>One tile of planks; neighbours join without a gap.</summary>
    static void Boardwalk(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1, .02f, 1, Palette.Wood);
        for (var i = 0; i < 4; i++)
            b.Box(-.375f + i * .25f, .02f, 0, .22f, .025f, .97f, Palette.WoodLight.Shaded(1.08f - i % 2 * .06f));
    }

    /// <summary>Between two palms, on 3 × 2 tiles.</summary>
    static void Hammock(MeshBuilder b)
    {
        BeachParts.Patch(b.Stretched(1, 1, .62f));
        BeachParts.Palm(b.At(.85f, 0, 0, 0, .9f));
        BeachParts.Palm(b.At(-.85f, 0, 0, MathF.PI));
        b.At(0, .85f, 0).Swinging(.2f, 1.3f, cloth =>
        {
            static Vector3 Edge(int i, float side) =>
                new(i * .22f, -.42f + i * i * .026f, side * .24f * (1 - i * i / 17f));
            for (var i = -4; i < 4; i++)
                cloth.Sheet(Edge(i, 1), Edge(i + 1, 1), Edge(i + 1, -1), Edge(i, -1),
                    i % 2 == 0 ? Palette.Coral : Palette.White);
        });
    }

    /// <summary>It fits 2 × 2 tiles.</summary>
    static void Sandcastle(MeshBuilder b)
    {
        var sand = Palette.Sand.Shaded(.95f);
        BeachParts.Patch(b, 1);
        b.Cone(0, .03f, 0, .86f, .86f, .005f, 12, Palette.Lagoon);
        b.Cone(0, .03f, 0, .72f, .66f, .06f, 12, Palette.Sand);
        b.Box(0, .09f, 0, .8f, .3f, .8f, sand, .02f);
        foreach (var (x, z) in Shapes.Corners)
        {
            b.Cone(x * .4f, .09f, z * .4f, .18f, .13f, .45f, 7, sand);
            b.Cone(x * .4f, .54f, z * .4f, .16f, 0, .2f, 7, Palette.Thatch);
        }
        b.Cone(0, .39f, 0, .26f, .2f, .5f, 8, sand);
        for (var i = 0; i < 5; i++) b.Around(i, 5).Box(.16f, .89f, 0, .08f, .08f, .1f, sand);
        Parts.Flag(b.At(0, .89f, 0, 0, .6f), .65f, Palette.Lacquer);
        Parts.Panel(b, 0, .09f, .405f, .18f, .22f, Palette.Soil);
        b.Cone(.75f, .03f, .7f, .1f, .14f, .22f, 7, Palette.RoofBlue);
    }

    /// <summary>Two flamingos; then more, and flowers; then a waterfall.</summary>
    static void FlamingoPond(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1.45f, 1.36f, .1f, 12, Palette.Sand);
        b.Cone(0, .1f, 0, 1.22f, 1.22f, .005f, 12, Palette.Lagoon);
        ReadOnlySpan<(float X, float Z)> birds = [(.45f, .35f), (-.5f, .3f), (.6f, -.5f), (-.05f, .85f)];
        for (var i = 0; i <= level; i++) Flamingo(b.At(birds[i].X, .1f, birds[i].Z, 2 - i * 2.6f), i);
        Trees.Rock(b.At(-.85f, .05f, -.9f, 0, .8f));
        if (level < 2) return;
        BeachParts.Hibiscus(b.At(-1.1f, .05f, .95f), Palette.Lemon);
        BeachParts.Palm(b.At(.9f, 0, -1.1f, 2.6f));
        if (level < 3) return;
        var cliff = b.At(-.55f, 0, -.9f, .5f);
        cliff.Cone(0, 0, 0, .6f, .42f, 1.1f, 6, Palette.StoneDark);
        cliff.Cone(0, 1.1f, 0, .34f, .34f, .01f, 6, Palette.Lagoon);
        cliff.Quad(new(-.22f, .1f, .62f), new(.22f, .1f, .62f), new(.15f, 1.12f, .38f), new(-.15f, 1.12f, .38f),
            Palette.Lagoon.Mixed(Palette.White, .45f));
        for (var i = -1; i <= 1; i++) cliff.Ball(i * .17f, .12f, .66f, .12f, Palette.White, .8f, 5, 3);
    }

    static void Flamingo(MeshBuilder b, float start)
    {
        var pink = Palette.Flower.Mixed(Palette.Blossom, .4f);
        b.Box(0, 0, 0, .03f, .45f, .03f, Palette.Coral);
        b.Stretched(1, 1, 1.5f).Ball(0, .52f, 0, .15f, pink, .85f, 6, 4);
        b.At(0, .55f, .15f).Moving(seconds => Dipping(seconds + start * 2), neck =>
        {
            neck.Rod(default, new(0, .2f, .08f), .04f, pink);
            neck.Rod(new(0, .19f, .08f), new(0, .42f, 0), .035f, pink);
            neck.Ball(0, .44f, .03f, .07f, pink, 1, 5, 3);
            neck.At(0, .44f, .08f).Pitched(2.1f).Cone(0, 0, 0, .04f, 0, .14f, 4, Palette.Hair);
        });
    }

    static Matrix4x4 Dipping(float seconds) =>
        Matrix4x4.CreateRotationX(2 * MathF.Max(0, MathF.Sin(seconds * .7f) * 3 - 2));
}
