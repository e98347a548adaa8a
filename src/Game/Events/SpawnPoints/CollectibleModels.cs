/*
 * Supplies the meshes of the things that can be picked up. AddTo registers one builder per
 * "found/..." key with the model library, and the builders assemble their shapes from rods, balls,
 * cones and triangles. Seaweed is shared by the driftwood and the barrel. Star is public because
 * the twinkle over a collectible uses it as well as the fallen star.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>What the tide washes up, and what falls from the sky.</summary>
static class CollectibleModels
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("found/driftwood", Driftwood);
        models.Add("found/purse", Purse);
        models.Add("found/barrel", Barrel);
        models.Add("found/clam", b => Shells.Oyster(b.At(0, 0, 0, 0, 1.4f)));
        models.Add("found/star", FallenStar);
    }

    /// <summary>Upright and of radius 1, around the origin.</summary>
    public static void Star(MeshBuilder b, Rgb color)
    {
        // Even corners lie at radius 1 and odd ones at .48, so ten corners make five tips, the
        // first at (0, 1, 0). Corner(10) has a full turn and an even index, so it meets Corner(0)
        // and closes the outline.
        const int Corners = 10;
        for (var i = 0; i < Corners; i++)
        {
            b.Tri(new(0, 0, .32f), Corner(i), Corner(i + 1), color);
            // The corners are swapped against the front triangle, so that both run
            // counterclockwise when seen from their own side.
            b.Tri(new(0, 0, -.32f), Corner(i + 1), Corner(i), color);
        }

        static Vector3 Corner(int i) =>
            new Vector3(-MathF.Sin(i * MathF.Tau / Corners), MathF.Cos(i * MathF.Tau / Corners), 0)
            * (i % 2 == 0 ? 1 : .48f);
    }

    static void Driftwood(MeshBuilder b)
    {
        b.Rod(new(-.55f, .08f, .1f), new(.55f, .12f, -.1f), .13f, Palette.Wood, sides: 6);
        b.Rod(new(.1f, .12f, 0), new(.4f, .48f, .15f), .06f, Palette.Wood);
        b.Rod(new(-.3f, .04f, .45f), new(-.05f, .3f, -.35f), .09f, Palette.WoodDark, sides: 6);
        Seaweed(b.At(.3f, 0, .25f));
    }

    static void Purse(MeshBuilder b)
    {
        b.Ball(0, .2f, 0, .28f, Palette.Plum, .9f, 8);
        b.Cone(0, .4f, 0, .1f, .1f, .06f, 8, Palette.Gold);
        b.Cone(0, .46f, 0, .08f, .18f, .14f, 8, Palette.Plum);
        for (var i = 0; i < 4; i++) b.Around(i - 2.4f, 9).Cone(.42f, -.03f, 0, .11f, .11f, .06f, 8, Palette.Gold);
    }

    static void Barrel(MeshBuilder b)
    {
        // The hoops are built on the same tilted frame as the barrel and lean with it; the seaweed
        // uses b and stays level.
        var leaning = b.At(.15f, -.06f, 0).Rolled(.4f);
        Parts.Barrel(leaning.At(0, 0, 0, 0, 1.8f));
        foreach (var y in (float[])[.15f, .52f]) leaning.Cone(0, y, 0, .32f, .32f, .05f, 7, Palette.Slate);
        Seaweed(b.At(.35f, 0, .25f));
    }

    static void FallenStar(MeshBuilder b)
    {
        b.Cone(0, -.05f, 0, .46f, .3f, .12f, 9, Palette.LilacSand);
        Star(b.At(0, .42f, 0, .6f, .48f).Pitched(-.35f).Rolled(.3f), Palette.Gold);
    }

    static void Seaweed(MeshBuilder b)
    {
        for (var i = 0; i < 3; i++) b.Around(i, 3).Frond(.32f, .15f, Palette.Jade);
    }
}
