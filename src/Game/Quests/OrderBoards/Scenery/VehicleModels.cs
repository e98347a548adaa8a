using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>The cargo ship, the planes and the crates that they carry. Vehicles point to +z.</summary>
static class VehicleModels
{
    public const string Ship = "orders/ship", Cart = "orders/cart", Cargo = "orders/cargo", Tick = "orders/tick";

    public const int CargoPlaces = 9;

    const float DeckHeight = .95f;

    static readonly Rgb[] PlaneColors = [Palette.RoofRed, Palette.Wheat, Palette.Teal];

    public static IEnumerable<string> Planes => Enumerable.Range(1, PlaneColors.Length).Select(Plane);

    public static string Plane(int orderId) => $"orders/plane-{(orderId - 1) % PlaneColors.Length + 1}";

    /// <summary>The icon of the ship with so many crates on its deck.</summary>
    public static string ShipWith(int crates) => $"{Ship}-{Math.Min(crates, CargoPlaces)}";

    public static Vector3 CargoPlace(int index) => new((index % 3 - 1) * .86f, DeckHeight, -.9f + index / 3 * 1.05f);

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Ship, Steamer);
        foreach (var (key, color) in Planes.Zip(PlaneColors)) models.Add(key, b => Biplane(b, color));
        models.Add(Cart, Handcart);
        models.Add(Cargo, b => Crate(b, Palette.WoodLight, isClosed: true));
        models.Add(Tick, TickMark);
        models.Add("orders/crate-open", b => Crate(b, Palette.WoodLight, isClosed: false));
        models.Add("orders/crate-filled", b => Crate(b, Palette.WoodLight, isClosed: true));
        models.Add("orders/crate-help-requested", b => Crate(b, Palette.Glass, isClosed: false));
        models.Add("orders/crate-help-provided", b => Present(b, Palette.Glass, Palette.White));
        models.Add("orders/crate-help-filled", b => Crate(b, Palette.Glass, isClosed: true));
        models.Add("orders/crate-reward", b => Present(b, Palette.Berry, Palette.Gold));
    }

    /// <summary>Pictures for dialogs.</summary>
    public static void AddIconsTo(Portraits portraits)
    {
        const float toTheRight = 1.95f;
        foreach (var crates in Enumerable.Range(0, CargoPlaces + 1))
            portraits.AddIcon(ShipWith(crates), b => LoadedSteamer(b.At(0, 0, 0, toTheRight), crates));
        foreach (var (key, color) in Planes.Zip(PlaneColors))
            portraits.AddIcon(key, b => Biplane(b.At(0, 0, 0, toTheRight - .3f), color));
    }

    static void LoadedSteamer(MeshBuilder b, int crates)
    {
        Steamer(b);
        foreach (var place in Enumerable.Range(0, crates).Select(CargoPlace))
            Crate(b.At(place.X, place.Y, place.Z, 0, 1.1f), Palette.Wheat, isClosed: true);
    }

    static void Steamer(MeshBuilder b)
    {
        Hull(b);
        b.Box(0, DeckHeight, -2.7f, 2.2f, 1, 1.9f, Palette.White);
        b.Box(0, 1.95f, -2.6f, 2.5f, .1f, 2.3f, Palette.RoofRed);
        b.Box(0, 2.05f, -2.15f, 1.6f, .7f, .9f, Palette.White);
        b.Box(0, 2.35f, -2.15f, 1.64f, .26f, .94f, Palette.Glass);
        b.Box(0, 2.75f, -2.15f, 1.9f, .1f, 1.2f, Palette.RoofBlue);
        b.Cone(0, 2.05f, -3.2f, .42f, .36f, 1.3f, 8, Palette.Wheat);
        b.Cone(0, 3.35f, -3.2f, .38f, .38f, .25f, 8, Palette.Timber);
        Parts.Smoke(b.At(0, 3.6f, -3.2f), 1.6f);
        Parts.Flag(b.At(0, DeckHeight, 3.3f), 2.4f, Palette.RoofRed);
        foreach (var side in Parts.Sides)
        {
            var wall = b.At(side * 1.1f, 1.45f, -2.7f, side * MathF.PI / 2);
            foreach (var x in Parts.Sides)
                wall.At(x * .45f, 0, 0).Pitched().Cone(0, 0, 0, .2f, .2f, .04f, 8, Palette.Glass);
            for (var i = 0; i < 3; i++)
                b.At(side * 1.48f, .75f, -2 + i * 1.6f, side * MathF.PI / 2).Pitched()
                    .Cone(0, 0, 0, .24f, .2f, .12f, 8, i == 1 ? Palette.Carrot : Palette.White);
        }
    }

    /// <summary>Rings of the same outline, from the keel up over the rail and down to the deck.</summary>
    static void Hull(MeshBuilder b)
    {
        Vector2[] outline = [new(-1.5f, 2.2f), new(0, 4.7f), new(1.5f, 2.2f), new(1.5f, -3.4f), new(.9f, -4.2f),
            new(-.9f, -4.2f), new(-1.5f, -3.4f)];
        (float Scale, float Y, Rgb Color)[] rings =
        [
            (.82f, -.3f, Palette.RoofRed), (.9f, .25f, Palette.RoofBlue), (1, 1, Palette.White),
            (1.02f, 1.2f, Palette.White), (.94f, 1.2f, Palette.Wood), (.93f, DeckHeight, Palette.Wood),
            (0, DeckHeight, Palette.Wood),
        ];
        foreach (var (low, high) in rings.Zip(rings.Skip(1)))
            foreach (var (from, to) in outline.Zip([.. outline.Skip(1), outline[0]]))
                b.Quad(At(from, low), At(to, low), At(to, high), At(from, high), low.Color);

        static Vector3 At(Vector2 corner, (float Scale, float Y, Rgb) ring) =>
            new(corner.X * ring.Scale, ring.Y, corner.Y * ring.Scale);
    }

    static void Biplane(MeshBuilder b, Rgb color)
    {
        b.Shade(1.1f);
        var body = b.At(0, .75f, 0).Pitched();
        body.Cone(0, -1.45f, 0, .12f, .4f, 1.5f, 8, color);
        body.Cone(0, .05f, 0, .4f, .38f, .85f, 8, color);
        body.Cone(0, .9f, 0, .38f, .2f, .22f, 8, Palette.White);
        b.At(0, .75f, 1.14f).Pitched().Turning(9, blades =>
        {
            blades.Box(0, 0, 0, 1.15f, .04f, .13f, Palette.WoodDark);
            blades.Cone(0, 0, 0, .1f, 0, .18f, 6, Palette.Gold);
        });
        b.Ball(0, 1.1f, -.15f, .24f, Palette.Glass);
        b.Box(0, .5f, .4f, 2.5f, .08f, .62f, Palette.White);
        b.Box(0, 1.42f, .48f, 2.2f, .08f, .66f, color);
        b.Box(0, .78f, -1.3f, 1.1f, .06f, .38f, Palette.White);
        b.Box(0, .8f, -1.32f, .07f, .55f, .42f, color, taper: .02f);
        foreach (var side in Parts.Sides)
        {
            b.Box(side * 1.27f, 1.42f, .48f, .34f, .08f, .66f, Palette.White);
            b.Box(side * .95f, .55f, .42f, .06f, .9f, .06f, Palette.WoodDark);
            b.Box(side * .42f, .2f, .55f, .06f, .32f, .06f, Palette.WoodDark);
            b.At(side * .42f, .2f, .55f).Stretched(.5f, 1, 1).Ball(0, 0, 0, .2f, Palette.Timber);
        }
    }

    static void Handcart(MeshBuilder b)
    {
        b.Shade(.6f);
        b.Box(0, .3f, 0, .8f, .14f, 1.1f, Palette.RoofGreen);
        Parts.Crate(b.At(0, .44f, .25f), Palette.Berry);
        Parts.Sack(b.At(0, .44f, -.25f), Palette.Wall);
        foreach (var side in Parts.Sides)
        {
            b.At(side * .46f, .28f, 0).Stretched(.25f, 1, 1).Ball(0, 0, 0, .28f, Palette.WoodDark);
            b.Box(side * .3f, .38f, .8f, .05f, .05f, .6f, Palette.Wood);
        }
    }

    static void Crate(MeshBuilder b, Rgb color, bool isClosed)
    {
        const float size = .66f;
        var frame = color.Shaded(.78f);
        b.Box(0, 0, 0, size, isClosed ? size : .1f, size, isClosed ? color : frame.Shaded(.7f));
        for (var i = 0; i < 4; i++)
        {
            var wall = b.Around(i, 4);
            wall.Box(size / 2, 0, size / 2, .1f, isClosed ? size + .03f : .5f, .1f, frame);
            if (isClosed) wall.Box(0, size - .07f, size / 2, size, .1f, .08f, frame);
            else wall.Box(0, 0, size / 2, size, .44f, .05f, color);
        }
    }

    static void Present(MeshBuilder b, Rgb paper, Rgb ribbon)
    {
        b.Box(0, 0, 0, .64f, .58f, .64f, paper);
        b.Box(0, 0, 0, .67f, .6f, .14f, ribbon);
        b.Box(0, 0, 0, .14f, .6f, .67f, ribbon);
        foreach (var side in Parts.Sides) b.Ball(side * .12f, .68f, 0, .12f, ribbon);
    }

    static void TickMark(MeshBuilder b) => b.Moving(
        seconds => Matrix4x4.CreateTranslation(0, .06f * MathF.Sin(seconds * 3), 0),
        tick =>
        {
            tick.Rolled(.75f).Box(0, -.07f, 0, .15f, .36f, .12f, Palette.Cabbage);
            tick.Rolled(-.65f).Box(0, -.07f, 0, .15f, .62f, .12f, Palette.Cabbage);
        });
}
