/*
 * Checks the design data of the world against the shore map built from it: tiles on land, slots at
 * fitting heights, boats in open water. The last two tests look at the ground models and at how
 * little of the scenery changes when land is added. Throughout, Shore.At is negative on land and
 * positive in the sea, and ground positions are local until the ground's OriginPosition is added.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class ArchipelagoTests
{
    static DesignData Design => TestIsland.Design;

    /// <summary>
    /// Each read calls BuildAsync and blocks until its result is there.
    /// </summary>
    static ShoreMap Shore => ArchipelagoModels.BuildAsync(Design).Result.Shore;

    [Fact]
    public void Every_tile_of_every_ground_is_dry_land_within_the_sea()
    {
        var (min, max) = (Design.Archipelago.SeaMin.ToVector2(), Design.Archipelago.SeaMax.ToVector2());
        // Takes the centre of each tile, hence the .5, in world coordinates. Clamp leaves a point
        // unchanged only if it lies within the sea's bounds.
        var tiles =
            from ground in Design.BuildingGrounds
            from expansion in ground.Layout.AvailableExpansions
            from tile in ground.Layout.TilesOf(expansion).Tiles()
            select ground.Layout.OriginPosition.ToVector2() + new Vector2(tile.X + .5f, tile.Y + .5f);
        Assert.DoesNotContain(tiles, tile => Shore.At(tile.X, tile.Y) > -.5f || Vector2.Clamp(tile, min, max) != tile);
    }

    [Fact]
    public void Slots_lie_beside_the_grids_and_on_what_their_height_says()
    {
        Assert.All(Design.WorldSlots.Where(slot => slot.BuildingGroupId is null && slot.Clearance > 0), slot =>
        {
            // A slot below height 0 needs a shore value from 2 to 20, any other one from -20 to 0.
            // For the grid, Floor puts a local -0.5 on tile -1, where a plain cast would give tile
            // 0.
            var place = slot.Position.ToVector3();
            Assert.InRange(Shore.At(place.X, place.Z), place.Y < 0 ? 2 : -20, place.Y < 0 ? 20 : 0);
            // Nobody builds on a guild's ground, so its landmarks may stand on the grid.
            Assert.DoesNotContain(Design.BuildingGrounds.Where(ground => !ground.IsGuildOwned), ground =>
                place - ground.Layout.OriginPosition.ToVector3() is var local
                && ground.Layout.HasTile((int)MathF.Floor(local.X), (int)MathF.Floor(local.Z)));
        });
    }

    [Fact]
    public void Boats_meet_neither_land_nor_props_nor_each_other()
    {
        const float boatLength = 2.6f;
        var routes = (
            from ground in Design.BuildingGrounds
            from boat in ground.Landscape.Boats
            select (Center: InWorld(ground, boat.Position), Radius: (float)boat.Radius)).ToList();
        var props = Design.BuildingGrounds
            .SelectMany(ground => ground.Landscape.Props.Select(prop => InWorld(ground, prop.Position)))
            .Concat(Design.WorldSlots.Select(slot => slot.Position.ToVector2())).ToList();
        Assert.NotEmpty(routes);
        Assert.All(routes, route =>
        {
            // Samples the route at 32 points, one each 11.25 degrees; at each the shore value must
            // be at least 1.2.
            var circle = Enumerable.Range(0, 32)
                .Select(i => route.Center + route.Radius * Direction(i * MathF.Tau / 32));
            Assert.DoesNotContain(circle, place => Shore.At(place.X, place.Y) < 1.2f);
            // Measured from the centre, so a prop inside the circle is refused as well as one on
            // the route.
            Assert.DoesNotContain(props, prop => Vector2.Distance(prop, route.Center) < route.Radius + boatLength);
            // The single match is the route itself, at distance 0. Routes with radii 5 and 6 need
            // centres at least 5 + 6 + 2.6 = 13.6 apart.
            Assert.Single(routes, other =>
                Vector2.Distance(other.Center, route.Center) < other.Radius + route.Radius + boatLength);
        });

        static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

        static Vector2 InWorld(BuildingGroundType ground, IReadOnlyList<double> place) =>
            ground.Layout.OriginPosition.ToVector2() + place.ToVector2();
    }

    [Fact]
    public void Land_lies_under_its_tiles_whatever_their_size()
    {
        var layout = new BuildingGroundImmutableData
        {
            WidthInExpansions = 11, HeightInExpansions = 10, ExpansionWidth = 4, ExpansionHeight = 3,
        };
        // Ids start at 1, so 110 is the last of 11 by 10 expansions: column 10 and row 9, counted
        // from 0. Its tiles thus begin at 10 * 4 = 40 and 9 * 3 = 27. Unequal width and height
        // would reveal swapped axes.
        var patch = new GroundModels(new() { Layout = layout }, new()).Locked[110];
        Assert.Equal(new Footprint(40, 27, 4, 3), patch.Tiles);
        Assert.Equal(new Vector3(4, 0, 3), patch.Land!.Bounds.Size);
    }

    [Fact]
    public void New_land_changes_neither_the_coast_nor_most_of_the_world()
    {
        using var island = new TestIsland();
        var scenery = island.Get<Scenery>();
        island.Player.RunFor(.1);
        // Brings the scenery up to date before the sea and the region versions are noted, so that
        // later differences come from the new land.
        scenery.Update();
        var sea = scenery.Sea;
        var before = scenery.Regions.ToDictionary(region => region, region => region.Version);

        var home = new BuildingGroundParam { BalancingId = 1, Level = 1 };
        home.Expansion.Add(((int[])[40, 41, 49, 50, 42]).Select(place => new ExpansionParam { ClientId = place }));
        island.Finish(island.Get<IBuildingGroundService>().SetDataAsync([home], isOwnPlayerData: true));
        scenery.Update();

        Assert.Same(sea, scenery.Sea);
        // At least one region must change, or the land had no effect, and at most four, or too
        // much was rebuilt. A region that is new is compared with the default version.
        Assert.InRange(scenery.Regions.Count(region => region.Version != before.GetValueOrDefault(region)), 1, 4);
    }
}
