using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Events;

public enum ConditionType { AnyIsTrue, AllAreTrue }

/// <summary>A spawn zone's icon, and the finished quests that switch it on and off.</summary>
public sealed record SpawnZoneInformation
{
    public int ZoneId { get; init; }

    /// <summary>Empty = none of its own.</summary>
    public string Icon { get; init; } = "";

    public ConditionType EnableConditionType { get; init; }

    /// <summary>None = it is on from the start.</summary>
    public IReadOnlyList<Reference> ConditionsToEnable { get; init; } = [];

    public ConditionType DisableConditionType { get; init; }

    /// <summary>None = it stays on.</summary>
    public IReadOnlyList<Reference> ConditionsToDisable { get; init; } = [];

    public bool ShouldBeActive(Func<Reference, bool> isFinished)
    {
        if (ConditionsToDisable.Count > 0 && AreMet(ConditionsToDisable, DisableConditionType)) return false;
        return ConditionsToEnable.Count == 0 || AreMet(ConditionsToEnable, EnableConditionType);

        bool AreMet(IReadOnlyList<Reference> quests, ConditionType type) =>
            type == ConditionType.AllAreTrue ? quests.All(isFinished) : quests.Any(isFinished);
    }

    /// <summary>Whether the quest switches it on, or directly leads to one that does.</summary>
    public bool IsActivationDependantOnQuest(DesignData design, Id<StoryQuestType> quest) =>
        ConditionsToEnable.Where(condition => condition.List == QuestLists.Story)
            .Select(condition => new Id<StoryQuestType>(condition.Id))
            .Any(id => id == quest || design.Quests.Find(id)?.ActivationConditions.Contains(quest) == true);
}
