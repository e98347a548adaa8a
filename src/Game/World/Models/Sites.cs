using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What stands where something is about to be, and the puffs and sparkles of change.</summary>
static class Sites
{
    public static void AddTo(ModelLibrary models)
    {
        for (var width = 1; width <= 4; width++)
            for (var depth = 1; depth <= 4; depth++)
            {
                var (x, z) = (width, depth);
                models.Add($"scaffold/{x}x{z}", b => Scaffold(b, x - .3f, z - .3f));
                models.Add($"cover/{x}x{z}", b => Cover(b, x - .35f, z - .35f));
            }
        models.Add("sign/for-sale", ForSale);
        models.Add("effect/smoke", b => Parts.Smoke(b, 1.4f));
        models.Add("effect/sparkles", Sparkles);
    }

    /// <summary>Half-high walls between poles and planks, and a hammer at work.</summary>
    static void Scaffold(MeshBuilder b, float width, float depth)
    {
        var height = Math.Min(2, .7f + .45f * Math.Min(width, depth));
        b.Box(0, 0, 0, width, .16f, depth, Palette.Stone);
        b.Box(0, .16f, -.05f, width * .82f, height * .35f, depth * .75f, Palette.WallWarm);
        for (var i = 0; i < 4; i++)
            b.Box((i % 2 - .5f) * width, 0, (i / 2 - .5f) * depth, .1f, height + .15f, .1f, Palette.WoodLight);
        foreach (var y in (ReadOnlySpan<float>)[height * .5f, height])
        {
            b.Box(0, y, depth / 2, width + .2f, .07f, .3f, Palette.Wood);
            b.Box(width / 2, y, 0, .3f, .07f, depth + .2f, Palette.Wood);
            b.Box(0, y, -depth / 2, width + .1f, .07f, .08f, Palette.Wood);
        }
        if (width < 1.5f || depth < 1.5f) return;
        Parts.Crate(b.At(-width * .25f, height * .5f + .07f, depth / 2, 0, .6f), Palette.RoofRed);
        b.At(width * .2f, height * .5f + .3f, depth / 2).Moving(
            seconds => Matrix4x4.CreateRotationZ(.7f * MathF.Abs(MathF.Sin(seconds * 4)) - .2f), hammer =>
            {
                hammer.Box(.15f, -.02f, 0, .36f, .05f, .05f, Palette.WoodDark);
                hammer.Box(.34f, -.09f, 0, .11f, .2f, .11f, Palette.StoneDark);
            });
    }

    /// <summary>A present as large as the building below. Its bow swells a little, so that the eye finds it.</summary>
    static void Cover(MeshBuilder b, float width, float depth)
    {
        var height = .5f + .4f * Math.Min(width, depth);
        var ribbon = Palette.RoofRed;
        b.Box(0, 0, 0, width, height, depth, Palette.White, .08f);
        b.Box(0, 0, 0, width * .16f, height + .015f, depth + .03f, ribbon, .075f);
        b.Box(0, 0, 0, width + .03f, height + .015f, depth * .16f, ribbon, .075f);
        b.At(0, height, 0, .7f).Moving(seconds => Matrix4x4.CreateScale(1.1f + .15f * MathF.Sin(seconds * 4)), bow =>
        {
            foreach (var side in Parts.Sides)
                bow.At(Matrix4x4.CreateRotationZ(side * .45f))
                    .Ball(side * width * .13f, .08f, 0, width * .12f, ribbon.Shaded(1.06f), .55f, 6, 4);
            bow.Ball(0, .06f, 0, width * .05f, ribbon.Shaded(.85f), 1, 5, 3);
        });
    }

    static void ForSale(MeshBuilder b)
    {
        Parts.Board(b, 1, .62f);
        Parts.Panel(b, 0, .36f, .07f, .86f, .5f, Palette.Wall);
        var coin = b.At(0, .61f, .08f).At(Matrix4x4.CreateRotationX(MathF.PI / 2));
        coin.Cone(0, 0, 0, .2f, .2f, .03f, 10, Palette.RoofStraw);
        coin.Cone(0, .03f, 0, .14f, .14f, .01f, 10, Palette.Wheat);
    }

    static void Sparkles(MeshBuilder b)
    {
        for (var i = 0; i < 9; i++)
        {
            var start = i * .37f;
            var place = b.At(0, 0, 0, i * 2.4f).At(.6f + i % 3 * .35f, .3f + i % 4 * .35f, 0);
            place.Moving(seconds => Twinkle((seconds * .8f + start) % 1), star =>
            {
                star.Cone(0, 0, 0, .07f, 0, .16f, 4, Palette.Wheat.Mixed(Palette.White, .4f));
                star.At(Matrix4x4.CreateRotationX(MathF.PI)).Cone(0, 0, 0, .07f, 0, .16f, 4, Palette.White);
            }, PartKind.Airy);
        }
    }

    static Matrix4x4 Twinkle(float age) =>
        Matrix4x4.CreateScale(MathF.Sin(age * MathF.PI)) * Matrix4x4.CreateRotationY(age * 4)
        * Matrix4x4.CreateTranslation(0, age * .6f, 0);
}
