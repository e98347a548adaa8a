using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Models;
using Kestrel.Tidewood.Game.World.Models.Festive;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;

/// <summary>The ship points along z, with its waterline at 0.</summary>
static class CruiseShipModels
{
    public const string Ship = "cruise/ship", Landing = "cruise/landing", Fireworks = "cruise/fireworks";
    public const float Beam = 5, Length = 21, LandingRadius = 3.2f, Planks = .3f;

    const float MainDeck = 2, Storey = .95f;

    static readonly Rgb[] Bright = [Palette.Berry, Palette.Lemon, Palette.Teal, Palette.Orchid, Palette.Carrot];

    public static void AddTo(GameSetup game)
    {
        game.Model(Ship, Liner);
        game.Model(Landing, Jetty);
        game.Model(Fireworks, Bursts);
        game.Get<Portraits>().AddModelIcon("cruise-ship", Ship);
    }

    static void Liner(MeshBuilder b)
    {
        Hull(b);
        var deck = b.At(0, MainDeck, 0);
        Cabins(deck.At(0, 0, -.6f), 4.2f, 12.4f);
        Cabins(deck.At(0, Storey, 0), 3.7f, 10);
        Cabins(deck.At(0, 2 * Storey, 3), 3.2f, 3.2f);
        Bridge(deck.At(0, 3 * Storey, 3.4f));
        Funnel(deck.At(0, 2 * Storey, -.4f));
        Funnel(deck.At(0, 2 * Storey, -3.2f));
        Pool(deck.At(0, 0, -8.3f));
        foreach (var side in Parts.Sides)
            for (var i = 0; i < 4; i++)
            {
                deck.At(side * 2.3f, Storey + .1f, 2.6f - i * 2.2f).Stretched(1, .8f, 2.4f)
                    .Ball(0, 0, 0, .3f, Palette.Carrot, sides: 6, rings: 4);
                Guest(deck.At(side * 1.45f, 2 * Storey, .9f - i * 1.7f), i + (int)side + 1);
            }
        Guest(deck.At(0, 0, 9), 0);
        Parasol(deck.At(-.8f, 0, 7), Palette.Berry);
        Parasol(deck.At(.9f, 0, 6.6f), Palette.Lemon);

        Vector3 foremast = new(0, 7.4f, 3.2f), aftermast = new(0, 6.2f, -6.2f);
        b.Rod(foremast with { Y = 5 }, foremast, .07f, Palette.White);
        b.Rod(aftermast with { Y = MainDeck }, aftermast, .07f, Palette.White);
        Pennants(b, new(0, MainDeck + .5f, 10.6f), foremast, 11);
        Pennants(b, foremast, aftermast, 12);
        Pennants(b, aftermast, new(0, MainDeck + .5f, -10), 7);
    }

    static void Hull(MeshBuilder b)
    {
        const float Side = Beam / 2;
        Vector2[] port = [new(-1.5f, -10.2f), new(-Side, -8.6f), new(-Side, 4.6f), new(-1.7f, 8.2f)];
        Vector2[] outline = [.. port, new(0, 11), .. port.Reverse().Select(corner => corner with { X = -corner.X })];
        (float Scale, float Y, Rgb Color)[] rings =
        [
            (.9f, -.2f, Palette.Berry), (.92f, .25f, Palette.Navy), (.97f, 1.35f, Palette.Gold),
            (.975f, 1.47f, Palette.White), (1, MainDeck + .3f, Palette.White), (.97f, MainDeck + .3f, Palette.White),
            (.97f, MainDeck, Palette.WoodLight), (0, MainDeck, Palette.WoodLight),
        ];
        foreach (var (low, high) in rings.Zip(rings.Skip(1)))
            foreach (var (from, to) in outline.Zip([.. outline.Skip(1), outline[0]]))
                b.Quad(At(from, low), At(to, low), At(to, high), At(from, high), low.Color);
        foreach (var side in Parts.Sides)
            for (var z = -7.5f; z < 4.5f; z += 1.1f)
                b.At(side * Side * .93f, .9f, z).Rolled(-side * MathF.PI / 2)
                    .Cone(0, 0, 0, .17f, .17f, .09f, 6, Palette.Lemon);

        static Vector3 At(Vector2 corner, (float Scale, float Y, Rgb) ring) =>
            new(corner.X * ring.Scale, ring.Y, corner.Y * ring.Scale);
    }

