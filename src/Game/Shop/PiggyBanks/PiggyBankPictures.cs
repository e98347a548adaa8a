/*
 * Names the piggy bank's pictures, chooses one for a fill and models them as meshes. AddTo
 * registers each model with the portraits under its name, and dialogs and the HUD button then
 * refer to it by that name alone. The three pigs share one model, stretched differently, with gems
 * added around the fuller ones.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Shop.Pictures;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>The pig, which grows rounder as it fills, and the gem that feeds it.</summary>
static class PiggyBankPictures
{
    public const string Hungry = "piggy", Fed = "piggy-fed", Full = "piggy-full", Gem = "piggy-gem";

    const int Sides = 28, Rings = 18;

    static readonly Rgb Skin = Palette.Blossom, Snout = Palette.Blossom.Mixed(Palette.Flower, .7f);

    /// <summary>
    /// Whatever is neither full nor past the milestone shows the hungry pig, so a fill type added
    /// later does too until it gets a case of its own.
    /// </summary>
    public static string Of(PiggyBankFillType fill) => fill switch
    {
        PiggyBankFillType.Full => Full,
        PiggyBankFillType.FirstMilestone => Fed,
        _ => Hungry,
    };

    public static void AddTo(Portraits portraits)
    {
        Add(Hungry, b => Pig(b.Stretched(.92f, .92f, 1)));
        Add(Fed, b =>
        {
            Pig(b);
            b.Gem(0, 1.68f, -.05f, .62f, .15f);
            b.Gem(.95f, 0, .55f, .42f, -.4f);
        });
        Add(Full, b =>
        {
            // Only the builder given to Pig is stretched, so the gems keep their proportions. The
            // body's half width becomes .85 * 1.12 = .952, and the heap at 1.05 lies beside it.
            Pig(b.Stretched(1.12f, 1.05f, 1));
            b.At(0, 1.72f, -.15f).Heap(new(.42f, .3f, .4f), 7, .46f);
            b.At(1.05f, 0, .3f).Heap(new(.4f, .28f, .4f), 6, .42f);
            b.Gem(-.85f, 0, .9f, .44f, .4f);
        });
        Add(Gem, b =>
        {
            b.Gem(0, .25f, .2f, 1);
            b.At(0, .72f, -.3f).Pitched(1.2f).Cone(0, 0, 0, .72f, .72f, .08f, Sides, Skin);
        });

        // Gives each model the same placement and tilt, so the pictures match when one replaces
        // another.
        void Add(string name, Action<MeshBuilder> shape) =>
            portraits.AddIcon(name, b => shape(b.At(0, 0, 0, .6f).Pitched(-.38f).At(0, 0, 0, -.45f)));
    }

    static void Pig(MeshBuilder b)
    {
        b.Stretched(1, 1, 1.15f).Ball(0, .95f, 0, .85f, Skin, .92f, Sides, Rings);
        var snout = b.At(0, .88f, .88f).Stretched(1.25f, 1, 1).Pitched();
        snout.Cone(0, 0, 0, .27f, .25f, .24f, Sides, Snout);
        b.Box(0, 1.7f, -.1f, .12f, .04f, .55f, Palette.Wine);
        foreach (var (x, z) in Shapes.Corners) b.Cone(x * .42f, 0, z * .48f, .17f, .23f, .5f, 16, Snout);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            b.Ball(side * .12f, .88f, 1.1f, .055f, Palette.Wine, 1.5f, 10, 6);
            b.Ball(side * .33f, 1.25f, .79f, .085f, Palette.Ink, 1.25f, 12, 8);
            // The glint is shifted the same way in both eyes and not mirrored, as if from one
            // light: x is -.35 on one side and .31 on the other.
            b.Ball(side * .33f - .02f, 1.3f, .85f, .03f, Palette.White, 1, 8, 6);
            b.Ball(side * .52f, .95f, .66f, .14f, Palette.Flower, .85f, 14, 8);
            b.At(side * .46f, 1.48f, .34f).Rolled(-side * .5f).Stretched(1, 1, .55f)
                .Cone(0, 0, 0, .27f, .04f, .46f, 16, Snout);
        }
        // The curly tail is a chain of balls on a circle of radius .13 that moves back a little
        // with each one. The last angle is 13 * .5 = 6.5, just over a full turn, and steps of
        // about .065 are shorter than a ball is wide, so no gaps show.
        for (var i = 0; i < 14; i++)
            b.Ball(0, 1.25f - MathF.Cos(i * .5f) * .13f, -.95f - i * .015f - MathF.Sin(i * .5f) * .13f, .055f, Snout);
    }
}
