/*
 * Answers the client's quest commands. A handler looks up the quest in the player's list, which
 * refuses an unknown one, changes its values or state, and lets QuestProgress decide whether it is
 * now complete. Completing gives nothing yet: the reward comes only with Finish, which also has
 * the engine review what opens next.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>What a player does with quests: start them, hand in goods, find things, take rewards.</summary>
sealed class QuestFeature(DesignData design, QuestEngine engine, Cashier cashier) : Feature
{
    QuestProgress Progress => engine.Progress;

    [Command(CommandCode.QuestInfo)]
    QuestInfoResponse List(Player player, QuestInfoRequest request) => new() { Quest = { engine.All(player) } };

    /// <summary>One that is started already stays as it is.</summary>
    [Command(CommandCode.StartQuest)]
    StartQuestResponse Start(Player player, StartQuestRequest request)
    {
        var quest = player.Quests.Get(request.QuestType, request.QuestId);
        Progress.Start(player, quest);
        return new() { Quest = Progress.ToParam(quest) };
    }

    [Command(CommandCode.StartDailyQuests)]
    StartDailyQuestsResponse StartDaily(Player player, StartDailyQuestsRequest request)
    {
        var quests = player.Quests.OfType(QuestType.DailyQuest).ToList();
        quests.ForEach(quest => Progress.Start(player, quest));
        return new() { Quest = { engine.ToParams(quests) } };
    }

    /// <summary>For the tasks that only the player can call done. Those that are done already cost nothing.</summary>
    [Command(CommandCode.CompleteQuestTask)]
    CompleteQuestTaskResponse CompleteTasks(Player player, CompleteQuestTaskRequest request)
    {
        var quest = player.Quests.Get(request.QuestType, request.QuestId);
        var costs = new List<ItemTransaction>();
        // A request full of one id would otherwise hold up everybody for a tenth of a second.
        foreach (var id in request.TaskId.Distinct())
        {
            // Only what is still missing is charged: with an amount of 10 and 4 on record, 6 are
            // paid. A task without an item adds no cost.
            var task = TaskOf(quest, id, QuestTaskKind.GiveResource, QuestTaskKind.JoinSocial);
            if (task.Item is { } item)
                costs.Add(new(item, Math.Max(0, task.Amount - quest.Values.GetValueOrDefault(id))));
            // Setting the full amount is what makes a repeated request cost 0.
            quest.Values[id] = task.Amount;
        }
        // One payment covers the tasks of the whole request.
        cashier.Pay(player, costs, request.MissingItem);
        Progress.Start(player, quest);
        return new() { Quest = Progress.ToParam(quest) };
    }

    [Command(CommandCode.FindQuestItem)]
    FindQuestItemResponse Find(Player player, FindQuestItemRequest request)
    {
        var quest = player.Quests.Get(QuestType.DefaultQuest, request.QuestId);
        var all = TaskOf(quest, request.TaskId, QuestTaskKind.FindItem).TargetValue(design);
        // The range is tested first because an int shift wraps at 32, so position 32 would pass as
        // bit 0. With a target of 7, position 2 is accepted and position 3 refused.
        if (request.Position is < 0 or >= QuestTaskConfig.MaxVisualItems || (all & (1 << request.Position)) == 0)
            throw new Refused(StatusCode.InvalidBitPosition);
        // Finding the same thing twice changes nothing: 1 with position 2 added is 5, and stays 5.
        quest.Values[request.TaskId] = quest.Values.GetValueOrDefault(request.TaskId) | (1 << request.Position);
        // Advance and not Start, so that finding something doesn't accept a new quest.
        Progress.Advance(player, quest);
        return new() { Quest = Progress.ToParam(quest) };
    }

    [Command(CommandCode.FinishQuest)]
    FinishQuestResponse Finish(Player player, FinishQuestRequest request)
    {
        var quest = player.Quests.Get(request.QuestType, request.QuestId);
        // Branches off before the check for completion, since a mission is given up while it is
        // unfinished.
        if (request.Remove) return GiveUp(player, quest);
        if (quest.State != QuestStateType.Completed || Progress.RecordOf(quest) is not { } record)
            throw new Refused(StatusCode.QuestNotCompleted);
        // A second request fails the check above, so the reward is earned once. A daily quest
        // stays listed in this state, which TaskReader counts.
        quest.State = QuestStateType.Finished;
        if (quest.Type == QuestType.DefaultQuest) engine.Story.Finish(player, quest);
        player.Inventory.Earn(record.Reward);
        // Reported only after the state and the story's finished set are up to date, because tasks
        // that ask for finished quests read both.
        player.Report(new QuestFinished(quest.Type, quest.Id));
        return new() { Quest = { engine.ToParams([quest, .. engine.Review(player)]) } };
    }

    FinishQuestResponse GiveUp(Player player, Quest mission)
    {
        if (mission.Type != QuestType.CruiseShipQuest) throw new Refused(StatusCode.InvalidQuestType);
        player.Quests.Quests.Remove(mission);
        // The mission has left the list already; the state is set for the answer, which tells the
        // client to drop it.
        mission.State = QuestStateType.Removed;
        player.Report(new QuestGivenUp(mission.Type, mission.Id));
        return new() { Quest = { Progress.ToParam(mission) } };
    }

    /// <summary>
    /// An unknown task and a quest without a design record are refused alike; a task of another
    /// kind gets its own status.
    /// </summary>
    QuestTask TaskOf(Quest quest, int id, params QuestTaskKind[] kinds)
    {
        var task = Progress.RecordOf(quest)?.TryGetQuestTask(id) ?? throw new Refused(StatusCode.InvalidQuestTask);
        return kinds.Contains(task.Kind) ? task : throw new Refused(StatusCode.QuestTaskNotFinishable);
    }
}
