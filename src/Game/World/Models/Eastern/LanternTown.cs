/*
 * Builds the granary, the bathhouse and the bell tower, which AddTo registers under their names
 * with three levels each. A builder method draws what its lowest level shows, then returns early
 * or goes on to add more, so higher levels mostly keep what came before. Some sizes depend on the
 * level from the start, above all the main roof, which is lower at level 3 to make room for the
 * storey that is then set into it. Walls, roofs and windows come from LanternParts, and Bale is a
 * helper of Granary.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Eastern;

/// <summary>The public buildings of Lantern Isle.</summary>
static class LanternTown
{
    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("granary", 3, Granary);
        models.AddLevels("bathhouse", 3, Bathhouse);
        models.AddLevels("bell-tower", 3, BellTower);
    }

    /// <summary>A white storehouse on a tiled base; then a lean-to; then a loft. The bales pile up.</summary>
    static void Granary(MeshBuilder b, int level)
    {
        var house = b.At(-.25f, 0, -.35f);
        // The eave lies at .18 + 1.6 - .04 = 1.74. With the low roof the peak is at 2.29, inside
        // the loft's walls, which run from 1.85 to 2.75; the tall roof would reach 2.64 and come
        // close to their top.
        LanternParts.Hall(house, 1.8f, 1.6f, 1.6f, Palette.Tile, level < 3 ? .9f : .55f);
        house.Box(0, .18f, 0, 1.86f, .6f, 1.66f, Palette.Slate);
        for (var i = -2; i <= 2; i++)
        {
            // The panel starts .08 below the pivot and is .16 high, so the roll turns it about its
            // own centre into a diamond. At .835 and .935 the diamonds stand .005 off the slate,
            // whose faces are at .83 and .93.
            Parts.Panel(house.At(i * .35f, .5f, .835f).Rolled(MathF.PI / 4), 0, -.08f, 0, .16f, .16f, Palette.White);
            Parts.Panel(house.At(.935f, .5f, i * .31f, MathF.PI / 2).Rolled(MathF.PI / 4), 0, -.08f, 0, .16f, .16f,
                Palette.White);
        }
        house.Box(0, .18f, .84f, .85f, 1, .08f, Palette.Timber);
        foreach (var side in Parts.Sides)
        {
            Parts.Panel(house, side * .19f, .22f, .885f, .35f, .88f, Palette.Lacquer);
            house.Ball(side * .09f, .66f, .89f, .045f, Palette.Gold, 1, 5, 3);
        }
        LanternParts.RoundWindow(house.At(.9f, 1.15f, 0, MathF.PI / 2));
        // The order matters because a level takes the first few: 1, 3 and then 5. The third bale
        // rests in the gap between the first two, so it must come after them. There are five
        // entries, so a level above 3 would ask for too many and throw.
        ReadOnlySpan<(float X, float Y)> bales =
            [(.55f, .17f), (.9f, .17f), (.72f, .45f), (-1.1f, .17f), (-.76f, .17f)];
        foreach (var (x, y) in bales[..(level * 2 - 1)]) Bale(b.At(x, y, .8f));
        if (level < 2) return;
        LanternParts.Pillars(b.At(1.08f, 0, -.35f), .5f, .8f, 1.2f, Palette.Timber);
        // The roof is turned a quarter so that its ridge runs along the granary's wall, and its
        // sizes are given before the scale of .6: 2 by .75 becomes 1.2 by .45 over posts set 1.2
        // by .5.
        LanternParts.Roof(b.At(1.08f, .8f, -.35f, MathF.PI / 2, .6f), 2, .55f, .75f, Palette.Tile);
        for (var i = 0; i < 2; i++) Parts.Barrel(b.At(1.12f, 0, -.6f + i * .45f));
        if (level < 3) return;
        LanternParts.Storey(house.At(0, 1.85f, 0), 1.2f, .9f, 1, Palette.Tile, .7f);
        LanternParts.Screen(house.At(0, 2.12f, .5f), .6f, .3f);
    }

    /// <summary>
    /// Lies along z from the builder's origin to .5 in front of it, because Pitched lays the
    /// upright cones down. The origin is the middle of the round end, so y = .17, the radius, puts
    /// a bale on the ground.
    /// </summary>
    static void Bale(MeshBuilder b)
    {
        b.Pitched().Cone(0, 0, 0, .17f, .17f, .5f, 7, Palette.Thatch);
        foreach (var y in (ReadOnlySpan<float>)[.1f, .36f])
            b.Pitched().Cone(0, y, 0, .18f, .18f, .04f, 7, Palette.Wood);
    }

    /// <summary>A steaming pool before a hall; then a maple and a fence; then upstairs, and a monkey.</summary>
    static void Bathhouse(MeshBuilder b, int level)
    {
        LanternParts.Yard(b);
        var house = b.At(-.1f, 0, -.8f);
        LanternParts.Hall(house, 2.1f, 1.15f, .95f, Palette.Maple, level < 3 ? .7f : .45f);
        Parts.Panel(house, 0, .2f, .5f, .9f, .85f, Palette.Timber);
        foreach (var side in Parts.Sides)
            Parts.Panel(house, side * .23f, .55f, .52f, .42f, .55f, side < 0 ? Palette.RoofBlue : Palette.Flower);
        LanternParts.RoundWindow(house.At(1.05f, .72f, 0, MathF.PI / 2));
        var pool = b.At(.2f, .04f, .6f);
        // The stretch makes the round pool an oval of .91 by .7, and the rocks below follow nearly
        // the same oval, .92 by .68, to cover its rim.
        pool.Stretched(1.3f, 1, 1).Cone(0, 0, 0, .7f, .7f, .12f, 10, Palette.Crystal);
        for (var i = 0; i < 12; i++)
        {
            // SinCos returns the sine first, so z gets the sine and x the cosine.
            var (z, x) = MathF.SinCos(i * MathF.Tau / 12);
            var rock = i % 2 == 0 ? Palette.Stone : Palette.Slate;
            pool.Ball(x * .92f, .08f, z * .68f, .18f + i % 3 * .025f, rock, .8f, 5, 3);
        }
        Parts.Smoke(pool.At(-.3f, .1f, 0), .7f);
        if (level < 2) return;
        LanternParts.CloudTree(b.At(-1.1f, 0, .9f, .6f, .85f), Palette.Maple);
        LanternParts.StoneLantern(b.At(1.2f, .04f, 1.2f, 0, .7f));
        if (level < 3) return;
        LanternParts.Storey(house.At(0, 1.4f, 0), 1.5f, .85f, .6f, Palette.Maple, .55f);
        LanternParts.Screen(house.At(0, 1.62f, .3f), 1, .3f);
        // Placed from the pool's own builder at the height of the water, .12, so the lower body's
        // centre is level with the surface and half of it is under water.
        var monkey = pool.At(.35f, .12f, .05f, .6f);
        monkey.Ball(0, 0, 0, .18f, Palette.WoodLight, .7f, 6, 4);
        monkey.Ball(0, .2f, 0, .14f, Palette.WoodLight, 1, 7, 4);
        monkey.Ball(0, .19f, .07f, .095f, Palette.Coral, 1, 6, 4);
        monkey.Box(0, .32f, 0, .16f, .05f, .14f, Palette.White);
    }

    /// <summary>A great bell under a roof; then on a gatehouse; then under two roofs and a spire.</summary>
    static void BellTower(MeshBuilder b, int level)
    {
        // Level 1 has a low plinth and higher levels a gatehouse. Everything from the deck upwards
        // is drawn from top, so this one number lifts the bell, its posts and its roof together.
        var height = level == 1 ? .4f : 1.3f;
        b.Box(0, 0, 0, 2.5f, .15f, 2.5f, Palette.StoneDark);
        b.Box(0, .15f, 0, 2.1f, height - .15f, 2.1f, level == 1 ? Palette.Stone : Palette.Paper, .15f);
        b.Box(0, height, 0, 2.2f, .08f, 2.2f, Palette.Wood);
        var top = b.At(0, height + .08f, 0);
        LanternParts.Pillars(top, 1.35f, 1.85f, 1.35f, Palette.Lacquer);
        LanternParts.Roof(top.At(0, 1.82f, 0), 1.3f, level < 3 ? .85f : .5f, 1.3f, Palette.Tile);
        // The bell turns about a point 1.3 above the deck and hangs down to 1 below it, leaving .3
        // of clearance. Its beam reaches .52 above the pivot, to 1.82, where the roof begins.
        top.At(0, 1.3f, 0).Swinging(.22f, 1.6f, bell =>
        {
            bell.Cone(0, -1, 0, .46f, .36f, .14f, 10, Palette.Gold.Shaded(.9f));
            bell.Cone(0, -.86f, 0, .36f, .3f, .5f, 10, Palette.Gold);
            bell.Cone(0, -.36f, 0, .3f, .04f, .2f, 10, Palette.Gold);
            bell.Box(0, -.18f, 0, .06f, .7f, .06f, Palette.Timber);
        });
        if (level < 2) return;
        // At scale .8 a fence of 2.55 is 2.04 long, which fits the square of 2.06 that four fences
        // at 1.03 from the centre enclose.
        for (var i = 0; i < 4; i++) Parts.Fence(top.Around(i, 4).At(0, 0, 1.03f, 0, .8f), 2.55f, Palette.Lacquer);
        // The door and the window below lean back by .13, which matches the gatehouse box's last
        // argument over its height, .15 / 1.15. A change to either number needs the same change
        // here.
        var wall = b.At(0, .15f, 1.05f).Pitched(-.13f);
        wall.Box(0, 0, 0, .7f, .8f, .05f, Palette.Lacquer);
        Parts.Panel(wall, 0, 0, .03f, .04f, .8f, Palette.Gold);
        LanternParts.RoundWindow(b.At(.99f, .68f, 0, MathF.PI / 2).Pitched(-.13f));
        if (level < 3) return;
        LanternParts.Storey(top.At(0, 1.95f, 0), .9f, .75f, .9f, Palette.Tile, .7f);
        // The spire begins just above the upper roof, whose peak is at 1.95 + .75 - .04 + .7 =
        // 3.36. The cones are .26 high but only .16 apart, so they overlap into one stack.
        for (var i = 0; i < 3; i++) top.Cone(0, 3.45f + i * .16f, 0, .16f - i * .04f, 0, .26f, 6, Palette.Gold);
        foreach (var (x, z) in Shapes.Corners) LanternParts.Lantern(top.At(x * .9f, 1.96f, z * .9f), Palette.Flame);
    }
}
