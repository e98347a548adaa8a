/*
 * Compares the season's quests with those of the update before, and raises a toast where a known
 * quest has turned to completed. SeasonTasks passes its whole merged list after every update,
 * together with the method that tells a change from a complete list.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Raises a toast for each task that has just been completed.</summary>
sealed class SeasonFestivalQuestNotificationChecker(Toolbox tools)
{
    /// <summary>
    /// Stays empty until the first update, so a quest that is seen for the first time raises no
    /// toast.
    /// </summary>
    List<QuestParam> previous = [];

    /// <summary>A complete list is no news: it comes after a login or a pause.</summary>
    public void UpdateQuestsToCheck(IReadOnlyList<QuestParam> quests, QuestUpdateMethod method)
    {
        if (method == QuestUpdateMethod.Additive)
            foreach (var quest in quests.Where(quest => quest.State == QuestStateType.Completed))
                if (previous.Find(known => known.QuestId == quest.QuestId) is { } before && before.State != quest.State)
                    Notify(quest, before);
        // The copy matters: the caller hands over the same list each time and changes it in place,
        // so a kept reference would never differ.
        previous = [.. quests];
    }

    void Notify(QuestParam quest, QuestParam before)
    {
        var design = tools.Get<IBalancingDataService>().Current;
        if (design.SeasonFestivalQuests.Find(new(quest.QuestId)) is not { Task: [var task, ..] }
            || quest.Task is not [var now, ..])
            return;

        if (design.TryGetQuestTaskConfigData(task) is null)
            Log.Error<SeasonFestivalQuestNotificationChecker>($"No QuestTaskConfigData for task id {now.TaskId} found");
        else
            tools.Get<IInGameNotificationService>().ShowFinishedSeasonFestivalTaskNotification(new(
                design.GetTaskIcon(task), quest, before.Task.FirstOrDefault()?.CurrentValue ?? 0, now.CurrentValue,
                now.TargetValue));
    }
}
