/*
 * Joins the server's quest state with the design data to build what the quest book and the details
 * dialog show. Both list methods take the same path: convert each quest with a method that returns
 * null if it can't be shown, drop the nulls, and order the rest in Sorted. Cards and pages both
 * take their tasks from TasksOf, so they agree on which tasks exist and which are ticked. Nothing
 * is kept between calls.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Story;

/// <summary>Turns the server's quests into cards and pages.</summary>
sealed class DefaultQuestDataHandler : GameService
{
    /// <summary>
    /// An id without design data is logged and gives null, which callers take as a sign to leave
    /// the quest out, so one unknown quest doesn't cost the player the whole list.
    /// </summary>
    public StoryQuestType? TryGetQuestBalancingAsset(int questId)
    {
        var type = Design.Quests.Find(new(questId));
        if (type is null) Log.Error<DefaultQuestDataHandler>($"QuestId: {questId} doesn't exist.");
        return type;
    }

    /// <summary>
    /// For the order, completed means ShowCompletedCellBackground here, so a quest whose goods are
    /// all at hand moves up among the completed ones while its state is still in progress.
    /// </summary>
    public List<QuestCellViewData> GetQuestCellViewData(IEnumerable<QuestParam> quests) => Sorted(
        quests.Select(TryGetQuestCellViewData).OfType<QuestCellViewData>(),
        card => card.QuestId, card => card.ShowCompletedCellBackground);

    /// <summary>A quest that has a giver is shown alone.</summary>
    public List<QuestDetailsViewData> FillQuestDetailsViewData(IEnumerable<QuestParam> quests, QuestParam focus)
    {
        // The giver's quest bypasses the scroller's filter, so it gets its page even when
        // completed. Any other completed quest is filtered out, even if it is the focus.
        var shown = TryGetQuestBalancingAsset(focus.QuestId) is { IsQuestGiverQuest: true }
            ? [focus]
            : quests.Where(ShouldQuestBeShownInQuestDetailsScroller);
        return Sorted(shown.Select(TryGetQuestDetailsViewData).OfType<QuestDetailsViewData>(),
            page => page.QuestId, page => page.QuestState == QuestStateType.Completed);
    }

    public QuestDetailsViewData? TryGetQuestDetailsViewData(QuestParam quest)
    {
        // Unlike a card, a page is built whatever ShowInQuestBook says; the scroller's filter
        // tests that flag beforehand.
        if (TryGetQuestBalancingAsset(quest.QuestId) is not { } type) return null;
        var utils = Get<IQuestTaskConfigUtils>();
        return new()
        {
            QuestId = quest.QuestId,
            QuestState = quest.State,
            Title = LocalizerParams.CreateText(type.TitleLocalizationKey),
            Description = LocalizerParams.CreateText(type.DescriptionLocalizationKey),
            FullBodyCharacterReference = type.QuestDetailsCharacter,
            EndTimestamp = quest.EndTime,
            LastLevel = type.LastLevel,
            Rewards = type.Reward,
            IsGiveResourceQuest = type.IsGiveResourceQuest,
            TaskData =
            [
                .. TasksOf(quest, type).Select(each => new QuestDetailsViewData.TaskViewData
                {
                    QuestTaskBalancing = each.Task,
                    CurrentAmount = GetTaskAmount(each.Progress.CurrentValue, each.Task),
                    TargetAmount = GetTaskAmount(each.Progress.TargetValue, each.Task),
                    ShouldShowCheckmark = each.IsTicked,
                    ShouldShowProgressNumbers = ShouldTaskShowProgress(each.Task.Kind),
                    ShowGuidanceButton = !each.IsTicked && utils.HasGuidance(each.Config),
                    TaskIcon = Design.GetTaskIcon(each.Task),
                    Description = utils.GetTaskDescription(each.Config, each.Task),
                }),
            ],
        };
    }

    /// <summary>
    /// A find-item task keeps its progress as a bit mask with one bit per find, so the amount is
    /// the number of set bits: a current value of 5 (binary 101) against a target of 7 (111) shows
    /// as 2 of 3.
    /// </summary>
    static int GetTaskAmount(int value, QuestTask task) =>
        task.Kind == QuestTaskKind.FindItem ? BitOperations.PopCount((uint)value) : value;

    static bool ShouldTaskShowProgress(QuestTaskKind kind) => kind is not (QuestTaskKind.HaveBuildingLevelOfGroup
        or QuestTaskKind.JoinSocial or QuestTaskKind.ReachThreshold or QuestTaskKind.HaveBuildingGround);

    bool ShouldQuestBeShownInQuestDetailsScroller(QuestParam quest) => quest.State != QuestStateType.Completed
        && TryGetQuestBalancingAsset(quest.QuestId) is { ShowInQuestBook: true, IsQuestGiverQuest: false };

    QuestCellViewData? TryGetQuestCellViewData(QuestParam quest) =>
        TryGetQuestBalancingAsset(quest.QuestId) is not { ShowInQuestBook: true } type ? null : new()
        {
            QuestId = quest.QuestId,
            Title = LocalizerParams.CreateText(type.TitleLocalizationKey),
            CharacterReference = type.QuestBookCharacter,
            EndTimestamp = quest.EndTime,
            LastLevel = type.LastLevel,
            QuestState = quest.State,
            IsQuestGiverQuest = type.IsQuestGiverQuest,
            IsGiveResourceQuest = type.IsGiveResourceQuest,
            SortingPriority = type.SortingPriority,
            RewardCount = type.Reward.Count,
            TaskData =
            [
                .. TasksOf(quest, type)
                    .Select(each => new QuestCellViewData.TaskViewData(Design.GetTaskIcon(each.Task), each.IsTicked)),
            ],
        };

    /// <summary>
    /// Runs lazily: the inventory is read and errors are logged while the caller enumerates. The
    /// order is that of the server's task list.
    /// </summary>
    IEnumerable<(QuestTaskParam Progress, QuestTask Task, QuestTaskConfig Config, bool IsTicked)> TasksOf(
        QuestParam quest, StoryQuestType type)
    {
        foreach (var progress in quest.Task)
        {
            if (type.TryGetQuestTask(progress.TaskId) is not { } task) continue;
            if (Design.TryGetQuestTaskConfigData(task) is not { } config)
            {
                Log.Error<DefaultQuestDataHandler>($"No QuestTaskConfigData for task id {progress.TaskId} found!");
                continue;
            }
            // Goods at hand tick a task before they are handed in: with a target of 40 and 45 in
            // the inventory it is ticked even at a current value of 0. The inventory is read only
            // if the first two tests fail.
            var isTicked = quest.State == QuestStateType.Completed
                || task.IsDone(progress.CurrentValue, progress.TargetValue)
                || (task is { Kind: QuestTaskKind.GiveResource, Item: { } item }
                    && Get<IPlayerInventoryService>().GetAmount(item) >= progress.TargetValue);
            yield return (progress, task, config, isTicked);
        }
    }

    /// <summary>
    /// Booleans sort false first, hence the descending keys. Among equals the higher priority wins,
    /// then the lower level, and the id settles ties so that the order doesn't depend on the input.
    /// The indexer needs no null check, as entries exist only for quests whose type was found.
    /// </summary>
    List<T> Sorted<T>(IEnumerable<T> entries, Func<T, int> idOf, Func<T, bool> isCompleted) =>
    [
        .. from entry in entries
           let type = Design.Quests[new Id<StoryQuestType>(idOf(entry))]
           orderby isCompleted(entry) descending, type.IsQuestGiverQuest descending, type.SortingPriority descending,
               type.MinPlayerLevel, type.Id.Value
           select entry,
    ];
}
