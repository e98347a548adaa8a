using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models.Tropical;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What people talk about at the harbour, large enough to be seen from all over the island.</summary>
static class HarbourSights
{
    /// <summary>From cuff to cuff.</summary>
    const float ShirtWidth = 1.7f;

    public static void AddTo(ModelLibrary models)
    {
        models.Add("harbour/hoisted-shirts", HoistedShirts);
        models.Add("harbour/parrot", Parrot);
    }

    /// <summary>Two of them, knotted together at the sleeves.</summary>
    static void HoistedShirts(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .35f, .25f, .25f, 7, Palette.Stone);
        b.Cone(0, .2f, 0, .09f, .06f, 4.6f, 6, Palette.WoodDark);
        b.Ball(0, 4.85f, 0, .13f, Palette.Gold);
        var top = b.At(0, 4.55f, 0);
        top.Moving(First, cloth => Shirt(cloth, Palette.Berry));
        top.Moving(
            seconds => Matrix4x4.CreateRotationY(.5f * MathF.Sin(seconds * 2.6f - 1.2f))
                * Matrix4x4.CreateTranslation(ShirtWidth, 0, 0) * First(seconds),
            cloth =>
            {
                cloth.Ball(0, -.17f, 0, .15f, Palette.Wheat);
                Shirt(cloth, Palette.Wheat);
            });

        static Matrix4x4 First(float seconds) => Matrix4x4.CreateRotationY(.25f * MathF.Sin(seconds * 2.6f));
    }

    /// <summary>It hangs by its sleeves, along +x.</summary>
    static void Shirt(MeshBuilder b, Rgb color)
    {
        const float Middle = ShirtWidth / 2;
        b.Box(Middle, -.33f, 0, ShirtWidth, .33f, .06f, color);
        b.Box(Middle, -1.15f, 0, .85f, 1.15f, .09f, color);
        b.Box(Middle, -.75f, 0, .87f, .16f, .11f, Palette.White);
        b.Box(Middle, -.14f, 0, .32f, .15f, .11f, Palette.White);
    }

    /// <summary>On the eaves of the harbour office, whose place and size it shares.</summary>
    static void Parrot(MeshBuilder b) => b.At(-1.15f, 1.9f, .1f, 0, 2.5f).Moving(
        seconds => Matrix4x4.CreateRotationY(1 + .35f * MathF.Sin(seconds * .9f)),
        parrot => BeachParts.Parrot(parrot, Palette.Lacquer));
}
