/*
 * Registers the models of the sea under "sea/" keys, each with a function that puts its mesh
 * together from balls, cones, rods, boxes and sheets. The flags and the bell buoy are built inside
 * Moving, which takes Bobbing as their motion over time; the others are added without it. Rocks is
 * a model of its own and also the foot of the stack and the wreck.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>What marks the fishing grounds. Their y = 0 is the water.</summary>
static class SeaProps
{
    public const string Float = "sea/float";

    static readonly Rgb KelpDark = 0x3F7A55, KelpLight = 0x6B8F45, KelpBladder = 0xB5A648;

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Float, b =>
        {
            b.Ball(0, .03f, 0, .34f, Palette.White, .7f, 8, 4);
            b.Cone(0, .18f, 0, .24f, .05f, .3f, 8, Palette.RoofRed);
        });
        models.Add("sea/flag-yellow", b => Flag(b, Palette.Gold));
        models.Add("sea/flag-pink", b => Flag(b, Palette.Orchid));
        models.Add("sea/flag-white", b => Flag(b, Palette.White));
        models.Add("sea/bell-buoy", BellBuoy);
        models.Add("sea/kelp", Kelp);
        models.Add("sea/rocks", b => Rocks(b, Palette.StoneDark));
        models.Add("sea/stack", Stack);
        models.Add("sea/coral", Coral);
        models.Add("sea/wreck", Wreck);
    }

    /// <summary>
    /// Rolls by up to .1 radians about every 4.5 seconds (2π / 1.4) and heaves by .05 about every
    /// 3.3 (2π / 1.9), so the two drift apart and the motion doesn't look like a short loop. The
    /// rotation stands first and so turns the model about its own origin at the water, before it is
    /// lifted.
    /// </summary>
    static Matrix4x4 Bobbing(float seconds) =>
        Matrix4x4.CreateRotationZ(.1f * MathF.Sin(seconds * 1.4f))
        * Matrix4x4.CreateTranslation(0, .05f * MathF.Sin(seconds * 1.9f), 0);

    static void Flag(MeshBuilder b, Rgb color) => b.Moving(Bobbing, buoy =>
    {
        buoy.Ball(0, .05f, 0, .28f, Palette.White, .8f);
        buoy.Cone(0, .2f, 0, .035f, .03f, 1.3f, 5, Palette.WoodDark);
        // The last corner repeats the first, which folds the four-cornered sheet into a triangular
        // pennant between heights 1 and 1.5 of the pole.
        buoy.Sheet(new(0, 1, 0), new(.55f, 1.25f, -.4f), new(0, 1.5f, 0), new(0, 1, 0), color);
    });

    static void BellBuoy(MeshBuilder b) => b.Moving(Bobbing, buoy =>
    {
        buoy.Cone(0, -.1f, 0, .55f, .5f, .35f, 10, Palette.RoofRed);
        // Three legs, spread evenly around the middle, lean in from .4 at the foot to .1 at the
        // top and carry the roof above the bell.
        for (var i = 0; i < 3; i++) buoy.Around(i, 3).Rod(new(.4f, .2f, 0), new(.1f, 1.3f, 0), .04f, Palette.White);
        buoy.Cone(0, .65f, 0, .2f, .07f, .3f, 8, Palette.Gold);
        buoy.Cone(0, 1.25f, 0, .22f, 0, .35f, 8, Palette.RoofRed);
    });

    /// <summary>Long ribbons that lie on the water and all trail with the current.</summary>
    static void Kelp(MeshBuilder b)
    {
        ReadOnlySpan<(float, float)> roots =
            [(-1.1f, -.3f), (-.5f, 0), (-1.4f, .35f), (-.2f, .6f), (-.9f, .95f), (-.4f, 1.35f)];
        for (var i = 0; i < roots.Length; i++)
        {
            var (x, z) = roots[i];
            // Each strand lies .004 higher than the one before, from .04 to .06, so that ribbons
            // that cross don't share a plane and flicker. The turn stays within .12 radians, which
            // keeps them all trailing roughly along +x.
            var strand = b.At(x, .04f + i * .004f, z, .12f * MathF.Sin(i * 2));
            strand.Ball(0, .02f, 0, .1f, KelpBladder, .8f, 6, 4);
            // Lengths run through 1.6, 1.9 and 2.2, and the phase differs for each strand, so no
            // two wind alike.
            Ribbon(strand, 1.6f + i % 3 * .3f, phase: i * 1.3f, i % 2 == 0 ? KelpDark : KelpLight);
        }
    }

    /// <summary>Winds along +x, widest in its middle.</summary>
    static void Ribbon(MeshBuilder b, float length, float phase, Rgb color)
    {
        const int Steps = 10;
        // Neighbouring pieces share an edge, so the ribbon has no gaps. Every second piece is a
        // little lighter.
        for (var i = 0; i < Steps; i++)
            b.Sheet(Edge(i, -1), Edge(i, 1), Edge(i + 1, 1), Edge(i + 1, -1), color.Shaded(1 + i % 2 * .08f));

        Vector3 Edge(int step, int side)
        {
            var along = (float)step / Steps;
            // Taking away the sine of the phase makes the middle start at 0 whatever the phase, so
            // the ribbon stays joined to the bladder at its root. Half the width goes from .02 at
            // the ends to .14 at step 5, where along is .5.
            var middle = .13f * (MathF.Sin(phase + along * 9) - MathF.Sin(phase));
            return new(along * length, 0, middle + side * (.02f + .12f * MathF.Sin(along * MathF.PI)));
        }
    }

    static void Rocks(MeshBuilder b, Rgb color)
    {
        b.Ball(0, .05f, 0, .85f, color, .8f, 6, 4);
        b.Ball(.85f, 0, .4f, .5f, color.Shaded(1.12f), .8f, 5, 4);
        b.Ball(-.6f, 0, .7f, .36f, color.Shaded(.92f), .9f, 5, 4);
    }

    static void Stack(MeshBuilder b)
    {
        Rocks(b.At(.3f, 0, .3f), Palette.Slate);
        b.Cone(0, -.2f, 0, .95f, .6f, 1.7f, 6, Palette.Slate);
        // Starts at 1.5, where the lower part ends (-.2 + 1.7), and is turned by .5 radians so
        // that the six sides of the two don't line up. It ends at 2.5, where the grass sits.
        b.At(0, 1.5f, 0, .5f).Cone(0, 0, 0, .66f, .45f, 1, 6, Palette.Slate.Shaded(1.12f));
        b.Ball(0, 2.5f, 0, .48f, Palette.MoorLawn, .35f, 6, 4);
    }

    static void Coral(MeshBuilder b)
    {
        b.Ball(0, -.1f, 0, 1.05f, Palette.WhiteSand, .25f, 8, 4);
        b.Ball(.5f, .15f, .35f, .34f, Palette.Lemon, .8f);
        b.Ball(-.1f, .1f, .65f, .22f, Palette.Violet);
        ReadOnlySpan<(float, float, Rgb)> bushes = [(-.4f, 0, Palette.Coral), (.3f, -.4f, Palette.Orchid)];
        foreach (var (x, z, color) in bushes)
            for (var i = 0; i < 4; i++)
            {
                var branch = b.At(x, .1f, z).Around(i, 4);
                branch.Rod(default, new(.25f, .35f, 0), .07f, color);
                // Begins slightly below the end of the first rod, .33 against .35, to hide the
                // joint. The tips end at .65 and .85 in turn.
                branch.Rod(new(.25f, .33f, 0), new(.28f, .65f + i % 2 * .2f, 0), .06f, color);
            }
    }

    static void Wreck(MeshBuilder b)
    {
        Rocks(b.At(-1, 0, -.8f), Palette.StoneDark);
        // Whatever is built on hull shares its tilt, so deck, mast, yard and sail lean as one,
        // while the rocks above use b and stay level.
        var hull = b.At(0, -.3f, 0).Pitched(-.3f).Rolled(.25f);
        hull.Box(0, 0, 0, 1.4f, .7f, 2.4f, Palette.WoodDark, -.12f);
        hull.At(0, 0, 1.2f).Stretched(1, 1, 1.5f).Cone(0, 0, 0, .68f, .82f, .7f, 4, Palette.WoodDark);
        hull.Box(0, .7f, .2f, 1.35f, .04f, 2, Palette.Wood);
        hull.Cone(0, .7f, .4f, .09f, .07f, 2.2f, 6, Palette.Timber);
        hull.Box(0, 2.3f, .4f, 1.5f, .07f, .07f, Palette.Timber);
        hull.Sheet(new(-.65f, 2.3f, .45f), new(-.5f, 1.3f, .5f), new(.1f, 1.8f, .5f), new(.65f, 2.3f, .45f),
            Palette.Reed);
    }
}
