/*
 * Builds the meshes of the shrine and of one stone per rune out of simple solids. AddTo registers
 * the building, a floating stone for the world and a still portrait for the icon; the last two
 * share Stone. The building's view takes the positions of its stones from RunePlaces, and Building
 * sets the pedestals by the same list, so the two stay together.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Progression.Runes;

/// <summary>The shrine, and the stones that float over it.</summary>
static class ShrineModels
{
    public const string Shrine = "landmark/shrine";

    const float PedestalTop = 1.05f;

    /// <summary>Turns a front towards the camera.</summary>
    const float ToCamera = .7f;

    public static readonly Vector3[] RunePlaces =
        [new(-.75f, PedestalTop, 1.55f), new(1.15f, PedestalTop, 1.15f), new(1.55f, PedestalTop, -.75f)];

    public static void AddTo(GameSetup game)
    {
        game.Model(Shrine, Building);
        foreach (var rune in game.Options.Design.Runes)
        {
            game.Model(rune.ShrineRuneReference, b => b.Moving(Floating, stone => Stone(stone, rune)));
            game.Get<Portraits>().AddIcon(rune.Icon, b => Stone(b.At(0, 0, 0, ToCamera).Pitched(-.45f), rune));
        }
    }

    /// <summary>
    /// Swings .35 radians to each side of ToCamera and bobs between .2 and .4 above the place.
    /// </summary>
    static Matrix4x4 Floating(float seconds) =>
        Matrix4x4.CreateRotationY(ToCamera + .35f * MathF.Sin(seconds * .9f))
        * Matrix4x4.CreateTranslation(0, .3f + .1f * MathF.Sin(seconds * 1.7f), 0);

    static void Stone(MeshBuilder b, RuneType rune)
    {
        const float middle = .58f, half = .14f;
        // Drops the first character and reads the rest as hexadecimal, so a colour such as #FF8000
        // becomes 0xFF8000.
        var color = (Rgb)Convert.ToInt32(rune.IconColor[1..], 16);
        var disc = b.At(0, middle, 0).Stretched(.88f, 1, 1).Pitched();
        disc.Cone(0, -half, 0, .5f, .6f, half, 8, Palette.Slate.Shaded(.75f));
        disc.Cone(0, 0, 0, .6f, .5f, half, 8, Palette.Slate.Shaded(.75f));
        foreach (var stroke in rune.Strokes)
            b.Rod(Point(stroke[0], stroke[1]), Point(stroke[2], stroke[3]), .05f, color, 8);

        // Puts the sign on the disc's front. A y from -1 to 1 gives heights from .25 to .91.
        static Vector3 Point(double x, double y) => new((float)x * .3f, middle + (float)y * .33f, half);
    }

    static void Building(MeshBuilder b)
    {
        // Each step starts where the one below ends: -.1 + .3 = .2, and .2 + .18 = .38.
        b.Cone(0, -.1f, 0, 3, 2.85f, .3f, 12, Palette.StoneDark);
        b.Cone(0, .2f, 0, 2.55f, 2.45f, .18f, 12, Palette.Stone);
        b.Cone(0, .38f, 0, .9f, .9f, .02f, 12, Palette.Crystal);
        foreach (var place in RunePlaces)
        {
            // The shaft ends at .38 + .55 = .93, where the cap begins, and the cap ends at
            // PedestalTop.
            b.Cone(place.X, .38f, place.Z, .36f, .26f, PedestalTop - .5f, 6, Palette.Wall);
            b.Cone(place.X, PedestalTop - .12f, place.Z, .3f, .44f, .12f, 6, Palette.Gold);
        }
        Gate(b.At(-.9f, .38f, -.9f, MathF.PI / 4));
        Parts.Bush(b.At(-2.5f, 0, 1.6f), Palette.Leaf);
        Parts.Bush(b.At(1.6f, 0, -2.5f), Palette.Blossom);
    }

    static void Gate(MeshBuilder b)
    {
        foreach (var side in Parts.Sides)
        {
            b.Box(side * 1.15f, 0, 0, .62f, .3f, .62f, Palette.StoneDark);
            b.Box(side * 1.15f, .3f, 0, .48f, 2.2f, .48f, Palette.Wall, .05f);
        }
        // The posts end at .3 + 2.2 = 2.5, where this beam lies, and the roof starts at 2.5 + .3 =
        // 2.8.
        b.Box(0, 2.5f, 0, 3.1f, .3f, .7f, Palette.Stone);
        Roofs.Hip(b.At(0, 2.8f, 0), 3, .75f, .9f, Palette.Teal);
        b.At(0, 1.4f, 0).Turning(.6f, crystal =>
        {
            crystal.Cone(0, -.55f, 0, 0, .34f, .55f, 5, Palette.Violet);
            crystal.Cone(0, 0, 0, .34f, 0, .6f, 5, Palette.Crystal);
        });
    }
}
