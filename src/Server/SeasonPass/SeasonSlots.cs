/*
 * Decides which quests a player holds in the slots of a season. Review first withdraws what is
 * over, then goes through the slots, draws a quest for an open empty one and prolongs a completed
 * quest whose time has run out. A quest's slot is looked up in the content by the quest's id.
 * Nothing is pushed from here: callers pass the returned lists on.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Quests.Tasks;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.SeasonPass;

/// <summary>Gives each open slot of a season one quest, and another as often as the slot's kind says.</summary>
sealed class SeasonSlots(
    DesignData design, Clock clock, Calendar calendar, RequirementChecker requirements, QuestProgress progress)
{
    /// <summary>
    /// Removes the quests from the player and marks them Removed, so that the returned list can
    /// report them as gone. LeftOver is not touched; the caller must tidy it.
    /// </summary>
    public static List<Quest> Withdraw(Player player, Predicate<Quest> isMeant)
    {
        var withdrawn = player.Quests.Quests.FindAll(quest => quest.IsSeasonal && isMeant(quest));
        player.Quests.Quests.RemoveAll(withdrawn.Contains);
        withdrawn.ForEach(quest => quest.State = QuestStateType.Removed);
        return withdrawn;
    }

    /// <summary>Returns the quests that went, changed or came, in this order.</summary>
    public List<Quest> Review(Player player, RunningSeason season)
    {
        // Past the last threshold points bring nothing, and the game shows no tasks any more.
        var isAtTop = season.Type.Threshold is [.., var last] && season.Standing(player).HasReached(last);
        var withdrawn = Withdraw(player, quest => (isAtTop && quest.IsUnderWay) || IsOver(quest, season));
        // The same quest may be drawn again later, and an id that stayed here would count it as
        // over at once.
        season.Part.LeftOver.ExceptWith(withdrawn.Select(quest => quest.Id));
        if (isAtTop) return withdrawn;

        List<Quest> changed = [.. withdrawn];
        foreach (var slot in season.Type.QuestSlot)
        {
            var held = player.Quests.Quests.Find(quest => quest.IsSeasonal && RecordOf(quest)?.SlotId == slot.SlotId);
            // Draw comes last, so a closed slot uses up no random pick.
            if (held is null && EndOfTurn(slot, season.Run) is { } end && Draw(player, slot, withdrawn) is { } type)
            {
                var drawn = progress.Create(player, TypeOf(slot.Type), type.Id.Value, end);
                player.Quests.Quests.Add(drawn);
                changed.Add(drawn);
            }
            else if (held?.EndTime <= clock.Now)
            {
                // Only a completed quest gets here, as IsOver has let others go by their end time.
                // It gets a new end, but its id in LeftOver makes the next review withdraw it once
                // it is no longer Completed.
                held.EndTime = EndOfTurn(slot, season.Run) ?? season.Run.End;
                season.Part.LeftOver.Add(held.Id);
                changed.Add(held);
            }
        }

        return changed;
    }

    static QuestType TypeOf(QuestSlotKind kind) => kind switch
    {
        QuestSlotKind.Daily => QuestType.DailySeasonQuest,
        QuestSlotKind.Weekly => QuestType.WeeklySeasonQuest,
        QuestSlotKind.SeasonalEvent => QuestType.EventSeasonQuest,
        _ => QuestType.SeasonQuest,
    };

    SeasonFestivalQuestType? RecordOf(Quest quest) => design.SeasonFestivalQuests.Find(new(quest.Id));

    /// <summary>
    /// A quest whose slot the season lacks is over in any state. A finished one frees an unlimited
    /// slot at once, but holds a daily slot until its end time, so finishing early brings no second
    /// quest that day.
    /// </summary>
    bool IsOver(Quest quest, RunningSeason season) =>
        season.Type.QuestSlot.FirstOrDefault(slot => slot.SlotId == RecordOf(quest)?.SlotId) is not { } slot
        || quest.State switch
        {
            QuestStateType.Completed => false,
            QuestStateType.Finished when slot.Type == QuestSlotKind.SeasonalUnlimited => true,
            _ => quest.EndTime <= clock.Now || season.Part.LeftOver.Contains(quest.Id),
        };

    /// <summary>When a quest that is drawn now ends; null while the slot is closed.</summary>
    int? EndOfTurn(QuestSlot slot, EventRun run)
    {
        if (slot.Skip || clock.Now < run.Start + slot.DelayedUnlockTimer) return null;
        // Weeks count from the start of the run, days from the reset time. An event slot without
        // an event, or whose event isn't running, gives null and stays closed.
        var end = slot.Type switch
        {
            QuestSlotKind.Daily => NextPeriod(clock.Now, Day, design.Constants.DailyQuestUTCResetTimeOffset),
            QuestSlotKind.Weekly => NextPeriod(clock.Now, Week, run.Start),
            QuestSlotKind.SeasonalEvent => slot.EventId is { } own ? calendar.RunOf(own)?.End : null,
            _ => run.End,
        };
        // If the run ends at 1000 and the next reset is at 1200, the quest ends at 1000. A null
        // end compares as false and is returned as null.
        return end > run.End ? run.End : end;
    }

    /// <summary>Not the one that has just gone, if there is a choice.</summary>
    SeasonFestivalQuestType? Draw(Player player, QuestSlot slot, List<Quest> withdrawn)
    {
        var choices = design.SeasonFestivalQuests
            .Where(type => type.SlotId == slot.SlotId && requirements.Meets(player, type.Requirements)).ToList();
        // If 11 has just gone and 11 and 12 are possible, 12 is drawn; if 11 is the only choice,
        // it comes back.
        if (choices.Count > 1) choices.RemoveAll(type => withdrawn.Exists(quest => quest.Id == type.Id.Value));
        return player.Get<PlayerRandom>().Pick(choices, type => type.Weight);
    }
}
