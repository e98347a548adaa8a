/*
 * Registers the builders of three meshes and holds the points at which Fisherman joins them. Hands
 * and RodTip are measured from the shoulders, the origin of arms and rod. RodTip is both the end
 * of the drawn rod and the place where the line starts, so the two stay together.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Crew;

/// <summary>The parts of the <see cref="Fisherman"/>. Arms and rod are built around the shoulders.</summary>
static class FishermanModels
{
    public const string Body = "fishing/fisherman", Arms = "fishing/fisherman-arms", Rod = "fishing/rod";

    public static readonly Vector3 Shoulders = new(0, .62f, 0), RodTip = new(0, 1.35f, 1.75f);

    static readonly Vector3 Hands = new(0, -.06f, .3f);

    public static void AddTo(ModelLibrary models)
    {
        models.Add(Body, BuildBody);
        models.Add(Arms, BuildArms);
        models.Add(Rod, BuildRod);
    }

    static void BuildBody(MeshBuilder b)
    {
        foreach (var side in Parts.Sides)
        {
            b.Box(side * .09f, 0, .02f, .13f, .28f, .17f, Palette.Navy);
            b.Ball(side * .075f, .88f, .185f, .026f, Palette.Ink);
        }
        b.Cone(0, .24f, 0, .24f, .15f, .44f, 8, Palette.Gold);
        b.Ball(0, .86f, 0, .21f, Palette.WallWarm, sides: 8);
        b.Ball(0, .75f, .1f, .14f, Palette.White, .85f);
        b.Cone(0, .96f, -.02f, .31f, .2f, .06f, 9, Palette.Gold);
        b.Cone(0, 1.01f, -.02f, .2f, .14f, .12f, 9, Palette.Gold);
    }

    static void BuildArms(MeshBuilder b)
    {
        foreach (var side in Parts.Sides)
        {
            // The sleeves run inwards from .2 at the shoulder to .07 at the hand, so the hands
            // close around the rod at x = 0.
            var hand = Hands with { X = side * .07f };
            b.Rod(new(side * .2f, 0, 0), hand, .055f, Palette.Gold.Shaded(.92f));
            b.Ball(hand.X, hand.Y, hand.Z, .06f, Palette.WallWarm);
        }
    }

    static void BuildRod(MeshBuilder b)
    {
        // Six tenths of the way to the tip, then a little up and back. Both pieces of the rod meet
        // in this point, which makes it look bent without a gap.
        var bend = Vector3.Lerp(Hands, RodTip, .6f) + new Vector3(0, .1f, -.08f);
        // The thicker grip starts behind and below the hands and covers the first quarter of the
        // lower piece.
        b.Rod(Hands - new Vector3(0, .15f, .13f), Vector3.Lerp(Hands, bend, .25f), .042f, Palette.Berry);
        b.Rod(Hands, bend, .03f, Palette.WoodDark);
        b.Rod(bend, RodTip, .022f, Palette.WoodDark);
        b.Ball(0, Hands.Y + .06f, Hands.Z + .16f, .07f, Palette.Slate);
    }
}
