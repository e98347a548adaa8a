/*
 * Pairs the names of reef creatures with the functions that draw them. All but the octopus are
 * FishShape records, whose Build draws the common parts, asks Pattern for the colour of each patch
 * of skin, and calls Extras last. Prickles and Mane are such extras: they use the fish's At to
 * find places on its skin, so they follow its height, width and widest point. Octopus is built
 * from blobs and limbs alone.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Fishing.Species.FishParts;
using static Kestrel.Tidewood.Game.World.Models.Palette;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>What lives between the corals.</summary>
static class ReefFish
{
    /// <summary>
    /// Patterns are tested from the top, so narrower cases come first. The clownfish has bands
    /// around .27, .59 and .91: at .55 the rest after .32 is .23, which is .04 from .27, so it is
    /// Ink, the edge of a White band. The pufferfish needs an empty Crests, or it would get the
    /// default ones.
    /// </summary>
    public static readonly (string Name, Action<MeshBuilder> Shape)[] All =
    [
        ("clownfish", new FishShape(Carrot, Mango)
        {
            Height = .48f, Width = .24f, Pointed = .5f, TailRoot = .35f, Tail = (.45f, .34f, -.45f), EyeSize = .11f,
            Crests = [(.28f, .52f, .18f), (.6f, .85f, .22f), (.62f, .85f, -.2f)],
            Pattern = (along, _) => MathF.Abs(along % .32f - .27f) switch
            {
                < .03f => White, < .055f => Ink, _ => (Rgb?)null,
            },
        }.Build),
        ("butterflyfish", new FishShape(Gold, Lemon)
        {
            Height = .72f, Widest = .58f, Pointed = 1.5f, TailRoot = .14f, Tail = (.32f, .25f, 0), Fins = Gold,
            Crests = [(.4f, .9f, .24f), (.55f, .9f, -.22f)],
            Pattern = (along, _) => along switch { < .1f => White, < .19f => Ink, < .32f => White, _ => (Rgb?)null },
            Extras = (b, fish) => Blob(b, fish.At(.72f, .35f), new(.15f, .15f, .05f), Ink),
        }.Build),
        ("blueTang", new FishShape(Cobalt, Cobalt)
        {
            Height = .55f, Pointed = .55f, Fins = Lemon, Tail = (.42f, .38f, .15f), EyeSize = .1f,
            Crests = [(.22f, .88f, .13f), (.4f, .88f, -.13f)],
            Pattern = (along, up) => along > .86f ? Lemon
                : along > .22f && up is > .05f and < .8f && !(along is > .34f and < .55f && up is > .25f and < .6f)
                    ? Navy
                    : (Rgb?)null,
        }.Build),
        ("pufferfish", new FishShape(RoofStraw, White)
        {
            Height = .8f, Width = .7f, Widest = .42f, Pointed = .5f, TailRoot = .1f, Tail = (.32f, .26f, -.4f),
            Crests = [], EyeSize = .17f, Fins = Carrot, Extras = Prickles,
        }.Build),
        ("parrotfish", new FishShape(Turquoise, Cabbage)
        {
            Height = .46f, Pointed = .45f, TailRoot = .35f, Fins = Orchid, Tail = (.42f, .4f, .4f),
            Crests = [(.25f, .85f, .15f), (.55f, .85f, -.14f)],
            Pattern = (along, up) => along > .25f && Spotted(along, up, 9) ? Violet : (Rgb?)null,
            Extras = (b, _) => Blob(b, new(-.98f, -.03f, 0), new(.14f, .13f, .11f), Lemon),
        }.Build),
        ("snapper", new FishShape(Berry, Blossom)
        {
            Height = .48f, Widest = .36f, Pointed = .85f, Tail = (.46f, .42f, .35f),
            Crests = [(.26f, .82f, .24f), (.62f, .8f, -.22f)],
        }.Build),
        ("lionfish", new FishShape(White, Wall)
        {
            Height = .38f, Fins = Blossom, Tail = (.45f, .32f, -.4f),
            Pattern = (along, _) => Stripes(along, 7.3f, .55f) ? Brick : (Rgb?)null,
            Extras = Mane,
        }.Build),
        ("barracuda", new FishShape(Slate, Fog)
        {
            Height = .19f, Width = .12f, Widest = .42f, Pointed = 1, TailRoot = .4f, Tail = (.3f, .28f, .6f),
            EyeSize = .06f, Fins = Navy, Crests = [(.38f, .48f, .16f), (.72f, .8f, .14f), (.72f, .8f, -.14f)],
            Pattern = (along, up) => up > -.1f && along > .25f && Stripes(along, 11) ? Navy : (Rgb?)null,
            Extras = (b, _) => Jaw(b.At(-.62f, -.08f, 0, 0, .8f), Fog),
        }.Build),
        ("moray", new FishShape(Tea, Cabbage)
        {
            Height = .17f, Width = .13f, Widest = .14f, Pointed = .55f, TailRoot = .25f, Winding = .24f,
            Tail = (.12f, .06f, -.5f), Crests = [(.18f, 1, .11f)], EyeSize = .06f, Fins = Lemon,
            Pattern = (along, up) => along > .12f && Spotted(along, up * .5f, 14) ? Lemon : (Rgb?)null,
            Extras = (b, _) => Jaw(b.At(-.74f, .12f, 0, 0, .55f), Cabbage),
        }.Build),
        ("octopus", Octopus),
    ];

    static void Prickles(MeshBuilder b, FishShape fish)
    {
        for (var ring = 0; ring < 5; ring++)
            for (var i = 0; i < 7; i++)
            {
                // Sin is undone by the Asin in At, so the prickles are spaced evenly by angle.
                // That holds only within a quarter turn: the largest is 3.4 * .46 = 1.564, just
                // under 1.571, so more or wider steps would fold back. Odd rings are shifted by .4
                // of a step to avoid straight rows.
                var root = fish.At(.2f + ring * .12f, MathF.Sin((i - 3 + ring % 2 * .4f) * .46f));
                // Adding .16 measures from the middle of the body, as Widest = .42 lies at x = 2 *
                // .42 - 1 = -.16. Each prickle thus points straight away from there.
                Limb(b, WoodDark, .04f, .005f, root, root + Vector3.Normalize(root + new Vector3(.16f, 0, 0)) * .19f);
            }
        Blob(b, new(-1, -.05f, 0), new(.1f, .12f, .14f), Coral);
    }

    static void Mane(MeshBuilder b, FishShape fish)
    {
        Spines(b, fish, .2f, .7f, 8, .7f, Brick);
        // The same place where Build roots the side fin, so these rays spread from it.
        var root = fish.At(.3f, -.3f);
        for (var i = 0; i < 6; i++)
        {
            // The angles run from -.35 to -1.85, from nearly backwards to just past straight down,
            // so the last one leans towards the nose.
            var (sin, cos) = MathF.SinCos(-.35f - i * .3f);
            Limb(b, i % 2 == 0 ? Brick : Wall, .06f, .015f, root, root + new Vector3(cos, sin, .25f) * .8f);
        }
    }

    static void Octopus(MeshBuilder b)
    {
        Blob(b, new(0, .42f, 0), new(.5f, .56f, .45f), Plum);
        for (var arm = 0; arm < 6; arm++)
        {
            // Spreads the six arms evenly from -1 to 1: -1, -.6, -.2, .2, .6, 1. With an even
            // count none is 0, so Sign gives each tip a side to curl to.
            var x = (arm - 2.5f) / 2.5f;
            // Outer arms hang less deep and lie further back: at x = 1 low is -.35 and z is 0, at
            // x = .2 they are -.83 and .2. This keeps the inner arms in front.
            var (low, z) = (-.85f + x * x * .5f, .25f - MathF.Abs(x) * .25f);
            Limb(b, arm % 2 == 0 ? Plum : Violet, .16f, .035f, new(x * .25f, 0, z), new(x * .5f, low * .65f, z),
                new(x * .8f, low, z), new(x * 1.05f + MathF.Sign(x) * .06f, low + .08f, z),
                new(x * 1.08f, low + .28f, z));
        }
        // The skin is at about z = .38 here, so eyes centred at .36 bulge out by most of their
        // radius.
        foreach (var side in Parts.Sides) Eye(b, new(side * .2f, .22f, .36f), .14f);
    }
}
