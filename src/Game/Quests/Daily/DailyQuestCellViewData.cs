/*
 * Turns the player's daily quests into entries ready for display. Create runs TryCreate on each
 * quest, drops those that give null and sorts the rest. Title, icons and reward come from the
 * design data, while state and progress come from the player's quest. Missing data is logged, and
 * depending on how much is lost the entry is left out or shown with an empty part.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using SkiaSharp;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>
/// The factory hands out the last four values. Unknown is what an unset field would hold, and the
/// cell shows no sign for it.
/// </summary>
public enum TitleSideButtonType { Unknown, Empty, Info, Guidance, Checkmark }

/// <summary>An entry of the daily quest dialog.</summary>
sealed record DailyQuestCellViewData
{
    public required int QuestId { get; init; }
    public required QuestStateType QuestState { get; init; }
    public required int SortOrder { get; init; }
    /// <summary>
    /// Null if the design lists no reward; otherwise the first one listed.
    /// </summary>
    public required ItemTransaction? QuestReward { get; init; }
    public required string TitleIcon { get; init; }
    public required SKColor TitleIconBackgroundColor { get; init; }
    public required LocalizerParams TitleParams { get; init; }
    public required LocalizerParams DescriptionParams { get; init; }
    public required LocalizerParams TaskProgressParams { get; init; }
    /// <summary>
    /// Empty text for a task without an info key.
    /// </summary>
    public required LocalizerParams InfoButtonParams { get; init; }
    public required string TaskProgressIcon { get; init; }
    /// <summary>
    /// A share and not a percentage: 3 of 4 is .75. It is not capped, so progress beyond the target
    /// gives more than 1.
    /// </summary>
    public required float TaskProgressPercent { get; init; }
    public required bool ShouldUseSpecialTaskBackgroundColor { get; init; }
    public required TitleSideButtonType TitleSideButtonType { get; init; }
}

/// <summary>
/// OfType is what removes the nulls of quests left out. The sort is stable, so quests with equal
/// SortOrder keep the order they came in.
/// </summary>
sealed class DailyQuestCellViewDataFactory(DesignData design, IQuestTaskConfigUtils utils)
{
    /// <summary>A quest that can't be shown is left out.</summary>
    public List<DailyQuestCellViewData> Create(IEnumerable<QuestParam> quests) =>
        [.. quests.Select(TryCreate).OfType<DailyQuestCellViewData>().OrderBy(entry => entry.SortOrder)];

    /// <summary>
    /// Logs and returns null in one expression, so each failed lookup in TryCreate can end it on
    /// the spot.
    /// </summary>
    static DailyQuestCellViewData? LeaveOut(string why)
    {
        Log.Error<DailyQuestCellViewDataFactory>(why);
        return null;
    }

    static void LogUnhandled(string what, QuestParam quest) => Log.Error<DailyQuestCellViewDataFactory>(
        $"Tried to get {what} with quest (id {quest.QuestId}) in unhandled state ({quest.State})");

    /// <summary>
    /// The main quest goes from box to gift to party, the others from mail to inbox once finished.
    /// Finished has no case of its own but falls to the last one, along with states the switch
    /// doesn't name; those above Finished are logged first. The comparison relies on the order of
    /// the enum.
    /// </summary>
    static string ProgressIcon(QuestParam quest, bool isMain)
    {
        if (quest.State > QuestStateType.Finished)
            LogUnhandled(isMain ? "main quest task progress icon" : "task progress icon", quest);
        return quest.State switch
        {
            QuestStateType.InProgressNew or QuestStateType.InProgress => isMain ? "box" : "mail",
            QuestStateType.Completed => isMain ? "gift" : "mail",
            _ => isMain ? "party" : "inbox",
        };
    }

    /// <summary>
    /// Unlike the icon, a state without a case gets empty text, so Finished needs its own line
    /// here.
    /// </summary>
    static LocalizerParams ProgressText(QuestParam quest)
    {
        if (quest.State > QuestStateType.Finished) LogUnhandled("task progress localizer params", quest);
        return quest.State switch
        {
            QuestStateType.InProgressNew or QuestStateType.InProgress => ProgressNumbers(quest),
            QuestStateType.Completed => CreateText("dailyQuest.completed"),
            QuestStateType.Finished => CreateText("dailyQuest.finished"),
            _ => CreateUnlocalizedPlainText(""),
        };
    }

    /// <summary>
    /// Counts the first task alone. The pattern fails on a null list as well as on an empty one,
    /// and both end in empty text.
    /// </summary>
    static LocalizerParams ProgressNumbers(QuestParam quest)
    {
        if (quest.Task is [var task, ..]) return CreateText("questBook.progress", task.CurrentValue, task.TargetValue);
        Log.Error<DailyQuestCellViewDataFactory>($"No tasks found in daily quest param for id {quest.QuestId}");
        return CreateUnlocalizedPlainText("");
    }

    static float ProgressShare(QuestParam quest)
    {
        // Answered before the tasks are looked at, so a finished quest without tasks logs nothing.
        // The cell hides the bar in that state anyway.
        if (quest.State == QuestStateType.Finished) return 0;
        // The cast keeps the fraction that whole-number division would lose. A target of 0 is
        // treated as 1, so 0 of 0 gives 0 and not NaN.
        if (quest.Task is [var task, ..]) return (float)task.CurrentValue / Math.Max(1, task.TargetValue);
        Log.Error<DailyQuestCellViewDataFactory>(
            $"No tasks found in daily quest param for id {quest.QuestId} (state: {quest.State})");
        return 0;
    }

    /// <summary>
    /// Each lookup needs the one before it: the quest's design, its first task, then that task's
    /// configuration. If one fails, the quest is left out.
    /// </summary>
    DailyQuestCellViewData? TryCreate(QuestParam quest)
    {
        var (id, state) = (quest.QuestId, quest.State);
        if (design.DailyQuests.Find(new(id)) is not { } type) return LeaveOut($"No balancing found for quest id {id}");
        if (type.Task is not [var task, ..]) return LeaveOut($"No tasks found in quest {type.Name} (id {id})");
        if (design.TryGetQuestTaskConfigData(task) is not { } config)
            return LeaveOut("No QuestTaskConfigData for task id 1");
        // A missing reward is logged, but the quest can still be played, so the entry stays and
        // its reward is null.
        if (type.Reward.Count == 0)
            Log.Error<DailyQuestCellViewDataFactory>($"No reward found for {type.Name} (id {id})");

        var isFinished = state == QuestStateType.Finished;
        // The sign beside the title goes by the first case that fits: a quest in progress with
        // both an info text and guidance shows the info. IconColor has to be a valid hex colour,
        // because SKColor.Parse throws on anything else.
        return new()
        {
            QuestId = id,
            QuestState = state,
            SortOrder = type.SortOrder,
            QuestReward = type.Reward is [var reward, ..] ? reward : null,
            TitleIcon = design.GetTaskIcon(task),
            TitleIconBackgroundColor = SKColor.Parse(config.IconColor),
            TitleParams = CreateText(type.TitleLocalizationKey),
            DescriptionParams = utils.GetTaskDescription(config, task),
            TaskProgressParams = ProgressText(quest),
            InfoButtonParams = config.InfoLocalizationKey is { } info
                ? CreateText(info)
                : CreateUnlocalizedPlainText(""),
            TaskProgressIcon = ProgressIcon(quest, type.IsMainQuest),
            TaskProgressPercent = ProgressShare(quest),
            ShouldUseSpecialTaskBackgroundColor = config.ShouldUseSpecialBackgroundColor,
            TitleSideButtonType = state == QuestStateType.Completed ? TitleSideButtonType.Checkmark
                : isFinished ? TitleSideButtonType.Empty
                : config.HasInfo ? TitleSideButtonType.Info
                : utils.HasGuidance(config) ? TitleSideButtonType.Guidance
                : TitleSideButtonType.Empty,
        };
    }
}
