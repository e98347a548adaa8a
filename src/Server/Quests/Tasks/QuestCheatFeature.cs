/*
 * Changes a player's quests at a developer's command: their task values, their end times, or which
 * quests are listed at all. Each handler does its own checks before its first write. It then hands
 * the quests it touched to Tell, which pushes them and builds the answer from the same list.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>
/// Lets developers move quests on. The changes are pushed as well, since a client applies no such answer.
/// </summary>
sealed class QuestCheatFeature(DesignData design, Clock clock, QuestEngine engine) : Feature
{
    /// <summary>Task 0 = all of the quest's tasks.</summary>
    [Command(CommandCode.ProgressQuestTasksCheat)]
    ProgressQuestTasksCheatResponse ProgressTasks(Player player, ProgressQuestTasksCheatRequest request)
    {
        var quest = player.Quests.Get(request.QuestType, request.QuestId);
        var tasks =
            engine.Progress.TasksOf(quest).Where(each => request.TaskId is 0 || each.Id == request.TaskId).ToList();
        if (tasks.Count == 0 || !quest.IsUnderWay) throw new Refused(StatusCode.InvalidQuestTask);
        if (request.RemainingProgress < 0) throw new Refused(StatusCode.InvalidData);
        // A FindItem value is a set of bits, so progress is taken away by shifting: a target of 31
        // with 2 remaining becomes 7. The shift is done on 64 bits because an int shifted by 32
        // would stay as it is. Other kinds subtract: 10 with 3 remaining gives 7, and with 15
        // remaining 0.
        foreach (var (id, task) in tasks)
            quest.Values[id] = task.Kind == QuestTaskKind.FindItem
                ? (int)((ulong)(uint)task.TargetValue(design) >> Math.Min(request.RemainingProgress, 32))
                : Math.Max(0, task.Amount - request.RemainingProgress);
        // Accepts a new quest and completes it if nothing remains. A task that TaskReader can read
        // takes its value from the player's state again here, whatever was just written.
        engine.Progress.Start(player, quest);
        return new() { Quest = { Tell(player, [quest]) } };
    }

    /// <summary>The time of one daily quest is that of the whole day.</summary>
    [Command(CommandCode.SkipQuestTimesCheat)]
    SkipQuestTimesCheatResponse SetTimeLeft(Player player, SkipQuestTimesCheatRequest request)
    {
        var named = player.Quests.Quests.Find(quest => quest.Id == request.QuestId)
            ?? throw new Refused(StatusCode.InvalidQuestId);
        // TaskReader counts finished daily quests by equal end times, so moving one alone would
        // take it out of its round.
        List<Quest> quests = named.Type == QuestType.DailyQuest ? [.. player.Quests.OfType(named.Type)] : [named];
        quests.ForEach(quest => quest.EndTime = clock.EndAfter(request.RemainingTime));
        return new() { Quest = { Tell(player, quests) } };
    }

    [Command(CommandCode.RefreshDailyQuestsCheat)]
    RefreshDailyQuestsCheatResponse RefreshDaily(Player player, RefreshDailyQuestsCheatRequest request)
    {
        player.Quests.Quests.RemoveAll(quest => quest.Type == QuestType.DailyQuest);
        return new() { Quest = { Tell(player, engine.Daily.Review(player)) } };
    }

    [Command(CommandCode.ResetEventQuestsCheat)]
    ResetEventQuestsCheatResponse ResetEventQuests(Player player, ResetEventQuestsCheatRequest request)
    {
        var type = design.Events.Find(new(request.EventId)) ?? throw new Refused(StatusCode.InvalidEventId);
        var forgotten = design.Quests.Where(quest => quest.EventId == type.Id)
            .Select(quest => engine.Story.Forget(player, quest)).OfType<Quest>().ToList();
        // Forgetting has to come before the review, which passes over finished and removed quests.
        // One quest may be listed twice, first as closed and then as offered anew.
        return new() { Quest = { Tell(player, [.. forgotten, .. engine.Story.Review(player)]) } };
    }

    IEnumerable<QuestParam> Tell(Player player, List<Quest> changed)
    {
        engine.Push(player, changed);
        return engine.ToParams(changed);
    }
}
