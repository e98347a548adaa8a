using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>A resident of the island. Its name is the first name.</summary>
public sealed record NpcType : IRecord<NpcType>, IHasTexts
{
    public Id<NpcType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<Character> Character { get; init; }

    /// <summary>They move to the island when these are met.</summary>
    public IReadOnlyList<Requirements> Requirements { get; init; } = [];

    /// <summary>By ascending level, from 1.</summary>
    public IReadOnlyList<FriendshipLevel> FriendshipLevels { get; init; } = [];

    /// <summary>Where they may stand during a friendship period.</summary>
    public IReadOnlyList<Id<NpcOccupationDefinition>> PossibleFriendshipOccupations { get; init; } = [];

    /// <summary>What they say to each present that they want.</summary>
    public IReadOnlyList<NpcPresentAppreciationData> PresentDefinition { get; init; } = [];

    /// <summary>Their face.</summary>
    public string Icon { get => field ?? Name; init; }

    /// <summary>Their figure on the island, without any sign.</summary>
    public string View { get => field ?? $"resident/{Name}"; init; }

    /// <summary>The view of their figure with the friendship indicator over it.</summary>
    public string FriendshipCharacterTemplateReference => $"friend/{Name}";

    public string FirstNameLocalizationKey => this.NameKey();
    public string FullNameLocalizationKey => $"{this.NameKey()}.fullName";

    public bool HasFriendshipLevels => FriendshipLevels.Count > 0;
    public int MaxLevel => FriendshipLevels.Aggregate(0, (max, level) => Math.Max(max, level.FriendLevel));

    public IEnumerable<string> TextKeys =>
    [
        FullNameLocalizationKey,
        .. FriendshipLevels.Select(FriendshipDialogLocalizationKey),
        .. PresentDefinition.SelectMany(AppreciationLocalizationKeys),
    ];

    /// <summary>Levels below the first count as the first, those above the last as the last.</summary>
    public FriendshipLevel? TryGetFriendshipLevelType(int level) =>
        HasFriendshipLevels ? FriendshipLevels[Math.Clamp(level, 1, FriendshipLevels.Count) - 1] : null;

    /// <summary>Exactly this level, if there is one.</summary>
    public FriendshipLevel? TryGetFriendshipLevelDefinition(int level) =>
        FriendshipLevels.FirstOrDefault(friendship => friendship.FriendLevel == level);

    public int GetMaxPresentsByLevel(int level) => TryGetFriendshipLevelDefinition(level)?.MaxGifts ?? 0;

    public NpcPresentAppreciationData? TryGetAppreciationData(Id<NpcPresentType> present) =>
        PresentDefinition.FirstOrDefault(reaction => reaction.Present == present);

    /// <summary>What they say in the friendship dialog at a level: "npcs.odile.level2".</summary>
    public string FriendshipDialogLocalizationKey(FriendshipLevel level) =>
        $"{this.NameKey()}.level{level.FriendLevel}";

    /// <summary>The texts of which one is said, such as "npcs.odile.tulips"; {0} is the present's name.</summary>
    public IEnumerable<string> AppreciationLocalizationKeys(NpcPresentAppreciationData reaction) =>
        reaction.Texts.Select(text => $"{this.NameKey()}.{text}");
}

public sealed record FriendshipLevel
{
    public int FriendLevel { get; init; }

    /// <summary>To reach it, counted from the beginning.</summary>
    public int RequiredPoints { get; init; }

    public int GreetingPoints { get; init; }

    /// <summary>Presents that a period allows.</summary>
    public int MaxGifts { get; init; }

    public IReadOnlyList<Requirements> FriendshipRequirements { get; init; } = [];
    public IReadOnlyList<ItemTransaction> LevelRewards { get; init; } = [];
    public Id<ConversationType>? LevelReachedConversation { get; init; }

    /// <summary>Is announced among the rewards. The quest itself must require this level.</summary>
    public Id<StoryQuestType>? UnlockedQuest { get; init; }

    public bool DoesNotNeedLevelUpConversation => FriendLevel == 1;
}

/// <summary>How a resident takes one kind of present: with one of some texts, or with a conversation.</summary>
public sealed record NpcPresentAppreciationData
{
    public Id<NpcPresentType> Present { get; init; }

    /// <summary>The last words of their keys.</summary>
    public IReadOnlyList<string> Texts { get; init; } = [];

    public Id<ConversationType>? Conversation { get; init; }
}
