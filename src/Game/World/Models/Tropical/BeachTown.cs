/*
 * Registers two buildings with three levels each and draws them from BeachParts and Parts. AddTo
 * hands the drawing methods to the library, which calls them with a builder and a level. A level
 * keeps most of what the lower ones drew: TradingPost returns early once its level is complete,
 * while ParrotTower repeats its storeys in a loop. Both work upwards from the ground at y = 0.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>The public buildings of Parrot Key.</summary>
static class BeachTown
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("trading-post", 3, TradingPost);
        models.AddLevels("parrot-tower", 3, ParrotTower);
    }

    /// <summary>A long house full of crates; then a hoist; then a loft with a flag.</summary>
    static void TradingPost(MeshBuilder b, int level)
    {
        BeachParts.Deck(b, 2.8f, .22f, 2.8f);
        var house = b.At(0, .22f, -.45f);
        BeachParts.Cabin(house, 2.3f, 1.3f, 1.5f, Palette.Coral);
        // The roof is lower at level 3 because the loft stands in it. The loft's walls run from
        // 1.55 to 2.45 above the house floor; the low ridge at 1.95 leaves their upper half free,
        // while the usual one at 2.4 would nearly swallow them.
        BeachParts.LongThatch(house.At(0, 1.25f, 0), 2.3f, level < 3 ? 1.15f : .7f, 1.5f);
        house.Box(0, 0, .75f, 1.05f, .95f, .06f, Palette.White);
        foreach (var side in Parts.Sides) Parts.Panel(house, side * .24f, .03f, .79f, .44f, .85f, Palette.Turquoise);
        BeachParts.Hatch(house.At(1.15f, .4f, 0, MathF.PI / 2), Palette.Turquoise);
        Parts.Barrel(b.At(-1.1f, .22f, .65f));
        Parts.Sack(b.At(-1.05f, .22f, 1.1f), Palette.White);
        // Integer division and remainder lay the crates out: the first two side by side at x .95
        // and .45, the third behind the first at z .65.
        for (var i = 0; i < level; i++)
            Parts.Crate(b.At(.95f - i % 2 * .5f, .22f, 1.1f - i / 2 * .45f, i * .15f),
                i == 1 ? Palette.Cocoa : Palette.Mango);
        if (level < 2) return;
        b.Cone(1.3f, .22f, .45f, .07f, .06f, 1.9f, 5, Palette.Wood);
        b.Rod(new(1.3f, 1.6f, .45f), new(1.1f, 2, 1.25f), .045f, Palette.Wood);
        // The swing pivots on the builder's origin, here the tip of the hoist's arm, so rope and
        // barrel are drawn at negative y.
        b.At(1.1f, 2, 1.25f).Swinging(.12f, 1.4f, load =>
        {
            load.Box(0, -.55f, 0, .02f, .55f, .02f, Palette.Hair);
            Parts.Barrel(load.At(0, -.9f, 0, 0, .9f));
        });
        if (level < 3) return;
        var loft = house.At(0, 1.55f, 0);
        BeachParts.Cabin(loft, 1.5f, .9f, .9f, Palette.Wall);
        foreach (var side in Parts.Sides) BeachParts.Hatch(loft.At(side * .35f, .2f, .45f, 0, .85f), Palette.Turquoise);
        BeachParts.LongThatch(loft.At(0, .88f, 0), 1.5f, .75f, .9f);
        Parts.Flag(loft.At(0, 1.6f, 0), .7f, Palette.Turquoise);
    }

    /// <summary>One more storey with each level, and one more parrot that flies round it.</summary>
    static void ParrotTower(MeshBuilder b, int level)
    {
        const float storey = .85f;
        // The loop below runs to level inclusive, so level 3 uses all four entries. A further
        // level needs another entry in both lists, or the index runs out of range.
        ReadOnlySpan<Rgb> paints = [Palette.Turquoise, Palette.Lemon, Palette.Coral, Palette.White];
        ReadOnlySpan<Rgb> feathers = [Palette.Lacquer, Palette.Leaf, Palette.Mango, Palette.Lacquer];
        BeachParts.Patch(b);
        for (var i = 0; i <= level; i++)
        {
            var floor = b.At(0, i * storey, 0);
            var radius = .78f - i * .08f;
            floor.Cone(0, 0, 0, radius + .3f, radius + .3f, .08f, 10, Palette.WoodLight);
            floor.Cone(0, .08f, 0, radius, radius - .04f, storey, 10, paints[i]);
            for (var hole = 0; hole < 3 && i > 0; hole++)
            {
                // A tenth of a circle is one side of the wall, so the holes at -36, 36 and 108
                // degrees meet the middle of flat sides. Those lie nearer the axis than the
                // corners, hence radius - .08. The ground floor has the doorway instead.
                var wall = floor.At(0, .4f, 0, (hole * 2 - 1) * MathF.Tau / 10);
                wall.At(0, 0, radius - .08f).Pitched().Cone(0, 0, 0, .14f, .14f, .05f, 8, Palette.Cocoa);
            }
            // The first At turns and the second moves outwards along the turned z, which puts the
            // parrot on the ledge, facing away from the wall.
            BeachParts.Parrot(floor.At(0, .08f, 0, 1.3f - i % 2 * 1.4f).At(0, 0, radius + .18f, 0, 1.2f), feathers[i]);
        }
        var top = (level + 1) * storey;
        // The radius follows the top storey: at level 3 it is .51, just over the .50 at which that
        // wall ends.
        BeachParts.RoundThatch(b.At(0, top + .05f, 0), .75f - level * .08f, 1);
        BeachParts.Doorway(b.At(0, .08f, .74f, 0, .9f), Palette.Coral);
        BeachParts.Hibiscus(b.At(-1.05f, 0, .95f), Palette.Flower);
        BeachParts.Hibiscus(b.At(1.15f, 0, -.8f), Palette.Lemon);
        // A turn of 2.1 is about a third of a circle, so three birds are spread evenly, each .45
        // lower than the last.
        for (var i = 0; i < level; i++)
            b.At(0, top + .5f - i * .45f, 0, i * 2.1f).Turning(.8f, bird => Glider(bird.At(1.25f, 0, 0, MathF.PI)));
    }

    /// <summary>A parrot with spread wings that flies towards +z.</summary>
    static void Glider(MeshBuilder b)
    {
        b.Stretched(1, 1, 2).Ball(0, 0, 0, .09f, Palette.Lacquer, 1, 5, 3);
        b.Box(0, 0, -.28f, .08f, .02f, .3f, Palette.RoofBlue);
        b.Box(0, .02f, .02f, .46f, .025f, .17f, Palette.Lemon);
        b.Box(0, .02f, 0, .76f, .02f, .13f, Palette.RoofBlue);
    }
}
