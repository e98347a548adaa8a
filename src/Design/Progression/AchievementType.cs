using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A long goal, reached level by level. Progress carries over from one level to the next.</summary>
public sealed record AchievementType : IRecord<AchievementType>
{
    public Id<AchievementType> Id { get; init; }
    public string Name { get; init; } = "";
    public AchievementSubGroup AchievementGroup { get; init; }
    public IReadOnlyList<AchievementLevel> AchievementLevel { get; init; } = [];
    public int SortOrder { get; init; }
    public string Icon { get => field ?? Name; init; }

    public AchievementLevel? GetAchievementLevelType(int stage) =>
        AchievementLevel.FirstOrDefault(level => level.AchievementStage == stage);

    public int GetAchievementMaxLevel() =>
        AchievementLevel.Aggregate(1, (max, level) => Math.Max(max, level.AchievementStage));
}

/// <summary>The levels of one achievement count the same thing, and differ in their targets.</summary>
public sealed record AchievementLevel
{
    public int AchievementStage { get; init; }
    public AchievementTask AchievementTask { get; init; }
    public long Amount { get; init; }

    /// <summary>The order board or building group that counts, or the building to have; none = any.</summary>
    public Reference? BalancingId { get; init; }

    public InventoryItemData? Item { get; init; }

    /// <summary>The kind of buildings that count.</summary>
    public BuildingSubGroup? SubBalancingId { get; init; }

    public AchievementSubGroup? AchievementSubGroup { get; init; }

    /// <summary>The level that buildings of that kind must have.</summary>
    public int Level { get; init; }

    public Id<BuildingGroundType>? IslandId { get; init; }
    public int? LeagueId { get; init; }

    /// <summary>The seconds within which the orders must be fulfilled; 0 = any time.</summary>
    public int Time { get; init; }

    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];

    /// <summary>The one building whose level is the target.</summary>
    public BuildingType? Building(DesignData design) =>
        AchievementTask == AchievementTask.HaveBuilding && BalancingId is { } building
            ? design.Buildings.Find(new(building.Id))
            : null;

    public long GetAchievementTargetAmount(DesignData design) => AchievementTask == AchievementTask.ReachLeague
        ? LeagueId ?? 0
        : Building(design)?.BuildingLevel ?? Amount;
}

public enum AchievementSubGroup { Population, Happiness }

public enum AchievementTask
{
    FulfillOrder,
    SendShip,
    HaveResource,
    EarnResource,
    CollectProduction,
    HaveBuilding,
    HelpOthers,
    ActivateRune,
    HaveResearch,
    HaveExpansions,
    SendConsecutiveFullShips,
    ReachLeague,
    LogInStreak,
    HaveAchievements,
}
