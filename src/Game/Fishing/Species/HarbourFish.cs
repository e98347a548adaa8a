/*
 * Pairs the names of harbour fish, shellfish and dropped things with the functions that draw them.
 * Fish are FishShape records drawn by Build, with Extras for what only one of them has. The crab,
 * lobster, seahorse, boot and bottle have no FishShape and are built by hand from blobs, limbs,
 * fans, rods and cones. Those methods share no state: each one only adds to the MeshBuilder it is
 * given, and Rolled or At returns the builder to go on with.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Fishing.Species.FishParts;
using static Kestrel.Tidewood.Game.World.Models.Palette;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>What lives near the pier, and what was dropped there.</summary>
static class HarbourFish
{
    /// <summary>
    /// Must stay above All: static fields are set in the order they are written, and the golden
    /// sprat copies this record while All is being made. Below it, Sprat would still be null there.
    /// </summary>
    static readonly FishShape Sprat = new(Turquoise, White)
    {
        Height = .24f, Width = .12f, EyeSize = .11f, Crests = [(.45f, .62f, .16f)], Tail = (.4f, .28f, .6f),
    };

    /// <summary>
    /// The golden sprat changes only what its "with" names, so it keeps the sprat's crests and
    /// tail. The mackerel adds up * .05 before asking Stripes, which slants its bands. The plaice
    /// gets a second eye on the +z side, below the one from Build, as a flatfish has. The salmon's
    /// head, up to .22, keeps the plain blend.
    /// </summary>
    public static readonly (string Name, Action<MeshBuilder> Shape)[] All =
    [
        ("sprat", b => Shoal(b, Sprat)),
        ("goldenSprat", (Sprat with { Back = Mango, Belly = Lemon, Fins = Gold, Height = .3f, Extras = Crown }).Build),
        ("herring", new FishShape(RoofBlue, Fog) { Height = .31f, Fins = Glass, Pointed = .8f }.Build),
        ("mackerel", new FishShape(Teal, Pearl)
        {
            Height = .27f, Pointed = .9f, TailRoot = .12f, Tail = (.42f, .42f, .75f), Fins = Slate,
            Crests = [(.3f, .45f, .2f), (.6f, .7f, .11f), (.6f, .7f, -.11f)],
            Pattern = (along, up) => up > .1f && along > .2f && Stripes(along + up * .05f, 11) ? Navy : (Rgb?)null,
        }.Build),
        ("cod", new FishShape(MoorGrass.Shaded(.8f), Wall)
        {
            Height = .38f, Width = .22f, Widest = .3f, Pointed = .55f, Tail = (.38f, .3f, .05f),
            Crests = [(.25f, .4f, .2f), (.46f, .64f, .17f), (.7f, .85f, .15f), (.48f, .64f, -.14f), (.7f, .85f, -.13f)],
            Pattern = (along, up) => up > 0 && along > .2f && Spotted(along, up, 11) ? WoodDark : (Rgb?)null,
            Extras = (b, fish) => b.Rod(fish.At(.06f, -1), new(-.93f, -.46f, 0), .025f, WallWarm),
        }.Build),
        ("seaBass", new FishShape(Slate.Shaded(.8f), Ice)
        {
            Height = .4f, Fins = Slate.Shaded(.65f), Tail = (.42f, .36f, .25f),
            Crests = [(.26f, .52f, .3f), (.56f, .8f, .2f), (.6f, .8f, -.18f)],
            Extras = (b, fish) => Spines(b, fish, .29f, .5f, 5, .42f, Fog),
        }.Build),
        ("salmon", new FishShape(Jade.Shaded(.8f), Blossom)
        {
            Height = .36f, Widest = .45f, Pointed = .8f, TailRoot = .3f, Tail = (.36f, .32f, .15f),
            Pattern = (along, up) => along < .22f ? null : up > .5f && Spotted(along, up, 11) ? Ink
                : up > -.45f ? Coral.Mixed(Berry, .4f + up * .6f) : (Rgb?)null,
        }.Build),
        ("plaice", new FishShape(Wood, WoodLight)
        {
            Height = .62f, Width = .09f, Widest = .45f, TailRoot = .15f, Tail = (.42f, .28f, -.35f), Fins = Reed,
            Crests = [(.12f, .9f, .2f), (.2f, .9f, -.2f)],
            Pattern = (along, up) => along > .22f && Spotted(along, up, 6) ? Maple : Wood,
            Extras = (b, fish) => Eye(b, fish.At(.15f, -.25f), fish.EyeSize),
        }.Build),
        ("crab", Crab),
        ("lobster", Lobster),
        ("seahorse", Seahorse),
        ("oldBoot", Boot),
        ("bottle", Bottle),
    ];

    static void Shoal(MeshBuilder b, FishShape fish)
    {
        // One record is drawn three times at .68 of its size. A body then reaches .24 * .68 = .16
        // up and down, so rows about .5 apart leave water between them.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(.25f, .5f), (-.3f, 0), (.3f, -.48f)])
            fish.Build(b.At(x, y, 0, 0, .68f));
    }

    static void Crown(MeshBuilder b, FishShape fish)
    {
        // At x = -.55 the golden sprat's back is about .27 high, so a crown that starts at .24
        // sits a little way into the head instead of floating.
        var crown = b.At(-.55f, .24f, 0).Rolled(.25f);
        crown.Cone(0, 0, 0, .14f, .16f, .12f, 12, Gold);
        // The points start at .12, just where the ring ends.
        for (var i = 0; i < 5; i++) crown.Around(i, 5).Cone(.12f, .12f, 0, .06f, 0, .17f, 6, Gold);
    }

    static void Crab(MeshBuilder b)
    {
        Blob(b, default, new(.62f, .44f, .25f), Maple);
        foreach (var side in Parts.Sides)
        {
            // Lower legs are shorter and hang further down: the first ends at x = 1, y = -.35, the
            // third at .6 and -.75.
            for (var leg = 0; leg < 3; leg++)
                Limb(b, Carrot, .07f, .03f, new(side * .45f, -leg * .12f, 0),
                    new(side * (.9f - leg * .1f), -leg * .2f, 0), new(side * (1 - leg * .2f), -.35f - leg * .2f, 0));
            Limb(b, Carrot, .08f, .08f, new(side * .45f, .2f, 0), new(side * .8f, .35f, 0), new(side * .75f, .6f, 0));
            // Rolling by side * .3 mirrors the tilt, so that the claws are each other's
            // reflection.
            Claw(b.At(side * .72f, .6f, 0).Rolled(side * .3f), Maple);
            b.Rod(new(side * .16f, .3f, .1f), new(side * .2f, .55f, .12f), .035f, Carrot);
            Eye(b, new(side * .2f, .58f, .13f), .11f);
        }
    }

    static void Lobster(MeshBuilder b)
    {
        b = b.Rolled(.9f);
        Blob(b, new(0, .15f, 0), new(.26f, .48f, .22f), RoofBlue);
        // The rings are .16 apart but reach .13 each way, so they overlap without gaps. Every
        // other one is shaded to .8, which makes the segments visible.
        for (var ring = 0; ring < 4; ring++)
            Blob(b, new(0, -.32f - ring * .16f, 0), new(.23f - ring * .02f, .13f, .17f),
                RoofBlue.Shaded(1 - ring % 2 * .2f));
        Fan(b, Glass, new(0, -.8f, 0),
            new(-.32f, -1.08f, 0), new(-.12f, -1.2f, 0), new(.12f, -1.2f, 0), new(.32f, -1.08f, 0));
        foreach (var side in Parts.Sides)
        {
            for (var leg = 0; leg < 3; leg++)
                b.Rod(new(0, .15f - leg * .12f, 0), new(side * .52f, .1f - leg * .22f, 0), .03f, Glass);
            Limb(b, RoofBlue, .07f, .08f, new(side * .15f, .3f, 0), new(side * .5f, .45f, 0), new(side * .52f, .7f, 0));
            Claw(b.At(side * .52f, .68f, 0, 0, 1.15f), Navy.Mixed(RoofBlue, .6f));
            // Feelers this thin get no ball at the joints, as Limb leaves it out at a radius of
            // .02 or less.
            Limb(b, Carrot, .02f, .01f, new(0, .55f, 0), new(side * .08f, 1, 0), new(side * .22f, 1.35f, 0));
            Eye(b, new(side * .11f, .5f, .14f), .07f);
        }
    }

    /// <summary>
    /// Points towards +y from its own origin, so the caller places and turns the builder first. The
    /// fingers start at .18, inside the palm, which ends at .32.
    /// </summary>
    static void Claw(MeshBuilder b, Rgb color)
    {
        Blob(b, new(0, .1f, 0), new(.2f, .22f, .13f), color);
        foreach (var side in Parts.Sides) b.At(side * .1f, .18f, 0).Cone(0, 0, 0, .1f, .015f, .34f, 10, color);
    }

    static void Seahorse(MeshBuilder b)
    {
        Limb(b, Mango, .17f, .27f, new(0, .72f, 0), new(.16f, .48f, 0), new(0, .1f, 0));
        // Goes on from the belly where the limb above ended, at the same place and with the same
        // radius of .27, so no seam shows. From there it thins to .04 over seven steps while the
        // joints curl in.
        Limb(b, Mango, .27f, .04f, new(0, .1f, 0), new(.08f, -.25f, 0), new(.2f, -.55f, 0), new(.1f, -.85f, 0),
            new(-.15f, -.92f, 0), new(-.3f, -.74f, 0), new(-.17f, -.6f, 0), new(-.08f, -.7f, 0));
        Blob(b, new(-.1f, .05f, .06f), new(.24f, .34f, .23f), Lemon);
        Blob(b, new(-.08f, .76f, 0), new(.25f, .2f, .18f), Mango);
        Limb(b, Mango, .09f, .07f, new(-.2f, .72f, 0), new(-.58f, .58f, 0));
        Fan(b, Coral, new(.15f, .05f, 0),
            new(.5f, .32f, 0), new(.6f, .12f, 0), new(.58f, -.08f, 0), new(.45f, -.22f, 0));
        // The spikes fan out from one point in the neck, .5 radians apart, and start .15 away from
        // it, inside the head.
        for (var i = 0; i < 4; i++) b.At(0, .72f, 0).Rolled(.2f - i * .5f).Cone(0, .15f, 0, .07f, 0, .2f, 6, Coral);
        Eye(b, new(-.13f, .8f, .14f), .08f);
    }

    static void Boot(MeshBuilder b)
    {
        b.Cone(.25f, -.45f, 0, .32f, .36f, 1.05f, 16, WoodDark);
        b.Cone(.25f, .6f, 0, .4f, .4f, .14f, 16, Wood);
        // A thin dark disc on top of the cuff, narrower than it (.3 against .4), passes for the
        // opening.
        b.Cone(.25f, .74f, 0, .3f, .3f, .01f, 16, Ink);
        Blob(b, new(-.22f, -.42f, 0), new(.62f, .28f, .33f), WoodDark);
        Blob(b, new(-.12f, -.62f, 0), new(.78f, .1f, .38f), Reed);
        // The weed hangs from the rim down the front, with z kept just outside the shaft, whose
        // radius is about .35.
        Limb(b, Leaf, .06f, .03f,
            new(.3f, .76f, .3f), new(.42f, .45f, .38f), new(.3f, .2f, .37f), new(.4f, -.05f, .35f));
    }

    static void Bottle(MeshBuilder b)
    {
        b = b.Rolled(-.3f);
        // Each piece starts where the last one ends, at .2, .5 and .8, so a change of height moves
        // all those above it.
        b.Cone(0, -.8f, 0, .34f, .34f, 1, 18, Jade);
        b.Cone(0, .2f, 0, .34f, .13f, .3f, 18, Jade);
        b.Cone(0, .5f, 0, .13f, .14f, .3f, 18, Jade);
        b.Cone(0, .8f, 0, .1f, .12f, .18f, 12, WoodLight);
        // The paper reaches z = .24 + .15 = .39, beyond the glass at .34, so it shows on the
        // front. The band around it is .01 wider for the same reason.
        b.Cone(0, -.6f, .24f, .15f, .15f, .65f, 12, Paper);
        b.Cone(0, -.32f, .24f, .16f, .16f, .08f, 12, Berry);
    }
}
