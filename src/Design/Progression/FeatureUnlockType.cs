using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A part of the game that opens later.</summary>
public sealed record FeatureUnlockType : IRecord<FeatureUnlockType>
{
    public static readonly Id<FeatureUnlockType> EditMode = new(1);
    public static readonly Id<FeatureUnlockType> ProduceAll = new(2);
    public static readonly Id<FeatureUnlockType> Guild = new(3);
    public static readonly Id<FeatureUnlockType> TropicalIsland = new(4);
    public static readonly Id<FeatureUnlockType> Shrine = new(5);
    public static readonly Id<FeatureUnlockType> IslandNames = new(8);
    public static readonly Id<FeatureUnlockType> Inbox = new(15001), Chat = new(21901);
    public static readonly Id<FeatureUnlockType> Profile = new(20001), Leaderboards = new(20002);
    public static readonly Id<FeatureUnlockType> Doghouse = new(16501);
    public static readonly Id<FeatureUnlockType> Shop = new(18001);
    public static readonly Id<FeatureUnlockType> QuestBook = new(12001), DailyQuests = new(12002);
    public static readonly Id<FeatureUnlockType> Friendship = new(11001);
    public static readonly Id<FeatureUnlockType> Fishing = new(10001), Boatyard = new(10002);
    public static readonly Id<FeatureUnlockType> Research = new(14001), Achievements = new(14002);
    public static readonly Id<FeatureUnlockType> GuildProjects = new(21201);

    public Id<FeatureUnlockType> Id { get; init; }
    public string Name { get; init; } = "";
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];

    /// <summary>Buildings beside the grid that come with it.</summary>
    public IReadOnlyList<Id<BuildingType>> Buildings { get; init; } = [];

    /// <summary>Opens without the player's doing as soon as it may.</summary>
    public bool AutoUnlock { get; init; } = true;

    /// <summary>The view over its island while that is locked; empty = none.</summary>
    public string LockedVfx { get; init; } = "";

    /// <summary>The view that plays when its island opens; empty = none.</summary>
    public string UnlockAnimation { get; init; } = "";

    public string Icon { get => field ?? Name; init; }
    public bool DoNotShowInLevelUpDialog { get; init; }
}
