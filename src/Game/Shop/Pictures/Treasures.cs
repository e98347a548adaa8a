using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Shop.Pictures;

/// <summary>Gems and coins, alone and in heaps.</summary>
static class Treasures
{
    const int Facets = 8;

    /// <summary>Turns each piece of a heap away from the last, so that they cover it evenly.</summary>
    const float GoldenAngle = 2.4f;

    static readonly Rgb Deep = Palette.Lagoon.Mixed(Palette.Cobalt, .8f), Light = Palette.Crystal;

    /// <summary>A brilliant, one unit wide, around its girdle.</summary>
    public static void Gem(this MeshBuilder b)
    {
        for (var i = 0; i < Facets; i++)
        {
            var shine = i % 2 * .3f;
            b.Tri(new(0, -.58f, 0), Ring(i + 1, .5f, 0), Ring(i, .5f, 0), Deep.Mixed(Light, shine + .1f));
            b.Tri(Ring(i, .5f, 0), Ring(i + 1, .5f, 0), Ring(i + .5f, .31f, .24f), Deep.Mixed(Light, shine + .25f));
            b.Tri(Ring(i, .5f, 0), Ring(i + .5f, .31f, .24f), Ring(i - .5f, .31f, .24f), Deep.Mixed(Light, .8f));
            b.Tri(new(0, .24f, 0), Ring(i - .5f, .31f, .24f), Ring(i + .5f, .31f, .24f), Light);
        }

        static Vector3 Ring(float facet, float radius, float y) =>
            new(MathF.Sin(facet * MathF.Tau / Facets) * radius, y, MathF.Cos(facet * MathF.Tau / Facets) * radius);
    }

    /// <summary>Leaning back a little, which shows its outline from above.</summary>
    public static void Gem(this MeshBuilder b, float x, float y, float z, float size, float lean = 0) =>
        b.At(x, y + size * .45f, z, 0, size).Rolled(lean).Pitched(-.3f).Gem();

    public static void Coins(this MeshBuilder b, float x, float z, int count)
    {
        for (var i = 0; i < count; i++) Coin(b.At(x + i % 3 * .015f, i * .085f, z + i % 2 * .02f, i, .44f));
    }

    /// <summary>A mound on the origin.</summary>
    /// <param name="coinEvery">Every so-manyth piece is a coin; 0 for gems alone.</param>
    public static void Heap(this MeshBuilder b, Vector3 radius, int count, float size, int coinEvery = 0)
    {
        b.Stretched(radius.X, radius.Y, radius.Z).Cone(0, 0, 0, 1, .3f, .8f, 12, coinEvery == 0 ? Deep : Palette.Flame);
        for (var i = 0; i < count; i++)
        {
            var outward = MathF.Sqrt(i / (float)count);
            var (x, z) = MathF.SinCos(i * GoldenAngle);
            var place = new Vector3(x * outward, 1 - outward * outward, z * outward) * radius;
            var piece = b.At(place.X, place.Y + size * .2f, place.Z, 0, size).Rolled(-x * outward * .7f);
            if (coinEvery > 0 && i % coinEvery == coinEvery - 1) Coin(piece.Pitched(.5f));
            else piece.Pitched(i % 3 * .3f - .4f).Gem();
        }
    }

    static void Coin(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .5f, .5f, .15f, 14, Palette.Gold);
        b.Cone(0, .15f, 0, .34f, .32f, .025f, 14, Palette.Lemon);
    }
}
