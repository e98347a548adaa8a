/*
 * Reports calendar entries, ladders and island events whose numbers or references don't fit
 * together. Run goes through the three kinds one after the other, and each test stands alone, so
 * an entry with a wrong day is still tested for its turn. Days, turns, brackets and loop starts
 * are all counted from 1.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>The calendar can be computed, every ladder can be climbed, and each island knows its event.</summary>
static class EventCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var entry in design.Calendar) CheckEntry(design, entry, report);
        foreach (var ladder in design.ThresholdEvents)
        {
            report.If(ladder.LevelBrackets.Count == 0, ladder, nameof(ladder.Name), "a ladder needs a level bracket");
            foreach (var bracket in ladder.LevelBrackets) CheckBracket(bracket, report);
        }
        foreach (var type in design.Events.Where(type => type.Kind == EventKind.MysteryIslandEvent))
        {
            // An event without a ground passes, since the pattern below needs a ground that was
            // found and has no event.
            var ground = design.BuildingGrounds.Find(type.EventOrderboardsMetaData?.BuildingGroundId);
            report.If(ground is { RelatedEventId: null }, type, nameof(type.Name),
                $"{ground?.Name} does not have a specified event Id.");
        }
    }

    static void CheckEntry(DesignData design, CalendarEntry entry, ContentReport report)
    {
        const int Cycle = CalendarEntry.CycleDays;
        report.If(entry.Id.Value is < 1 or >= CalendarEntry.IdLimit, entry, nameof(entry.Id),
            $"ids of the calendar go from 1 to {CalendarEntry.IdLimit - 1}");
        report.If(entry.Day is < 1 or > Cycle, entry, nameof(entry.Day), $"days go from 1 to {Cycle}");
        report.If(entry.Days is < 1 or > Cycle, entry, nameof(entry.Days), $"it can last from 1 to {Cycle} days");
        report.If(entry.Turn < 1 || entry.Turn > entry.EveryCycles, entry, nameof(entry.Turn),
            $"turns go from 1 to {entry.EveryCycles}");
        // Looking at the first day alone is enough: if two runs overlap, one of them begins during
        // the other, and each entry has its turn in the loop. The entry that begins later is the
        // one reported.
        report.If(design.Calendar.Any(other => other != entry && other.Event == entry.Event && other.Covers(entry.Day)),
            entry, nameof(entry.Day), "the same event is still running on that day");
    }

    static void CheckBracket(EventLevelBracket bracket, ContentReport report)
    {
        report.If(bracket.LevelBracketId < 1, bracket, nameof(bracket.Threshold), "levelBracketId must be 1 or more");
        report.If(bracket.Threshold.Any(step => step.AdditionalRequiredPoints < 1), bracket, nameof(bracket.Threshold),
            "each threshold needs at least one additional point");
        // Drops the free steps at the beginning; a free one among the rest comes too late. Free,
        // free, paid passes, but free, paid, free is reported.
        report.If(bracket.Threshold.SkipWhile(step => step.FreeReward).Any(step => step.FreeReward),
            bracket, nameof(bracket.Threshold), "free thresholds come first");
        // The last threshold may be the start, so with 4 thresholds 1 to 4 pass and 5 is reported.
        report.If(bracket.LoopStartIndex < 1 || bracket.LoopStartIndex > bracket.Threshold.Count,
            bracket, nameof(bracket.LoopStartIndex), $"the loop must start at 1 to {bracket.Threshold.Count}");
    }
}
