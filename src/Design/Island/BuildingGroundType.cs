using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>An island, or another place that can be built on.</summary>
public sealed record BuildingGroundType : IRecord<BuildingGroundType>, IItem, IHasTexts
{
    public static readonly Id<BuildingGroundType> Home = new(1);

    public Id<BuildingGroundType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Where it is as part of a sentence, such as "on Parrot Key".</summary>
    public string PlaceKey => $"{this.NameKey()}.place";

    public IEnumerable<string> TextKeys => [PlaceKey];

    /// <summary>The island on which it lies; the same number as the ground's own.</summary>
    public Id<BuildingGroundType> IslandTypeId { get; init; }

    public BuildingGroundImmutableData Layout { get; init; } = new();
    public Landscape Landscape { get; init; } = new();
    public Id<InventoryGroupType> InventoryGroup { get; init; } = InventoryGroupType.BuildingGrounds;
    public Id<EventType>? RelatedEventId { get; init; }

    /// <summary>The item that tells how many buildings may be under construction at once.</summary>
    public InventoryItemData BuildingSlots { get; init; }

    public InventoryItemData Happiness { get; init; }

    /// <summary>The item that its houses provide and its workshops need.</summary>
    public InventoryItemData Workers { get; init; }

    /// <summary>The item whose amount raises the ground's level; none = it has no levels.</summary>
    public InventoryItemData? Experience { get; init; }

    /// <summary>What the player finds when the ground is unlocked. Grounds of a new player are in the start.</summary>
    public GroundOpening Opening { get; init; } = new();

    /// <summary>One for each size of expansion.</summary>
    public IReadOnlyList<ExpansionBlockerDefinition> ExpansionBlockers { get; init; } = [];

    /// <summary>Prices in the order of purchase, wherever on the ground the player buys.</summary>
    public IReadOnlyList<Expansion> Expansion { get; init; } = [];

    /// <summary>Where the game advises to buy land.</summary>
    public ExpansionRecommendationPreferredDirection PreferredDirection { get; init; }

    public Id<FeatureUnlockType>? UnlockFeatureId { get; init; }
    /// <summary>Scaffolds, sites and presents by size.</summary>
    public IReadOnlyList<GenericBuildingDefinition> GenericBuildingDefinitions { get; init; } =
        GenericBuildingDefinition.Standard;

    public bool IsAlwaysUnlocked { get; init; }
    public bool IsGuildOwned { get; init; }
    public string Icon { get => field ?? Name; init; }
    public int PelletDropOrderPriority { get; init; }

    public InventoryItemData Item => new(InventoryGroup, Id.Value);

    /// <summary>The ground as a player gets it when it is unlocked.</summary>
    public StartGround AsOpened =>
        new() { Ground = Id, Expansions = Opening.Expansions, Buildings = Opening.Buildings };

    /// <summary>Price and requirements of the expansion that is bought n-th, from 1; null past the last.</summary>
    public Expansion? GetExpansionType(int expansionNumber) => Expansion.ElementAtOrDefault(expansionNumber - 1);

    /// <summary>The first for that size, or the default one.</summary>
    public ExpansionBlockerDefinition GetExpansionDefinitionBySize(int width, int height) =>
        ExpansionBlockers.FirstOrDefault(blocker => blocker.Width == width && blocker.Height == height) ?? new();

    public ExpansionBlockerDefinition ExpansionDefinition =>
        GetExpansionDefinitionBySize(Layout.ExpansionWidth, Layout.ExpansionHeight);

    /// <summary>What covers an expansion while it is locked: its own blocker, or that of the ground.</summary>
    public ExpansionBlocker BlockerOf(int expansion) =>
        Layout.Expansions.FirstOrDefault(own => own.ExpansionId == expansion)?.Blocker ?? ExpansionDefinition.Blocker;
}

public sealed record GroundOpening
{
    /// <summary>Client ids of the expansions that are open.</summary>
    public IReadOnlyList<int> Expansions { get; init; } = [];

    public IReadOnlyList<StartBuilding> Buildings { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Items { get; init; } = [];

    /// <summary>In effect for as long as the player has the ground.</summary>
    public IReadOnlyList<Id<BuffType>> Buffs { get; init; } = [];
}

public sealed record Expansion
{
    public int ExpansionId { get; init; }
    public IReadOnlyList<Requirements> Requirements { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
}

/// <summary>From one corner to the opposite one, in the first direction first.</summary>
public enum ExpansionRecommendationPreferredDirection
{
    RightUp, RightDown, LeftUp, LeftDown, UpRight, DownRight, UpLeft, DownLeft,
}
