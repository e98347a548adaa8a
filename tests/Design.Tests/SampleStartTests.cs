/*
 * Checks the islands that a player would start with at each level of the shipped content: enough
 * workers, every kind of building that can be had, and connected streets. Islands is built once
 * and each test queries it; a failure names the island, the level and the building or number.
 * TypeOf, KindOf and PlotOf look up what a placed building is and which tiles it covers, and Ways
 * uses them to find the walkable land.
 */
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Tests;

/// <summary>Each island at every level.</summary>
public sealed class SampleStartTests
{
    static readonly DesignData Design = DesignData.Load(ShippedContent.Folder);

    /// <summary>
    /// Reads Design, so it must come after it in the text.
    /// </summary>
    static readonly List<(int Level, StartGround Island, string Name)> Islands =
    [
        .. from level in Design.PlayerLevels
           from island in Design.StartingAt(level.Level).Start.Grounds
           select (level.Level, island, $"{Design.BuildingGrounds[island.Ground].Name} at level {level.Level}"),
    ];

    /// <summary>
    /// Homes add workers and workshops take them as negative amounts, so the sum is what remains.
    /// With +10, -4 and -7 it is -1 and the island is reported; exactly 0 is fine.
    /// </summary>
    [Fact]
    public void Homes_hold_the_people_that_the_workshops_need() => Assert.Empty(
        from each in Islands
        let free = each.Island.Buildings
            .SelectMany(building => TypeOf(building).FinishStates.Effects.EffectResources)
            .Where(effect => effect.Item == Design.BuildingGrounds[each.Island.Ground].Workers)
            .Sum(effect => effect.Amount)
        where free < 0
        select $"{each.Name}: {free}");

    /// <summary>
    /// A kind is demanded only if something of it can be built on this ground at this level.
    /// </summary>
    [Fact]
    public void There_is_one_of_each_kind() => Assert.Empty(
        from each in Islands
        let ground = Design.BuildingGrounds[each.Island.Ground]
        from kind in Design.BuildingGroups
        where Design.BuildableAt(kind, ground, each.Level).Count > 0
            && !each.Island.Buildings.Any(building => TypeOf(building).BuildingGroupId == kind.Id)
        select $"{each.Name}: {kind.Name}");

    /// <summary>
    /// A path is tested at its own tile, a home at the tile in the middle of its width in the row
    /// plot.Top: with X = 4 and a width of 3 that is column 5. Other buildings need no way to them.
    /// </summary>
    [Fact]
    public void From_every_door_people_can_walk_to_all_streets() => Assert.Empty(
        from each in Islands
        let ways = Ways(each.Island)
        from building in each.Island.Buildings
        let plot = PlotOf(building)
        let goal = KindOf(building).IsPath ? (plot.X, plot.Y) : (plot.X + plot.Width / 2, plot.Top)
        where (KindOf(building).IsPath || KindOf(building).Category == BuildingCategory.Homes) && !ways.Contains(goal)
        select $"{each.Name}: {TypeOf(building).Name} at {goal}");

    /// <summary>All that can be reached from one of the paths.</summary>
    static HashSet<(int X, int Y)> Ways(StartGround island)
    {
        var layout = Design.BuildingGrounds[island.Ground].Layout;
        // Walkable is all unlocked land without a building on it. Paths stay in the set, and so
        // does open ground.
        var free = island.Expansions.SelectMany(expansion => layout.TilesOf(expansion).Tiles()).ToHashSet();
        free.ExceptWith(island.Buildings.Where(each => !KindOf(each).IsPath).SelectMany(each => PlotOf(each).Tiles()));
        // First throws if an island has no path, so each must have at least one.
        var first = island.Buildings.First(each => KindOf(each).IsPath);
        // A flood fill in four directions, not diagonally. reached.Add is false for a tile seen
        // before, which is what brings the loop to an end.
        var (reached, next) = (new HashSet<(int X, int Y)>(), new Stack<(int X, int Y)>([(first.X, first.Y)]));
        while (next.TryPop(out var tile))
            if (free.Contains(tile) && reached.Add(tile))
                foreach (var (x, y) in new[] { (1, 0), (0, 1), (-1, 0), (0, -1) })
                    next.Push((tile.X + x, tile.Y + y));
        return reached;
    }

    static BuildingType TypeOf(StartBuilding building) => Design.Buildings[building.Building];

    static BuildingGroupType KindOf(StartBuilding building) =>
        Design.BuildingGroups[TypeOf(building).BuildingGroupId];

    /// <summary>
    /// Takes the rotation into account, which swaps width and height.
    /// </summary>
    static Footprint PlotOf(StartBuilding building) =>
        Footprint.Of(TypeOf(building), building.X, building.Y, building.Rotated);
}