    /// <summary>One storey: a band of windows under a wooden deck.</summary>
    static void Cabins(MeshBuilder b, float width, float length)
    {
        b.Box(0, 0, 0, width, Storey - .1f, length, Palette.White);
        b.Box(0, Storey - .12f, 0, width + .35f, .1f, length + .35f, Palette.White);
        b.Box(0, Storey - .02f, 0, width + .1f, .02f, length + .1f, Palette.WoodLight);
        b.Box(0, .3f, 0, width - .7f, .36f, length + .04f, Palette.Glass);
        for (var z = .6f - length / 2; z < length / 2 - .4f; z += .8f)
            b.Box(0, .3f, z, width + .04f, .36f, .5f, Palette.Glass);
    }

    static void Bridge(MeshBuilder b)
    {
        b.Box(0, 0, 0, 2.8f, .75f, 1.7f, Palette.White);
        b.Box(0, .3f, .1f, 2.84f, .3f, 1.56f, Palette.Navy);
        b.Box(0, .75f, 0, 3.3f, .12f, 2.1f, Palette.RoofBlue);
        b.Ball(.9f, 1.1f, -.2f, .28f, Palette.White);
    }

    static void Funnel(MeshBuilder b)
    {
        var raked = b.Pitched(-.12f).Stretched(1, 1, 1.25f);
        raked.Cone(0, -.1f, 0, .8f, .74f, 1.2f, 10, Palette.Berry);
        raked.Cone(0, 1.1f, 0, .74f, .72f, .3f, 10, Palette.White);
        raked.Cone(0, 1.4f, 0, .72f, .7f, .4f, 10, Palette.Navy);
        Parts.Smoke(b.At(0, 1.9f, -.25f), 2.2f);
    }

    static void Pool(MeshBuilder b)
    {
        b.Box(0, 0, 0, 2.7f, .22f, 2, Palette.White);
        b.Box(0, .22f, 0, 2.3f, .02f, 1.6f, Palette.Lagoon);
        b.Ball(.5f, .36f, .2f, .17f, Palette.Coral);
        b.Cone(-.5f, .24f, -.2f, .3f, .24f, .09f, 8, Palette.Lemon);
    }

    static void Parasol(MeshBuilder b, Rgb color)
    {
        b.Cone(0, 0, 0, .04f, .04f, .9f, 4, Palette.White);
        b.Cone(0, .85f, 0, .65f, 0, .3f, 8, color);
    }

    static void Guest(MeshBuilder b, int number)
    {
        b.Cone(0, 0, 0, .19f, .12f, .45f, 6, Bright[number % Bright.Length]);
        b.Ball(0, .58f, 0, .15f, Palette.WallWarm, sides: 6, rings: 4);
        b.Cone(0, .66f, 0, .24f, 0, .14f, 6, Palette.RoofStraw);
    }

    static void Pennants(MeshBuilder b, Vector3 from, Vector3 to, int count)
    {
        b.Rod(from, to, .02f, Palette.White, 3);
        for (var i = 0; i < count; i++)
        {
            var left = Vector3.Lerp(from, to, (i + .15f) / count);
            var right = Vector3.Lerp(from, to, (i + .85f) / count);
            var tip = (left + right) / 2 - new Vector3(0, .55f, 0);
            b.Sheet(left, tip, tip, right, Bright[i % Bright.Length]);
        }
    }

    /// <summary>A round deck on piles, with a gangway towards the ship.</summary>
    static void Jetty(MeshBuilder b)
    {
        const int Piles = 10;
        b.Cone(0, Planks - .2f, 0, LandingRadius, LandingRadius, .2f, 14, Palette.Wood);
        for (var i = 0; i < Piles; i++)
            b.Around(i, Piles).Cone(0, -.5f, LandingRadius - .1f, .17f, .15f, 1.15f, 6, Palette.WoodDark);
        var gangway = b.At(0, 0, 0, float.DegreesToRadians(210));
        gangway.Box(0, Planks - .15f, 3.8f, 1.5f, .14f, 2, Palette.WoodLight);
        foreach (var side in Parts.Sides)
            gangway.Cone(side * .8f, -.5f, 4.6f, .15f, .13f, 1.3f, 6, Palette.WoodDark);
    }

    /// <summary>Along the whole deck.</summary>
    static void Bursts(MeshBuilder b)
    {
        const int Count = 7;
        FireworkModels.Bursts(b, Enumerable.Range(0, Count)
            .Select(i => new Vector3(i % 2 * 3 - 1.5f, 11 + i * 5 % 3 * 1.4f, (i - Count / 2) * 2.8f)));
    }
}
