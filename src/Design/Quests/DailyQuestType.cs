/*
 * Describes a quest of the day as data, in the shape that IQuestBalancingAsset gives to quests of
 * all kinds, so that FindQuest can return it like the others.
 */
namespace Kestrel.Tidewood.Design.Quests;

public sealed record DailyQuestType : IRecord<DailyQuestType>, IQuestBalancingAsset
{
    /// <summary>The kind of task that marks the day's main quest.</summary>
    public const QuestTaskKind MainQuestTask = QuestTaskKind.CompleteDailyQuests;

    public Id<DailyQuestType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>A day has one quest of each.</summary>
    public int TaskType { get; init; }

    public int Weight { get; init; } = 1;
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public IReadOnlyList<QuestTask> Task { get; init; } = [];
    public int SortOrder { get; init; }
    public QuestMapVisualDefinition? QuestMapVisual { get; init; }

    public string TitleLocalizationKey => this.NameKey();
    /// <summary>
    /// Derived from the tasks: one of that kind among several is enough, and a quest without tasks
    /// is not a main quest.
    /// </summary>
    public bool IsMainQuest => Task.Any(task => task.Kind == MainQuestTask);
}
