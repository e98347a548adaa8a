/*
 * Builds the three kinds of dwelling, which AddTo registers with three levels each. PaperHouse and
 * GardenHouse draw a hall from LanternParts, then return early or add more as the level rises, and
 * at level 3 set an upper room into a lowered roof. TowerHouse instead stacks storeys in a loop.
 * GardenWall is a helper of GardenHouse.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>Where the people of Lantern Isle live.</summary>
static class PaperHouses
{
    const float Floor = LanternParts.Footing;

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("paper-house", 3, PaperHouse);
        models.AddLevels("garden-house", 3, GardenHouse);
        models.AddLevels("tower-house", 3, TowerHouse);
    }

    /// <summary>One room; then a porch and a pine; then an upper room.</summary>
    static void PaperHouse(MeshBuilder b, int level)
    {
        var house = b.At(-.1f, 0, -.35f);
        LanternParts.Hall(house, 1.9f, 1.15f, 1.4f, Palette.Tile, level < 3 ? .85f : .55f);
        // Screens and windows are placed on the walls by half the hall's size, .7 for the front
        // and .95 for the side, so these numbers must follow the 1.9 and 1.4 above.
        LanternParts.Screen(house.At(-.35f, Floor, .7f), .8f, .8f);
        LanternParts.RoundWindow(house.At(.52f, .7f, .7f));
        LanternParts.Screen(house.At(.95f, .5f, 0, MathF.PI / 2), .6f, .44f);
        LanternParts.LanternPost(b.At(-1.25f, 0, 1.15f), Palette.Carrot);
        Parts.Bush(b.At(.5f, 0, 1.05f), Palette.Orchid, .8f);
        if (level < 2) return;
        b.Box(-.4f, 0, .72f, 1.3f, .15f, .55f, Palette.WoodLight);
        LanternParts.CloudTree(b.At(1.1f, 0, 1, .6f, .72f), Palette.Pine);
        if (level < 3) return;
        // The room's walls run from 1.4 to 2.3 and hide the lowered roof's peak at .18 + 1.15 -
        // .04 + .55 = 1.84.
        LanternParts.Storey(house.At(0, 1.4f, 0), 1.3f, .9f, .85f, Palette.Tile, .65f);
        LanternParts.Screen(house.At(0, 1.62f, .43f), .8f, .36f);
    }

    /// <summary>A house behind a garden wall; then a wing; then a pond under blossoms, and an attic.</summary>
    static void GardenHouse(MeshBuilder b, int level)
    {
        var tiles = Palette.Wine;
        LanternParts.Yard(b);
        var house = b.At(0, 0, -.75f);
        LanternParts.Hall(house, 2.2f, 1.2f, 1, tiles, level < 3 ? .75f : .5f);
        LanternParts.Screen(house.At(.35f, Floor, .5f), 1, .8f);
        LanternParts.RoundWindow(house.At(1.1f, .75f, 0, MathF.PI / 2));
        GardenWall(b.At(1.34f, 0, .6f, MathF.PI / 2), 1.5f, tiles);
        // The two front walls leave a gateway from x = -.05 to .75, and the posts at 0 and .7,
        // each .1 wide, fill its two edges exactly. The little roof is centred on it at .35 and
        // rests on the posts' height of .8.
        GardenWall(b.At(1.05f, 0, 1.32f), .6f, tiles);
        GardenWall(b.At(-.7f, 0, 1.32f), 1.3f, tiles);
        foreach (var x in (ReadOnlySpan<float>)[0, .7f]) b.Box(x, 0, 1.32f, .1f, .8f, .1f, Palette.Lacquer);
        LanternParts.Roof(b.At(.35f, .8f, 1.32f, 0, .5f), 1.5f, .45f, .3f, tiles);
        // The pine stands where the wing is built from level 2 on, so it is drawn at the first
        // level alone.
        if (level < 2)
        {
            LanternParts.CloudTree(b.At(-.75f, 0, .55f, 0, .8f), Palette.Pine);
            return;
        }
        // The wing is turned a quarter, so its front looks towards +x into the garden, and its -x
        // end, which gets the round window, looks towards the street side at +z.
        var wing = b.At(-.85f, 0, .35f, MathF.PI / 2, .72f);
        LanternParts.Hall(wing, 1.6f, 1.15f, 1, tiles, .7f);
        LanternParts.Screen(wing.At(0, Floor, .5f), .8f, .8f);
        LanternParts.RoundWindow(wing.At(-.8f, .8f, 0, -MathF.PI / 2));
        if (level < 3) return;
        b.Cone(.35f, .04f, .5f, .42f, .42f, .01f, 9, Palette.Pond);
        LanternParts.CloudTree(b.At(1, 0, .45f, 1, .75f), Palette.Blossom);
        LanternParts.Storey(house.At(0, 1.45f, 0), 1.5f, .8f, .6f, tiles, .55f);
        LanternParts.Screen(house.At(0, 1.68f, .3f), 1, .26f);
    }

    /// <summary>
    /// Runs along x, centred on the builder; its tiled cap is .03 longer at each end.
    /// </summary>
    static void GardenWall(MeshBuilder b, float length, Rgb tiles)
    {
        b.Box(0, 0, 0, length, .38f, .1f, Palette.White);
        b.Box(0, .38f, 0, length + .06f, .09f, .22f, tiles, .07f);
    }

    /// <summary>One more storey with each level, and lanterns at every eave.</summary>
    static void TowerHouse(MeshBuilder b, int level)
    {
        const float storey = 1.05f;
        b.Box(0, 0, -.1f, 2.4f, .35f, 2.4f, Palette.Stone, .12f);
        b.Box(0, 0, 1.2f, .8f, .17f, .35f, Palette.StoneDark);
        // The loop includes level itself, so level 1 has two storeys and level 3 has four.
        for (var i = 0; i <= level; i++)
        {
            // The storeys shrink from 1.8 to 1.56, 1.32 and 1.08. One more would be .84, hardly
            // wider than its .8 screen.
            var size = 1.8f - i * .24f;
            var floor = b.At(0, .35f + i * storey, -.1f);
            // Storeys below the top get a low roof, which starts 1.01 above their floor and peaks
            // at 1.51, inside the walls of the storey that begins at 1.05.
            LanternParts.Storey(floor, size, storey, size, Palette.Tile, i == level ? .85f : .5f);
            // Upper screens start .3 above the floor to clear the roof that slopes up against the
            // wall below them.
            LanternParts.Screen(floor.At(0, i == 0 ? 0 : .3f, size / 2), .8f, i == 0 ? .75f : .4f);
            LanternParts.RoundWindow(floor.At(size / 2, .48f, 0, MathF.PI / 2, .9f));
            var eave = size / 2 + .26f;
            // The first corner is left out, so each storey has three lanterns. They hang .26 out
            // from the walls, just within the overhang of .32.
            foreach (var (x, z) in Shapes.Corners.Skip(1))
                LanternParts.Lantern(floor.At(x * eave, 1.1f, z * eave, 0, .8f), Palette.Flame);
        }
        foreach (var side in Parts.Sides) Parts.Bush(b.At(side * .9f - .1f, 0, 1.25f), Palette.Tea, .7f);
    }
}
