using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Everything that grows by itself. There are hundreds, so each has few faces.</summary>
static class Trees
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("tree/pine", Pine);
        models.Add("tree/oak", b => Round(b, Palette.Leaf));
        models.Add("tree/birch", b => Round(b, Palette.LeafLight));
        models.Add("tree/cherry", b => Round(b, Palette.Blossom));
        models.Add("tree/palm", Palm);
        models.Add("tree/group", Group);
        models.Add("rock", Rock);
    }

    public static void Pine(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .13f, .11f, .45f, 5, Palette.WoodDark);
        var crown = b.Swaying(.02f);
        crown.Cone(0, .4f, 0, .7f, .2f, .8f, 7, Palette.Pine);
        crown.Cone(0, .98f, 0, .55f, .12f, .72f, 7, Palette.Pine.Shaded(1.1f));
        crown.Cone(0, 1.48f, 0, .4f, 0, .8f, 7, Palette.PineLight);
    }

    public static void Round(MeshBuilder b, Rgb leaf)
    {
        b.Cone(0, 0, 0, .14f, .1f, .8f, 5, Palette.Wood);
        var crown = b.Swaying(.025f);
        crown.Ball(0, 1.25f, 0, .68f, leaf, .9f, 7, 4);
        crown.Ball(.34f, 1.02f, .3f, .4f, leaf.Shaded(.94f), 1, 6, 3);
        crown.Ball(-.28f, 1.62f, .12f, .38f, leaf.Shaded(1.1f), 1, 6, 3);
    }

    public static void Palm(MeshBuilder b)
    {
        var palm = b.Swaying(.03f);
        for (var i = 0; i < 4; i++) palm.Rod(Trunk(i), Trunk(i + 1), .1f, Palette.Wood, 5);
        for (var i = 0; i < 7; i++)
        {
            var leaf = palm.At(.5f, 1.72f, 0, i * MathF.Tau / 7);
            leaf.Quad(new(0, 0, .07f), new(.5f, .14f, .2f), new(.5f, .14f, -.2f), new(0, 0, -.07f), Palette.LeafLight);
            leaf.Tri(new(.5f, .14f, .2f), new(1.15f, -.16f, 0), new(.5f, .14f, -.2f), Palette.Leaf);
        }
        palm.Ball(.5f, 1.66f, .1f, .1f, Palette.WoodDark, 1, 5, 3);

        static Vector3 Trunk(int ring) => new(ring * ring * .031f, ring * .43f, 0);
    }

    static void Group(MeshBuilder b)
    {
        Pine(b.At(-.7f, 0, -.6f));
        Round(b.At(.6f, 0, -.5f, 1), Palette.Leaf);
        Round(b.At(-.3f, 0, .65f, 2, .8f), Palette.LeafLight);
        Parts.Bush(b.At(.8f, 0, .7f), Palette.Leaf);
    }

    public static void Rock(MeshBuilder b)
    {
        b.Ball(0, .1f, 0, .5f, Palette.Stone, .75f, 6, 4);
        b.Ball(.45f, .02f, .15f, .28f, Palette.StoneDark, .8f, 5, 3);
    }
}
