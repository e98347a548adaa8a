namespace Kestrel.Tidewood.Design.Events;

/// <summary>A ladder of rewards for collected points.</summary>
public sealed record ThresholdEventType : IRecord<ThresholdEventType>
{
    public Id<ThresholdEventType> Id { get; init; }
    public string Name { get; init; } = "";
    public ItemId PointsType { get; init; }

    /// <summary>A player keeps the first whose requirements aren't all met, else the last.</summary>
    public IReadOnlyList<EventLevelBracket> LevelBrackets { get; init; } = [];
}

public sealed record EventLevelBracket
{
    public int LevelBracketId { get; init; }

    /// <summary>Points that one delivery may hold; 0 = any.</summary>
    public int DeliveryCap { get; init; }

    /// <summary>Where the ladder goes on after its last step; none = it ends.</summary>
    public int? LoopStartIndex { get; init; }

    public Requirements? Requirements { get; init; }
    public IReadOnlyList<EventThreshold> Threshold { get; init; } = [];
}

public sealed record EventThreshold
{
    public int ThresholdId { get; init; }

    /// <summary>Points beyond the step before.</summary>
    public int AdditionalRequiredPoints { get; init; }

    public bool FreeReward { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemAmount> ThresholdReward { get; init; } = [];
}
