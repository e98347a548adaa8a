using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Boatyard;

/// <summary>The boatyard with its roof off, and the boat on the stocks in the parts that can be improved.</summary>
static class BoatyardModels
{
    public const string Room = "boatyard/room";

    const float Deck = 1.25f;

    /// <summary>Each part has its origin at its place in the room, so that it bounces where it stands.</summary>
    public static readonly (BoatyardFocusType Area, Vector3 Place, Action<MeshBuilder> Shape)[] BoatParts =
    [
        (BoatyardFocusType.Hull, new(0, .45f, 0), Hull),
        (BoatyardFocusType.Engine, new(0, Deck, -1.3f), Motor),
        (BoatyardFocusType.Cooler, new(0, Deck, 1.3f), Cooler),
        (BoatyardFocusType.Lures, new(-.35f, Deck, .3f), Lures),
        (BoatyardFocusType.Reel, new(.55f, Deck, .1f), Reel),
        (BoatyardFocusType.Tip, new(.75f, Deck + .6f, .25f), Tip),
        (BoatyardFocusType.Bobber, new(2, Deck + .2f, 1.1f), Bobber),
    ];

    public static string KeyOf(BoatyardFocusType area) => $"boatyard/{area}".ToLowerInvariant();

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Room, Hall);
        foreach (var (area, _, shape) in BoatParts) models.Add(KeyOf(area), shape);
    }

    static void Hall(MeshBuilder b)
    {
        for (var i = 0; i < 10; i++)
            b.Box(-2.7f + i * .6f, -.4f, .5f, .58f, .52f, 7, Palette.WoodLight.Shaded(i % 2 == 0 ? 1 : .94f));
        var wall = Palette.RoofBlue.Mixed(Palette.White, .55f);
        b.Box(0, .12f, -2.9f, 6, 2.4f, .16f, wall);
        b.Box(-2.92f, .12f, -.9f, .16f, 2.4f, 4.1f, wall);
        b.Box(0, 2.5f, -2.9f, 6.2f, .16f, .3f, Palette.WoodDark);
        b.Box(-2.92f, 2.5f, -.9f, .3f, .16f, 4.3f, Palette.WoodDark);
        Parts.Windows(b.At(0, 1.5f, -2.8f), 3, 1.7f, Palette.RoofBlue, flowers: false);
        b.Box(-2.35f, .12f, -.8f, .8f, .67f, 2.2f, Palette.Wood);
        b.Box(-2.35f, .79f, -.8f, .9f, .08f, 2.35f, Palette.WoodLight);
        for (var i = 0; i < 3; i++) b.Box(-1.95f, .45f, -1.5f + i * .7f, .04f, .24f, .58f, Palette.WoodDark);
        for (var i = 0; i < 3; i++)
            b.Cone(-2.35f, .87f, -1.5f + i * .55f, .15f, .15f, .24f, 8, i == 1 ? Palette.Lemon : Palette.RoofRed);
        foreach (var z in Parts.Sides) b.Box(0, .12f, .6f + z, 1.7f, .4f, .3f, Palette.WoodDark);
        Parts.Barrel(b.At(2.3f, .12f, -2.2f));
        Parts.Crate(b.At(-2.2f, .12f, 2.6f, .3f), Palette.Glass);
    }

    static void Hull(MeshBuilder b) => FishingShipModels.Hull(b.At(0, .34f, 0, 0, 1.35f));

    static void Motor(MeshBuilder b)
    {
        b.Box(0, 0, 0, .78f, .1f, .66f, Palette.Slate);
        b.Box(0, .1f, 0, .62f, .3f, .5f, Palette.RoofGreen, .04f);
        b.Cone(-.15f, .45f, 0, .09f, .11f, .5f, 8, Palette.Slate);
        for (var i = 0; i < 3; i++) b.Cone(.02f + i * .13f, .38f, .08f, .055f, .055f, .14f, 8, Palette.Gold);
        b.At(.36f, .24f, 0).Rolled(-MathF.PI / 2)
            .Turning(2, wheel =>
            {
                wheel.Cone(0, 0, 0, .22f, .22f, .06f, 12, Palette.Slate);
                wheel.Box(0, .06f, 0, .36f, .01f, .06f, Palette.Gold);
                wheel.Box(0, .06f, 0, .06f, .01f, .36f, Palette.Gold);
            });
        Parts.Smoke(b.At(-.15f, .95f, 0), .6f);
    }

    static void Cooler(MeshBuilder b)
    {
        b.Box(0, 0, 0, .8f, .38f, .55f, Palette.Turquoise);
        b.Box(0, .38f, 0, .86f, .1f, .61f, Palette.White);
        Parts.Panel(b, 0, .24f, .29f, .14f, .14f, Palette.Gold);
    }

    static void Lures(MeshBuilder b)
    {
        b.Box(0, 0, 0, .4f, .14f, .55f, Palette.Wood);
        Rgb[] colors = [Palette.Coral, Palette.Lemon, Palette.Orchid];
        for (var i = 0; i < colors.Length; i++) b.Ball(0, .17f, (i - 1) * .16f, .07f, colors[i]);
    }

    static void Reel(MeshBuilder b)
    {
        b.Rod(Vector3.Zero, new(.2f, .6f, .15f), .05f, Palette.WoodDark);
        b.At(.1f, .3f, .12f).Pitched().Cone(0, 0, 0, .14f, .14f, .14f, 10, Palette.Slate);
    }

    static void Tip(MeshBuilder b)
    {
        b.Rod(Vector3.Zero, new(.55f, .85f, .4f), .035f, Palette.Wood);
        b.Rod(new(.55f, .85f, .4f), new(1.25f, 1.1f, .85f), .02f, Palette.RoofRed);
    }

    static void Bobber(MeshBuilder b)
    {
        b.Rod(Vector3.Zero, new(0, 1.5f, 0), .008f, Palette.White);
        b.Cone(0, -.2f, 0, .04f, .19f, .2f, 10, Palette.White);
        b.Cone(0, 0, 0, .19f, .04f, .2f, 10, Palette.Berry);
    }
}
