/*
 * Describes a quest of a season by its tasks, rewards and requirements, with a SlotId like that of
 * the season's QuestSlot records.
 */
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Events;

public sealed record SeasonFestivalQuestType : IRecord<SeasonFestivalQuestType>, IQuestBalancingAsset
{
    public Id<SeasonFestivalQuestType> Id { get; init; }
    public string Name { get; init; } = "";
    public int SlotId { get; init; }
    public int Weight { get; init; } = 1;
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public IReadOnlyList<QuestTask> Task { get; init; } = [];
    public int SortOrder { get; init; }
    public QuestMapVisualDefinition? QuestMapVisual { get; init; }

    /// <summary>
    /// Worked out by an extension method at each read and not stored, hence the explicit "this".
    /// </summary>
    public string TitleLocalizationKey => this.NameKey();
}
