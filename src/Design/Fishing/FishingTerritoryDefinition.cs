using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>Waters in which the player may fish. Each territory includes those before it in the list.</summary>
public sealed record FishingTerritoryDefinition : IRecord<FishingTerritoryDefinition>
{
    public Id<FishingTerritoryDefinition> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Those that it adds. It is unlocked if one of them is the default, or named by a fishing buff.</summary>
    public IReadOnlyList<Id<FishingSpawnPointType>> SpawnPoints { get; init; } = [];

    /// <summary>The buoys, rocks and weeds that it adds. Places are those of the world.</summary>
    public IReadOnlyList<Prop> Props { get; init; } = [];

    /// <summary>What other features have built into its water.</summary>
    public IReadOnlyList<SeaBarrier> Barriers { get; init; } = [];
}

/// <summary>A rounded bar that a ship can't cross, between two places of the world.</summary>
public sealed record SeaBarrier
{
    public IReadOnlyList<double> From { get; init; } = [0, 0];
    public IReadOnlyList<double> To { get; init; } = [0, 0];
    public double Radius { get; init; }
}

public static class FishingTerritories
{
    /// <summary>The last one that is unlocked.</summary>
    public static FishingTerritoryDefinition? UnlockedTerritory(this DesignData design, IEnumerable<BuffType> active)
    {
        var named = active.Where(buff => buff.Context == BuffContext.Fishing)
            .Select(buff => buff.TargetId?.Id).ToHashSet();
        return design.FishingTerritories.LastOrDefault(territory => territory.SpawnPoints.Any(point =>
            design.FishingSpawnPoints[point].IsDefault || named.Contains(point.Value)));
    }

    /// <summary>The territory and all that it includes.</summary>
    public static IEnumerable<FishingTerritoryDefinition> TerritoriesUpTo(
        this DesignData design, FishingTerritoryDefinition? last) =>
        last is null ? [] : design.FishingTerritories.TakeWhile(territory => territory.Id != last.Id).Append(last);

    public static IEnumerable<FishingSpawnPointType> SpawnPointsOf(
        this DesignData design, FishingTerritoryDefinition? territory) =>
        from included in design.TerritoriesUpTo(territory)
        from point in included.SpawnPoints
        select design.FishingSpawnPoints[point];

    public static bool LivesAt(this DesignData design, Id<FishableType> fish, FishingSpawnPointType point) =>
        point.FishableContainers.Any(container => design.FishableContainers[container].Holds(fish));
}
