using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>The ship sails towards +z. Its y = 0 is the water, as for its foam and its marker.</summary>
static class FishingShipModels
{
    public const string Ship = "fishing/ship", Marker = "fishing/marker", Fleck = "fishing/fleck";
    public const float DeckHeight = .34f;

    static readonly (float X, float Z)[] Outline =
        [(-.76f, .35f), (-.52f, 1.2f), (0, 1.85f), (.52f, 1.2f), (.76f, .35f), (.68f, -1.5f), (-.68f, -1.5f)];

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Ship, b =>
        {
            Hull(b);
            Wheelhouse(b.At(0, DeckHeight, .55f));
            Gear(b.At(0, DeckHeight, 0));
        });
        models.Add(Marker, Target);
        models.Add(Fleck, b => b.Cone(0, 0, 0, 1, 0, 0, 8, Palette.Fog));
    }

    /// <summary>Rings of the same outline, from the keel up over the rail and down to the deck.</summary>
    internal static void Hull(MeshBuilder b)
    {
        ReadOnlySpan<(float Scale, float Y, Rgb Color)> rings =
        [
            (.78f, -.2f, Palette.RoofRed), (.88f, .12f, Palette.Teal), (.97f, .42f, Palette.White),
            (1.02f, .56f, Palette.WoodDark), (.9f, .56f, Palette.White), (.88f, DeckHeight, Palette.WoodLight),
            (0, DeckHeight, Palette.WoodLight),
        ];
        static Vector3 At(int corner, (float Scale, float Y, Rgb) ring)
        {
            var (x, z) = Outline[corner % Outline.Length];
            var sheer = ring.Y > DeckHeight ? Math.Max(0, z) * .1f : 0;
            return new(x * ring.Scale, ring.Y + sheer, z * ring.Scale);
        }
        for (var ring = 1; ring < rings.Length; ring++)
        {
            var (low, high) = (rings[ring - 1], rings[ring]);
            for (var i = 0; i < Outline.Length; i++)
                b.Quad(At(i, low), At(i + 1, low), At(i + 1, high), At(i, high), low.Color);
        }
    }

    static void Wheelhouse(MeshBuilder b)
    {
        b.Box(0, 0, 0, .8f, .85f, .75f, Palette.Wall);
        b.Box(0, .48f, 0, .82f, .25f, .5f, Palette.Glass);
        b.Box(0, .48f, 0, .56f, .25f, .77f, Palette.Glass);
        b.Box(0, .85f, 0, 1, .13f, .98f, Palette.RoofRed, .08f);
        b.Cone(-.22f, .95f, -.15f, .1f, .1f, .32f, 8, Palette.Gold);
        b.Cone(-.22f, 1.27f, -.15f, .11f, .11f, .07f, 8, Palette.Timber);
        b.Cone(.15f, .95f, .2f, .03f, .025f, .8f, 5, Palette.WoodDark);
        b.Sheet(new(.15f, 1.48f, .2f), new(.15f, 1.6f, -.3f), new(.15f, 1.74f, .2f), new(.15f, 1.48f, .2f),
            Palette.Gold);
    }

    static void Gear(MeshBuilder b)
    {
        Parts.Crate(b.At(0, 0, 1.2f, 0, .7f), Palette.Glass);
        b.Cone(.38f, 0, -.08f, .13f, .16f, .24f, 8, Palette.Slate);
        foreach (var side in Parts.Sides)
            for (var i = 0; i < 2; i++)
                b.Ball(side * .78f, 0, -.2f - i * .75f, .11f, Palette.Carrot, 1.4f, 6, 4);
    }

    /// <summary>A dashed ring that turns, under an arrow that hops.</summary>
    static void Target(MeshBuilder b)
    {
        b.Turning(1.2f, ring =>
        {
            for (var i = 0; i < 8; i++) ring.Around(i, 8).Box(.7f, .02f, 0, .12f, .02f, .36f, Palette.White);
        });
        b.Moving(
            seconds => Matrix4x4.CreateTranslation(0, .25f * MathF.Abs(MathF.Sin(seconds * 4)), 0),
            arrow => arrow.Cone(0, .15f, 0, 0, .24f, .45f, 6, Palette.Gold));
    }
}
