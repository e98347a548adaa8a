using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>A threshold of the delivery dialog. Its mark stands in the middle of its bar.</summary>
sealed record ThresholdEventCellViewData(
    int ThresholdNumber, long PointRequirement, IReadOnlyList<ItemTransaction> Rewards,
    float ProgressBarFillPercentage, bool IsThresholdCompleted, bool IsHighlighted,
    LocalizerParams ProgressTooltipLocalizerParams, string CollectRewardAudioReference);

/// <summary>Extra ones belong to the part of a ladder that repeats.</summary>
enum ThresholdRewardType { Default = 0, Extra = 1 }

/// <summary>A threshold of the collect dialog.</summary>
sealed record ThresholdEventRewardCellData(
    int ThresholdNumber, ThresholdRewardType ThresholdRewardType, IReadOnlyList<ItemTransaction> Rewards,
    float ProgressBarFillNormalized, bool IsThresholdCompleted, bool IsReadyToCollect, Func<Task> CollectCallbackAsync);

/// <summary>Lists a ladder from its beginning up to some thresholds beyond those that are collected.</summary>
/// <param name="shouldLookAheadAutoUpdate">Lists up to the repeating part, and of that only what is near.</param>
sealed class ThresholdEventCellViewDataFactory(
    ThresholdEventType ladder, bool shouldLookAheadAutoUpdate = false, int lookAhead = 7)
{
    readonly record struct Entry(int Number, EventThreshold Threshold, long Requirement);

    /// <param name="lastClaimedRequirement">All points that the last collected threshold needed.</param>
    /// <param name="claimedCount">How many thresholds are collected.</param>
    public List<ThresholdEventCellViewData> FillWithCellViewData(
        int lastClaimedRequirement, long points, int levelBracketId, out int claimedCount)
    {
        var listed = List(ladder.FindBracket(levelBracketId), lastClaimedRequirement, points, out claimedCount);
        var claimed = claimedCount;
        return listed.ConvertAll(entry => new ThresholdEventCellViewData(
            entry.Number, entry.Requirement, entry.Threshold.ThresholdReward,
            entry.Number - 1 > claimed ? 0 : GetProgressBarFill(listed, entry, points),
            IsThresholdCompleted: points >= entry.Requirement,
            ladder.IsThresholdHighlighted(entry.Threshold.ThresholdId),
            LocalizerParams.CreateText("displays.pair", points, entry.Requirement),
            ladder.GetDefinitionForThreshold(entry.Number)?.CollectRewardAudio ?? ""));
    }

    /// <summary>The same for the collect dialog. Only the first threshold that waits can be collected.</summary>
    /// <param name="collectAsync">Gets the additional points of the threshold.</param>
    public List<ThresholdEventRewardCellData> FillWithCellViewData(
        int lastClaimedRequirement, long points, int levelBracketId, Func<int, Task> collectAsync, out int claimedCount)
    {
        var bracket = ladder.FindBracket(levelBracketId);
        var listed = List(bracket, lastClaimedRequirement, points, out claimedCount);
        var claimed = claimedCount;
        return listed.ConvertAll(entry => new ThresholdEventRewardCellData(
            entry.Number,
            entry.Number >= (bracket!.LoopStartIndex ?? 0) ? ThresholdRewardType.Extra : ThresholdRewardType.Default,
            entry.Threshold.ThresholdReward,
            GetProgressBarFill(listed, entry, points),
            IsThresholdCompleted: points >= entry.Requirement && entry.Number <= claimed,
            IsReadyToCollect: points >= entry.Requirement && entry.Number == claimed + 1,
            () => collectAsync(entry.Threshold.AdditionalRequiredPoints)));
    }

    /// <summary>A cell's bar runs from halfway after the threshold before to halfway towards the next.</summary>
    static float GetProgressBarFill(List<Entry> listed, Entry entry, long points)
    {
        var beyond = points - entry.Requirement;
        if (beyond == 0) return .5f;
        if (beyond > 0 && entry.Number < listed.Count)
            return MathF.Min(1, (float)beyond / listed[entry.Number].Threshold.AdditionalRequiredPoints + .5f);
        var share = 1 + (float)beyond / entry.Threshold.AdditionalRequiredPoints;
        return MathF.Max(0, entry.Number == 1 ? share / 2 : share - .5f);
    }

    List<Entry> List(EventLevelBracket? bracket, int lastClaimedRequirement, long points, out int claimedCount)
    {
        List<Entry> listed = [];
        claimedCount = 0;
        foreach (var (threshold, requirement) in bracket?.Steps() ?? [])
        {
            listed.Add(new(listed.Count + 1, threshold, requirement));
            if (requirement <= lastClaimedRequirement)
            {
                claimedCount++;
                continue;
            }
            if (shouldLookAheadAutoUpdate && listed.Count <= bracket!.Threshold.Count)
                lookAhead = LookAhead((bracket.LoopStartIndex ?? 0) - 1 - claimedCount, points - requirement);
            if (listed.Count - claimedCount >= lookAhead) break;
        }
        return listed;
    }

    static int LookAhead(int openBeforeLoop, long pointsBeyond) => openBeforeLoop switch
    {
        > 1 => openBeforeLoop,
        1 => pointsBeyond > 0 ? 2 : 1,
        _ => pointsBeyond >= 0 ? 2 : 1,
    };
}
