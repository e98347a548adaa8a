/*
 * Holds limits as plain data without judging them: RequirementCheck.Check measures a player
 * against them, and StoryQuestType works the player levels into its own range.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design;

/// <summary>What must be true before a record is available. An absent value demands nothing.</summary>
public sealed record Requirements
{
    public int? MinPlayerLevel { get; init; }
    /// <summary>
    /// This level itself still passes: with 10, level 11 is one too high.
    /// </summary>
    public int? MaxPlayerLevel { get; init; }
    public int? MinGuildLevel { get; init; }
    public int? MaxGuildLevel { get; init; }
    public GuildRoleEnum? MinGuildRole { get; init; }
    /// <summary>
    /// One match is enough.
    /// </summary>
    public IReadOnlyList<int> ShiftLevel { get; init; } = [];
    public int? MinCategoryLevel { get; init; }
    /// <summary>
    /// Measured on the ground in IslandBuildingGroundId; if none is named, the level counts as
    /// missing.
    /// </summary>
    public int? MinIslandLevel { get; init; }
    public Id<BuildingGroundType>? IslandBuildingGroundId { get; init; }
    public int? MinRolloutLevel { get; init; }
    public int? MaxRolloutLevel { get; init; }
    public int? FoodTruckStageLevel { get; init; }

    /// <summary>Items that must be held; they aren't spent.</summary>
    public IReadOnlyList<ItemTransaction> CurrentResourceState { get; init; } = [];

    /// <summary>
    /// Each of them must be reached, not just one.
    /// </summary>
    public IReadOnlyList<FriendshipRequirement> Friendship { get; init; } = [];
}

public sealed record FriendshipRequirement
{
    public Id<NpcType> NpcId { get; init; }
    public int Level { get; init; }
}
