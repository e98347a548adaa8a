using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>A quest of the story. Its name's text is its title.</summary>
public sealed record StoryQuestType : IRecord<StoryQuestType>, IQuestBalancingAsset
{
    public Id<StoryQuestType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<QuestTask> Task { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];

    /// <summary>The player level from which it is offered.</summary>
    public int Level { get; init; } = 1;

    /// <summary>What it needs besides the level, such as a friendship.</summary>
    public Requirements? Requirements { get; init; }

    /// <summary>Quests that must be finished before.</summary>
    public IReadOnlyList<Id<StoryQuestType>> ActivationConditions { get; init; } = [];

    public LogicOperator LogicOperatorActivation { get; init; }

    /// <summary>It isn't offered while one of these is open or finished.</summary>
    public IReadOnlyList<Id<StoryQuestType>> MutualExclusion { get; init; } = [];

    /// <summary>It is offered anew in each run of this event, and withdrawn at its end.</summary>
    public Id<EventType>? EventId { get; init; }

    /// <summary>It is offered again when it is finished.</summary>
    public bool Loopable { get; init; }

    /// <summary>Quests whose finish withdraws it.</summary>
    public IReadOnlyList<Id<StoryQuestType>> RemovalConditions { get; init; } = [];

    public LogicOperator LogicOperatorRemoval { get; init; }

    /// <summary>It is withdrawn above this level.</summary>
    public int? MaxRemovalPlayerLevel { get; init; }

    /// <summary>Seconds from when it is offered; 0 = none.</summary>
    public int TimeLimit { get; init; }

    /// <summary>If it is withdrawn, the story goes on as if it were finished, without its reward.</summary>
    public bool FinishedOnRemoval { get; init; }

    /// <summary>If its tasks are done before it is offered, the story passes over it.</summary>
    public bool RemovedOnUnlockIfCompleted { get; init; }

    public bool ShouldCommunicateRemoval { get; init; } = true;

    /// <summary>Who asks for it.</summary>
    public CharacterAppearance Character { get; init; }

    /// <summary>With it, they stand on the island at this place and give the quest there.</summary>
    public Id<NpcOccupationDefinition>? Occupation { get; init; }

    /// <summary>Who is kept busy by that; none = the one who asks.</summary>
    public IReadOnlyList<Id<NpcType>> NpcsToOccupy { get; init; } = [];

    /// <summary>The figure in which they stand there, such as a resident's view; none = their own.</summary>
    public string? QuestGiverAssetReference { get; init; }

    /// <summary>Of quests that want the same resident or place, the highest comes first.</summary>
    public int OccupationPriorityOffset { get; init; }

    /// <summary>Where the camera looks when it has flown to the giver: x and z from there.</summary>
    public IReadOnlyList<double> CameraFocusOffset { get; init; } = [0, 0];

    public bool ShowInQuestBook { get; init; } = true;

    /// <summary>Higher ones come first in the quest book.</summary>
    public int SortingPriority { get; init; }

    public QuestMapVisualDefinition? QuestMapVisual { get; init; }
    public bool AutoCompleteQuestIfAllTasksAreFinished { get; init; }
    public Id<ConversationType>? IntroConversation { get; init; }
    public bool AutoTriggerIntroConversation { get; init; }

    /// <summary>Comes before the outro if everything was done when the quest was started.</summary>
    public Id<ConversationType>? CompleteWhenReceivedConversation { get; init; }

    public Id<ConversationType>? OutroConversation { get; init; }
    public bool AutoTriggerOutroConversation { get; init; }

    public string TitleLocalizationKey => this.NameKey();
    public string DescriptionLocalizationKey => this.DescriptionKey();
    public int MinPlayerLevel => Math.Max(Level, Requirements?.MinPlayerLevel ?? 1);
    public int? MaxPlayerLevel => MaxRemovalPlayerLevel ?? Requirements?.MaxPlayerLevel;

    /// <summary>The last player level at which it stays, if that is told; otherwise 0.</summary>
    public int LastLevel => ShouldCommunicateRemoval ? MaxPlayerLevel ?? 0 : 0;

    public bool IsQuestGiverQuest => Occupation != null;
    public bool IsGiveResourceQuest => Task.Any(task => task.Kind == QuestTaskKind.GiveResource);

    public CharacterAppearance QuestBookCharacter =>
        Character with { AppearanceType = CharacterAppearanceType.Portrait };

    public CharacterAppearance QuestDetailsCharacter =>
        Character with { AppearanceType = CharacterAppearanceType.FullBody };

    public IEnumerable<NpcType> Givers(DesignData design) => NpcsToOccupy.Count > 0
        ? NpcsToOccupy.Select(npc => design.Npcs[npc])
        : design.Npcs.Where(npc => npc.Character == Character.Character).Take(1);

    public bool AreActivationConditionsMet(Func<Id<StoryQuestType>, bool> isFinished) =>
        ActivationConditions.Count == 0 || Join(LogicOperatorActivation, ActivationConditions, isFinished);

    public bool AreRemovalConditionsMet(Func<Id<StoryQuestType>, bool> isFinished) =>
        RemovalConditions.Count > 0 && Join(LogicOperatorRemoval, RemovalConditions, isFinished);

    static bool Join(
        LogicOperator logic, IEnumerable<Id<StoryQuestType>> quests, Func<Id<StoryQuestType>, bool> test) =>
        logic == LogicOperator.And ? quests.All(test) : quests.Any(test);
}

public enum LogicOperator { And, Or }
