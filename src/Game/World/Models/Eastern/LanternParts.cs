/*
 * Builds the shared pieces of Lantern Isle's houses out of the primitives of the MeshBuilder it is
 * given, and holds nothing but constants between calls. Hall lays a footing and hands a raised
 * builder to Storey, which adds walls, beams and Pillars and then calls Roof; Roof draws its four
 * sides through Slope. The remaining methods are separate props. Most pieces stand on y = 0 of the
 * builder passed in, but Lantern hangs below it and RoundWindow is centred on it, so callers
 * place, turn and scale a piece by passing the result of At.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>What Lantern Isle builds with: dark timber, paper, and red tiles that sweep up at the corners.</summary>
static class LanternParts
{
    /// <summary>The top of the stone footing under every <see cref="Hall"/>.</summary>
    public const float Footing = .18f;

    /// <summary>
    /// Both are in the builder's own units, so a roof drawn through a scaled builder gets a smaller
    /// overhang and lift too: at scale .6 the eaves stand out by .19.
    /// </summary>
    const float Overhang = .32f, CornerLift = .24f;

    /// <summary>A hollow hipped roof over walls of this width and depth. Its ridge runs along x.</summary>
    public static void Roof(MeshBuilder b, float width, float height, float depth, Rgb tiles)
    {
        // x and z are half the eave's size, overhang included, and ridge is half the ridge's
        // length, which the end slopes shorten by .85 of z. At 1.9 by 1.4, x = 1.27, z = 1.02 and
        // ridge = 1.27 - .87 = .40.
        float x = width / 2 + Overhang, z = depth / 2 + Overhang, ridge = Math.Max(0, x - z * .85f);
        // Without this a square plan would keep a stub of a ridge: at 1.3 by 1.3 the formula still
        // gives .97 - .82 = .15. A plan deeper than wide also ends in a point, so a caller that
        // wants a ridge passes the long side as width and turns the builder.
        if (width <= depth) ridge = 0;
        for (var half = 0; half < 2; half++)
        {
            // The front and back lie half a turn apart, and the two ends a quarter turn from them.
            // That quarter turn swaps the axes, which is why the second call swaps x with z and
            // puts the ridge into the top's z.
            Slope(b.Around(half, 2), new(x, 0, z), new(ridge, height, 0), tiles);
            Slope(b.Around(half + .5f, 2), new(z, 0, x), new(0, height, ridge), tiles);
        }
        if (ridge == 0)
        {
            b.Ball(0, height + .04f, 0, .1f, Palette.Gold, 1, 6, 3);
            return;
        }
        b.Box(0, height - .05f, 0, ridge * 2 + .1f, .13f, .12f, tiles.Shaded(.72f));
        foreach (var side in Parts.Sides)
            b.At(side * ridge, height, 0).Rolled(-side * .5f).Cone(0, 0, 0, .09f, 0, .28f, 4, Palette.Gold);
    }

    /// <summary>The side that falls towards +z, given by the right ends of its eave and of its top.</summary>
    static void Slope(MeshBuilder b, Vector3 eave, Vector3 top, Rgb tiles)
    {
        const int rows = 3;
        // An odd count gives the outermost ribs at both ends the same shade, since the colours
        // alternate from rib 0.
        var ribs = eave.X > 1 ? 9 : 5;
        Vector3 At(int rib, int row)
        {
            // Turns a grid point into a place on the slope: across runs from -1 to 1 along the
            // eave, up from 0 at the eave to 1 at the top.
            float across = rib * 2f / ribs - 1, up = row / (float)rows;
            var end = Vector3.Lerp(eave, top, up);
            // The cube keeps the lift near the corners and the square fades it uphill: a corner
            // rises .24 at the eave, .11 one row up and 0 at the top. It depends on across and up
            // alone, so two neighbouring slopes get the same heights along their common edge and
            // leave no gap.
            var lift = CornerLift * MathF.Pow(MathF.Abs(across), 3) * (1 - up) * (1 - up);
            // The height sags below a straight line, which makes the roof shallow at the eave and
            // steep at the top: the rows lie at 0, .22, .56 and 1 of the full height.
            return new(end.X * across, top.Y * up * (.5f + .5f * up) + lift, end.Z);
        }
        var thickness = new Vector3(0, .08f, .02f);
        for (var rib = 0; rib < ribs; rib++)
        {
            var color = tiles.Shaded(rib % 2 == 0 ? 1.04f : .93f);
            for (var row = 0; row < rows; row++)
                b.Quad(At(rib, row), At(rib + 1, row), At(rib + 1, row + 1), At(rib, row + 1), color);
            // A paper strip closes the eave's edge, hanging .08 down and set .02 back from the
            // tiles.
            b.Sheet(At(rib, 0) - thickness, At(rib + 1, 0) - thickness, At(rib + 1, 0), At(rib, 0), Palette.Paper);
        }
    }

    /// <summary>A storey on a stone footing, with its roof.</summary>
    public static void Hall(MeshBuilder b, float width, float height, float depth, Rgb tiles, float roof = .8f)
    {
        // The footing stands out .12 beyond the walls on each side, so whatever leans against a
        // hall has to start beyond that.
        b.Box(0, 0, 0, width + .24f, Footing, depth + .24f, Palette.Stone);
        Storey(b.At(0, Footing, 0), width, height, depth, tiles, roof);
    }

    /// <summary>Paper walls in a timber frame, with their roof.</summary>
    public static void Storey(MeshBuilder b, float width, float height, float depth, Rgb tiles, float roof = .8f)
    {
        b.Box(0, 0, 0, width, height, depth, Palette.Paper);
        // The beams are .03 wider than the walls and so stand .015 proud of them; at equal size
        // their faces would coincide with the paper.
        b.Box(0, 0, 0, width + .03f, .16f, depth + .03f, Palette.Wood);
        b.Box(0, height - .16f, 0, width + .03f, .16f, depth + .03f, Palette.Timber);
        Pillars(b, width, height, depth, Palette.Timber);
        // The roof starts .04 below the top of the walls, so its peak above a Storey's base is
        // height - .04 + roof. Callers that put something on the ridge or a room above count on
        // this sum.
        Roof(b.At(0, height - .04f, 0), width, roof, depth, tiles);
    }

    public static void Pillars(MeshBuilder b, float width, float height, float depth, Rgb color)
    {
        foreach (var (x, z) in Shapes.Corners) b.Box(x * width / 2, 0, z * depth / 2, .11f, height, .11f, color);
    }

    /// <summary>A lattice over lit paper: a window, or at full height a sliding door.</summary>
    public static void Screen(MeshBuilder b, float width, float height)
    {
        b.Box(0, 0, 0, width + .08f, height + .04f, .06f, Palette.Timber);
        var lit = Palette.Lemon.Mixed(Palette.Paper, .55f);
        // The pane count follows from the size, with panes near .2 by .22: a screen of .8 by .8
        // gets 4 columns and 4 rows. A side too small to round to 1 gives no panes and leaves the
        // bare frame, because the loop below then never runs.
        var (columns, rows) = ((int)MathF.Round(width / .2f), (int)MathF.Round(height / .22f));
        for (var i = 0; i < columns * rows; i++)
        {
            // i % columns picks the column and the whole-number division i / columns the row. The
            // panes sit at z = .035, just in front of the frame's face at .03, and are .03 smaller
            // than their cell so that the frame shows between them as bars.
            float x = ((i % columns + .5f) / columns - .5f) * width, y = .035f + i / columns * height / rows;
            Parts.Panel(b, x, y, .035f, width / columns - .03f, height / rows - .03f, lit);
        }
    }

    /// <summary>
    /// Faces +z around its own centre, so callers give the middle of the window and not its sill.
    /// The layers end at .03, .04 and .045, and this order keeps the pane in front of the rim and
    /// the bars in front of the pane.
    /// </summary>
    public static void RoundWindow(MeshBuilder b)
    {
        b.Pitched().Cone(0, 0, 0, .25f, .25f, .03f, 10, Palette.Lacquer);
        b.Pitched().Cone(0, 0, 0, .19f, .19f, .04f, 10, Palette.Lemon);
        Parts.Panel(b, 0, -.19f, .045f, .03f, .38f, Palette.Timber);
        Parts.Panel(b, 0, -.015f, .045f, .38f, .03f, Palette.Timber);
    }

    /// <summary>A paper lantern that hangs from y = 0.</summary>
    public static void Lantern(MeshBuilder b, Rgb paper)
    {
        b.Cone(0, -.07f, 0, .07f, .06f, .05f, 6, Palette.Gold);
        b.Ball(0, -.19f, 0, .15f, paper, .92f, 7, 4);
        b.Cone(0, -.4f, 0, .04f, .02f, .09f, 4, Palette.Gold);
    }

    /// <summary>
    /// The lantern hangs from inside the arm, at .26 along it, and swings there while the post
    /// stays still. It reaches .4 down, to about .68 above the ground.
    /// </summary>
    public static void LanternPost(MeshBuilder b, Rgb paper)
    {
        b.Box(0, 0, 0, .07f, 1.15f, .07f, Palette.Timber);
        b.Box(.13f, 1.06f, 0, .4f, .05f, .05f, Palette.Timber);
        b.At(.26f, 1.08f, 0).Swinging(.15f, 1.7f, lantern => Lantern(lantern, paper));
    }

    /// <summary>
    /// Each cone begins where the one below ends (0, .1, .4, .48, .7), so a change to one height
    /// has to move everything above it.
    /// </summary>
    public static void StoneLantern(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .24f, .18f, .1f, 6, Palette.StoneDark);
        b.Cone(0, .1f, 0, .09f, .08f, .3f, 6, Palette.Stone);
        b.Cone(0, .4f, 0, .12f, .22f, .08f, 6, Palette.Stone);
        b.Cone(0, .48f, 0, .13f, .13f, .22f, 6, Palette.Flame);
        b.Cone(0, .7f, 0, .28f, .05f, .16f, 6, Palette.Slate);
        b.Ball(0, .9f, 0, .06f, Palette.Stone, 1, 5, 3);
    }

    /// <summary>A bent tree whose leaves lie in flat clouds.</summary>
    public static void CloudTree(MeshBuilder b, Rgb leaves)
    {
        Vector3 knee = new(.16f, .55f, 0), neck = new(-.08f, 1.1f, 0);
        b.Rod(default, knee, .1f, Palette.Timber);
        b.Rod(knee, neck, .08f, Palette.Timber);
        b.Rod(knee, new(.5f, .85f, .1f), .05f, Palette.Timber, 4);
        b.Rod(neck, new(.02f, 1.5f, 0), .06f, Palette.Timber, 4);
        // The trunk is drawn on b and the leaves on the swaying builder, so the crown moves and
        // the wood does not.
        var crown = b.Swaying(.02f);
        crown.Ball(.48f, .9f, .1f, .38f, leaves.Shaded(.94f), .45f, 7, 4);
        crown.Ball(-.3f, 1.15f, .08f, .44f, leaves, .45f, 7, 4);
        crown.Ball(.05f, 1.55f, -.02f, .42f, leaves.Shaded(1.1f), .5f, 7, 4);
    }

    /// <summary>A cane of this height, with leaves at its upper joints.</summary>
    public static void Bamboo(MeshBuilder b, float height)
    {
        const int joints = 4;
        var cane = b.Swaying(.03f);
        for (var i = 0; i < joints; i++)
        {
            var green = Palette.Bamboo.Shaded(.92f + i * .05f);
            // Each section widens from .05 to .07, and the step back to .05 where the next begins
            // forms the visible joint.
            cane.Cone(0, height * i / joints, 0, .05f, .07f, height / joints, 5, green);
            if (i == 0) continue;
            // The leaves sit at the top of their section, so at 2/4, 3/4 and 4/4 of the height,
            // and each pair is turned 1.9 radians on from the one below.
            var joint = cane.At(0, height * (i + 1) / joints, 0, i * 1.9f).Rolled(.3f);
            for (var leaf = 0; leaf < 2; leaf++) joint.Around(leaf, 3).Frond(.15f + height * .14f, .14f, Palette.Tea);
        }
    }

    /// <summary>Baskets on top of each other, under a lid.</summary>
    public static void Steamer(MeshBuilder b, int baskets)
    {
        for (var i = 0; i < baskets; i++)
            b.Cone(0, i * .085f, 0, .2f, .2f, .085f, 8, i % 2 == 0 ? Palette.Reed : Palette.WoodLight);
        b.Cone(0, baskets * .085f, 0, .21f, .04f, .05f, 8, Palette.Thatch);
    }

    /// <summary>
    /// The surface lies at y = .04, the height at which ponds and props on a yard are placed.
    /// </summary>
    public static void Yard(MeshBuilder b) => b.Box(0, 0, 0, 2.8f, .04f, 2.8f, Palette.PaleSand, .03f);
}
