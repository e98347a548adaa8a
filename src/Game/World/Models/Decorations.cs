/*
 * Builds the ornaments a player can place and registers them under their keys. The fountain comes
 * in three levels and is the one that moves, through Drops and Falling; the rest are fixed meshes.
 * They are mostly stacks of cones and boxes that start at y = 0, where a part's base is the sum of
 * the heights below it, so changing one height means moving what rests on it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What only pleases. Small ones fit one tile.</summary>
static class Decorations
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("fountain", 3, Fountain);
        models.Add("well", Well);
        models.Add("bench", Bench);
        models.Add("lamp", Lamp);
        models.Add("flower-bed", b => Parts.Flowers(b, .85f, .85f, [Palette.Flower, Palette.White, Palette.Wheat]));
        models.Add("hedge", Hedge);
        models.Add("statue", Statue);
        models.Add("gazebo", Gazebo);
        models.Add("carousel", Carousel);
        models.Add("path", Path);
    }

    /// <summary>A basin, and one more bowl above it with each level. It fits 2 × 2 tiles.</summary>
    static void Fountain(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1, .95f, .34f, 12, Palette.Stone);
        // A cone of height 0 is a flat disc. It lies .005 above the stone's top at .34, since two
        // faces in the same plane would flicker. The bowls and the well use the same gap.
        b.Cone(0, .345f, 0, .8f, .8f, 0, 12, Palette.Glass);
        // The column has to come out above the top bowl. It grows by .35 a level and the bowls by
        // .4, so the lead shrinks: 1.15 against a rim at 1.04 on level 1, but 1.85 against 1.84 on
        // level 3. A fourth level would need a taller column.
        b.Cone(0, .3f, 0, .16f, .1f, .5f + level * .35f, 8, Palette.StoneDark);
        for (var bowl = 1; bowl <= level; bowl++)
        {
            var y = .5f + bowl * .4f;
            // The bowls narrow upwards, .49, .36 and .23, so that water from one falls into the
            // next.
            var radius = .62f - bowl * .13f;
            b.Cone(0, y, 0, radius * .4f, radius, .14f, 10, Palette.Stone);
            b.Cone(0, y + .145f, 0, radius * .85f, radius * .85f, 0, 10, Palette.Glass);
            Drops(b.At(0, y + .14f, 0), radius, bowl);
        }
        if (level == 1) return;
        foreach (var x in Parts.Sides)
            foreach (var z in Parts.Sides)
                Parts.Bush(b.At(x * .8f, 0, z * .8f), level == 2 ? Palette.Leaf : Palette.Blossom, .6f);
    }

    /// <summary>Water that falls over the rim.</summary>
    static void Drops(MeshBuilder b, float radius, int bowl)
    {
        for (var i = 0; i < 5; i++)
        {
            // Dividing by 5f spreads the five drops evenly over one fall. The share per bowl keeps
            // the bowls from dripping in step.
            var start = i / 5f + bowl * .13f;
            b.At(0, 0, 0, i * MathF.Tau / 5 + bowl).Moving(seconds => Falling((seconds * 1.1f + start) % 1, radius),
                drop => drop.Ball(0, 0, 0, .055f, Palette.Glass.Mixed(Palette.White, .5f), 1.3f, 4, 2), PartKind.Airy);
        }
    }

    /// <summary>
    /// A drop starts at .8 of the bowl's radius, rises by less than .01 and ends .43 lower at 1.15
    /// of the radius. Bowls are .4 apart, so a drop from the second bowl, radius .36, ends at .41
    /// out, just inside the water of the first, which reaches .42.
    /// </summary>
    static Matrix4x4 Falling(float age, float radius) =>
        Matrix4x4.CreateTranslation(radius * (.8f + .35f * age), .12f * age - .55f * age * age, 0);

    static void Well(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .42f, .4f, .42f, 9, Palette.Stone);
        b.Cone(0, .425f, 0, .3f, .3f, 0, 9, Palette.Glass.Shaded(.75f));
        foreach (var x in (ReadOnlySpan<float>)[-.36f, .36f]) b.Box(x, .3f, 0, .07f, .85f, .07f, Palette.WoodDark);
        b.Box(0, .95f, 0, .72f, .06f, .06f, Palette.Wood);
        // The rope's upper end, .97, is hidden inside the beam, which spans .95 to 1.01. Its lower
        // end is the bucket's top at .65.
        b.Box(.05f, .65f, 0, .02f, .32f, .02f, Palette.Hair);
        b.Cone(.05f, .5f, 0, .08f, .1f, .15f, 6, Palette.WoodLight);
        Roofs.Gable(b.At(0, 1.12f, 0), .72f, .32f, .6f, Palette.RoofRed, Palette.WoodLight);
    }

    static void Bench(MeshBuilder b)
    {
        foreach (var x in (ReadOnlySpan<float>)[-.3f, .3f]) b.Box(x, 0, 0, .07f, .22f, .26f, Palette.StoneDark);
        b.Box(0, .22f, .02f, .85f, .05f, .3f, Palette.WoodLight);
        foreach (var y in (ReadOnlySpan<float>)[.33f, .45f]) b.Box(0, y, -.13f, .85f, .08f, .04f, Palette.WoodLight);
        foreach (var side in Parts.Sides) b.Box(side * .34f, .22f, -.16f, .05f, .32f, .04f, Palette.StoneDark);
    }

    static void Lamp(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .12f, .06f, .12f, 6, Palette.StoneDark.Shaded(.6f));
        b.Cone(0, .12f, 0, .04f, .035f, 1.05f, 6, Palette.StoneDark.Shaded(.6f));
        // The glass starts where the pole ends, .12 + 1.05, and the cap where the glass ends, 1.17
        // + .2.
        b.Cone(0, 1.17f, 0, .07f, .12f, .2f, 6, Palette.Wheat.Mixed(Palette.White, .5f));
        b.Cone(0, 1.37f, 0, .16f, 0, .12f, 6, Palette.StoneDark.Shaded(.6f));
    }

    static void Hedge(MeshBuilder b)
    {
        b.Box(0, 0, 0, .96f, .42f, .4f, Palette.Leaf, .04f);
        // The hedge's front is at z = .2. Flowers of radius .05 centred at .17 are mostly sunk in
        // it and show .02.
        for (var i = 0; i < 4; i++) b.Ball(-.35f + i * .24f, .32f + i % 2 * .05f, .17f, .05f, Palette.Flower, 1, 4, 2);
    }

    static void Statue(MeshBuilder b)
    {
        b.Box(0, 0, 0, .8f, .15f, .8f, Palette.StoneDark);
        b.Box(0, .15f, 0, .55f, .5f, .55f, Palette.Stone, .04f);
        var stone = Palette.Stone.Mixed(Palette.White, .5f);
        // The figure has its own origin on top of the plinth, .15 + .5, so the heights below count
        // from its feet.
        var somebody = b.At(0, .65f, 0);
        somebody.Cone(0, 0, 0, .23f, .13f, .46f, 8, stone);
        somebody.Ball(0, .58f, 0, .15f, stone);
        somebody.Cone(0, .66f, 0, .22f, .2f, .04f, 8, stone.Shaded(.85f));
        somebody.Cone(0, .7f, 0, .13f, .1f, .12f, 8, stone.Shaded(.85f));
        somebody.Rod(new(-.12f, .4f, 0), new(-.25f, .2f, .08f), .05f, stone, 6);
        somebody.Rod(new(.12f, .4f, 0), new(.36f, .56f, .12f), .05f, stone, 6); // points out to sea
    }

    static void Gazebo(MeshBuilder b)
    {
        b.Cone(0, 0, 0, 1.15f, 1.1f, .18f, 8, Palette.Stone);
        for (var i = 0; i < 8; i++)
        {
            var side = b.At(0, 0, 0, i * MathF.Tau / 8);
            side.Cone(.95f, .18f, 0, .06f, .055f, 1.05f, 6, Palette.White);
            // The railing is turned half a step further than its post, which puts it midway to the
            // next one. Leaving out number 6 opens the way in between posts 6 and 7. At .7 long it
            // nearly spans the .73 between posts.
            if (i != 6) side.At(0, 0, 0, MathF.Tau / 16).Box(.87f, .42f, 0, .05f, .07f, .7f, Palette.White);
        }
        b.Cone(0, 1.22f, 0, 1.15f, 1.15f, .08f, 8, Palette.White);
        b.Cone(0, 1.3f, 0, 1.15f, .2f, .65f, 8, Palette.RoofGreen);
        b.Cone(0, 1.95f, 0, .2f, 0, .3f, 8, Palette.RoofGreen.Shaded(.9f));
    }

    /// <summary>Six ponies on golden poles, under a tent roof in rings of red and white.</summary>
    static void Carousel(MeshBuilder b)
    {
        const int Sides = 12, Ponies = 6, Rings = 4;
        b.Cone(0, 0, 0, 1.35f, 1.3f, .12f, Sides, Palette.Stone);
        b.Cone(0, .12f, 0, 1.2f, 1.2f, .1f, Sides, Palette.WoodLight);
        b.Cone(0, .22f, 0, .22f, .22f, 1.5f, Sides, Palette.Flower);
        for (var i = 0; i < Ponies; i++)
        {
            var seat = b.At(0, 0, 0, i * MathF.Tau / Ponies);
            // Ponies alternate between .5 and .7. An odd number of them would put two of equal
            // height side by side.
            var height = .5f + i % 2 * .2f;
            seat.Cone(.92f, .22f, 0, .03f, .03f, 1.5f, 6, Palette.Wheat);
            seat.Box(.92f, height, 0, .2f, .2f, .5f, Palette.White, .03f);
            seat.Box(.92f, height + .12f, .26f, .13f, .3f, .14f, Palette.White);
            seat.Box(.92f, height + .3f, .36f, .12f, .12f, .2f, Palette.White);
            seat.Box(.92f, height + .1f, -.03f, .23f, .13f, .2f, Palette.Carrot);
            foreach (var end in Parts.Sides) seat.Box(.92f, height - .2f, end * .19f, .15f, .2f, .07f, Palette.White);
        }
        b.Cone(0, 1.7f, 0, 1.2f, 1.2f, .14f, Sides, Palette.Wheat);
        for (var i = 0; i < Rings; i++)
        {
            var cloth = i % 2 == 0 ? Palette.RoofRed : Palette.White;
            // A ring's upper radius is the next ring's lower one, .91 after the first, so the
            // cloth has no steps. The fourth ends at .04, under the ball; a fifth would come to a
            // negative radius.
            b.Cone(0, 1.84f + i * .17f, 0, 1.2f - i * .29f, .91f - i * .29f, .17f, Sides, cloth);
        }
        b.Ball(0, 2.58f, 0, .12f, Palette.Wheat);
    }

    /// <summary>One tile of road; neighbours join without a gap.</summary>
    static void Path(MeshBuilder b)
    {
        b.Box(0, 0, 0, 1, .035f, 1, Palette.Path);
        ReadOnlySpan<(float X, float Z, float Size)> stones =
            [(-.25f, -.2f, .2f), (.22f, .05f, .24f), (-.15f, .28f, .17f), (.3f, -.32f, .14f)];
        // No stone reaches further than about .42 from the middle, so none crosses the tile's edge
        // at .5 into a neighbour.
        foreach (var (x, z, size) in stones)
            b.Cone(x, .035f, z, size * .7f, size * .6f, .012f, 6, Palette.Path.Shaded(.93f));
    }
}
