/*
 * Turns a point total into a place on a threshold ladder, and finds the ladders of events and the
 * brackets of ladders. GetThresholdEventProgressInformation is the core: it looks up ladder and
 * bracket, walks the bracket's steps and has GetProgressPercent work out the share between the
 * last two requirements. If either lookup fails, it logs the error and returns Unknown instead of
 * throwing. Requirements count without the bracket's free points throughout that walk.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <param name="Level">How many thresholds are passed.</param>
/// <param name="Progress">The share of the way to the next one; above 1 beyond the end of a ladder.</param>
/// <param name="NextRequirement">All points that the next one needs, without the free ones.</param>
public readonly record struct ThresholdProgress(int Level, double Progress, int NextRequirement);

/// <summary>The arithmetic of ladders that all screens share.</summary>
public static class ThresholdEventUtils
{
    /// <summary>
    /// Stands for a failed lookup: nothing passed, an empty bar and a next requirement as high as
    /// an int goes.
    /// </summary>
    static readonly ThresholdProgress Unknown = new(0, 0, int.MaxValue);

    public static ThresholdEventType? LadderOf(this DesignData design, EventParam run) =>
        design.ThresholdEvents.Find(design.EventOf(run)?.ThresholdEventId);

    public static ThresholdEventType? LadderOf(this DesignData design, Id<EventType> type) =>
        design.ThresholdEvents.Find(design.Events.Find(type)?.ThresholdEventId);

    public static bool TryGetLevelBracketForId(
        this ThresholdEventType ladder, int levelBracketId, [NotNullWhen(true)] out EventLevelBracket? bracket) =>
        (bracket = ladder.FindBracket(levelBracketId)) is not null;

    /// <summary>
    /// An unknown bracket gives an empty list and no log entry, unlike RequireBracket.
    /// </summary>
    public static IReadOnlyList<EventThreshold> GetThresholdsForLevelBracket(
        this ThresholdEventType ladder, int levelBracketId) => ladder.FindBracket(levelBracketId)?.Threshold ?? [];

    /// <summary>
    /// An unknown bracket counts as having no free points, again without a log entry.
    /// </summary>
    public static int GetRequiredPointsForFreeThresholds(this ThresholdEventType ladder, int levelBracketId) =>
        ladder.FindBracket(levelBracketId)?.FreePoints ?? 0;

    /// <summary>The bracket to go by while the server has set none.</summary>
    public static int GetPredictedLevelBracketId(this ThresholdEventType ladder, IPlayerFacts player)
    {
        // The player's facts are tested against the requirements of the brackets; if none fits,
        // the error is logged and the id is 0.
        if (ladder.PredictBracket(wanted => wanted.AreMet(player)) is { } bracket) return bracket.LevelBracketId;
        Error($"Found no level brackets for threshold event {ladder.Name} with balancingId {ladder.Id.Value}");
        return 0;
    }

    /// <param name="points">Without the bracket's free points.</param>
    public static ThresholdProgress GetThresholdEventProgressInformation(
        this DesignData design, Id<ThresholdEventType> id, long points, int levelBracketId)
    {
        if (design.ThresholdEvents.Find(id) is not { } ladder)
        {
            Error($"Did not find threshold event with balancingId {id.Value}");
            return Unknown;
        }
        if (RequireBracket(ladder, levelBracketId) is not { } bracket) return Unknown;

        var (count, free) = (bracket.Threshold.Count, bracket.FreePoints);
        // With 10 thresholds and a LoopStartIndex of 8 this is 3; without a loop it is 1. It must
        // not fall below 1, as the walk divides by it.
        var loopLength = Math.Max(1, count - (bracket.LoopStartIndex ?? count) + 1);
        // Free points shift the whole ladder down. With 50 free, steps at 50 and 150 become 0 and
        // 100, so a player with 25 points has passed one threshold and is a quarter of the way to
        // the next.
        long previous = -free, next = -free;
        var passed = 0;
        // If the steps run out, previous and next still span the last one, so the share can exceed
        // 1: steps at 100 and 200 with 250 points give 1.5.
        foreach (var step in bracket.Steps())
        {
            (previous, next) = (next, step.Points - free);
            if (next > points) break;
            passed++;
            // Exactly at the end of a round the bar stays full.
            if (next == points && passed >= count && (passed - count) % loopLength == 0) break;
        }
        // The walk uses long, so the requirement is capped before the cast to int.
        return new(passed, GetProgressPercent(points, previous, next), (int)Math.Min(next, int.MaxValue));
    }

    public static int GetThresholdNumberForPoints(
        this DesignData design, Id<ThresholdEventType> id, long points, int levelBracketId) =>
        design.GetThresholdEventProgressInformation(id, points, levelBracketId).Level;

    /// <summary>
    /// From 100 to 300, 150 points give .25. The result is not clamped: it is negative below the
    /// current requirement and above 1 past the next. Equal requirements count as full, which also
    /// avoids a division by zero.
    /// </summary>
    public static double GetProgressPercent(long points, long currentRequirement, long nextRequirement) =>
        nextRequirement == 0 || nextRequirement == currentRequirement
            ? 1
            : (double)(points - currentRequirement) / (nextRequirement - currentRequirement);

    /// <summary>Null if the event has no ladder.</summary>
    public static async Task<EventThresholdParam?> GetEventThresholdParamWithSetLevelBracketAsync(
        this IEventService events, int serverEventId)
    {
        // Awaited before the lookup, so that the state is read only after the brackets have been
        // requested.
        await events.GetThresholdEventLevelBracketsAsync(serverEventId);
        return events.TryGetEventThresholdByServerId(serverEventId, out var state) ? state : null;
    }

    /// <summary>
    /// For callers that cannot go on without a bracket: a miss is logged with both ids, and null
    /// tells them to stop.
    /// </summary>
    internal static EventLevelBracket? RequireBracket(ThresholdEventType ladder, int levelBracketId)
    {
        if (ladder.TryGetLevelBracketForId(levelBracketId, out var bracket)) return bracket;
        Error($"Did not find level bracket with id {levelBracketId} for threshold event {ladder.Name} "
            + $"with balancingId {ladder.Id.Value}");
        return null;
    }

    static void Error(string text) => Log.Error<ThresholdEventType>(text);
}
