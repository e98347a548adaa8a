namespace Kestrel.Tidewood.Design.Quests;

public sealed record DailyQuestType : IRecord<DailyQuestType>
{
    public Id<DailyQuestType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>A day has one quest of each.</summary>
    public int TaskType { get; init; }

    public int Weight { get; init; } = 1;
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public IReadOnlyList<QuestTask> Task { get; init; } = [];
    public int SortOrder { get; init; }
}
