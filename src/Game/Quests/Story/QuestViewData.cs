/*
 * Holds what a quest book card and a details page display, filled by DefaultQuestDataHandler. The
 * init properties are required, so adding one breaks the build until the handler supplies it. The
 * values are a snapshot: ticks and amounts don't follow later changes of inventory or progress,
 * which need newly built view data.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Story;

/// <summary>A card of the quest book.</summary>
public sealed record QuestCellViewData
{
    /// <summary>
    /// A tick can mean that the goods are at hand, not yet that they were handed in.
    /// </summary>
    public sealed record TaskViewData(string TaskIcon, bool ShouldShowCheckmark);

    public required int QuestId { get; init; }
    public required LocalizerParams Title { get; init; }
    public required CharacterAppearance CharacterReference { get; init; }

    /// <summary>0 = none.</summary>
    public required int EndTimestamp { get; init; }

    /// <summary>The last player level at which it stays; 0 = any.</summary>
    public required int LastLevel { get; init; }

    public required QuestStateType QuestState { get; init; }
    /// <summary>
    /// The ticks feed ShowCompletedCellBackground: a give-resource quest in progress with two tasks
    /// keeps the plain background at one tick and changes it at two.
    /// </summary>
    public required IReadOnlyList<TaskViewData> TaskData { get; init; }
    public required bool IsQuestGiverQuest { get; init; }
    public required bool IsGiveResourceQuest { get; init; }
    /// <summary>
    /// Higher comes first in the book, but the handler sorts by the design data, so changing this
    /// copy doesn't move the card.
    /// </summary>
    public required int SortingPriority { get; init; }
    public required int RewardCount { get; init; }

    /// <summary>It is completed, or all the goods that it asks for are at hand.</summary>
    public bool ShowCompletedCellBackground => QuestState == QuestStateType.Completed
        || (IsGiveResourceQuest && TaskData.All(task => task.ShouldShowCheckmark));
}

/// <summary>A page of the details dialog.</summary>
public sealed record QuestDetailsViewData
{
    public sealed record TaskViewData
    {
        public required QuestTask QuestTaskBalancing { get; init; }
        /// <summary>
        /// Ready for display: for a find-item task it is the number of finds, not the bit mask that
        /// the server sends.
        /// </summary>
        public required long CurrentAmount { get; init; }
        public required long TargetAmount { get; init; }
        public required bool ShouldShowCheckmark { get; init; }
        public required bool ShouldShowProgressNumbers { get; init; }
        /// <summary>
        /// True only for a task that isn't ticked and whose config has guidance to offer.
        /// </summary>
        public required bool ShowGuidanceButton { get; init; }
        public required string TaskIcon { get; init; }
        public required LocalizerParams Description { get; init; }
    }

    public required int QuestId { get; init; }
    public required QuestStateType QuestState { get; init; }
    public required LocalizerParams Title { get; init; }
    public required LocalizerParams Description { get; init; }
    public required CharacterAppearance FullBodyCharacterReference { get; init; }
    /// <summary>
    /// 0 = none, as on the card.
    /// </summary>
    public required int EndTimestamp { get; init; }
    public required int LastLevel { get; init; }
    public required IReadOnlyList<TaskViewData> TaskData { get; init; }
    public required IReadOnlyList<ItemTransaction> Rewards { get; init; }
    public required bool IsGiveResourceQuest { get; init; }
}
