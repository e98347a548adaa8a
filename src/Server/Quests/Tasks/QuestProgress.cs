using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>Moves the tasks of quests of every type, and completes the quests.</summary>
sealed class QuestProgress(DesignData design, Clock clock)
{
    readonly TaskCounter counter = new(design);
    readonly TaskReader reader = new(design);

    /// <summary>Null for a saved quest that the content has no more.</summary>
    public IQuestBalancingAsset? RecordOf(Quest quest) => design.FindQuest(quest.Reference);

    public IEnumerable<(int Id, QuestTask Task)> TasksOf(Quest quest) =>
        RecordOf(quest)?.Task.Select((task, index) => (index + 1, task)) ?? [];

    public bool IsDone(Quest quest, int taskId, QuestTask task) =>
        task.IsDone(quest.Values.GetValueOrDefault(taskId), task.TargetValue(design));

    public bool AreAllTasksDone(Quest quest) => TasksOf(quest).All(each => IsDone(quest, each.Id, each.Task));

    /// <summary>A quest that isn't the player's yet, with the old deeds counted.</summary>
    public Quest Create(Player player, QuestType type, int id, int endTime)
    {
        var quest = new Quest { Type = type, Id = id, EndTime = endTime };
        Advance(player, quest);
        return quest;
    }

    public void Start(Player player, Quest quest)
    {
        if (quest.State == QuestStateType.InProgressNew) quest.State = QuestStateType.InProgress;
        Advance(player, quest);
    }

    /// <summary>
    /// Counts the fact, if there is one, and reads the player's state. Tells whether anything changed. Deeds count from
    /// the moment at which a quest is offered, whenever the player looks at it.
    /// </summary>
    public bool Advance(Player player, Quest quest, Fact? fact = null)
    {
        if (!quest.IsUnderWay) return false;
        var hasChanged = false;
        foreach (var (id, task) in TasksOf(quest))
        {
            var before = quest.Values.GetValueOrDefault(id);
            var counted = fact != null ? counter.Count(task, fact) : 0;
            // What the player has had once is enough, even if it is gone before the other tasks are done.
            var read = IsDone(quest, id, task) || !TaskReader.MayBeChangedBy(fact, task)
                ? null
                : reader.Read(player, quest, task);
            if (counted == 0 && read is null) continue;
            var after = (int)Math.Clamp(read ?? before + counted, 0, task.Amount);
            if (after != before) quest.Values[id] = after;
            hasChanged |= after != before;
        }
        return TryComplete(quest) || hasChanged;
    }

    public QuestParam ToParam(Quest quest)
    {
        var isKept = quest.State == QuestStateType.Completed && quest.Type == QuestType.DefaultQuest;
        var endTime = isKept ? 0 : quest.EndTime;
        return new()
        {
            Type = quest.Type,
            QuestId = quest.Id,
            State = quest.State,
            EndTime = endTime,
            RemainingTime = Math.Max(0, endTime - clock.Now),
            Task =
            {
                TasksOf(quest).Select(each => new QuestTaskParam
                {
                    TaskId = each.Id,
                    CurrentValue = quest.Values.GetValueOrDefault(each.Id),
                    TargetValue = each.Task.TargetValue(design),
                }),
            },
        };
    }

    bool TryComplete(Quest quest)
    {
        var mayComplete = quest.IsAccepted || design.Constants.SkipQuestStateNewWhenCompleted;
        if (!mayComplete || !AreAllTasksDone(quest)) return false;
        quest.State = QuestStateType.Completed;
        return true;
    }
}
