using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>A quest of the story.</summary>
public sealed record StoryQuestType : IRecord<StoryQuestType>
{
    public Id<StoryQuestType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? EventId { get; init; }
    public bool RemovedOnUnlockIfCompleted { get; init; }
    public bool FinishedOnRemoval { get; init; }

    /// <summary>Seconds; 0 = none.</summary>
    public int TimeLimit { get; init; }

    public LogicOperator LogicOperatorActivation { get; init; }
    public LogicOperator LogicOperatorRemoval { get; init; }
    public int? MaxRemovalPlayerLevel { get; init; }
    public IReadOnlyList<Id<StoryQuestType>> MutualExclusion { get; init; } = [];
    public bool QuestMapVisual { get; init; }
    public bool Loopable { get; init; }

    /// <summary>Quests that must be finished before.</summary>
    public IReadOnlyList<Id<StoryQuestType>> ActivationConditions { get; init; } = [];

    public IReadOnlyList<Id<StoryQuestType>> RemovalConditions { get; init; } = [];
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public IReadOnlyList<QuestTask> Task { get; init; } = [];

    /// <summary>Who asks for it; also shown in the quest book.</summary>
    public Id<NpcType>? QuestGiver { get; init; }

    public bool ShowInQuestBook { get; init; } = true;
    public bool ShouldCommunicateRemoval { get; init; } = true;
    public int SortingPriority { get; init; }
    public bool AutoCompleteQuestIfAllTasksAreFinished { get; init; }
    public string IntroConversation { get; init; } = "";
    public bool AutoTriggerIntroConversation { get; init; }
    public string OutroConversation { get; init; } = "";
    public bool AutoTriggerOutroConversation { get; init; }

    /// <summary>The last player level at which its removal is told.</summary>
    public int LastLevel =>
        ShouldCommunicateRemoval ? MaxRemovalPlayerLevel ?? Requirements?.MaxPlayerLevel ?? 0 : 0;
}

public enum LogicOperator { And, Or }
