/*
 * Carries what a task cell draws, already prepared, so that the cell needs no quest logic of its
 * own. A row has either QuestData or SlotData; the cell treats it as locked as soon as SlotData is
 * there. The records can't be changed after they are made, so new progress means a new record.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;

/// <summary>A row of the list of tasks: a quest, or a slot that is still locked.</summary>
sealed record SeasonPassQuestCellViewData(
    int SortOrder, int SlotId, SeasonPassQuestData? QuestData = null, SeasonPassQuestSlotData? SlotData = null)
{
    /// <summary>The same quest, or the same slot while it is locked.</summary>
    public bool IsSameAs(SeasonPassQuestCellViewData other) =>
        SlotId == other.SlotId && QuestData?.QuestId == other.QuestData?.QuestId;
}

sealed record SeasonPassQuestSlotData(int SlotUnlockTimestamp);

sealed record SeasonPassQuestData
{
    public required int QuestId { get; init; }
    public required QuestStateType QuestState { get; init; }
    public required ItemTransaction? QuestReward { get; init; }
    public required LocalizerParams TitleParams { get; init; }
    public required LocalizerParams TaskProgressParams { get; init; }
    /// <summary>
    /// Goes to the bar's Share unchanged, so it must already be in the bar's scale.
    /// </summary>
    public required float TaskProgressPercent { get; init; }
    public required int QuestEndTimestamp { get; init; }
    /// <summary>
    /// Only a wish: the cell also hides the timer of a completed or finished quest.
    /// </summary>
    public required bool ShowQuestTimer { get; init; }
    public required QuestType QuestType { get; init; }
    public required string TitleIcon { get; init; }
    public required LocalizerParams DescriptionParams { get; init; }
    public required LocalizerParams InfoButtonParams { get; init; }
    public required TitleSideButtonType TitleSideButtonType { get; init; }
}
