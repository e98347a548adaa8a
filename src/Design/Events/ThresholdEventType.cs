using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>A ladder of rewards for collected points.</summary>
public sealed record ThresholdEventType : IRecord<ThresholdEventType>
{
    public Id<ThresholdEventType> Id { get; init; }
    public string Name { get; init; } = "";
    public InventoryItemData PointsType { get; init; }

    /// <summary>A player keeps the first whose requirements aren't all met, else the last.</summary>
    public IReadOnlyList<EventLevelBracket> LevelBrackets { get; init; } = [];

    /// <summary>What the event says as it goes on, in any order.</summary>
    public IReadOnlyList<ThresholdDefinition> ThresholdDefinitions { get; init; } = [];

    public IReadOnlyList<int> HighlightedThresholdIds { get; init; } = [];

    public ThresholdEventDialogKind ThresholdEventDialog { get; init; }

    /// <summary>Played by the delivery dialog if the player opens it before having seen the event.</summary>
    public Id<ConversationType>? IntroConversation { get; init; }

    public EventLevelBracket? FindBracket(int levelBracketId) =>
        LevelBrackets.FirstOrDefault(bracket => bracket.LevelBracketId == levelBracketId);

    /// <summary>The one that a player who has none yet would get.</summary>
    public EventLevelBracket? PredictBracket(Func<Requirements?, bool> areMet) =>
        LevelBrackets.FirstOrDefault(bracket => !areMet(bracket.Requirements)) ?? LevelBrackets.LastOrDefault();

    public bool DoesLevelBracketHaveFreeReward(int levelBracketId) =>
        FindBracket(levelBracketId)?.Threshold.Any(step => step.FreeReward) ?? false;

    /// <summary>Null below the first.</summary>
    public ThresholdDefinition? GetDefinitionForThreshold(int currentThreshold) => ThresholdDefinitions
        .OrderBy(definition => definition.NeededThreshold)
        .LastOrDefault(definition => definition.NeededThreshold <= currentThreshold);

    public bool IsThresholdHighlighted(int thresholdId) => HighlightedThresholdIds.Contains(thresholdId);
}

public enum ThresholdEventDialogKind
{
    /// <summary>The player hands in points, and every threshold that they pass pays by itself.</summary>
    Deliver,

    /// <summary>Held points count at once, and the player collects each threshold.</summary>
    Collect,
}

public sealed record ThresholdDefinition
{
    public int NeededThreshold { get; init; }
    public string DescriptionKey { get; init; } = "";

    /// <summary>The sound when the threshold's rewards are collected; empty = none.</summary>
    public string CollectRewardAudio { get; init; } = "";
}

public sealed record EventLevelBracket
{
    public int LevelBracketId { get; init; }

    /// <summary>Points that one delivery may hold; 0 = any.</summary>
    public int DeliveryCap { get; init; }

    /// <summary>The step, counted from 1, at which the ladder starts over after its last; none = it ends.</summary>
    public int? LoopStartIndex { get; init; }

    public Requirements? Requirements { get; init; }
    public IReadOnlyList<EventThreshold> Threshold { get; init; } = [];

    /// <summary>Those of the free thresholds: everybody begins with them, and no display counts them.</summary>
    public int FreePoints => Threshold.Where(step => step.FreeReward).Sum(step => step.AdditionalRequiredPoints);

    /// <summary>How many of the held points one delivery takes.</summary>
    public long Deliverable(long held) => DeliveryCap > 0 ? Math.Min(held, DeliveryCap) : held;

    /// <summary>The ladder with the points that each step needs in all. It may have no end.</summary>
    public IEnumerable<(EventThreshold Threshold, long Points)> Steps()
    {
        var points = 0L;
        foreach (var threshold in Threshold)
            yield return (threshold, points += threshold.AdditionalRequiredPoints);
        if (LoopStartIndex is not ({ } start and >= 1))
            yield break;
        var loop = Threshold.Skip(start - 1).ToList();
        while (loop.Sum(threshold => (long)threshold.AdditionalRequiredPoints) > 0)
            foreach (var threshold in loop)
                yield return (threshold, points += threshold.AdditionalRequiredPoints);
    }

    public int StepsReached(long points) => Steps().TakeWhile(step => step.Points <= points).Count();
}

public sealed record EventThreshold
{
    public int ThresholdId { get; init; }

    /// <summary>Points beyond the step before.</summary>
    public int AdditionalRequiredPoints { get; init; }

    public bool FreeReward { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> ThresholdReward { get; init; } = [];
}
