using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Other looks for homes. Like the homes themselves, they grow with each level.</summary>
static class HomeSkins
{
    const float Side = MathF.PI / 2;

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("skin/toadstool", 3, Toadstool);
        models.AddLevels("skin/log-cabin", 3, LogCabin);
        models.AddLevels("skin/igloo", 3, Igloo);
        models.AddLevels("skin/canal-house", 3, CanalHouse);
        models.AddLevels("skin/timber-house", 3, TimberHouse);
        models.AddLevels("skin/castle", 3, Castle);
        models.AddLevels("skin/pagoda", 3, Pagoda);
    }

    /// <summary>One more little mushroom with each level.</summary>
    static void Toadstool(MeshBuilder b, int level)
    {
        Mushroom(b.At(0, 0, -.15f), Palette.Berry);
        Parts.Door(b.At(0, .2f, .62f), Palette.Wood);
        Parts.Window(b.At(.72f, .6f, -.15f, Side), Palette.Wood);
        Parts.Chimney(b.At(-.55f, 1.9f, -.45f), .6f);
        Parts.Bush(b.At(1.05f, 0, .95f), Palette.LeafLight, .8f);
        if (level > 1) Mushroom(b.At(-1, 0, .95f, 1, .38f), Palette.Carrot);
        if (level > 2) Mushroom(b.At(.35f, 2.05f, -.1f, 2, .45f), Palette.Wheat);
    }

    static void Mushroom(MeshBuilder b, Rgb cap)
    {
        const float radius = 1.3f, squash = .55f, middle = 1.6f;
        b.Cone(0, 0, 0, .85f, .66f, 1.4f, 10, Palette.Wall);
        b.Ball(0, middle, 0, radius, cap, squash, 12, 6);
        for (var i = 0; i < 11; i++)
        {
            var (up, outward) = MathF.SinCos(.3f + i % 3 * .38f);
            b.At(0, middle, 0, i * 2.4f)
                .Ball(outward * radius * .93f, up * radius * squash * .95f, 0, .17f, Palette.White, .6f, 6, 3);
        }
    }

    /// <summary>Logs under a turf roof; then a woodpile; then a pine and a fence.</summary>
    static void LogCabin(MeshBuilder b, int level)
    {
        var cabin = b.At(0, 0, -.2f);
        for (var row = 0; row < 5; row++)
            foreach (var side in Parts.Sides)
            {
                var y = .14f + row * .25f;
                var color = row % 2 == 0 ? Palette.Wood : Palette.WoodDark;
                Log(cabin.At(0, y, side * .68f), 2.2f, color);
                Log(cabin.At(side * .88f, y + .06f, 0, Side), 1.8f, color);
            }
        Roofs.Gable(cabin.At(0, 1.25f, 0), 2, .85f, 1.6f, Palette.Leaf, Palette.WoodLight);
        Parts.Door(b.At(.4f, .2f, .6f), Palette.RoofRed);
        Parts.Window(b.At(-.4f, .55f, .62f), Palette.RoofRed);
        Parts.Window(b.At(1.02f, .55f, -.2f, Side), Palette.RoofRed);
        Parts.Chimney(b.At(-.55f, 1.65f, -.5f));
        if (level < 2) return;
        for (var i = 0; i < 3; i++)
            Log(b.At(-.85f + i * .14f, .14f + i % 2 * .24f, 1.1f, Side), .6f, Palette.WoodLight);
        if (level < 3) return;
        Trees.Pine(b.At(1.15f, 0, 1.05f, 0, .5f));
        Parts.Fence(b.At(-.55f, 0, 1.45f), 1.5f, Palette.WoodDark);
    }

    /// <summary>Lies along x, around its middle.</summary>
    static void Log(MeshBuilder b, float length, Rgb color) =>
        b.At(Matrix4x4.CreateRotationZ(-Side)).Cone(0, -length / 2, 0, .15f, .15f, length, 6, color);

    /// <summary>A dome of snow; then a snowman; then a second dome.</summary>
    static void Igloo(MeshBuilder b, int level)
    {
        b.Cone(0, 0, 0, 1.45f, 1.4f, .06f, 12, Palette.White);
        SnowDome(b.At(0, 0, -.2f));
        b.Box(0, 0, .85f, .85f, .8f, .7f, Palette.Ice, .1f);
        Parts.Panel(b, 0, .06f, 1.21f, .44f, .55f, Palette.RoofBlue);
        Parts.Chimney(b.At(-.35f, 1.1f, -.4f), .5f);
        if (level < 2) return;
        var snowman = b.At(1, 0, .9f);
        snowman.Ball(0, .25f, 0, .27f, Palette.White);
        snowman.Ball(0, .62f, 0, .19f, Palette.White);
        snowman.Cone(0, .44f, 0, .19f, .17f, .07f, 7, Palette.Berry);
        snowman.Cone(0, .76f, 0, .13f, .13f, .18f, 7, Palette.Hair);
        snowman.Box(0, .6f, .22f, .05f, .05f, .16f, Palette.Carrot);
        if (level < 3) return;
        SnowDome(b.At(-.95f, 0, .7f, 0, .48f));
        Parts.Flag(b.At(0, 1.35f, -.2f), .7f, Palette.Berry);
    }

    static void SnowDome(MeshBuilder b)
    {
        const int rings = 5;
        for (var ring = 0; ring < rings; ring++)
        {
            var (low, wide) = MathF.SinCos(ring * Side / rings);
            var (high, narrow) = MathF.SinCos((ring + 1) * Side / rings);
            var color = ring % 2 == 0 ? Palette.White : Palette.Ice;
            b.Cone(0, low * 1.4f, 0, wide * 1.15f, MathF.Max(0, narrow) * 1.15f, (high - low) * 1.4f, 12, color);
        }
    }

    /// <summary>Two narrow houses with stepped gables.</summary>
    static void CanalHouse(MeshBuilder b, int level)
    {
        foreach (var side in Parts.Sides)
        {
            var house = b.At(side * .56f, 0, -.15f);
            var wall = side < 0 ? Palette.Brick : Palette.Teal;
            var height = .9f + level * .7f + (side < 0 ? .3f : 0);
            Houses.Body(house, 1.1f, height, 1.7f, wall);
            Roofs.Gable(house.At(0, height + .2f, -.1f, Side), 1.3f, .6f, .85f, Palette.StoneDark, wall);
            for (var step = 0; step < 4; step++)
            {
                var y = height + .2f + step * .24f;
                house.Box(0, y, .77f, 1.1f - step * .27f, .2f, .16f, wall);
                house.Box(0, y + .2f, .77f, 1.16f - step * .27f, .04f, .22f, Palette.White);
            }
            Parts.Door(house.At(0, .2f, .85f), Palette.RoofGreen);
            for (var floor = 1; floor <= level; floor++)
                Parts.Window(house.At(0, .55f + floor * .7f, .85f), Palette.White);
        }
        for (var floor = 0; floor <= level; floor++)
            Parts.Windows(b.At(1.11f, .5f + floor * .7f, -.15f, Side), 2, .8f, Palette.White, flowers: false);
        Parts.Flowers(b.At(0, 0, 1.3f), 1.6f, .25f, [Palette.Berry, Palette.Wheat]);
    }

    /// <summary>Each floor juts out over the one below.</summary>
    static void TimberHouse(MeshBuilder b, int level)
    {
        const float storey = .78f;
        var house = b.At(0, 0, -.15f);
        house.Box(0, 0, 0, 1.6f, 1.1f, 1.6f, Palette.Stone);
        Parts.Door(house.At(0, .2f, .8f), Palette.Wood);
        var size = 1.6f;
        for (var floor = 0; floor < level; floor++)
        {
            size += .16f;
            var y = 1.1f + floor * storey;
            house.Box(0, y, 0, size, storey, size, Palette.White);
            house.Box(0, y, 0, size + .06f, .09f, size + .06f, Palette.WoodDark);
            for (var wall = 0; wall < 4; wall++)
                Timbers(house.At(0, y, 0, wall * Side).At(0, 0, size / 2), size, storey);
        }
        var top = 1.1f + level * storey;
        Roofs.Gable(house.At(0, top, 0, Side), size, 1.2f, size, Palette.Brick, Palette.WallWarm);
        Parts.Chimney(house.At(.5f, top + .5f, -.4f));
        Parts.Barrel(b.At(.8f, 0, 1.1f));
    }

    static void Timbers(MeshBuilder b, float width, float height)
    {
        foreach (var side in Parts.Sides)
        {
            Parts.Panel(b, side * (width / 2 - .04f), 0, .012f, .09f, height, Palette.WoodDark);
            var brace = b.At(side * (width / 2 - .06f), 0, 0).At(Matrix4x4.CreateRotationZ(side * .55f));
            Parts.Panel(brace, 0, 0, .01f, .08f, height * 1.15f, Palette.WoodDark);
        }
        Parts.Window(b.At(0, .24f, 0), Palette.RoofGreen);
    }

    /// <summary>Walls and two towers; then four; then a keep.</summary>
    static void Castle(MeshBuilder b, int level)
    {
        b.Box(0, 0, 0, 2, 1.3f, 2, Palette.Stone);
        for (var i = 0; i < 12; i++)
            b.At(0, 1.3f, 0, i / 3 * Side).Box((i % 3 - 1) * .45f, 0, .92f, .26f, .22f, .16f, Palette.Stone);
        Parts.Panel(b, 0, 0, 1.01f, .7f, .9f, Palette.StoneDark);
        Parts.Panel(b, 0, 0, 1.02f, .52f, .8f, Palette.WoodDark);
        b.Box(0, 0, 1.22f, .6f, .06f, .45f, Palette.Wood);
        Parts.Panel(b.At(1.01f, .5f, 0, Side), 0, 0, 0, .4f, .65f, Palette.Berry);
        foreach (var x in Parts.Sides)
        {
            Tower(b.At(x, 0, 1), 1.7f);
            if (level > 1) Tower(b.At(x, 0, -1), 2.1f);
        }
        if (level > 2) Tower(b.At(0, 1.3f, -.1f, 0, 1.45f), 1.1f);
        Parts.Flag(b.At(0, level > 2 ? 4 : 1.3f, -.1f), .8f, Palette.Berry);
    }

    static void Tower(MeshBuilder b, float height)
    {
        b.Cone(0, 0, 0, .4f, .36f, height, 8, Palette.Stone.Shaded(1.08f));
        b.Cone(0, height, 0, .48f, 0, .8f, 8, Palette.Plum);
        Parts.Panel(b, 0, height - .5f, .38f, .12f, .28f, Palette.Hair);
    }

    /// <summary>One more roof with each level.</summary>
    static void Pagoda(MeshBuilder b, int level)
    {
        b.Box(0, 0, -.1f, 2.5f, .2f, 2.3f, Palette.Stone);
        var tier = b.At(0, .2f, -.1f);
        for (var floor = 0; floor <= level; floor++)
        {
            tier.Box(0, 0, 0, 1.7f, 1, 1.6f, Palette.Wall);
            foreach (var x in Parts.Sides)
                foreach (var z in Parts.Sides)
                {
                    tier.Box(x * .85f, 0, z * .8f, .14f, 1, .14f, Palette.Berry);
                    tier.Cone(x * 1.15f, 1.02f, z * 1.1f, .1f, 0, .28f, 4, Palette.Wheat);
                }
            if (floor == 0) Parts.Door(tier.At(0, 0, .8f), Palette.Berry);
            else Parts.Window(tier.At(0, .4f, .8f), Palette.Berry, flowers: false);
            Parts.Window(tier.At(.85f, .4f, 0, Side), Palette.Berry, flowers: false);
            Roofs.Hip(tier.At(0, 1, 0), 2.1f, .6f, 2, Palette.Teal);
            tier = tier.At(0, 1.15f, 0, 0, .78f);
        }
        tier.Cone(0, .45f, 0, .12f, 0, 1, 6, Palette.Wheat);
        Parts.Bush(b.At(-1.3f, 0, 1.15f), Palette.Blossom);
        Parts.Bush(b.At(1.15f, 0, 1.2f), Palette.Blossom);
    }
}
