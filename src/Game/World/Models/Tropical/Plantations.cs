/*
 * Registers three groves and a cane field, whose look depends on both level and growth. AddGrove
 * supplies the plot, soil, crate and border, and takes the tree as a delegate, so a new grove
 * needs just a method that draws one tree at its own origin. Fruit and cane are skipped at growth
 * 0; above that they swell evenly but colour with the square of growth, so they stay green for
 * long. Border is shared by groves and field.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Tropical;

/// <summary>What grows on Parrot Key, each in its <see cref="GrowthStages"/>. Each level plants more.</summary>
static class Plantations
{
    /// <summary>
    /// The order matters: a grove takes the first level + 2 places, so 3, 4 or 5 trees, and those
    /// already standing keep their spots at the next level.
    /// </summary>
    static readonly (float X, float Z)[] TreePlaces =
        [(-.8f, .55f), (.75f, -.6f), (-.7f, -.8f), (.75f, .75f), (0, -.05f)];

    public static void AddTo(ModelLibrary models)
    {
        AddGrove(models, "cocoa-grove", CocoaTree, Palette.Carrot);
        AddGrove(models, "mango-grove", MangoTree, Palette.Mango);
        AddGrove(models, "coconut-grove", CoconutPalm, Palette.WoodDark);
        models.AddGrowingLevels("cane-field", 3, CaneField);
    }

    static void AddGrove(ModelLibrary models, string key, Action<MeshBuilder, float> tree, Rgb fruit) =>
        models.AddGrowingLevels(key, 3, (b, level, growth) =>
        {
            b.Box(0, 0, 0, 2.8f, .05f, 2.8f, Palette.Path, .04f);
            foreach (var (i, (x, z)) in TreePlaces.Take(level + 2).Index())
            {
                // The mound ends at .1 and the tree starts at .08, so its foot is sunk in the
                // soil. Turn and size vary with the index, to keep the trees from looking alike.
                b.Cone(x, .05f, z, .42f, .34f, .05f, 8, Palette.Soil);
                tree(b.At(x, .08f, z, i * 1.9f, 1 - i % 2 * .1f), growth);
            }
            Parts.Crate(b.At(0, .05f, 1.15f, .2f, .85f), fruit);
            Border(b, level);
        });

    /// <summary>A fence behind the plot from the second level on, and a parrot on it at the third.</summary>
    static void Border(MeshBuilder b, int level)
    {
        if (level < 2) return;
        Parts.Fence(b.At(0, 0, -1.42f), 2.84f, Palette.Reed);
        Parts.Fence(b.At(-1.42f, 0, 0, MathF.PI / 2), 2.84f, Palette.Reed);
        if (level < 3) return;
        // The post stands at the front end of the left fence, and its top at .75 is the parrot's
        // seat.
        b.Box(-1.42f, 0, 1.42f, .09f, .75f, .09f, Palette.Wood);
        BeachParts.Parrot(b.At(-1.42f, .75f, 1.42f, .6f, 1.2f), Palette.Lacquer);
    }

    /// <summary>The pods hang from the trunk, below a small crown.</summary>
    static void CocoaTree(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .1f, .07f, 1.15f, 5, Palette.WoodDark);
        var crown = b.Swaying(.025f).At(0, 1.12f, 0);
        crown.Ball(0, .32f, 0, .36f, Palette.LeafLight, .7f, 6, 4);
        for (var i = 0; i < 3; i++) crown.Around(i, 3).Ball(.27f, .12f, 0, .34f, Palette.Leaf, .6f, 6, 4);
        for (var i = 0; i < 5 && growth > 0; i++)
        {
            var ripe = i % 2 == 0 ? Palette.Carrot : Palette.Wine;
            var pod = Palette.Cabbage.Mixed(ripe, growth * growth);
            // Pods climb the trunk from .26 to .66, turned 2.5 radians apart. They hang on b and
            // not on crown, so they stay still with the trunk.
            b.At(0, .26f + i * .1f, 0, i * 2.5f).Ball(.19f, 0, 0, .045f + .075f * growth, pod, 1.7f, 5, 3);
        }
    }

    static void CoconutPalm(MeshBuilder b, float growth) => BeachParts.Palm(b.At(0, 0, 0, 0, .9f), growth);

    static void MangoTree(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .14f, .09f, .9f, 5, Palette.Wood);
        var crown = b.Swaying(.02f);
        crown.Ball(0, 1.15f, 0, .66f, Palette.Jungle, .68f, 8, 4);
        crown.Ball(.08f, 1.5f, 0, .42f, Palette.Leaf, .7f, 6, 4);
        for (var i = 0; i < 8 && growth > 0; i++)
        {
            var ripe = i % 3 == 0 ? Palette.Coral : Palette.Mango;
            // Below growth .3 the fruit is white. From there the mix starts at .09, which is
            // nearly green, and ends at the ripe colour.
            var fruit = growth < .3f ? Palette.White : Palette.Cabbage.Mixed(ripe, growth * growth);
            // Even fruits hang at .92 and odd ones at 1.34, further in, to follow the two balls of
            // the crown. They sway with it.
            var twig = crown.Around(i, 8).At(.62f - i % 2 * .08f, .92f + i % 2 * .42f, 0);
            twig.Ball(0, 0, 0, .05f + .06f * growth, fruit, 1.35f, 5, 3);
        }
    }

    static void CaneField(MeshBuilder b, int level, float growth)
    {
        b.Box(0, 0, 0, 2.8f, .08f, 2.8f, Palette.Soil, .05f);
        for (var row = 0; row < 4; row++)
        {
            var z = -1.02f + row * .68f;
            b.Box(0, .06f, z, 2.5f, .09f, .44f, Palette.SoilDark, .06f);
            // The number of plant rows is fixed at four; a level adds a strip of water instead.
            // The strips at z .68, 0 and -.68 lie midway between beds, and level 3 fills all three
            // gaps.
            if (row < level) b.Box(0, .08f, .68f - row * .68f, 2.5f, .01f, .16f, Palette.Lagoon);
            for (var i = 0; i < 5 && growth > 0; i++)
                Cane(b.At(-1 + i * .5f, .14f, z, i * 2.3f + row).Swaying(.06f), growth * (1 - (i + row) % 3 * .1f));
        }
        Border(b, level);
    }

    static void Cane(MeshBuilder b, float growth)
    {
        // A joint is .33 long at full growth. Joints widen from .06 to .08, so a ledge shows where
        // the next begins. The leaves start at 2.8 joints, just under the top.
        var joint = .03f + .3f * growth;
        var stalk = Palette.Cabbage.Mixed(Palette.Lemon, growth * growth);
        for (var i = 0; i < 3; i++) b.Cone(0, i * joint, 0, .06f, .08f, joint, 4, stalk.Shaded(.85f + i * .07f));
        for (var i = 0; i < 3; i++)
            b.At(0, joint * 2.8f, 0).Around(i, 3).Rolled(.7f).Frond(.2f + .3f * growth, .2f, Palette.LeafLight);
    }
}
