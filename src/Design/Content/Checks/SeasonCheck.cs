/*
 * Checks that events of the season kind lead to a season, then goes through each season's track
 * and quest slots. The checks of the track compare neighbours, so they rely on the order in which
 * its steps are listed.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Each season's track can be claimed from its start to its end, and each slot has tasks.</summary>
static class SeasonCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var type in design.Events.Where(type => type.Kind == EventKind.SeasonFestival))
            report.If(design.SeasonOf(type) is null, type, nameof(type.Name), "its \"eventTypeId\" must be a season");
        foreach (var season in design.SeasonFestivals)
        {
            var track = season.Threshold;
            If(track.Count == 0, "a season needs a threshold");
            // Pairs each step with the next. Points of 10, 20 and 20 are reported, as equal ones
            // don't rise; a single step has no pair and passes.
            If(track.Zip(track.Skip(1)).Any(pair => pair.First.RequiredPoints >= pair.Second.RequiredPoints),
                "each threshold needs more points than the one before");
            If(track.Any(step => step.ThresholdReward is null), "each threshold needs a free reward");
            // Skips to the first vault level, after which no ordinary one may follow. A track
            // without a vault passes.
            If(track.SkipWhile(step => !step.IsVaultLevel).Any(step => !step.IsVaultLevel),
                "the levels of the vault come last");
            foreach (var slot in season.QuestSlot.Where(slot => !slot.Skip))
            {
                // This also holds when there are no season quests at all, so each slot that isn't
                // skipped is then reported.
                If(design.SeasonFestivalQuests.All(quest => quest.SlotId != slot.SlotId),
                    $"no quest belongs to slot {slot.SlotId}");
                If(slot is { Type: QuestSlotKind.SeasonalEvent, EventId: null }, $"slot {slot.SlotId} needs an event");
            }

            void If(bool isWrong, string text) => report.If(isWrong, season, nameof(season.Name), text);
        }
    }
}
