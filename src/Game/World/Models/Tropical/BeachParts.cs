/*
 * Draws the shared pieces of the island's buildings, from thatched roofs to ladders, and its
 * plants, torches, parrots and canoes. The methods add shapes to the MeshBuilder they are handed,
 * in its local space, so a caller places, turns or scales a piece by passing the result of At.
 * Nothing is returned or kept between calls. Both roof methods share LayerColor and Fringe, and
 * Deck takes its legs from Posts.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>What Parrot Key builds with: thatch, reed, planks and bright paint.</summary>
static class BeachParts
{
    const int Layers = 3;
    const float Overhang = .3f;

    /// <summary>A pointed roof in shaggy layers, over a round wall of this radius.</summary>
    public static void RoundThatch(MeshBuilder b, float radius, float height)
    {
        const int sides = 10;
        var rim = radius + Overhang;
        for (var layer = 0; layer < Layers; layer++)
        {
            var (low, high) = (layer / (float)Layers, (layer + 1f) / Layers);
            // With radius .75 the rim is 1.05, so the layers start at radius 1.05, .75 and .45,
            // while the cones beneath end at .61 and .33. That step makes a layer jut out over the
            // one below.
            var wide = rim * (1 - low * .86f);
            var color = LayerColor(layer);
            // A turn of .31 is about half of one of the ten sides, so the corners of a layer sit
            // over the middles of the sides below.
            var ring = b.At(0, height * low, 0, layer * .31f);
            ring.Cone(0, 0, 0, wide, rim * (1 - high) * .8f + .05f, height / Layers, sides, color);
            for (var i = 0; i < sides; i++)
            {
                // SinCos gives the sine first, hence (z, x). The edge runs from the corner on +x
                // towards -z; with its ends swapped, Fringe would push the straw inwards.
                var (z, x) = MathF.SinCos(MathF.Tau / sides);
                Fringe(ring.Around(i, sides), new(wide, 0, 0), new(wide * x, 0, -wide * z), color);
            }
        }
        b.Cone(0, height - .04f, 0, .06f, .14f, .2f, 6, Palette.Thatch.Shaded(.85f));
    }

    /// <summary>A hipped roof in shaggy layers with crossed poles on its ridge, which runs along x.</summary>
    public static void LongThatch(MeshBuilder b, float width, float height, float depth)
    {
        // A roof of 2.3 by 1.5 gets x 1.45, z 1.05 and ridge .715, which is half the ridge's
        // length. On a plan much deeper than wide the difference could drop below zero, so Max
        // keeps a stub.
        float x = width / 2 + Overhang, z = depth / 2 + Overhang, ridge = Math.Max(.1f, x - z * .7f);
        for (var layer = 0; layer < Layers; layer++)
        {
            var (low, high) = (layer / (float)Layers, (layer + 1f) / Layers);
            // A bottom takes .88 of the share at which the layer below ended, so it starts further
            // out: .29 against .33 for the second layer. The last top has share 1, where front is
            // 0 and the outline folds into the ridge.
            var (bottom, top) = (Outline(low * .88f, height * low), Outline(high, height * high));
            for (var i = 0; i < 4; i++)
            {
                var next = (i + 1) % 4;
                b.Quad(bottom[i], bottom[next], top[next], top[i], LayerColor(layer));
                Fringe(b, bottom[i], bottom[next], LayerColor(layer));
            }
        }
        b.Rod(new(-ridge - .15f, height, 0), new(ridge + .15f, height, 0), .06f, Palette.Wood);
        foreach (var (end, side) in Shapes.Corners)
        {
            // Foot and tip lie on opposite sides of the ridge, so the poles at an end cross just
            // above it.
            Vector3 foot = new(end * ridge, height - .1f, side * .12f), tip = new(foot.X, height + .26f, -side * .18f);
            b.Rod(foot, tip, .03f, Palette.WoodDark, 4);
        }

        Vector3[] Outline(float share, float y)
        {
            var right = float.Lerp(x, ridge, share);
            var front = z * (1 - share);
            // Neighbours in this order run left to right seen from outside, as Fringe expects.
            return [new(-right, y, front), new(right, y, front), new(right, y, -front), new(-right, y, -front)];
        }
    }

    static Rgb LayerColor(int layer) => Palette.Thatch.Shaded(.93f + layer * .05f);

    /// <summary>Tips of straw that hang from an edge, which runs from left to right seen from outside.</summary>
    static void Fringe(MeshBuilder b, Vector3 left, Vector3 right, Rgb color)
    {
        // An edge of 2.9 gets 12 tips, and a very short one still gets one. The edge needs some
        // length and must not be vertical, or the cross product is zero and Normalize gives NaN.
        var tips = Math.Max(1, (int)(Vector3.Distance(left, right) / .24f));
        var outward = Vector3.Normalize(Vector3.Cross(right - left, Vector3.UnitY));
        Vector3 Along(float tip) => Vector3.Lerp(left, right, tip / tips);
        for (var i = 0; i < tips; i++)
        {
            var tip = Along(i + .5f) + outward * .07f - Vector3.UnitY * (.13f + i % 2 * .04f);
            b.Tri(Along(i), tip, Along(i + 1), color.Shaded(.94f));
        }
    }

    /// <summary>Painted planks between corner posts.</summary>
    public static void Cabin(MeshBuilder b, float width, float height, float depth, Rgb paint)
    {
        const int planks = 4;
        for (var i = 0; i < planks; i++)
            b.Box(0, i * height / planks, 0, width, height / planks, depth, paint.Shaded(1 - i % 2 * .06f));
        foreach (var (x, z) in Shapes.Corners)
            b.Box(x * width / 2, 0, z * depth / 2, .1f, height, .1f, Palette.White);
    }

    /// <summary>A floor of planks on posts; one walks on it at <paramref name="height"/>.</summary>
    public static void Deck(MeshBuilder b, float width, float height, float depth)
    {
        // A width of 2.8 gives 9 planks of .31, which fill it exactly.
        var planks = (int)MathF.Round(width / .3f);
        for (var i = 0; i < planks; i++)
        {
            var wood = Palette.WoodLight.Shaded(1.04f - i % 2 * .08f);
            b.Box(((i + .5f) / planks - .5f) * width, height - .08f, 0, width / planks, .08f, depth, wood);
        }
        if (height > .15f) Posts(b, width - .2f, height - .08f, depth - .2f);
    }

    public static void Posts(MeshBuilder b, float width, float height, float depth)
    {
        foreach (var (x, z) in Shapes.Corners)
            b.Cone(x * width / 2, 0, z * depth / 2, .075f, .065f, height, 5, Palette.Wood);
    }

    public static void Doorway(MeshBuilder b, Rgb curtain)
    {
        // The depths step outwards, from the frame's face at .04 to .045 and .05, so no two
        // surfaces share a plane and flicker. The curtains leave a gap of .1 between them.
        b.Box(0, 0, 0, .54f, .8f, .08f, Palette.White);
        Parts.Panel(b, 0, 0, .045f, .42f, .73f, Palette.Cocoa);
        foreach (var side in Parts.Sides) Parts.Panel(b, side * .13f, 0, .05f, .16f, .73f, curtain);
    }

    /// <summary>A window without glass, its shutter propped open.</summary>
    public static void Hatch(MeshBuilder b, Rgb shutter)
    {
        b.Box(0, 0, 0, .44f, .38f, .06f, Palette.White);
        Parts.Panel(b, 0, .05f, .035f, .34f, .28f, Palette.Cocoa);
        // The box begins at its own z = 0, so the pitch swings it about its back edge like a
        // hinge.
        b.At(0, .4f, .02f).Pitched(.45f).Box(0, 0, .11f, .48f, .035f, .22f, shutter);
    }

    /// <summary>Rises from z = <paramref name="reach"/> to z = 0.</summary>
    public static void Ladder(MeshBuilder b, float height, float reach)
    {
        foreach (var side in Parts.Sides)
            b.Rod(new(side * .17f, 0, reach), new(side * .17f, height, 0), .03f, Palette.Wood, 4);
        // Rungs follow the slope of the rails: with height .6 and reach .45 they sit at y .18 and
        // .40, z .315 and .15.
        for (var y = .18f; y < height; y += .22f)
            b.Box(0, y, reach * (1 - y / height), .36f, .04f, .07f, Palette.Reed);
    }

    public static void Patch(MeshBuilder b, float radius = 1.45f) =>
        b.Cone(0, 0, 0, radius, radius - .05f, .03f, 12, Palette.Sand);

    /// <summary>A palm that leans towards +x; its nuts swell and turn brown with the growth.</summary>
    public static void Palm(MeshBuilder b, float growth = 1)
    {
        const int rings = 5, fronds = 7;
        // The lean grows with the square of the ring, which bends the trunk: .014 at ring 1, but
        // .35 at ring 5, where the crown sits.
        static Vector3 Trunk(int ring) => new(ring * ring * .014f, ring * .38f, 0);
        var palm = b.Swaying(.025f);
        for (var i = 0; i < rings; i++)
            palm.Rod(Trunk(i), Trunk(i + 1), .11f - i * .008f, Palette.WoodLight.Shaded(.95f - i % 2 * .12f));
        var crown = palm.At(Matrix4x4.CreateTranslation(Trunk(rings)));
        for (var i = 0; i < fronds; i++)
            crown.Around(i, fronds).Rolled(i % 2 * .3f).Frond(.85f, .36f, i % 2 == 0 ? Palette.Jungle : Palette.Leaf);
        // Squaring holds the colour back while the size grows evenly: at growth .5 a nut is a
        // quarter brown. At 0 none are drawn.
        var nut = Palette.Cabbage.Mixed(Palette.WoodDark, growth * growth);
        for (var i = 0; i < 3 && growth > 0; i++)
            crown.Around(i - .3f, 3).Ball(.2f, -.24f, 0, .06f + .11f * growth, nut, 1, 5, 3);
    }

    public static void Hibiscus(MeshBuilder b, Rgb bloom)
    {
        var bush = b.Swaying();
        bush.Ball(0, .24f, 0, .34f, Palette.Jungle, .9f, 6, 4);
        for (var i = 0; i < 6; i++)
        {
            // 2.4 radians is close to the golden angle, so the flowers spread without lining up,
            // at three different tilts.
            var flower = bush.At(0, .24f, 0, i * 2.4f).Rolled(-.35f - i % 3 * .42f);
            flower.Cone(0, .26f, 0, .03f, .11f, .08f, 5, bloom);
            flower.Cone(0, .34f, 0, .03f, 0, .06f, 3, Palette.Lemon);
        }
    }

    public static void Torch(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .045f, .04f, .85f, 5, Palette.Reed);
        b.Cone(0, .8f, 0, .05f, .12f, .2f, 6, Palette.Wood);
        // The origin lies on the bowl's rim (.8 + .2), so the scaling moves the flame's tip and
        // leaves its foot in place.
        b.At(0, 1, 0).Moving(seconds => Matrix4x4.CreateScale(1, 1 + .2f * MathF.Sin(seconds * 9), 1), flame =>
        {
            flame.Cone(0, 0, 0, .06f, .11f, .09f, 5, Palette.Carrot);
            flame.Cone(0, .09f, 0, .11f, 0, .22f, 5, Palette.Flame);
        });
    }

    /// <summary>It sits, and looks towards +z.</summary>
    public static void Parrot(MeshBuilder b, Rgb feathers)
    {
        b.Ball(0, .15f, 0, .11f, feathers, 1.4f, 6, 4);
        b.Ball(0, .33f, .03f, .085f, feathers, 1, 6, 4);
        b.At(0, .33f, .09f).Pitched(2).Cone(0, 0, 0, .045f, 0, .1f, 4, Palette.Lemon);
        foreach (var side in Parts.Sides) b.Ball(side * .08f, .15f, -.03f, .065f, Palette.RoofBlue, 1.8f, 4, 3);
        b.Rod(new(0, .08f, -.06f), new(0, -.18f, -.2f), .035f, Palette.Lemon, 4);
    }

    /// <summary>It lies along x.</summary>
    public static void Canoe(MeshBuilder b, Rgb paint)
    {
        // The stretch turns a six-sided cone into a pointed hull 1.36 long. The seats use the
        // plain b, or they would be stretched too.
        var hull = b.Stretched(3.4f, 1, 1);
        hull.Cone(0, 0, 0, .12f, .2f, .2f, 6, paint);
        hull.Cone(0, .2f, 0, .16f, .16f, .005f, 6, Palette.WoodDark);
        foreach (var side in Parts.Sides) b.Box(side * .2f, .2f, 0, .1f, .025f, .32f, Palette.Reed);
    }
}
