using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What stands at the water and swims on it.</summary>
static class Harbour
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("fisher-hut", 3, FisherHut);
        models.AddLevels("lighthouse", 2, Lighthouse);
        models.Add("pier", Pier);
        models.Add("boat/sail", b => SailBoat(b, Palette.RoofRed));
        models.Add("boat/sail-blue", b => SailBoat(b, Palette.RoofBlue));
        models.Add("boat/row", RowBoat);
        models.Add("parasol", b => Parasol(b, Palette.RoofRed));
        models.Add("parasol/blue", b => Parasol(b, Palette.RoofBlue));
    }

    /// <summary>A hut with drying fish; then a net and a boat on the sand; then a deck with a lantern.</summary>
    static void FisherHut(MeshBuilder b, int level)
    {
        b.Box(0, 0, -.2f, 2.4f, .16f, 2, Palette.Wood);
        var wall = Palette.Glass.Mixed(Palette.White, .35f);
        b.Box(-.2f, .16f, -.45f, 1.6f, 1, 1.2f, wall);
        Roofs.Gable(b.At(-.2f, 1.16f, -.45f), 1.6f, .75f, 1.2f, Palette.StoneDark, wall);
        Parts.Panel(b, .15f, .16f, .16f, .4f, .75f, Palette.RoofBlue.Shaded(.8f));
        Parts.Window(b.At(-.6f, .55f, .15f), Palette.White, flowers: false);
        FishRack(b.At(.95f, .16f, .2f, MathF.PI / 2));
        Parts.Barrel(b.At(-1, .16f, .45f));
        if (level > 1)
        {
            RowBoat(b.At(.35f, .16f, 1.2f, MathF.PI / 2 + .2f, .75f));
            Parts.Crate(b.At(-.6f, .16f, .55f), Palette.Glass);
        }
        if (level < 3) return;
        Parts.Chimney(b.At(-.6f, 1.6f, -.7f), .5f);
        b.Box(-1.25f, 0, .95f, .09f, 1.3f, .09f, Palette.WoodDark);
        b.Box(-1.12f, 1.2f, .95f, .35f, .06f, .06f, Palette.WoodDark);
        b.Cone(-1, 1, .95f, .08f, .08f, .18f, 6, Palette.Wheat);
    }

    static void FishRack(MeshBuilder b)
    {
        foreach (var x in (ReadOnlySpan<float>)[-.45f, .45f]) b.Box(x, 0, 0, .06f, .8f, .06f, Palette.WoodDark);
        b.Box(0, .75f, 0, 1, .04f, .04f, Palette.WoodDark);
        for (var i = 0; i < 3; i++)
        {
            var fish = b.At(-.25f + i * .25f, .72f, 0);
            fish.Cone(0, -.3f, 0, .02f, .07f, .14f, 4, Palette.RoofBlue);
            fish.Cone(0, -.16f, 0, .07f, .02f, .14f, 4, Palette.Glass);
        }
    }

    static void Lighthouse(MeshBuilder b, int level)
    {
        var rings = level + 3;
        b.Cone(0, 0, 0, .95f, .85f, .25f, 10, Palette.Stone);
        for (var i = 0; i < rings; i++)
        {
            float narrowing = .34f / rings, radius = .74f - i * narrowing;
            var stripe = i % 2 == 0 ? Palette.White : Palette.RoofRed;
            b.Cone(0, .25f + i * .72f, 0, radius, radius - narrowing, .72f, 10, stripe);
        }
        var top = b.At(0, .25f + rings * .72f, 0);
        top.Cone(0, 0, 0, .6f, .6f, .1f, 10, Palette.WoodDark);
        top.Cone(0, .1f, 0, .3f, .3f, .45f, 8, Palette.Wheat);
        top.Cone(0, .55f, 0, .48f, 0, .48f, 10, Palette.RoofRed);
        for (var i = 0; i < 6; i++)
            top.At(0, 0, 0, i * MathF.Tau / 6).Box(.55f, .1f, 0, .04f, .22f, .04f, Palette.White);
        Parts.Door(b.At(0, .25f, .7f), Palette.RoofBlue);
        if (level == 1) return;
        b.Box(-.95f, 0, .3f, .9f, .7f, 1, Palette.White);
        Roofs.Gable(b.At(-.95f, .7f, .3f, MathF.PI / 2), 1, .45f, .9f, Palette.RoofRed, Palette.White);
        Parts.Window(b.At(-.95f, .25f, .8f), Palette.RoofBlue);
    }

    /// <summary>Reaches from the beach, at its middle, towards +z. It lies at the height of the grass.</summary>
    static void Pier(MeshBuilder b)
    {
        for (var i = 0; i < 16; i++)
        {
            b.Box(0, -.08f, i * .4f, 1.4f, .1f, .35f, i % 2 == 0 ? Palette.WoodLight : Palette.Wood);
            if (i % 5 != 4) continue;
            foreach (var side in Parts.Sides) b.Cone(side * .72f, -1.2f, i * .4f, .1f, .1f, 1.5f, 6, Palette.WoodDark);
        }
        Parts.Crate(b.At(-.4f, .02f, 4.6f), Palette.Carrot);
        Parts.Barrel(b.At(.45f, .02f, 5.2f));
    }

    static void SailBoat(MeshBuilder b, Rgb color) => b.Moving(Boats.Rocking, boat => Boats.SailBoat(boat, color));

    static void RowBoat(MeshBuilder b) => b.Moving(Boats.Rocking, boat =>
    {
        Boats.Hull(boat, Palette.RoofRed);
        foreach (var z in (ReadOnlySpan<float>)[-.3f, .3f]) boat.Box(0, .22f, z, .7f, .06f, .18f, Palette.WoodLight);
    });

    static void Parasol(MeshBuilder b, Rgb color)
    {
        b.Cone(0, -.2f, 0, .04f, .04f, 1.2f, 5, Palette.White);
        for (var i = 0; i < 8; i++)
        {
            Vector3 Rim(int at) => new(.65f * MathF.Cos(at * MathF.PI / 4), .85f, -.65f * MathF.Sin(at * MathF.PI / 4));
            b.Tri(Rim(i), Rim(i + 1), new(0, 1.15f, 0), i % 2 == 0 ? color : Palette.White);
        }
        b.Box(.75f, -.2f, .3f, .5f, .22f, 1, Palette.Glass);
    }
}
