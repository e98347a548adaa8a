using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>What is sown and picked, each in its <see cref="GrowthStages"/>.</summary>
static class Fields
{
    delegate void Crop(MeshBuilder b, float growth);

    public static void AddTo(ModelLibrary models)
    {
        AddField(models, "field", Wheat, Palette.Wheat);
        AddField(models, "carrot-field", Carrot, Palette.Carrot);
        AddField(models, "cabbage-field", Cabbage, Palette.Cabbage);
        AddField(models, "cotton-field", Cotton, Palette.White);
        AddField(models, "flower-field", Tulip, Palette.Flower);
        models.AddGrowingLevels("orchard", 3, Orchard);
    }

    static void AddField(ModelLibrary models, string key, Crop crop, Rgb harvest) =>
        models.AddGrowingLevels(key, 3, (b, level, growth) => Field(b, level, crop, growth, harvest));

    /// <summary>A bed with rows; then a fence; then a scarecrow. By a bare one stands a crate of its harvest.</summary>
    static void Field(MeshBuilder b, int level, Crop crop, float growth, Rgb harvest)
    {
        const int rows = 5, plants = 6;
        b.Box(0, 0, 0, 2.8f, .1f, 2.8f, Palette.Soil, .05f);
        for (var row = 0; row < rows; row++)
        {
            var z = -1.06f + row * .53f;
            b.Box(0, .08f, z, 2.5f, .08f, .34f, Palette.SoilDark, .06f);
            for (var i = 0; i < plants; i++)
            {
                var isForScarecrow = level == 3 && row == 2 && i is 2 or 3;
                if (growth == 0 || isForScarecrow) continue;
                crop(b.At(-1.05f + i * .42f, .14f, z, i * 2.3f + row).Swaying(.12f), growth);
            }
        }
        if (growth == 0) Parts.Crate(b.At(-1.1f, .08f, 1.15f, .3f, 1.2f), harvest);
        if (level > 1)
        {
            Parts.Fence(b.At(0, 0, -1.42f), 2.84f, Palette.White);
            Parts.Fence(b.At(-1.42f, 0, 0, MathF.PI / 2), 2.84f, Palette.White);
        }
        if (level > 2) Scarecrow(b.At(0, .1f, 0, .6f));
    }

    static void Wheat(MeshBuilder b, float growth)
    {
        var color = growth < 1 ? Palette.LeafLight.Mixed(Palette.Wheat, growth * growth * .7f) : Palette.Wheat;
        var height = .04f + .5f * growth;
        var width = .4f + .6f * growth;
        b.Cone(0, 0, 0, .1f * width, .15f * width, height * .6f, 4, color.Shaded(.86f));
        b.Cone(0, height * .6f, 0, .15f * width, 0, height * .45f, 4, color);
    }

    static void Carrot(MeshBuilder b, float growth)
    {
        if (growth == 1) b.Cone(0, -.02f, 0, .1f, .11f, .1f, 5, Palette.Carrot);
        for (var i = 0; i < 3; i++)
        {
            var leaf = b.At(0, .04f, 0, i * 2.1f);
            leaf.Cone(.05f * growth, 0, 0, .05f, 0, .1f + .26f * growth, 3, Palette.Leaf.Shaded(1 + i * .08f));
        }
    }

    static void Cabbage(MeshBuilder b, float growth)
    {
        var size = .05f + .15f * growth;
        b.Cone(0, 0, 0, size * .7f, size, size * .7f, 5, Palette.Leaf);
        b.Cone(0, size * .6f, 0, size * .9f, size * .25f, size * .75f, 5, Palette.Cabbage);
    }

    static void Cotton(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .13f * growth + .03f, .05f, .1f + .25f * growth, 4, Palette.Leaf.Shaded(.9f));
        if (growth == 1) b.Ball(0, .38f, 0, .12f, Palette.White, 1, 5, 3);
    }

    static void Tulip(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .08f, .03f, .1f + .2f * growth, 4, Palette.Leaf);
        if (growth == 1) b.Cone(0, .26f, 0, .06f, .11f, .14f, 5, Palette.Flower);
        else if (growth > .5f) b.Cone(0, .2f, 0, .06f, 0, .1f, 4, Palette.LeafLight);
    }

    static void Scarecrow(MeshBuilder b)
    {
        b.Box(0, 0, 0, .06f, .9f, .06f, Palette.WoodDark);
        b.Box(0, .55f, 0, .8f, .06f, .06f, Palette.WoodDark);
        b.Cone(0, .35f, 0, .2f, .12f, .34f, 6, Palette.RoofRed);
        b.Ball(0, .84f, 0, .14f, Palette.WallWarm, 1, 6, 4);
        People.StrawHat(b.At(0, .9f, 0), Palette.RoofStraw);
    }

    /// <summary>More trees with each level.</summary>
    static void Orchard(MeshBuilder b, int level, float growth)
    {
        ReadOnlySpan<(float X, float Z)> trees =
            [(-.85f, -.8f), (.85f, -.75f), (0, .55f), (-1, .75f), (1, .8f), (0, -.95f)];
        for (var i = 0; i < level * 2; i++)
            AppleTree(b.At(trees[i].X, 0, trees[i].Z, i * 1.3f, .72f + i % 2 * .08f), growth);
        Parts.Crate(b.At(.55f, 0, 1.25f, .3f, .8f), Palette.RoofRed);
        if (level > 1) Parts.Crate(b.At(-.45f, 0, 1.3f, -.4f, .8f), Palette.RoofRed);
        if (level > 2) Parts.Fence(b.At(0, 0, -1.42f), 2.84f, Palette.White);
    }

    static void AppleTree(MeshBuilder b, float growth)
    {
        b.Cone(0, 0, 0, .14f, .1f, .8f, 5, Palette.Wood);
        var crown = b.Swaying(.025f);
        crown.Ball(0, 1.25f, 0, .72f, Palette.Leaf, .9f, 7, 4);
        if (growth == 0) return;
        var color = growth < .4f ? Palette.Blossom : Palette.Wheat.Mixed(Palette.RoofRed, growth * growth);
        for (var i = 0; i < 7; i++)
        {
            var (x, z) = MathF.SinCos(i * 2.4f);
            crown.Ball(x * .62f, 1 + i % 3 * .25f, z * .62f, .07f + .05f * growth, color, 1, 4, 2);
        }
    }
}
