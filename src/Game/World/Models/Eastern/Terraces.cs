/*
 * Builds the island's four crops, which AddTo registers with three levels each and which are drawn
 * for a level and a growth. The level adds props, or more canes and trays; growth runs from 0,
 * just planted, to 1, ripe, and changes the plants. RicePaddy and TeaGarden set their plants on
 * terraces made by Step, while BambooGrove and MulberryGrove use flat ground. Rice, TeaBush and
 * Mulberry draw one plant each, and Crane and Shelter fill the places left free for them.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>What grows on Lantern Isle, each in its <see cref="GrowthStages"/>.</summary>
static class Terraces
{
    const int Steps = 3;

    public static void AddTo(ModelLibrary models)
    {
        models.AddGrowingLevels("rice-paddy", 3, RicePaddy);
        models.AddGrowingLevels("tea-garden", 3, TeaGarden);
        models.AddGrowingLevels("bamboo-grove", 3, BambooGrove);
        models.AddGrowingLevels("mulberry-grove", 3, MulberryGrove);
    }

    /// <summary>One of the steps that rise towards the back; returns the builder for what stands on it.</summary>
    static MeshBuilder Step(MeshBuilder b, int step, float rise, Rgb wall, Rgb surface)
    {
        // Step 0 is the lowest and lies in front, at z = .93; steps 1 and 2 lie at 0 and -.93.
        // With a rise of .16 their heights are .12, .28 and .44. Each block reaches down to the
        // ground, so no step hangs over the one in front.
        var height = .12f + step * rise;
        var z = .93f - step * .93f;
        b.Box(0, 0, z, 2.8f, height, .94f, wall, .02f);
        b.Box(0, height, z, 2.6f, .01f, .76f, surface);
        return b.At(0, height, z);
    }

    /// <summary>Flooded steps; then a crane that wades in them; then a shelter.</summary>
    static void RicePaddy(MeshBuilder b, int level, float growth)
    {
        for (var step = 0; step < Steps; step++)
        {
            var water = Step(b, step, .16f, Palette.GrassEdge.Shaded(1.15f), Palette.Pond);
            // Four plants fewer leave the -x end free for the crane or the shelter at -.95. This
            // test has to match the two conditions below, or the props would stand among the rice.
            var plants = level > 1 && step == 0 || level > 2 && step == 2 ? 10 : 14;
            // The plants stand in pairs, i / 2 giving the column and i % 2 the row at z = -.19 or
            // .19. Fourteen reach from x = 1.1 to -1.09, and ten stop at -.36. At growth 0 there
            // is bare water.
            for (var i = 0; i < plants && growth > 0; i++)
                Rice(water.At(1.1f - i / 2 * .365f, 0, (i % 2 - .5f) * .38f, i * 2.3f).Swaying(.12f), growth);
            if (level > 1 && step == 0) Crane(water.At(-.95f, 0, 0, 1.4f));
            if (level > 2 && step == 2) Shelter(water.At(-.95f, 0, 0));
        }
    }

    static void Rice(MeshBuilder b, float growth)
    {
        // The cube holds the yellow back until late: at half growth the mix is just .125.
        var color = Palette.Cabbage.Mixed(Palette.Wheat, growth * growth * growth);
        for (var i = 0; i < 3; i++)
            b.Around(i, 3).Rolled(-.3f)
                .Cone(.03f, 0, 0, .05f + .05f * growth, 0, .12f + .34f * growth, 3, color.Shaded(.9f + i * .06f));
        // The ear needs a growth of exactly 1, so a stage that falls slightly short shows none.
        if (growth == 1) b.At(0, .36f, 0).Rolled(-1).Ball(0, .06f, 0, .06f, Palette.Lemon, 2.2f, 4, 2);
    }

    /// <summary>
    /// Faces +z and stands on y = 0; the beak is an upright cone that Pitched turns forward.
    /// </summary>
    static void Crane(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * .04f, 0, 0, .02f, .35f, .02f, Palette.Timber);
        b.Stretched(1, 1, 1.7f).Ball(0, .43f, 0, .12f, Palette.White, .9f, 6, 4);
        b.Rod(new(0, .45f, .14f), new(0, .78f, .2f), .03f, Palette.White);
        b.Ball(0, .8f, .21f, .055f, Palette.Lacquer, 1, 5, 3);
        b.At(0, .79f, .24f).Pitched().Cone(0, 0, 0, .025f, 0, .16f, 4, Palette.Gold);
    }

    static void Shelter(MeshBuilder b)
    {
        b.Box(0, 0, 0, .7f, .08f, .7f, Palette.WoodLight);
        // Scaling the posts and the roof shrinks their thickness and overhang as well, to fit a
        // floor of .7: the posts stand .54 apart and the overhang drops from .32 to .18. The posts
        // end at .72, just inside the roof that starts at .7.
        LanternParts.Pillars(b.At(0, 0, 0, 0, .6f), .9f, 1.2f, .9f, Palette.Timber);
        LanternParts.Roof(b.At(0, .7f, 0, 0, .55f), .95f, .7f, .95f, Palette.Tile);
        Parts.Sack(b.At(0, .08f, 0), Palette.White);
    }

    /// <summary>Clipped rows that put out bright tips; then baskets and a lantern; then a shelter.</summary>
    static void TeaGarden(MeshBuilder b, int level, float growth)
    {
        for (var step = 0; step < Steps; step++)
        {
            var bed = Step(b, step, .26f, Palette.PaleSand.Shaded(.9f), Palette.Soil);
            // As in the paddy, one bush fewer frees the place near x = -1. Unlike rice, the bushes
            // are there at growth 0 too.
            var bushes = level > 1 && step == 0 || level > 2 && step == 2 ? 4 : 5;
            for (var i = 0; i < bushes; i++) TeaBush(bed.At(1.02f - i * .5f, 0, 0, i + step), growth);
            if (level > 2 && step == 2) Shelter(bed.At(-1, 0, 0));
            // The lantern and the basket belong to the front step and start with level 2.
            if (level < 2 || step > 0) continue;
            LanternParts.LanternPost(bed.At(-1.25f, 0, -.2f), Palette.Lacquer);
            bed.Cone(-.98f, 0, .15f, .14f, .2f, .26f, 7, Palette.Reed);
            bed.Ball(-.98f, .26f, .15f, .17f, Palette.Cabbage, .5f, 6, 3);
        }
    }

    static void TeaBush(MeshBuilder b, float growth)
    {
        var size = .24f + .1f * growth;
        b.Ball(0, size * .5f, 0, size, Palette.Tea.Mixed(Palette.LeafLight, growth * .6f), .8f, 7, 4);
        // The tips appear once growth passes .3. The first stands upright and the other four lean
        // out, about a quarter turn apart. They start inside the leaves and grow through: at full
        // growth from .41 to .58, with the bush's top at .44.
        for (var i = 0; i < 5 && growth > .3f; i++)
            b.At(0, size * .4f, 0, i * 1.5f).Rolled(i == 0 ? 0 : .7f)
                .Cone(0, size * .8f, 0, .07f * growth, 0, .17f * growth, 3, Palette.Cabbage.Shaded(1.1f));
    }

    /// <summary>Shoots that become canes, more with each level; then a fence; then a stone lantern.</summary>
    static void BambooGrove(MeshBuilder b, int level, float growth)
    {
        b.Box(0, 0, 0, 2.8f, .08f, 2.8f, Palette.Soil, .05f);
        // There are 10, 13 or 16 canes. The same count divides under the square root below, which
        // gives each cane an equal share of the area and keeps the outermost within 1.15; the two
        // expressions must stay equal.
        for (var i = 0; i < 7 + level * 3; i++)
        {
            // Turning by the golden angle spreads any number of canes evenly.
            var place = b.At(0, .08f, -.1f, i * 2.4f).At(1.15f * MathF.Sqrt((i + .5f) / (7 + level * 3)), 0, 0);
            place.Cone(0, 0, 0, .17f, .1f, .04f, 5, Palette.JadeGrass);
            // Growth 0 shows a short shoot in place of a cane. Full-grown canes are 1.6, 1.88 or
            // 2.16 tall, by i % 3.
            if (growth == 0) place.Cone(0, 0, 0, .07f, 0, .2f, 5, Palette.Reed);
            else LanternParts.Bamboo(place, .2f + growth * (1.4f + i % 3 * .28f));
        }
        if (level < 2) return;
        Parts.Fence(b.At(0, 0, -1.42f), 2.84f, Palette.Lacquer);
        Parts.Fence(b.At(-1.42f, 0, 0, MathF.PI / 2), 2.84f, Palette.Lacquer);
        if (level > 2) LanternParts.StoneLantern(b.At(1.15f, .08f, 1.15f, 0, .85f));
    }

    /// <summary>Trees full of cocoons behind the silkworms' trays; one more tray with each level.</summary>
    static void MulberryGrove(MeshBuilder b, int level, float growth)
    {
        b.Box(0, 0, 0, 2.8f, .04f, 2.8f, Palette.Path, .03f);
        // Taking three corners leaves the ground at +x, +z open for the trays. The turn of x + z *
        // 2 differs from corner to corner, so the trees do not look alike.
        foreach (var (x, z) in Shapes.Corners.Take(3)) Mulberry(b.At(x * .8f, .04f, z * .8f, x + z * 2), growth);
        if (level > 1) LanternParts.LanternPost(b.At(-.1f, 0, -.1f, -.8f), Palette.Lacquer);
        if (level > 2) Parts.Fence(b.At(0, 0, -1.42f), 2.84f, Palette.Lacquer);
        for (var i = 0; i < level; i++)
        {
            // The trays fill two columns: (.95, 1), (.15, 1), then (.95, .28).
            var tray = b.At(.95f - i % 2 * .8f, .04f, 1 - i / 2 * .72f);
            tray.Cone(0, 0, 0, .12f, .1f, .2f, 5, Palette.Timber);
            tray.Cone(0, .2f, 0, .3f, .36f, .08f, 9, Palette.Reed);
            tray.Cone(0, .28f, 0, .3f, .3f, .005f, 9, Palette.LeafLight);
            // The cast drops the fraction, so half growth gives 2 cocoons, and a tray is full with
            // 5 at growth 1.
            for (var cocoon = 0; cocoon < (int)(growth * 5); cocoon++)
                tray.Around(cocoon, 5).Stretched(1.5f, 1, 1).Ball(.12f, .33f, 0, .065f, Palette.White, 1, 5, 3);
        }
    }

    static void Mulberry(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .4f, .32f, .05f, 8, Palette.Soil);
        b.Cone(0, 0, 0, .12f, .08f, .75f, 5, Palette.Timber);
        var crown = b.Swaying(.025f);
        crown.Ball(0, 1.05f, 0, .55f, Palette.Jade, .85f, 7, 4);
        for (var i = 0; i < 7 && growth > 0; i++)
        {
            // Cocoons hang on the swaying crown and so move with it. Turns of 2.4 radians and
            // three heights, .85, 1.05 and 1.25, scatter them around it.
            var twig = crown.At(0, .85f + i % 3 * .2f, 0, i * 2.4f);
            twig.Ball(.5f, 0, 0, .03f + .055f * growth, Palette.White, 1.5f, 5, 3);
        }
    }
}
