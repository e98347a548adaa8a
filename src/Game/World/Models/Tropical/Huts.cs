/*
 * Registers three homes with three levels each and draws them mainly from BeachParts. The drawing
 * methods build the first level, then return early or go on to the extras of the next. Most parts
 * hang on a nested builder such as cabin or upper, whose origin is that part's floor, so moving
 * the builder moves all that was drawn through it. RoundHut is used for both huts of PalmHut, and
 * Swing is handed to Swinging as the moving load.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>Where the people of Parrot Key live.</summary>
static class Huts
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("palm-hut", 3, PalmHut);
        models.AddLevels("stilt-house", 3, StiltHouse);
        models.AddLevels("tree-house", 3, TreeHouse);
    }

    /// <summary>A round hut; then a palm and a surfboard; then a second hut.</summary>
    static void PalmHut(MeshBuilder b, int level)
    {
        BeachParts.Patch(b);
        RoundHut(b.At(-.2f, 0, -.2f, .3f), Palette.Coral);
        BeachParts.Hibiscus(b.At(-1.05f, 0, .85f), Palette.Flower);
        if (level < 2) return;
        BeachParts.Palm(b.At(1.1f, 0, -1, 2.4f, 1.25f));
        Surfboard(b.At(-.55f, 0, 1.05f, .3f));
        // The small hut takes the spot where the torch stands at level 2, so one replaces the
        // other.
        if (level > 2) RoundHut(b.At(.88f, 0, .72f, .6f, .58f), Palette.Turquoise);
        else BeachParts.Torch(b.At(.9f, 0, .9f));
    }

    static void RoundHut(MeshBuilder b, Rgb paint)
    {
        b.Cone(0, 0, 0, .88f, .86f, .4f, 10, paint);
        b.Cone(0, .4f, 0, .87f, .87f, .07f, 10, Palette.White);
        b.Cone(0, .47f, 0, .85f, .85f, .8f, 10, Palette.Wall);
        // The roof starts at 1.2, a little below the wall's top at 1.27, so no gap shows between
        // them.
        BeachParts.RoundThatch(b.At(0, 1.2f, 0), .85f, 1.15f);
        BeachParts.Doorway(b.At(0, .03f, .84f), paint);
        // 1.26 is two of the wall's ten sides, so the window lands on the middle of a flat side.
        // The turn must come first; the second At then moves it outwards.
        BeachParts.Hatch(b.At(0, 0, 0, 1.26f).At(0, .5f, .82f), paint);
    }

    static void Surfboard(MeshBuilder b)
    {
        var board = b.Pitched(-.15f);
        // Height is stretched by 3 and depth cut to a quarter, which makes a flat, upright board
        // out of a ball.
        board.Stretched(1, 1, .25f).Ball(0, .42f, 0, .17f, Palette.Lemon, 3, 6, 5);
        board.Box(0, .1f, .02f, .05f, .66f, .05f, Palette.Turquoise);
    }

    /// <summary>A cabin above the tide; then a railing and a canoe; then an upper room.</summary>
    static void StiltHouse(MeshBuilder b, int level)
    {
        const float floor = .6f;
        BeachParts.Patch(b);
        BeachParts.Deck(b.At(0, 0, -.2f), 2.5f, floor, 2.2f);
        // The deck is moved back by .2, so its front edge is at z .9. The ladder's top meets that
        // edge and its foot stands .45 further out.
        BeachParts.Ladder(b.At(-.5f, 0, .9f), floor, .45f);
        var cabin = b.At(-.1f, floor, -.5f);
        BeachParts.Cabin(cabin, 1.9f, 1.2f, 1.3f, Palette.Turquoise);
        BeachParts.Doorway(cabin.At(-.4f, 0, .65f), Palette.Coral);
        BeachParts.Hatch(cabin.At(.45f, .35f, .65f), Palette.Coral);
        BeachParts.Hatch(cabin.At(.95f, .35f, 0, MathF.PI / 2), Palette.Coral);
        // At level 3 the ridge drops to 1.75 above the cabin floor, so the upper room, with walls
        // from 1.4 to 2.4, rises out of the roof.
        BeachParts.LongThatch(cabin.At(0, 1.15f, 0), 1.9f, level < 3 ? .95f : .6f, 1.3f);
        BeachParts.Hibiscus(b.At(-1.05f, floor, .6f, 0, .6f), Palette.Lemon);
        if (level < 2) return;
        // This fence covers x from -.2 to 1.2 and leaves the ladder at -.5 free. It meets the side
        // fence at the corner where the parrot sits at level 3.
        Parts.Fence(b.At(.5f, floor, .84f), 1.4f, Palette.White);
        Parts.Fence(b.At(1.2f, floor, -.2f, MathF.PI / 2), 2.1f, Palette.White);
        BeachParts.Canoe(b.At(.65f, .03f, 1.2f, .1f), Palette.Coral);
        if (level < 3) return;
        var upper = cabin.At(0, 1.4f, 0);
        BeachParts.Cabin(upper, 1.3f, 1, .85f, Palette.Lemon);
        foreach (var side in Parts.Sides) BeachParts.Hatch(upper.At(side * .3f, .25f, .43f, 0, .85f), Palette.Coral);
        BeachParts.LongThatch(upper.At(0, .95f, 0), 1.3f, .7f, .85f);
        BeachParts.Parrot(b.At(1.2f, floor + .36f, .84f, .6f), Palette.Lacquer);
    }

    /// <summary>A cabin in an old tree; then a swing and a shed at its foot; then a lookout above the crown.</summary>
    static void TreeHouse(MeshBuilder b, int level)
    {
        const float floor = 1.3f;
        b.Cone(-.2f, 0, -.3f, .62f, .36f, .4f, 7, Palette.Wood.Shaded(.9f));
        // The trunk ends at 1.25, inside the platform, which fills 1.2 to 1.3. A change of floor
        // moves both.
        b.Cone(-.2f, .4f, -.3f, .36f, .3f, floor - .45f, 7, Palette.Wood);
        b.Rod(new(-.3f, 1, -.4f), new(-.8f, 2.7f, -.85f), .17f, Palette.Wood);
        // The leaves sway on their own builder, while the trunk, which carries the cabin, stands
        // still.
        var crown = b.Swaying(.012f);
        crown.Ball(-.7f, 3, -.75f, .85f, Palette.Jungle, .7f, 7, 4);
        crown.Ball(.3f, 2.9f, -.95f, .62f, Palette.Leaf, .7f, 6, 4);
        crown.Ball(-1.05f, 2.55f, .05f, .5f, Palette.LeafLight, .7f, 6, 4);

        b.Cone(0, floor - .1f, 0, 1.25f, 1.25f, .1f, 10, Palette.WoodLight);
        for (var i = 0; i < 5; i++)
            b.Around(i, 5).Rod(new(.1f, .6f, 0), new(1.05f, floor - .1f, 0), .05f, Palette.WoodDark, 4);
        // The platform has ten sides of about .63 radians, and the turns are whole steps of that.
        // Turn 0 is left out because the ladder comes up there.
        foreach (var turn in (ReadOnlySpan<float>)[-1.26f, -.63f, .63f, 1.26f, 1.88f])
            Parts.Fence(b.At(0, floor, 0, turn).At(0, 0, 1.14f), .74f, Palette.Reed);
        BeachParts.Ladder(b.At(0, 0, 1.17f), floor, .3f);
        var cabin = b.At(.05f, floor, 0);
        BeachParts.Cabin(cabin, 1.25f, 1.1f, 1.1f, Palette.Coral);
        BeachParts.Doorway(cabin.At(0, 0, .55f), Palette.Lemon);
        BeachParts.Hatch(cabin.At(.63f, .35f, 0, MathF.PI / 2), Palette.Turquoise);
        BeachParts.LongThatch(cabin.At(0, 1.08f, 0), 1.25f, .75f, 1.1f);
        BeachParts.Hibiscus(b.At(-1, 0, .9f), Palette.Orchid);
        if (level < 2) return;
        // The pivot is on the underside of the platform, at 1.2. The seat hangs .94 below it and
        // clears the ground by .26.
        b.At(.8f, floor - .1f, .75f, .7f).Swinging(.3f, 1.8f, Swing);
        BeachParts.Cabin(b.At(.75f, 0, -.55f), .9f, .8f, .9f, Palette.Turquoise);
        BeachParts.Hatch(b.At(1.2f, .2f, -.55f, MathF.PI / 2), Palette.Lemon);
        if (level < 3) return;
        var lookout = b.At(-.65f, 3.4f, -.7f);
        lookout.Cone(0, 0, 0, .4f, .48f, .4f, 8, Palette.Turquoise);
        // Posts and roof are scaled separately: the posts end at .4 + .8 * .6 = .88, just inside
        // the roof, which starts at .85.
        BeachParts.Posts(lookout.At(0, .4f, 0, 0, .6f), .9f, .8f, .9f);
        BeachParts.RoundThatch(lookout.At(0, .85f, 0, 0, .7f), .55f, .7f);
    }

    static void Swing(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * .17f, -.9f, 0, .025f, .9f, .025f, Palette.White);
        b.Box(0, -.94f, 0, .44f, .05f, .2f, Palette.Lemon);
    }
}
