using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models.Eastern;
using Kestrel.Tidewood.Game.World.Models.Tropical;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What gives each island its skyline, and the smaller props around it.</summary>
static class Landmarks
{
    public static void AddTo(ModelLibrary models)
    {
        models.Add("landmark/volcano", Volcano);
        models.Add("landmark/mountain", Mountain);
        models.Add("landmark/pagoda", Pagoda);
        models.Add("landmark/beacon-cliff", BeaconCliff);
        models.Add("landmark/crystals", b => Wild.Crystals(b.At(0, 0, 0, 0, 5)));
        models.Add("landmark/stone-circle", StoneCircle);
        models.Add("landmark/boatyard", Boatyard);
        models.Add("landmark/fishing-camp", FishingCamp);
        models.Add("prop/trail", Trail);
        models.Add("prop/stilt-hut", StiltHut);
        models.Add("prop/red-bridge", RedBridge);
        models.Add("prop/red-gate", RedGate);
        models.Add("prop/lantern", Lantern);
        models.Add("prop/sea-stack", b => Crag(b.At(0, -.6f, 0), 1.4f, 3.6f));
        models.Add("prop/buoy", Buoy);
        models.Add("animal/parrot", Parrot);
    }

    static void Volcano(MeshBuilder b)
    {
        b.Cone(0, 0, 0, 6.6f, 4.6f, 2.2f, 9, Palette.Jungle.Shaded(1.15f));
        b.At(0, 0, 0, .3f).Cone(0, 1.6f, 0, 4.7f, 1.7f, 5.4f, 8, Palette.Soil);
        b.At(0, 0, 0, .3f).Cone(0, 7, 0, 1.7f, 1.6f, .06f, 8, Palette.Carrot);
        b.At(0, 0, 0, .3f).Cone(0, 7.06f, 0, 1.1f, 1, .03f, 8, Palette.Lemon);
        b.Cone(3.6f, 0, 2.4f, 2.8f, .5f, 3, 6, Palette.Jungle);
        for (var i = 0; i < 4; i++)
        {
            var length = 1.6f + i * 7 % 4 * .6f;
            var z = 1.62f + length * .513f;
            b.At(0, 0, 0, .3f).Around(i * 2 + .5f, 8).Quad(
                new(-.55f, 7.04f, 1.62f), new(-.12f, 7 - length, z), new(.12f, 7 - length, z), new(.55f, 7.04f, 1.62f),
                Palette.Carrot);
        }
        Parts.Smoke(b.At(0, 7, 0), 5);
    }

    static void Mountain(MeshBuilder b)
    {
        b.Cone(0, 0, 0, 7.4f, 5.6f, 1.8f, 9, Palette.JadeGrass.Shaded(.92f));
        Peak(b.At(0, 1.2f, 0), 5.6f, 9.5f);
        Peak(b.At(4.2f, .2f, -2.2f, 1), 3.6f, 6);

        static void Peak(MeshBuilder b, float radius, float height)
        {
            const float snowLine = .62f;
            b.Cone(0, 0, 0, radius, radius * (1 - snowLine), height * snowLine, 7, Palette.Slate);
            b.Cone(0, height * snowLine, 0, radius * (1 - snowLine), .2f, height * (1 - snowLine), 7, Palette.White);
        }
    }

    static void Pagoda(MeshBuilder b)
    {
        b.Box(0, 0, 0, 3.2f, .3f, 3.2f, Palette.Stone);
        for (var floor = 0; floor < 4; floor++)
        {
            var size = 2.2f - floor * .38f;
            var storey = b.At(0, .3f + floor * 1.25f, 0);
            LanternParts.Storey(storey, size, 1.25f, size, Palette.Tile, floor == 3 ? .9f : .6f);
            LanternParts.Screen(storey.At(0, floor == 0 ? 0 : .4f, size / 2), .8f, floor == 0 ? .85f : .45f);
            LanternParts.RoundWindow(storey.At(size / 2, .62f, 0, MathF.PI / 2));
        }
        b.Cone(0, 6.1f, 0, .1f, 0, 1.2f, 4, Palette.Gold);
    }

    /// <summary>The cliff on which the guild's lighthouse stands.</summary>
    static void BeaconCliff(MeshBuilder b)
    {
        b.Cone(0, -.5f, 0, 4.6f, 3.5f, 3.4f, 7, Palette.StoneDark);
        b.Cone(0, 2.9f, 0, 3.5f, 3.2f, .2f, 7, Palette.MoorGrass);
        Crag(b.At(3.8f, -.3f, -1.5f, 1), 1.8f, 2.4f);
        Crag(b.At(-2.6f, -.3f, 3.2f, 2), 1.6f, 1.8f);
    }

    static void Crag(MeshBuilder b, float radius, float height)
    {
        b.Cone(0, 0, 0, radius, radius * .7f, height * .6f, 5, Palette.StoneDark);
        b.At(0, 0, 0, .6f).Cone(0, height * .55f, 0, radius * .68f, radius * .4f, height * .45f, 5, Palette.Stone);
    }

    static void StoneCircle(MeshBuilder b)
    {
        for (var i = 0; i < 7; i++)
            b.At(0, 0, 0, i * MathF.Tau / 7).Box(1.9f, 0, 0, .45f, 1.5f + i % 3 * .3f, .8f, Palette.Slate, taper: .08f);
        Wild.Crystals(b);
    }

