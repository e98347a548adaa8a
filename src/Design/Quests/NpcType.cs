namespace Kestrel.Tidewood.Design.Quests;

/// <summary>A resident of the island.</summary>
public sealed record NpcType : IRecord<NpcType>
{
    public Id<NpcType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<Requirements> Requirements { get; init; } = [];

    /// <summary>By ascending level, from 1.</summary>
    public IReadOnlyList<FriendshipLevel> FriendshipLevels { get; init; } = [];

    public string Icon { get => field ?? Name; init; }
    public string View { get; init; } = "";

    public int MaxLevel => FriendshipLevels.Aggregate(0, (max, level) => Math.Max(max, level.FriendLevel));
    public int MaxPresents(int level) =>
        FriendshipLevels.FirstOrDefault(friendship => friendship.FriendLevel == level)?.MaxGifts ?? 0;
}

public sealed record FriendshipLevel
{
    public int FriendLevel { get; init; }
    public int RequiredPoints { get; init; }
    public int GreetingPoints { get; init; }

    /// <summary>Presents that a period allows.</summary>
    public int MaxGifts { get; init; }

    public IReadOnlyList<Requirements> FriendshipRequirements { get; init; } = [];
    public IReadOnlyList<ItemTransaction> LevelRewards { get; init; } = [];
}
