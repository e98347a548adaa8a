using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>An island, or another place that can be built on.</summary>
public sealed record BuildingGroundType : IRecord<BuildingGroundType>, IItem
{
    public Id<BuildingGroundType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The island on which it lies; the same number as the ground's own.</summary>
    public Id<BuildingGroundType> IslandTypeId { get; init; }

    public GroundLayout Layout { get; init; } = new();
    public Id<InventoryGroupType> InventoryGroup { get; init; } = InventoryGroupType.BuildingGrounds;
    public Id<EventType>? RelatedEventId { get; init; }

    /// <summary>The item that tells how many buildings may be under construction at once.</summary>
    public ItemId BuildingSlots { get; init; }

    public ItemId Happiness { get; init; }

    /// <summary>The item that its houses provide and its workshops need.</summary>
    public ItemId Workers { get; init; }

    /// <summary>Prices in the order of purchase, wherever on the ground the player buys.</summary>
    public IReadOnlyList<Expansion> Expansion { get; init; } = [];

    /// <summary>Where the game advises to buy land.</summary>
    public Growth Growth { get; init; }

    public Id<FeatureUnlockType>? UnlockFeatureId { get; init; }
    public bool IsAlwaysUnlocked { get; init; }
    public bool IsGuildOwned { get; init; }
    public string Icon { get => field ?? Name; init; }
    public int PelletDropOrderPriority { get; init; }

    public ItemId Item => new(InventoryGroup, Id.Value);

    /// <summary>Price and requirements of the next expansion, whichever it will be; null = all are open.</summary>
    public Expansion? NextExpansion(int unlocked) => Expansion.ElementAtOrDefault(unlocked);
}

public sealed record Expansion
{
    public int ExpansionId { get; init; }
    public IReadOnlyList<Requirements> Requirements { get; init; } = [];
    public IReadOnlyList<ItemAmount> Cost { get; init; } = [];
}

/// <summary>From one corner to the opposite one, in the first direction first.</summary>
public enum Growth { RightUp, RightDown, LeftUp, LeftDown, UpRight, DownRight, UpLeft, DownLeft }
