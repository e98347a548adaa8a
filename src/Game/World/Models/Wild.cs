/*
 * Builds the plants, trees and stones of the open ground as shared models. The static fields run
 * Model.Build once, when the type is initialised, and pass it a drawing method with its colours
 * and sizes. A few base shapes, such as Blades, Shrub, Fronds, Broadleaf and Fungus, serve several
 * models that differ in colour or scale. Parts that move in the wind are drawn through the builder
 * that Swaying returns, while trunks go straight to b and stand still.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>
/// What the grounds grow by themselves. There are thousands, so each has only a handful of faces and is built once.
/// </summary>
static class Wild
{
    /// <summary>
    /// Must stay above the arrays that read it: static fields are initialised in the order they are
    /// written, and below them it would still be null. Its order also sets theirs, so one index
    /// gives the same bloom in Flowers and FlowerPatches.
    /// </summary>
    static readonly Rgb[] Blooms = [Palette.White, Palette.Flower, Palette.Wheat, Palette.Blossom];

    // Undergrowth
    public static readonly Model[]
        Flowers = [.. Blooms.Select(bloom => Model.Build(b => Flower(b, bloom)))],
        FlowerPatches = [.. Blooms.Select(bloom => Model.Build(b => FlowerPatch(b, bloom)))];

    /// <summary>
    /// The fifth argument of At is a scale, which lets one shape serve two sizes: the toadstool is
    /// the 1.55 high mushroom at .22, so about .34 high. The starfish is a fern's fronds, shorter
    /// and near the ground.
    /// </summary>
    public static readonly Model
        Tuft = Model.Build(b => Blades(b, .08f, .17f, Palette.Leaf)),
        HighGrass = Model.Build(b => Blades(b, .13f, .38f, Palette.LeafLight)),
        Thicket = Model.Build(b => Shrub(b, Palette.Leaf, Palette.LeafLight)),
        Hibiscus = Model.Build(b => Shrub(b, Palette.Jungle, Palette.Flower)),
        Heather = Model.Build(b => Shrub(b.At(0, 0, 0, 0, .7f), Palette.Heather, Palette.Heather.Shaded(1.15f))),
        Fern = Model.Build(b => Fronds(b.At(0, .15f, 0), 5, .55f, Palette.Jungle)),
        Toadstool = Model.Build(b => Fungus(b.At(0, 0, 0, 0, .22f), Palette.RoofRed)),
        Starfish = Model.Build(b => Fronds(b.At(0, .06f, 0), 5, .2f, Palette.Carrot));

    // Trees, and what is as large
    public static readonly Model
        Pine = Model.Build(Conifer),
        Tree = Model.Build(b => Broadleaf(b, Palette.Leaf)),
        Birch = Model.Build(b => Broadleaf(b, Palette.LeafLight)),
        Cherry = Model.Build(b => Broadleaf(b, Palette.Blossom)),
        Maple = Model.Build(b => Broadleaf(b, Palette.Maple)),
        MistTree = Model.Build(b => Broadleaf(b, Palette.Violet)),
        AppleTree = Model.Build(FruitTree),
        Palm = Model.Build(b => Trees.Palm(b.At(0, 0, 0, 0, 1.15f))),
        Banana = Model.Build(BananaPlant),
        FlameTree = Model.Build(b => Layered(b, Palette.Carrot)),
        CloudPine = Model.Build(b => Layered(b, Palette.Pine)),
        Bamboo = Model.Build(Canes),
        Mushroom = Model.Build(b => Fungus(b, Palette.Orchid)),
        Crystal = Model.Build(Crystals),
        Rock = Model.Build(Trees.Rock),
        Boulder = Model.Build(b => b.Ball(0, .25f, 0, .8f, Palette.Stone, .9f, 5, 3));

    public static void Crystals(MeshBuilder b)
    {
        for (var i = 0; i < 3; i++)
        {
            // Three turns of 2.1 come to 6.3, about a full circle. The tilt is made inside the
            // turned frame, so the shards lean apart: scales 1, .78 and .56 with tilts .1, .35 and
            // .6.
            var shard = b.At(0, -.1f, 0, i * 2.1f, 1 - i * .22f).At(Matrix4x4.CreateRotationZ(.1f + i * .25f));
            shard.Cone(0, 0, 0, .16f, .26f, 1, 4, Palette.Crystal);
            shard.Cone(0, 1, 0, .26f, 0, .45f, 4, Palette.Crystal.Shaded(1.12f));
        }
    }

    static void Blades(MeshBuilder b, float spread, float height, Rgb color)
    {
        var blades = b.Swaying(.22f);
        for (var i = 0; i < 3; i++)
        {
            var blade = blades.At(0, 0, 0, i * 2.1f);
            // A top radius of 0 makes a point. Heights grow by a fifth of the base: high grass
            // gets .38, .456 and .532.
            blade.Cone(spread, 0, 0, spread * .7f, 0, height * (1 + i * .2f), 3, color.Shaded(1 + i * .06f));
        }
    }

    static void Flower(MeshBuilder b, Rgb bloom)
    {
        Blades(b, .08f, .17f, Palette.Leaf);
        // Sits at .22, just under the tallest blade's tip at .17 * 1.4 = .238, and sways at nearly
        // the blades' rate to stay among them.
        b.Swaying(.25f).Ball(.02f, .22f, .05f, .08f, bloom, .8f, 5, 2);
    }

    static void FlowerPatch(MeshBuilder b, Rgb bloom)
    {
        Blades(b, .14f, .22f, Palette.Leaf);
        // The extra 1 turns the heads into the gaps between the blades, which stand at 0, 2.1 and
        // 4.2.
        for (var i = 0; i < 3; i++)
            b.Swaying(.2f).At(0, 0, 0, i * 2.1f + 1).Cone(.24f, .16f + i * .05f, 0, .12f, 0, .07f, 5, bloom);
    }

    static void Shrub(MeshBuilder b, Rgb color, Rgb accent)
    {
        var bush = b.Swaying(.03f);
        // The centre is just .15 up, so the ball's lower part lies in the ground and no gap shows
        // below the bush.
        bush.Ball(0, .15f, 0, .42f, color, .9f, 6, 3);
        bush.Ball(.28f, .16f, .15f, .25f, accent, 1.1f, 5, 2);
    }

    /// <summary>Leaves that spread from one point and droop at their tips.</summary>
    static void Fronds(MeshBuilder b, int count, float length, Rgb color)
    {
        // A leaf is drawn at unit size and scaled by length. It climbs to .3 at .55 out and drops
        // to .05 at 1.1, so a length of .55 reaches about .6.
        for (var i = 0; i < count; i++)
        {
            var leaf = b.At(0, 0, 0, i * MathF.Tau / count, length);
            // Both triangles share the edge at .55 and list their corners so that the right-handed
            // normals point up. Swapping two corners would turn that face down.
            leaf.Tri(default, new(.55f, .3f, .24f), new(.55f, .3f, -.24f), color.Shaded(1.1f));
            leaf.Tri(new(.55f, .3f, .24f), new(1.1f, .05f, 0), new(.55f, .3f, -.24f), color);
        }
    }

    static void Conifer(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .12f, .1f, .4f, 4, Palette.WoodDark);
        var crown = b.Swaying(.02f);
        crown.Cone(0, .35f, 0, .72f, .2f, .95f, 6, Palette.Pine.Shaded(1.08f));
        // Starts .2 below the top of the lower tier, which ends at 1.3. There it is wider than the
        // tier, .52 against about .31, and so makes a step.
        crown.Cone(0, 1.1f, 0, .52f, 0, 1.2f, 6, Palette.PineLight);
    }

    static void Broadleaf(MeshBuilder b, Rgb leaf)
    {
        b.Cone(0, 0, 0, .13f, .1f, .7f, 4, Palette.Wood);
        var crown = b.Swaying(.025f);
        // Reaches down to about .54, so the trunk's top at .7 stays hidden even as the crown
        // sways.
        crown.Ball(0, 1.2f, 0, .7f, leaf, .95f, 6, 4);
        crown.Ball(-.2f, 1.65f, .15f, .4f, leaf.Shaded(1.08f), 1, 5, 3);
    }

    static void FruitTree(MeshBuilder b)
    {
        Broadleaf(b, Palette.LeafLight);
        // The sway must match the crown's .025 in Broadleaf, or the fruit would slide over the
        // leaves. Heights alternate between 1.2 and 1.45.
        for (var i = 0; i < 4; i++)
            b.Swaying(.025f).At(0, 0, 0, i * 1.6f).Ball(.6f, 1.2f + i % 2 * .25f, 0, .12f, Palette.RoofRed, 1, 4, 2);
    }

    static void Layered(MeshBuilder b, Rgb leaf)
    {
        b.Cone(0, 0, 0, .14f, .07f, 1.7f, 4, Palette.WoodDark);
        var crown = b.Swaying(.02f);
        crown.Ball(.3f, 1.1f, .1f, .75f, leaf, .35f, 6, 3);
        // Centred at 1.7, where the trunk ends, so this pad hides the trunk's top.
        crown.Ball(-.15f, 1.7f, -.1f, .6f, leaf.Shaded(1.12f), .4f, 6, 3);
    }

    static void BananaPlant(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .14f, .08f, 1, 4, Palette.LeafLight);
        b.Ball(.15f, .75f, .12f, .16f, Palette.Wheat, 1.3f, 4, 2);
        Fronds(b.Swaying(.04f).At(0, .95f, 0), 6, 1, Palette.Jungle.Shaded(1.15f));
    }

    static void Canes(MeshBuilder b)
    {
        for (var i = 0; i < 3; i++)
        {
            // The turn comes before the step of .25, so the canes stand around the middle and not
            // in one spot. The leaves are drawn from cane and sway with it.
            var cane = b.Swaying(.04f).At(0, 0, 0, i * 2.1f).At(.25f, 0, 0);
            var height = 1.6f + i * .35f;
            cane.Cone(0, 0, 0, .06f, .04f, height, 3, Palette.Cabbage);
            Fronds(cane.At(0, height - .1f, 0), 4, .45f, Palette.LeafLight);
        }
    }

    static void Fungus(MeshBuilder b, Rgb cap)
    {
        b.Cone(0, 0, 0, .26f, .17f, 1.1f, 5, Palette.Wall);
        // The cap starts at 1, below the stem's end at 1.1, and its upper radius of .55 is where
        // the next cone begins.
        b.Cone(0, 1, 0, .85f, .55f, .35f, 7, cap);
        b.Cone(0, 1.35f, 0, .55f, 0, .2f, 7, cap.Shaded(1.12f));
    }
}
