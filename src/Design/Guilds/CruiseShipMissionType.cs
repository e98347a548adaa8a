/*
 * Describes a guild mission as data, with its tasks, time, requirements and rewards. Quest code
 * reaches it through its first task, which also supplies the icon, so the order of the tasks
 * matters.
 */
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>A mission that one member of a guild takes on for all.</summary>
public sealed record CruiseShipMissionType : IRecord<CruiseShipMissionType>, IQuestBalancingAsset
{
    public Id<CruiseShipMissionType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<int> TaskSlot { get; init; } = [];
    public int Weight { get; init; } = 1;

    /// <summary>Seconds.</summary>
    public int CompletionTime { get; init; }

    public int TournamentPoints { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public IReadOnlyList<QuestTask> Task { get; init; } = [];
    public QuestMapVisualDefinition? QuestMapVisual { get; init; }

    public string TitleLocalizationKey => this.NameKey();

    /// <summary>A mission is defined by its first task.</summary>
    public QuestTask? TryGetQuestTaskBalancing() => Task.FirstOrDefault();

    /// <summary>
    /// Looks for a resource with the id of the task's item, or id 0 without an item, then falls
    /// back to the icon configured for the task. Null if there is no task or neither source has an
    /// icon.
    /// </summary>
    public string? TryGetQuestIcon(DesignData design) => TryGetQuestTaskBalancing() is not { } task ? null
        : design.Resources.Find(new(task.Item?.Id ?? 0))?.Icon ?? design.TryGetQuestTaskConfigData(task)?.Icon;
}
