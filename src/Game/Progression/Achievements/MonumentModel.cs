/*
 * Builds the monument's mesh from simple shapes, from the plinth upwards. The cup has a frame of
 * its own, so its bowl, stem and handles move together when that frame is moved.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

/// <summary>A golden cup on a plinth, with a star that turns above it.</summary>
static class MonumentModel
{
    public const string Key = "landmark/monument";

    public static void Build(MeshBuilder b)
    {
        b.Cone(0, -.05f, 0, 1.15f, 1.05f, .22f, 8, Palette.StoneDark);
        b.Box(0, .17f, 0, 1.1f, .75f, 1.1f, Palette.Wall, .08f);
        b.Box(0, .92f, 0, 1.15f, .12f, 1.15f, Palette.Stone);
        Parts.Panel(b, 0, .4f, .53f, .55f, .3f, Palette.RoofBlue);

        // The frame starts where the top slab ends, at .92 + .12 = 1.04, and is turned by an
        // eighth of a circle against the plinth.
        var cup = b.At(0, 1.04f, 0, MathF.PI / 4);
        cup.Cone(0, 0, 0, .36f, .1f, .2f, 10, Palette.Gold);
        cup.Cone(0, .2f, 0, .08f, .08f, .25f, 8, Palette.Gold);
        cup.Cone(0, .45f, 0, .1f, .42f, .28f, 10, Palette.Gold);
        cup.Cone(0, .73f, 0, .42f, .52f, .45f, 10, Palette.Gold);
        cup.Cone(0, 1.18f, 0, .44f, .44f, .01f, 10, Palette.Carrot);
        // A handle is two rods that meet at .8 from the axis; change that point in both.
        foreach (var side in Parts.Sides)
        {
            cup.Rod(new(side * .48f, 1.08f, 0), new(side * .8f, 1, 0), .05f, Palette.Gold);
            cup.Rod(new(side * .8f, 1, 0), new(side * .36f, .66f, 0), .05f, Palette.Gold);
        }
        b.At(0, 2.7f, 0).Turning(1, star =>
        {
            // Five spikes, 72 degrees apart, each narrowing to a point.
            for (var i = 0; i < 5; i++) star.Rolled(i * MathF.Tau / 5).Cone(0, 0, 0, .13f, 0, .34f, 4, Palette.Lemon);
        });
    }
}
