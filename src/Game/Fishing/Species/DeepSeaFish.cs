/*
 * Pairs the name of each deep-water creature with a function that draws it into a MeshBuilder.
 * Most of them are FishShape records: Build makes the body, tail, crests, eyes and fins, then
 * calls Extras last, which is where the lamp, the teeth and the hammer come in. The two rays have
 * no FishShape and are put together by Ray from the pieces in FishParts. The shapes are made once,
 * along with the static table, but nothing is drawn until an entry's function is called.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;
using static Kestrel.Tidewood.Game.Fishing.Species.FishParts;
using static Kestrel.Tidewood.Game.World.Models.Palette;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>What lives far out.</summary>
static class DeepSeaFish
{
    /// <summary>
    /// The name goes into two keys, so "tuna" becomes the model fish/tuna and the icon fish-tuna.
    /// Values left out keep FishShape's defaults, and where a Pattern gives null the blend from
    /// belly to back shows. The oarfish passes up * .4 to Spotted, which stretches its spots to 2.5
    /// times their height.
    /// </summary>
    public static readonly (string Name, Action<MeshBuilder> Shape)[] All =
    [
        ("tuna", new FishShape(Navy, Fog)
        {
            Height = .46f, Width = .3f, Widest = .42f, Pointed = .8f, TailRoot = .08f, Fins = Gold,
            Tail = (.34f, .56f, .85f), Crests = [(.3f, .45f, .18f), (.55f, .64f, .34f), (.58f, .67f, -.32f)],
            Extras = (b, fish) => Spines(b, fish, .72f, .92f, 4, .1f, Gold),
        }.Build),
        ("mahiMahi", new FishShape(Jungle, Lemon)
        {
            Height = .42f, Widest = .16f, Pointed = .4f, TailRoot = .14f, Fins = Cobalt, Tail = (.52f, .46f, .8f),
            Crests = [(.08f, .92f, .24f), (.5f, .92f, -.13f)],
        }.Build),
        ("anglerfish", new FishShape(Timber, SoilDark)
        {
            Height = .62f, Width = .45f, Widest = .28f, Pointed = .45f, TailRoot = .18f, Tail = (.36f, .3f, -.4f),
            EyeSize = .12f, Fins = Wine, Crests = [(.55f, .8f, .2f)], Extras = LampAndTeeth,
        }.Build),
        ("sunfish", new FishShape(Slate, Ice)
        {
            Height = .72f, Width = .2f, Widest = .55f, Pointed = .55f, TailRoot = .75f, Tail = (.2f, .56f, -.8f),
            EyeSize = .11f, Crests = [(.62f, .86f, .7f), (.62f, .86f, -.7f)],
            Pattern = (along, up) => along > .3f && up > -.2f && Spotted(along, up, 7) ? Ice : (Rgb?)null,
        }.Build),
        ("mantaRay", b => Ray(b, Navy, Fog)),
        ("ghostRay", b => Ray(b, LilacSand, Crystal)),
        ("swordfish", new FishShape(Cobalt.Mixed(Plum, .4f), Ice)
        {
            Height = .3f, Pointed = .9f, TailRoot = .12f, Tail = (.36f, .55f, .85f),
            Crests = [(.24f, .42f, .52f), (.7f, .8f, -.16f)],
            Extras = (b, _) => Limb(b, Slate, .06f, .012f, new(-.9f, 0, 0), new(-1.8f, .02f, 0)),
        }.Build),
        ("hammerhead", new FishShape(StoneDark, White)
        {
            Height = .3f, Width = .22f, Pointed = .5f, TailRoot = .18f, Tail = (.48f, .48f, .75f), EyeSize = .001f,
            Crests = [(.38f, .55f, .46f), (.78f, .85f, .12f), (.34f, .46f, -.36f)],
            Pattern = (along, up) => along is > .2f and < .33f && up is > -.3f and < .4f && Stripes(along, 22, .5f)
                ? Ink
                : (Rgb?)null,
            Extras = Hammer,
        }.Build),
        ("oarfish", new FishShape(Ice, Fog)
        {
            Height = .15f, Width = .07f, Widest = .1f, Pointed = .5f, TailRoot = .2f, Winding = .3f, Fins = Berry,
            Tail = (.15f, .05f, 0), Crests = [(.08f, 1, .16f)], EyeSize = .065f,
            Pattern = (along, up) => along > .15f && Spotted(along, up * .4f, 12) ? RoofBlue : (Rgb?)null,
            Extras = (b, fish) => Spines(b, fish, .03f, .12f, 4, .5f, Berry),
        }.Build),
    ];

    static void LampAndTeeth(MeshBuilder b, FishShape fish)
    {
        // The stalk starts on the ridge of the back, since up = 1 gives z = 0, and bends forward
        // past the nose at x = -1. It ends at y = .75, inside the lamp, which reaches from .46 to
        // .78.
        Limb(b, Timber, .04f, .02f, fish.At(.22f, 1), new(-.7f, 1, 0), new(-1.05f, 1.02f, 0), new(-1.25f, .75f, 0));
        Blob(b, new(-1.27f, .62f, 0), new(.16f), Lemon);
        Jaw(b.At(-.45f, -.38f, .2f, 0, 1.45f), SoilDark);
    }

    static void Hammer(MeshBuilder b, FishShape fish)
    {
        // The bar stands upright, .5 each way, because the fish is seen from its side.
        Blob(b, new(-.95f, 0, 0), new(.17f, .5f, .14f), fish.Back);
        // Build draws its own eyes regardless, so the hammerhead's EyeSize of .001 makes those
        // vanish and these take their place near the ends of the bar.
        foreach (var side in Parts.Sides) Eye(b, new(-.96f, side * .44f, .07f), .09f);
    }

    /// <summary>Seen from above, where it looks like something.</summary>
    static void Ray(MeshBuilder b, Rgb skin, Rgb marks)
    {
        // The ray is laid out with its head towards +y and its back towards +z, then tilted as a
        // whole.
        b = b.Rolled(.75f);
        Blob(b, default, new(.36f, .6f, .15f), skin);
        Limb(b, skin, .06f, .012f, new(0, -.5f, 0), new(.05f, -.95f, 0), new(.25f, -1.3f, 0));
        foreach (var side in Parts.Sides)
        {
            // The root is raised to z = .13 while the rim lies near 0, so the wing slopes down
            // from the middle.
            Fan(b, skin, new(0, 0, .13f), new(side * .25f, .5f, 0), new(side * .7f, .35f, 0),
                new(side * 1.05f, .05f, 0), new(side * 1.3f, -.35f, .08f),
                new(side * .7f, -.25f, 0), new(side * .2f, -.55f, 0));
            Blob(b, new(side * .42f, .12f, .09f), new(.2f, .09f, .04f), marks);
            Limb(b, marks, .08f, .04f, new(side * .2f, .48f, 0), new(side * .24f, .72f, 0), new(side * .15f, .84f, 0));
            // Both eyes keep a positive z, so Eye moves both pupils to the side that is seen.
            Eye(b, new(side * .19f, .4f, .1f), .08f);
        }
    }
}
