using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;

/// <summary>Turns the season's quests and locked slots into rows.</summary>
sealed class SeasonFestivalQuestCellViewDataFactory(
    DesignData design, IQuestTaskConfigUtils utils, RunningSeason season, IReadOnlyList<QuestParam> quests, int now)
{
    const int CompletedSortOrder = -1, FinishedSortOrder = 10_000, LockedQuestSlotSortOrder = 50_000;

    /// <summary>Adds a type's rows and sorts all: completed quests, open ones, finished ones, locked slots.</summary>
    public void FillListWithSeasonFestivalQuestCellViewData(List<SeasonPassQuestCellViewData> list, QuestType type)
    {
        var sorted = list.Concat(LockedSlots(type)).Concat(Quests(type)).OrderBy(row => row.SortOrder).ToList();
        list.Clear();
        list.AddRange(sorted);
    }

    /// <summary>Rows keep their places. A new quest takes the first of those that have become free.</summary>
    public void UpdateExistingSeasonFestivalQuestCellViewData(
        List<SeasonPassQuestCellViewData> existing, QuestType type, IReadOnlyList<QuestType> additionalTypes)
    {
        List<SeasonPassQuestCellViewData> fresh = [];
        foreach (var each in additionalTypes.Prepend(type)) FillListWithSeasonFestivalQuestCellViewData(fresh, each);
        var before = existing.ToList();
        Queue<SeasonPassQuestCellViewData> newcomers =
            new(fresh.Where(row => row.QuestData is not null && !before.Exists(row.IsSameAs)));
        existing.Clear();
        foreach (var shown in before)
        {
            if (fresh.Find(shown.IsSameAs) is { } current) existing.Add(current);
            else if (newcomers.TryDequeue(out var newcomer)) existing.Add(newcomer);
        }

        foreach (var newcomer in newcomers)
        {
            Log.Warning<SeasonFestivalQuestCellViewDataFactory>(
                "Don't know where to insert new quest! Putting at the end.");
            existing.Add(newcomer);
        }
    }

    static QuestType? TypeOf(QuestSlot slot) => slot.Type switch
    {
        QuestSlotKind.Daily => QuestType.DailySeasonQuest,
        QuestSlotKind.Weekly => QuestType.WeeklySeasonQuest,
        QuestSlotKind.Seasonal => QuestType.SeasonQuest,
        QuestSlotKind.SeasonalEvent => QuestType.EventSeasonQuest,
        _ => null,
    };

    static void Error(string text) => Log.Error<SeasonFestivalQuestCellViewDataFactory>(text);

    static SeasonPassQuestCellViewData? LeaveOut(string why)
    {
        Error(why);
        return null;
    }

    static ItemTransaction? GetMainQuestReward(SeasonFestivalQuestType type)
    {
        if (type.Reward is [var reward, ..]) return reward;
        Error($"No reward found for {type.Name} (id {type.Id.Value})");
        return null;
    }

    static TitleSideButtonType GetTitleSideButtonType(QuestStateType state, bool hasGuidance, bool hasInfo) =>
        state == QuestStateType.Completed ? TitleSideButtonType.Checkmark
        : state == QuestStateType.Finished ? TitleSideButtonType.Empty
        : hasGuidance ? TitleSideButtonType.Guidance
        : hasInfo ? TitleSideButtonType.Info
        : TitleSideButtonType.Empty;

    static LocalizerParams GetTaskProgressParams(QuestParam quest)
    {
        if (quest.State == QuestStateType.Completed) return CreateText("season.collect");
        if (quest.State == QuestStateType.Finished) return CreateText("season.task.finished");
        if (quest.State > QuestStateType.Finished)
            Error($"Tried to get task progress localizer params with quest (id {quest.QuestId}) "
                + $"in unhandled state ({quest.State})");
        else if (quest.Task is [var task, ..]) return CreateText("displays.pair", task.CurrentValue, task.TargetValue);
        else Error($"No tasks found in season quest param for id {quest.QuestId}");
        return CreateUnlocalizedPlainText("");
    }

    static float GetTaskProgress(QuestParam quest)
    {
        if (quest.State == QuestStateType.Finished) return 0;
        if (quest.Task is [var task, ..]) return (float)task.CurrentValue / Math.Max(1, task.TargetValue);
        Error($"No tasks found in season quest param for id {quest.QuestId} (state: {quest.State})");
        return 0;
    }

    IEnumerable<SeasonPassQuestCellViewData> LockedSlots(QuestType type) =>
        from each in season.Type.QuestSlot.OrderBy(slot => slot.DelayedUnlockTimer).Index()
        let opens = season.UnlockTime(each.Item)
        where TypeOf(each.Item) == type && !each.Item.Skip && opens >= now
        // In the very second in which it opens, its quest may be there already.
        where !quests.Any(quest => RecordOf(quest)?.SlotId == each.Item.SlotId && quest.State != QuestStateType.Removed)
        select new SeasonPassQuestCellViewData(
            LockedQuestSlotSortOrder + each.Index, each.Item.SlotId, SlotData: new(int.CreateSaturating(opens)));

    /// <summary>Of several in one slot, the one that is least far.</summary>
    IEnumerable<SeasonPassQuestCellViewData> Quests(QuestType type) =>
        quests.Where(quest => quest.Type == type && quest.State != QuestStateType.Removed && RecordOf(quest) != null)
            .GroupBy(quest => RecordOf(quest)!.SlotId)
            .Select(slot => TryGetSeasonFestivalQuestCellViewDataForQuest(slot.MinBy(quest => quest.State)!))
            .OfType<SeasonPassQuestCellViewData>();

    SeasonFestivalQuestType? RecordOf(QuestParam quest) => design.SeasonFestivalQuests.Find(new(quest.QuestId));

    SeasonPassQuestCellViewData? TryGetSeasonFestivalQuestCellViewDataForQuest(QuestParam quest)
    {
        var (id, state) = (quest.QuestId, quest.State);
        if (RecordOf(quest) is not { } type) return LeaveOut($"No balancing found for quest id {id}");
        if (type.Task is not [var task, ..]) return LeaveOut($"No tasks found in quest {type.Name} (id {id})");
        if (design.TryGetQuestTaskConfigData(task) is not { } config)
            return LeaveOut("No QuestTaskConfigData for task id 1");

        var info = config.InfoButtonLocaKey ?? config.InfoLocalizationKey;
        var order = state switch
        {
            QuestStateType.Completed => CompletedSortOrder,
            QuestStateType.Finished => FinishedSortOrder,
            _ => type.SortOrder,
        };
        return new(order, type.SlotId, new()
        {
            QuestId = id,
            QuestState = state,
            QuestReward = GetMainQuestReward(type),
            TitleParams = CreateText(type.TitleLocalizationKey),
            TaskProgressParams = GetTaskProgressParams(quest),
            TaskProgressPercent = GetTaskProgress(quest),
            QuestEndTimestamp = quest.EndTime,
            ShowQuestTimer = quest.Type == QuestType.EventSeasonQuest,
            QuestType = quest.Type,
            TitleIcon = design.GetTaskIcon(task),
            DescriptionParams = utils.GetTaskDescription(config, task),
            InfoButtonParams = info is null ? CreateUnlocalizedPlainText("") : CreateText(info),
            TitleSideButtonType = GetTitleSideButtonType(state, utils.HasGuidance(config), info is not null),
        });
    }
}
