using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>The islanders. They swing arms and legs and bob while they run, and stand still otherwise.</summary>
static class People
{
    /// <summary>How often a step falls; whoever moves them walks about 1 unit a second.</summary>
    const float Pace = 9;

    enum Head { Hair, LongHair, Straw, Cap, Chef }

    static readonly (string Key, Rgb Top, Rgb Legs, Head Head, Rgb HeadColor, Rgb Skin)[] Looks =
    [
        ("farmer", Palette.RoofRed, Palette.RoofBlue, Head.Straw, Palette.RoofStraw, 0xF2BE94),
        ("fisher", Palette.RoofStraw, Palette.WoodDark, Head.Cap, Palette.RoofBlue, 0xE0A070),
        ("baker", Palette.White, Palette.StoneDark, Head.Chef, Palette.White, 0xF6CDA8),
        ("girl", Palette.Flower, Palette.White, Head.LongHair, 0xC97B3B, 0xF2BE94),
        ("boy", Palette.RoofGreen, Palette.WoodLight, Head.Hair, Palette.Hair, 0xB97A4F),
        ("woman", Palette.RoofBlue, Palette.Wall, Head.LongHair, 0x3B2A24, 0x8F5A3A),
        ("man", Palette.Carrot, Palette.Hair, Head.Hair, 0x3B2A24, 0xF2BE94),
        ("grandmother", 0x9B7BC4, 0x6E5A92, Head.LongHair, 0xDAD5CE, 0xF6CDA8),
    ];

    public static void AddTo(ModelLibrary models)
    {
        foreach (var (key, top, legs, head, headColor, skin) in Looks)
            models.Add($"person/{key}", b => Person(b, top, legs, head, headColor, skin));
    }

    static void Person(MeshBuilder b, Rgb top, Rgb legs, Head head, Rgb headColor, Rgb skin)
    {
        b.At(0, .02f, 0).Shade(.3f);
        foreach (var side in Parts.Sides)
            b.At(side * .065f, .2f, 0).Moving(seconds => Swing(seconds, side * .6f), leg =>
            {
                leg.Box(0, -.2f, 0, .09f, .22f, .1f, legs);
                leg.Box(0, -.2f, .02f, .095f, .05f, .15f, Palette.WoodDark);
            });

        b.Moving(seconds => Matrix4x4.CreateTranslation(0, .03f * MathF.Abs(MathF.Sin(seconds * Pace)), 0), body =>
        {
            body.Cone(0, .19f, 0, .165f, .1f, .31f, 7, top);
            body.Ball(0, .63f, 0, .155f, skin, 1, 7, 5);
            foreach (var side in Parts.Sides)
                Parts.Panel(body.At(0, .595f, 0, side * .4f), 0, 0, .152f, .032f, .05f, Palette.Hair);
            Cover(body.At(0, .63f, 0), head, headColor);
        });

        foreach (var side in Parts.Sides)
        {
            var shoulder = b.At(side * .13f, .45f, 0).At(Matrix4x4.CreateRotationZ(side * .35f));
            shoulder.Moving(seconds => Swing(seconds, -side * .7f), arm =>
            {
                arm.Box(0, -.2f, 0, .065f, .2f, .07f, top.Shaded(.92f));
                arm.Box(0, -.25f, 0, .06f, .06f, .065f, skin);
            });
        }
    }

    static Matrix4x4 Swing(float seconds, float reach) =>
        Matrix4x4.CreateRotationX(reach * MathF.Sin(seconds * Pace));

    static void Cover(MeshBuilder b, Head head, Rgb color)
    {
        switch (head)
        {
            case Head.Straw:
                StrawHat(b.At(0, .06f, 0), color);
                break;
            case Head.Cap:
                b.Cone(0, .05f, 0, .17f, .12f, .1f, 7, color);
                b.Box(0, .05f, .17f, .18f, .025f, .12f, color.Shaded(.85f));
                break;
            case Head.Chef:
                b.Cone(0, .06f, 0, .13f, .13f, .1f, 7, color);
                b.Ball(0, .2f, 0, .16f, color, .6f, 7, 4);
                break;
            default:
                b.Ball(0, .035f, -.025f, .168f, color, .95f, 7, 5);
                if (head == Head.LongHair) b.Cone(0, -.17f, -.07f, .1f, .14f, .18f, 6, color);
                break;
        }
    }

    public static void StrawHat(MeshBuilder b, Rgb color)
    {
        b.Cone(0, 0, 0, .25f, .22f, .035f, 8, color);
        b.Cone(0, .03f, 0, .15f, .1f, .11f, 7, color);
        b.Cone(0, .03f, 0, .155f, .15f, .03f, 7, Palette.RoofRed);
    }
}