    /// <summary>An open shed, and a slipway towards +z with the ribs of a boat on it.</summary>
    static void Boatyard(MeshBuilder b)
    {
        b.Box(0, -.1f, -.6f, 3.6f, .2f, 2.8f, Palette.WoodLight);
        b.Box(0, .1f, -1.3f, 3.2f, 1.5f, 1.2f, Palette.RoofBlue.Mixed(Palette.White, .55f));
        foreach (var side in Parts.Sides)
        {
            b.Box(side * 1.5f, .1f, .5f, .16f, 1.5f, .16f, Palette.WoodDark);
            b.At(side * .45f, 0, 2.8f).At(Matrix4x4.CreateRotationX(.1f))
                .Box(0, -.2f, 0, .2f, .14f, 4.4f, Palette.Wood);
        }
        Roofs.Gable(b.At(0, 1.6f, -.65f, MathF.PI / 2), 2.5f, 1, 3.2f, Palette.RoofBlue, Palette.White);
        Boats.Hull(b.At(0, .25f, 2.1f), Palette.RoofRed);
        Parts.Barrel(b.At(2.2f, 0, .2f));
        Parts.Crate(b.At(-2.2f, 0, .3f), Palette.WoodLight);
    }

    static void FishingCamp(MeshBuilder b)
    {
        StiltHut(b.At(-.4f, 0, -.4f));
        Parts.Flag(b.At(1.5f, 0, -.8f), 2.6f, Palette.RoofBlue);
        Parts.Barrel(b.At(1.4f, 0, .9f));
        Parts.Crate(b.At(.5f, 0, 1.5f), Palette.Glass);
    }

    /// <summary>Three tiles of trodden earth, along z.</summary>
    static void Trail(MeshBuilder b)
    {
        b.Box(0, 0, 0, .92f, .015f, 3, Palette.Path);
        for (var i = 0; i < 5; i++)
            b.Cone((i * 2 % 5 - 2) * .13f, .015f, -1.2f + i * .6f, .1f, .08f, .015f, 6, Palette.Path.Shaded(.9f));
    }

    static void StiltHut(MeshBuilder b)
    {
        for (var i = 0; i < 4; i++)
            b.Cone((i % 2 - .5f) * 1.8f, -1.2f, (i / 2 - .5f) * 1.8f, .09f, .09f, 1.6f, 5, Palette.WoodDark);
        b.Box(0, .35f, 0, 2.4f, .12f, 2.4f, Palette.WoodLight);
        b.Cone(0, .47f, 0, .85f, .85f, 1.2f, 10, Palette.WallWarm);
        BeachParts.RoundThatch(b.At(0, 1.6f, 0), .9f, 1.15f);
        BeachParts.Doorway(b.At(0, .47f, .84f), Palette.Turquoise);
    }

    /// <summary>An arch of eight tiles, along z.</summary>
    static void RedBridge(MeshBuilder b)
    {
        for (var i = -6; i <= 6; i++)
        {
            var step = b.At(0, 1.1f - i * i * .031f, i * .62f).At(Matrix4x4.CreateRotationX(i * .1f));
            step.Box(0, -.08f, 0, 1.4f, .12f, .7f, Palette.WoodLight);
            foreach (var side in Parts.Sides)
            {
                step.Box(side * .7f, -.2f, 0, .12f, .26f, .74f, Palette.Lacquer);
                step.Box(side * .7f, .45f, 0, .1f, .1f, .78f, Palette.Lacquer);
                if (i % 2 == 0) step.Box(side * .7f, 0, 0, .14f, .68f, .14f, Palette.Lacquer);
            }
        }
    }

    static void RedGate(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Cone(side, -1, 0, .16f, .13f, 3.4f, 6, Palette.Lacquer);
        b.Box(0, 1.75f, 0, 2.6f, .18f, .16f, Palette.Lacquer);
        b.Box(0, 2.3f, 0, 3.1f, .2f, .3f, Palette.Lacquer);
        b.Box(0, 2.5f, 0, 3.4f, .1f, .4f, Palette.Slate);
    }

    static void Lantern(MeshBuilder b)
    {
        b.Box(0, -.2f, 0, .09f, 1.9f, .09f, Palette.WoodDark);
        b.Box(.22f, 1.6f, 0, .55f, .07f, .07f, Palette.WoodDark);
        b.Swaying(.04f).Ball(.42f, 1.28f, 0, .26f, Palette.Carrot, 1.15f, 6, 4);
    }

    static void Buoy(MeshBuilder b)
    {
        b.Cone(0, -.1f, 0, .35f, .3f, .35f, 6, Palette.RoofRed);
        b.Cone(0, .25f, 0, .24f, .12f, .45f, 6, Palette.White);
        b.Cone(0, .7f, 0, .16f, 0, .25f, 6, Palette.RoofRed);
    }

    static void Parrot(MeshBuilder b)
    {
        b.At(Matrix4x4.CreateScale(.6f, .6f, 1.4f)).Ball(0, 0, 0, .25f, Palette.Lacquer, 1, 5, 3);
        b.Tri(new(0, 0, -.2f), new(.12f, 0, -.85f), new(-.12f, 0, -.85f), Palette.RoofBlue);
        foreach (var side in Parts.Sides)
            b.Moving(seconds => Matrix4x4.CreateRotationZ(side * .5f * MathF.Sin(seconds * 9)), wing =>
            {
                wing.Box(side * .25f, 0, 0, .4f, .03f, .3f, Palette.Wheat);
                wing.Box(side * .58f, 0, -.04f, .28f, .03f, .24f, Palette.RoofBlue);
            });
    }
}
