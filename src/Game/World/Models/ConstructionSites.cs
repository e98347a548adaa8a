/*
 * Registers the models a plot shows before its building stands, along with signs and small
 * effects. AddTo walks the standard building definitions and makes a site, a scaffold and a
 * present for each, cut to its plot, and a placeholder shed where the plot is small enough.
 * Animated parts hand Moving a function from seconds to a matrix next to the callback that builds
 * their mesh. They keep no state between frames: loops come from a sine, a steady turn or a
 * remainder of the time.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What stands where something is about to be, and the puffs and sparkles of change.</summary>
static class ConstructionSites
{
    public static void AddTo(ModelLibrary models)
    {
        foreach (var definition in GenericBuildingDefinition.Standard)
        {
            // The definition's Height is the plot's extent along z, so it becomes the depth here
            // and has nothing to do with how tall the building is. Both variables are new in each
            // pass, so the lambdas below keep the size of their own definition.
            var (width, depth) = (definition.Width, definition.Height);
            models.Add(definition.ConstructionSite, b => Site(b, width - .3f, depth - .3f));
            models.Add(definition.Scaffold, b => Scaffold(b, width - .3f, depth - .3f));
            models.Add(definition.Present, b => Present(b, width - .1f, depth - .1f));
            // The longer side decides, so a long narrow plot can be too large. The key depends on
            // the size alone: definitions of equal size come to the same key, with the same shed.
            if (Math.Max(width, depth) <= TemplateAssetReferenceService.LargestPlaceholder)
                models.Add(TemplateAssetReferenceService.PlaceholderKey(width, depth),
                    b => Placeholder(b, width, depth));
        }
        models.Add("effect/waiting", Waiting);
        models.Add("effect/working", Working);
        models.Add("sign/for-sale", ForSale);
        models.Add("sign/island-name", b => Parts.Board(b, 1.5f, .5f));
        models.Add("effect/smoke", b => Parts.Smoke(b, 1.4f));
        models.Add("effect/sparkles", Sparkles);
    }

    /// <summary>
    /// The shorter side sets the height, so a long narrow plot stays low. Two tiles less the margin
    /// give 1.7 and a height of .7 + .765 = 1.465; from a short side of about 2.9 the cap of 2
    /// holds.
    /// </summary>
    static float HeightOf(float width, float depth) => Math.Min(2, .7f + .45f * Math.Min(width, depth));

    /// <summary>Half-high walls on a foundation.</summary>
    static void Site(MeshBuilder b, float width, float depth)
    {
        b.Box(0, 0, 0, width, .16f, depth, Palette.Stone);
        // The walls rise to .35 of the height the scaffold will have on the same plot, about .51
        // for 1.465.
        b.Box(0, .16f, -.05f, width * .82f, HeightOf(width, depth) * .35f, depth * .75f, Palette.WallWarm);
    }

    /// <summary>Poles and planks, and a hammer at work.</summary>
    static void Scaffold(MeshBuilder b, float width, float depth)
    {
        var height = HeightOf(width, depth);
        for (var i = 0; i < 4; i++)
            b.Box((i % 2 - .5f) * width, 0, (i / 2 - .5f) * depth, .1f, height + .15f, .1f, Palette.WoodLight);
        // Planks run at half and at full height. The poles end .15 above the upper level, so they
        // still show .08 above its planks.
        foreach (var y in (ReadOnlySpan<float>)[height * .5f, height])
        {
            b.Box(0, y, depth / 2, width + .2f, .07f, .3f, Palette.Wood);
            b.Box(width / 2, y, 0, .3f, .07f, depth + .2f, Palette.Wood);
            b.Box(0, y, -depth / 2, width + .1f, .07f, .08f, Palette.Wood);
        }
        // A plot one tile wide comes in as .7 and gets no crate or hammer; two tiles give 1.7 and
        // pass. Anything added below this line is missing on narrow plots.
        if (width < 1.5f || depth < 1.5f) return;
        Parts.Crate(b.At(-width * .25f, height * .5f + .07f, depth / 2, 0, .6f), Palette.RoofRed);
        // The angle runs from -.2 to .5 radians. The absolute value turns the swing round sharply
        // at its low end, like a blow that bounces, and makes it repeat about every .8 seconds.
        b.At(width * .2f, height * .5f + .3f, depth / 2).Moving(
            seconds => Matrix4x4.CreateRotationZ(.7f * MathF.Abs(MathF.Sin(seconds * 4)) - .2f), hammer =>
            {
                hammer.Box(.15f, -.02f, 0, .36f, .05f, .05f, Palette.WoodDark);
                hammer.Box(.34f, -.09f, 0, .11f, .2f, .11f, Palette.StoneDark);
            });
    }

    /// <summary>A ribbon around the plot with a bow to pull, and balloons. The new building shows behind it.</summary>
    static void Present(MeshBuilder b, float width, float depth)
    {
        const float height = .55f, band = .2f;
        var ribbon = Palette.RoofRed;
        ReadOnlySpan<Rgb> balloons = [Palette.RoofBlue, Palette.Wheat, Palette.Flower, Palette.LeafLight];
        for (var i = 0; i < 4; i++)
        {
            var corner = b.At((i % 2 - .5f) * width, 0, (i / 2 - .5f) * depth);
            corner.Box(0, 0, 0, .1f, height + band + .08f, .1f, Palette.White);
            // Balloons are tied at the top of the ribbon, .75 up. The corner at +x, +z, where i is
            // 3, stays without one. The index also serves as the balloon's phase, so they do not
            // sway in step.
            if (i < 3) Balloon(corner.At(0, height + band, 0), balloons[i], i);
        }
        foreach (var side in Parts.Sides)
        {
            b.Box(0, height, side * depth / 2, width, band, .04f, ribbon);
            b.Box(side * width / 2, height, 0, .04f, band, depth, ribbon);
        }
        // The bow shrinks with plots narrower than 2: a width of .9 gives .45. The pulse below,
        // between .98 and 1.22, multiplies this size.
        var size = Math.Min(1, width / 2);
        b.At(0, height + band / 2, depth / 2 + .1f, 0, size).Moving(
            seconds => Matrix4x4.CreateScale(1.1f + .12f * MathF.Sin(seconds * 4)), bow => Bow(bow, ribbon));
    }

    static void Bow(MeshBuilder b, Rgb color)
    {
        foreach (var side in Parts.Sides)
        {
            // The side goes into both the offset and the angle, so the halves mirror each other:
            // for 1 and -1 alike the loop tilts upwards and the tail below swings outwards.
            b.At(Matrix4x4.CreateRotationZ(side * .4f)).Ball(side * .32f, 0, 0, .3f, color.Shaded(1.08f), .6f, 6, 4);
            b.At(Matrix4x4.CreateRotationZ(side * .45f)).Box(0, -.55f, .04f, .16f, .55f, .04f, color);
        }
        b.Ball(0, 0, .1f, .14f, color.Shaded(.85f), 1, 5, 3);
    }

    /// <summary>
    /// The string's foot is at the origin, so the turn swings the balloon about the knot and the
    /// knot stays put.
    /// </summary>
    static void Balloon(MeshBuilder b, Rgb color, float start) => b.Moving(
        seconds => Matrix4x4.CreateRotationZ(.15f * MathF.Sin(seconds * 1.6f + start * 2)), balloon =>
        {
            balloon.Box(0, 0, 0, .02f, .6f, .02f, Palette.White);
            balloon.Ball(0, .82f, 0, .22f, color, 1.15f, 7, 5);
        });

    /// <summary>A plain shed, for a building whose own model is missing.</summary>
    static void Placeholder(MeshBuilder b, float width, float depth)
    {
        b.Box(0, 0, 0, width * .8f, .8f, depth * .8f, Palette.Wall);
        Roofs.Gable(b.At(0, .8f, 0), width * .8f, .5f, depth * .8f, Palette.StoneDark, Palette.Wall);
    }

    /// <summary>Two cogwheels that drive each other, turned towards the camera.</summary>
    static void Working(MeshBuilder b)
    {
        const float speed = 1.6f;
        var facing = b.At(0, .4f, 0, MathF.PI / 4).At(Matrix4x4.CreateRotationX(-.6f));
        // The tilt and the quarter-circle share sit in the parent, so the wheels only need to turn
        // about their own z.
        facing.At(-.2f, 0, 0).Moving(seconds => Matrix4x4.CreateRotationZ(-seconds * speed),
            wheel => Cogwheel(wheel, teeth: 8, Palette.Slate.Mixed(Palette.White, .5f)), PartKind.Airy);
        // The small wheel turns the other way and 8 / 6 times as fast, so equal numbers of teeth
        // pass the contact. The product is a float before it is divided; a bracketed 8 / 6 would
        // be the whole number 1. The centres lie about .75 apart, between the .68 at which a tooth
        // would touch the other disc and the .80 at which the teeth would no longer overlap.
        facing.At(.46f, .36f, .05f).Moving(seconds => Matrix4x4.CreateRotationZ(seconds * speed * 8 / 6),
            wheel => Cogwheel(wheel, teeth: 6, Palette.White), PartKind.Airy);
    }

    /// <summary>Flat and outlined, so that it stands out against roofs and grass.</summary>
    static void Cogwheel(MeshBuilder b, int teeth, Rgb color)
    {
        // The radius grows with the number of teeth, .32 for 8 and .24 for 6, so the teeth are
        // equally far apart on both wheels and can mesh.
        var radius = teeth * .04f;
        // Layers go from back to front along z. The dark one is .05 larger, and what sticks out
        // behind the coloured one is the outline.
        Layer(0, .05f, Palette.WoodDark);
        Layer(.02f, 0, color);
        Disc(.04f, radius * .35f, Palette.WoodDark);

        void Layer(float z, float outline, Rgb shade)
        {
            Disc(z, radius + outline, shade);
            for (var i = 0; i < teeth; i++)
                Parts.Panel(b.At(Matrix4x4.CreateRotationZ(MathF.Tau * i / teeth)),
                    0, 0, z, .14f + 2 * outline, radius + .12f + outline, shade);
        }

        void Disc(float z, float size, Rgb shade)
        {
            const int sides = 12;
            // The last triangle asks for Rim(12), a full turn, which lands on Rim(0) again, so no
            // modulus is needed. The corners run so that the disc faces +z.
            for (var i = 0; i < sides; i++) b.Tri(new(0, 0, z), Rim(i), Rim(i + 1), shade);

            Vector3 Rim(int i) =>
                new(size * MathF.Cos(MathF.Tau * i / sides), size * MathF.Sin(MathF.Tau * i / sides), z);
        }
    }

    /// <summary>
    /// The letters of sleep, rising one after the other, turned towards the camera: small, since nothing is lost while
    /// a workshop waits.
    /// </summary>
    static void Waiting(MeshBuilder b)
    {
        // A letter's journey takes 5 seconds, and with two letters the second is half a journey
        // behind. The cast to float keeps i / letters from becoming 0. Drift grows a letter from
        // nothing in the first sixth and shrinks it in the last, so the jump from the end back to
        // the start is not seen.
        const int letters = 2;
        // Range gives each pass its own i for the lambda to keep. The counter of a for loop would
        // be one variable shared by the lambdas.
        foreach (var i in Enumerable.Range(0, letters))
            b.At(0, 0, 0, MathF.PI / 4)
                .Moving(seconds => Drift((seconds * .2f + (float)i / letters) % 1), LetterZ, PartKind.Airy);
    }

    /// <summary>Before the roof, or the letters would seem to belong to what stands behind.</summary>
    static Matrix4x4 Drift(float age) =>
        Matrix4x4.CreateScale((.4f + .35f * age) * Math.Min(1, 6 * Math.Min(age, 1 - age)))
        * Matrix4x4.CreateRotationX(-.6f) * Matrix4x4.CreateTranslation(age * .7f - .35f, age * .8f, 1);

    static void LetterZ(MeshBuilder b)
    {
        // Closer together, the two would become one when seen from afar.
        Strokes(0, .14f, Palette.Slate);
        // The pale strokes are .06 thinner, and the bars also shorter by .06, so the dark ones
        // show as an edge of .03 around them.
        Strokes(.35f, .08f, Palette.Fog);

        void Strokes(float z, float thickness, Rgb color)
        {
            foreach (var side in Parts.Sides)
                Parts.Panel(b, 0, side * .16f - thickness / 2, z, .28f + thickness, thickness, color);
            // Half the length, .21, turned by .87 reaches (.135, .16), which is where the middle
            // lines of the upper and lower bars run.
            Parts.Panel(b.At(Matrix4x4.CreateRotationZ(.87f)), 0, -thickness / 2, z, .42f, thickness, color);
        }
    }

    static void ForSale(MeshBuilder b)
    {
        Parts.Board(b, 1, .62f);
        Parts.Panel(b, 0, .36f, .07f, .86f, .5f, Palette.Wall);
        // The turn lays a cone's axis along +z, so the coin shows its flat face. Its centre, .61,
        // is the middle of the panel that spans .36 to .86.
        var coin = b.At(0, .61f, .08f).At(Matrix4x4.CreateRotationX(MathF.PI / 2));
        coin.Cone(0, 0, 0, .2f, .2f, .03f, 10, Palette.RoofStraw);
        coin.Cone(0, .03f, 0, .14f, .14f, .01f, 10, Palette.Wheat);
    }

    static void Sparkles(MeshBuilder b)
    {
        for (var i = 0; i < 9; i++)
        {
            var start = i * .37f;
            // A turn of 2.4 radians per star, about 137 degrees, spreads them round without lining
            // them up. The remainders by 3 and 4 vary distance and height: .6 to 1.3 out, .3 to
            // 1.35 up.
            var place = b.At(0, 0, 0, i * 2.4f).At(.6f + i % 3 * .35f, .3f + i % 4 * .35f, 0);
            place.Moving(seconds => Twinkle((seconds * .8f + start) % 1), star =>
            {
                star.Cone(0, 0, 0, .07f, 0, .16f, 4, Palette.Wheat.Mixed(Palette.White, .4f));
                // The second cone points down from the same base, which makes the star a double
                // pyramid .32 tall.
                star.At(Matrix4x4.CreateRotationX(MathF.PI)).Cone(0, 0, 0, .07f, 0, .16f, 4, Palette.White);
            }, PartKind.Airy);
        }
    }

    /// <summary>
    /// The sine is 0 at ages 0 and 1, so the star has no size at the moment it jumps back down.
    /// </summary>
    static Matrix4x4 Twinkle(float age) =>
        Matrix4x4.CreateScale(MathF.Sin(age * MathF.PI)) * Matrix4x4.CreateRotationY(age * 4)
        * Matrix4x4.CreateTranslation(0, age * .6f, 0);
}
