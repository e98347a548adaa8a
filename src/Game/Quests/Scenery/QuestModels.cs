using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Quests.Scenery.BeaconModels;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>Things that people lose on the island, and what the story leaves standing there.</summary>
static class QuestModels
{
    public static readonly IReadOnlyDictionary<string, Action<MeshBuilder>> All =
        new Dictionary<string, Action<MeshBuilder>>
        {
            ["quest/paper"] = Paper,
            ["quest/bottle"] = Bottle,
            ["quest/parcel"] = Parcel,
            ["quest/book"] = Book,
            ["quest/toolbox"] = Toolbox,
            ["quest/hat"] = Hat,
            ["quest/lens"] = Lens,
            ["quest/picnic"] = Picnic,
            ["quest/beacon-top"] = BeaconTop,
            ["quest/fleet"] = Fleet,
            ["quest/wreckage"] = Wreckage,
            [BeaconLight.Light] = Beacon,
            [BeaconLight.Fireworks] = BeaconFireworks,
        };

    static void Paper(MeshBuilder b)
    {
        b.Box(0, .02f, 0, .62f, .03f, .8f, Palette.Paper);
        for (var line = 0; line < 4; line++)
        {
            b.Box(.05f, .05f, line * .15f - .2f, .34f, .01f, .035f, Palette.Slate);
            b.Box(-.21f, .05f, line * .15f - .2f, .07f, .01f, .07f, Palette.Berry);
        }
        b.Rod(new(-.35f, .1f, -.42f), new(.35f, .1f, -.42f), .1f, Palette.WallWarm, sides: 8);
    }

    static void Bottle(MeshBuilder b)
    {
        var leaning = b.At(.2f, .05f, 0).Rolled(.7f);
        leaning.Cone(0, 0, 0, .2f, .2f, .5f, 8, Palette.Jade);
        leaning.Cone(0, .12f, 0, .21f, .21f, .24f, 8, Palette.Paper);
        leaning.Cone(0, .5f, 0, .2f, .08f, .16f, 8, Palette.Jade);
        leaning.Cone(0, .66f, 0, .08f, .08f, .16f, 8, Palette.Jade);
        leaning.Cone(0, .82f, 0, .06f, .08f, .1f, 6, Palette.WoodLight);
        b.Ball(.2f, 0, 0, .32f, Palette.Sand, squash: .4f);
    }

    static void Parcel(MeshBuilder b)
    {
        b.Box(0, 0, 0, .7f, .45f, .55f, Palette.WoodLight);
        b.Box(0, 0, 0, .08f, .47f, .57f, Palette.Berry);
        b.Box(0, 0, 0, .72f, .465f, .08f, Palette.Berry);
        b.Box(.2f, .45f, .16f, .2f, .01f, .14f, Palette.White);
        foreach (var side in Parts.Sides) b.Ball(side * .09f, .52f, 0, .09f, Palette.Berry, squash: .6f);
    }

    static void Book(MeshBuilder b)
    {
        b.Box(0, 0, 0, .6f, .05f, .78f, Palette.Plum);
        b.Box(.01f, .05f, 0, .54f, .15f, .72f, Palette.Paper);
        b.Box(0, .2f, 0, .6f, .05f, .78f, Palette.Plum);
        b.Box(-.28f, 0, 0, .06f, .25f, .78f, Palette.Plum);
        b.Box(.02f, .25f, -.1f, .3f, .01f, .22f, Palette.Gold);
        b.Box(.12f, .1f, .42f, .08f, .02f, .16f, Palette.Berry);
    }

    static void Toolbox(MeshBuilder b)
    {
        b.Box(0, 0, 0, .8f, .3f, .42f, Palette.RoofRed);
        b.Box(0, .3f, 0, .7f, .01f, .32f, Palette.WoodDark);
        foreach (var side in Parts.Sides) b.Box(side * .37f, .3f, 0, .06f, .3f, .14f, Palette.RoofRed);
        b.Rod(new(-.37f, .56f, 0), new(.37f, .56f, 0), .04f, Palette.WoodLight);
        b.Rod(new(0, .25f, .1f), new(.18f, .5f, .18f), .03f, Palette.Wood);
        b.Box(.18f, .46f, .18f, .2f, .09f, .09f, Palette.Slate);
    }

    static void Hat(MeshBuilder b)
    {
        b.Cone(0, .02f, 0, .48f, .44f, .05f, 12, Palette.Thatch);
        b.Cone(0, .07f, 0, .26f, .25f, .1f, 10, Palette.RoofBlue);
        b.Cone(0, .17f, 0, .24f, .19f, .17f, 10, Palette.Thatch);
        b.Ball(.2f, .17f, .17f, .08f, Palette.Flower);
    }

    /// <summary>A piece of the beacon's glass.</summary>
    static void Lens(MeshBuilder b)
    {
        var leaning = b.At(0, .32f, 0).Pitched(1);
        leaning.Cone(0, -.05f, 0, .4f, .4f, .1f, 10, Palette.Gold);
        leaning.Ball(0, .03f, 0, .33f, Palette.Crystal, squash: .4f, sides: 10);
        b.Ball(0, .05f, -.15f, .3f, Palette.Stone, squash: .7f);
    }

    static void Picnic(MeshBuilder b)
    {
        for (var x = 0; x < 4; x++)
            for (var z = 0; z < 3; z++)
                b.Box(x * .4f - .6f, .01f, z * .4f - .4f, .4f, .03f, .4f,
                    (x + z) % 2 == 0 ? Palette.Berry : Palette.White);
        b.Cone(-.4f, .04f, -.2f, .22f, .28f, .25f, 8, Palette.Wood);
        b.Rod(new(-.45f, .2f, -.2f), new(-.3f, .58f, -.28f), .07f, Palette.Wheat);
        b.Cone(.3f, .04f, .12f, .22f, .26f, .04f, 10, Palette.Paper);
        b.At(.3f, .14f, .12f).Stretched(1.4f, 1, 1).Ball(0, 0, 0, .13f, Palette.WoodLight, squash: .8f);
        b.Cone(.45f, .04f, -.35f, .08f, .1f, .15f, 7, Palette.RoofBlue);
    }

    /// <summary>What the storm has washed up.</summary>
    static void Wreckage(MeshBuilder b)
    {
        for (var plank = 0; plank < 5; plank++)
            b.At(plank * .2f - .4f, plank * .05f, plank % 2 * .3f - .15f, turn: plank * 1.1f).Rolled(.12f)
                .Box(0, .05f, 0, 1.3f, .06f, .2f, plank % 2 == 0 ? Palette.Wood : Palette.WoodDark);
        Parts.Barrel(b.At(.75f, 0, -.35f).Rolled(.25f));
        b.Rod(new Vector3(-.5f, 0, -.3f), new(-.2f, 1, -.4f), .05f, Palette.WoodDark);
        b.Sheet(new(-.22f, .95f, -.4f), new(.3f, .75f, -.35f), new(.1f, .45f, -.3f), new(-.38f, .4f, -.34f),
            Palette.Paper);
    }
}
