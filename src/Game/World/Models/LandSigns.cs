using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What tells of land that isn't the player's yet: stakes, padlocks, clouds and fog.</summary>
static class LandSigns
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("sign/stake", b => Plus(Stake(b, Palette.Wall)));
        models.Add("sign/locked-stake", b => Padlock(Stake(b, Palette.RoofBlue, size: 1.3f)));
        models.Add("lock/body", LockBody);
        models.Add("lock/shackle", Shackle);
        models.Add("cloud", Cloud);
    }

    /// <summary>A surveyor's stake with a small round plate, whose face it returns.</summary>
    static MeshBuilder Stake(MeshBuilder b, Rgb face, float size = 1)
    {
        b.Box(0, 0, 0, .07f, .68f, .07f, Palette.Wood);
        var plate = b.At(0, .73f, .02f, 0, size).At(Matrix4x4.CreateRotationX(1.2f));
        plate.Cone(0, 0, 0, .23f, .23f, .05f, 10, Palette.WoodLight);

        // Thinner layers would flicker through each other from afar.
        plate.Cone(0, .05f, 0, .19f, .19f, .04f, 10, face);
        return plate.At(0, .09f, 0);
    }

    static void Plus(MeshBuilder face)
    {
        face.Box(0, 0, 0, .22f, .04f, .07f, Palette.Leaf);
        face.Box(0, 0, 0, .07f, .04f, .22f, Palette.Leaf);
    }

    /// <summary>The same as the large one over a closed island: a golden body and a narrower, white shackle.</summary>
    static void Padlock(MeshBuilder face)
    {
        face.Box(0, 0, .055f, .21f, .05f, .14f, Palette.Gold);
        face.Box(0, .05f, .055f, .045f, .01f, .07f, Palette.WoodDark);
        // From afar, thinner strokes would vanish between two pixels.
        face.Box(0, 0, -.115f, .1f, .04f, .04f, Palette.White);
        foreach (var side in Parts.Sides) face.Box(side * .06f, 0, -.055f, .04f, .04f, .1f, Palette.White);
    }

    static void LockBody(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1.9f, 1.5f, .7f, Palette.Wheat);
        b.Box(0, .12f, .05f, 1.66f, 1.26f, .7f, Palette.Gold);
        var keyhole = b.At(0, .9f, .4f).At(Matrix4x4.CreateRotationX(MathF.PI / 2));
        keyhole.Cone(0, 0, 0, .2f, .2f, .02f, 8, Palette.WoodDark);
        Parts.Panel(b, 0, .38f, .41f, .16f, .5f, Palette.WoodDark);
    }

    /// <summary>It stands on top of the body.</summary>
    static void Shackle(MeshBuilder b)
    {
        const float radius = .56f;
        foreach (var side in Parts.Sides) b.Cone(side * radius, 1.3f, 0, .15f, .15f, .62f, 6, Palette.White);
        for (var i = 0; i < 6; i++)
            b.At(0, 1.9f, 0).At(Matrix4x4.CreateRotationZ((i + .5f) * MathF.PI / 6))
                .Cone(radius, -.19f, 0, .15f, .15f, .38f, 6, Palette.White);
    }

    static void Cloud(MeshBuilder b)
    {
        var cloud = b.Swaying(.12f);
        cloud.Ball(0, .5f, 0, 1.25f, Palette.Fog, .7f, 8, 4);
        cloud.Ball(1.25f, .3f, .2f, .85f, Palette.Fog, .7f, 7, 4);
        cloud.Ball(-1.2f, .25f, -.1f, .75f, Palette.Fog, .7f, 7, 4);
    }
}
