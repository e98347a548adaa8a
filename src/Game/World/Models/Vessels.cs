/*
 * Draws small containers, from a pouch to a boat, by adding simple solids to the MeshBuilder that
 * the caller hands in. Positions are relative to that builder, so the caller sets the place and
 * size, and calls such as At, Stretched or Pitched give a further builder for one part. Round
 * bodies come from Turned, whose pairs read as height, then radius, from the bottom up. Bucket and
 * Basket share Handle; otherwise the methods stand alone and keep no state.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What wares and presents are packed in. Each is open at the top, about one unit high.</summary>
public static class Vessels
{
    /// <summary>
    /// Rounds the two wide discs of a cart wheel, which need the same count for their edges to run
    /// parallel. The hub passes its own 8.
    /// </summary>
    const int Sides = 20;

    public static void Pouch(this MeshBuilder b, Rgb cloth)
    {
        b.Turned(cloth, (0, .38f), (.12f, .58f), (.36f, .66f), (.62f, .56f), (.8f, .38f));
        b.Turned(cloth.Shaded(1.15f), (.8f, .38f), (1.02f, .56f));
        // The ring must stay wider than the neck it ties: the cloth is .44 wide at height .74 and
        // narrows to .38 at .8, so .46 clears it.
        b.Turned(Palette.Gold, (.74f, .46f), (.84f, .46f));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            // The strings start at z .47, just outside the ring's .46, and end clear of the belly,
            // which is about .63 wide at that height.
            b.Rod(new(0, .78f, .47f), new(side * .16f, .45f, .69f), .035f, Palette.Gold);
            b.Ball(side * .16f, .42f, .69f, .07f, Palette.Gold);
        }
    }

    public static void Bucket(this MeshBuilder b, Rgb paint)
    {
        b.Turned(paint, (0, .48f), (.9f, .66f));
        // A stripe has to follow the slope of the side. The paint is .52 wide at height .2 and
        // .544 at .32, so these radii stay about .015 outside it.
        b.Turned(Palette.White, (.2f, .535f), (.32f, .56f));
        b.Turned(Palette.White, (.84f, .69f), (.94f, .7f));
        b.Handle(.68f, .86f, Palette.Slate);
    }

    public static void Basket(this MeshBuilder b)
    {
        var oval = b.Stretched(1.25f, 1, 1);
        // Bands of .12 stack without gaps and bulge in the middle. Band 4 runs from .48 to .6 and
        // peaks at .72, which the berry rim at .75 covers.
        for (var i = 0; i < 5; i++)
            oval.Turned(i % 2 == 0 ? Palette.WoodLight : Palette.Thatch,
                (i * .12f, .5f + i * .04f), (i * .12f + .06f, .56f + i * .04f), (i * .12f + .12f, .53f + i * .04f));
        oval.Turned(Palette.Berry, (.58f, .75f), (.68f, .72f));
        // Drawn from b and not from oval, so the arch isn't widened: its radius of .88 already
        // fits the oval, whose half width is about 1.25 * .72 = .9.
        b.Stretched(1, 1.15f, 1).Handle(.88f, .52f, Palette.WoodLight);
    }

    /// <summary>Its lid stands open behind it.</summary>
    public static void Chest(this MeshBuilder b, Rgb wood)
    {
        b.Box(0, 0, 0, 1.6f, .7f, 1, wood);
        b.Box(0, .64f, 0, 1.68f, .1f, 1.08f, Palette.Gold);
        b.Box(0, .36f, .52f, .28f, .34f, .08f, Palette.Gold);
        b.Box(0, .44f, .56f, .07f, .15f, .02f, Palette.WoodDark);
        // The lid's origin is its hinge: .74 is the top of the gold rim (.64 + .1), and -.56 lies
        // just behind the rim's back edge at -.54.
        var lid = b.At(0, .74f, -.56f).Pitched(-.25f);
        lid.Box(0, 0, -.1f, 1.68f, .95f, .2f, Palette.Gold);
        // Centred on the front face of the gold slab, so it stands .02 proud and leaves a gold
        // border about .1 wide.
        lid.Box(0, .1f, 0, 1.46f, .75f, .04f, wood.Shaded(.8f));
        foreach (var x in (ReadOnlySpan<float>)[-.58f, .58f]) b.Box(x, 0, 0, .16f, .66f, 1.05f, Palette.Gold);
    }

    public static void Cart(this MeshBuilder b)
    {
        // Boards are .17 high at steps of .19, which leaves a .02 gap. They widen upwards, from
        // 1.6 to 1.8.
        for (var i = 0; i < 3; i++)
            b.Box(0, .35f + i * .19f, 0, 1.6f + i * .1f, .17f, 1 + i * .08f, i == 1 ? Palette.Wood : Palette.WoodLight);
        foreach (var z in (ReadOnlySpan<float>)[-.45f, .45f])
            b.Rod(new(.7f, .5f, z), new(1.35f, .75f, z), .05f, Palette.Wood);
        foreach (var x in (ReadOnlySpan<float>)[-.5f, .5f])
        {
            // Within this builder y runs along the axle: the disc is .1 thick, so the face and hub
            // start at .1.
            var wheel = b.At(x, .34f, .56f).Pitched();
            wheel.Cone(0, 0, 0, .36f, .36f, .1f, Sides, Palette.RoofRed);
            wheel.Cone(0, .1f, 0, .25f, .25f, .01f, Sides, Palette.Wall);
            wheel.Cone(0, .1f, 0, .09f, .07f, .06f, 8, Palette.Gold);
        }
    }

    public static void Boat(this MeshBuilder b)
    {
        var hull = b.Stretched(1.9f, 1, 1);
        hull.Turned(Palette.RoofRed, (0, .45f), (.2f, .64f), (.42f, .74f));
        hull.Turned(Palette.White, (.42f, .74f), (.56f, .78f));
        hull.Turned(Palette.WoodLight, (.56f, .81f), (.64f, .81f));
        // Taken from b, since the hull's 1.9 stretch would thicken the mast and widen the sails.
        // The foot, at 1.1 - .5 = .6, ends inside the hull, below its rim at .64.
        var mast = b.At(0, 1.1f, -.4f);
        mast.Rod(new(0, -.5f, 0), new(0, 1.35f, 0), .05f, Palette.Wood, 8);
        mast.Sheet(new(.08f, 0, 0), new(1.2f, 0, -.1f), new(.7f, .75f, -.1f), new(.08f, 1.2f, 0), Palette.White);
        mast.Sheet(new(-1.1f, -.1f, 0), new(-.08f, 0, 0), new(-.08f, 1.05f, 0), new(-.6f, .5f, -.1f), Palette.Lemon);
        mast.Sheet(new(0, 1.15f, 0), new(-.45f, 1.24f, 0), new(-.45f, 1.26f, 0), new(0, 1.38f, 0), Palette.Berry);
    }

    /// <summary>A closed cube with a bow.</summary>
    public static void Present(this MeshBuilder b, Rgb paper, Rgb ribbon)
    {
        b.Box(0, 0, 0, 1, .8f, 1, paper);
        b.Box(0, .72f, 0, 1.1f, .22f, 1.1f, paper.Shaded(1.1f));
        // Two passes a quarter turn apart cross the ribbon over the box. The strips are .03 deeper
        // than what they wrap, so they show on both faces. The bow's loops lean 1.05 to either
        // side.
        for (var i = 0; i < 2; i++)
        {
            b.Around(i, 4).Box(0, 0, 0, .2f, .72f, 1.03f, ribbon);
            b.Around(i, 4).Box(0, .7f, 0, .2f, .26f, 1.13f, ribbon);
            b.At(0, 1, 0).Rolled(i * 2.1f - 1.05f).Ball(0, .26f, 0, .16f, ribbon, 1.7f, 12, 8);
        }
        b.Ball(0, 1.02f, .04f, .13f, ribbon.Shaded(.9f), 1, 12, 8);
    }

    public static void Toolbox(this MeshBuilder b)
    {
        b.Box(0, 0, 0, 1.6f, .6f, .85f, Palette.RoofRed);
        b.Box(0, .55f, 0, 1.66f, .08f, .91f, Palette.Coral);
        b.Box(0, .3f, .43f, .3f, .2f, .05f, Palette.Gold);
        foreach (var x in (ReadOnlySpan<float>)[-.76f, .76f]) b.Box(x, .6f, 0, .1f, .55f, .3f, Palette.RoofRed);
        b.Rod(new(-.76f, 1.06f, 0), new(.76f, 1.06f, 0), .06f, Palette.WoodLight, 8);
    }

    /// <summary>
    /// Bends a half circle from +radius over the top to -radius, with both feet at height y. For
    /// the bucket the top is at .86 + .68 = 1.54.
    /// </summary>
    static void Handle(this MeshBuilder b, float radius, float y, Rgb color)
    {
        const int Steps = 12;
        // Rods run a tenth of a step past both ends, so neighbours overlap and no notch opens at
        // the bends.
        for (var i = 0; i < Steps; i++) b.Rod(At(i - .1f), At(i + 1.1f), .05f, color, 8);

        Vector3 At(float step) =>
            new(MathF.Cos(step * MathF.PI / Steps) * radius, y + MathF.Sin(step * MathF.PI / Steps) * radius, -.1f);
    }
}
