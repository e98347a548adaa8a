using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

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

public sealed record AchievementLevel
{
    public int AchievementStage { get; init; }
    public AchievementTask AchievementTask { get; init; }
    public long Amount { get; init; }
    public Reference? BalancingId { get; init; }
    public InventoryItemData? Item { get; init; }
    public BuildingSubGroup? SubBalancingId { get; init; }
    public AchievementSubGroup? AchievementSubGroup { get; init; }
    public int Level { get; init; }
    public Id<BuildingGroundType>? IslandId { get; init; }
    public int? LeagueId { get; init; }
    public int Time { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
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
