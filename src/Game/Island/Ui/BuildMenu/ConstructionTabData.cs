using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>The list of a construction tab was filled.</summary>
public sealed record ConstructionTabPressedEvent(IReadOnlyList<Id<BuildingType>> BuildingIds) : IGameEvent;

/// <summary>One tab of one island's build menu.</summary>
/// <param name="Buildings">The first level of each group, in the designer's order.</param>
public sealed record ConstructionTabData(
    Id<BuildingGroundType> IslandId, BuildingCategory Category, IReadOnlyList<BuildingType> Buildings)
{
    /// <summary>None for the open sea and the guild's ground, and none that would be empty.</summary>
    public static IEnumerable<ConstructionTabData> Of(DesignData design, Id<BuildingGroundType> island) =>
        from kind in design.BuildingGroups
        where design.BuildingGrounds.Find(island) is { IsGuildOwned: false }
        from building in design.Levels.Of(kind.Id).Take(1)
        where building is { IsGuildBuilding: false, IsPrize: false } && (building.IslandTypeId ?? island) == island
        where !design.FeatureUnlocks.Any(feature => feature.Buildings.Contains(building.Id))
        group building by kind.Category into tab
        orderby tab.Key
        select new ConstructionTabData(island, tab.Key, [.. tab]);
}
