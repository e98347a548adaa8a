using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A bonus: where it counts, what it changes, by how much.</summary>
public sealed record BuffType : IRecord<BuffType>
{
    public Id<BuffType> Id { get; init; }
    public string Name { get; init; } = "";
    public BuffHierarchy Hierarchy { get; init; }

    /// <summary>The order board, building group or building that it helps; none = every one. Or the ground.</summary>
    public Reference? HierarchyId { get; init; }

    public BuffContext Context { get; init; }
    public BuffTarget Target { get; init; }
    public Id<InventoryGroupType>? TargetGroupId { get; init; }

    /// <summary>The item, storage, counter or energy that it changes; none = every one.</summary>
    public Reference? TargetId { get; init; }

    /// <summary>Added before the factors.</summary>
    public double Addition { get; init; }

    /// <summary>Summed with that of other buffs: 0.1 and 0.2 make 30 % more.</summary>
    public double FactorAddition { get; init; }

    public double FactorAdditionMultiplicationTarget { get; init; }
    public double FactorAdditionMultiplication { get; init; }

    /// <summary>Multiplied with that of other buffs.</summary>
    public double? FactorMultiplication { get; init; }

    /// <summary>Added after the factors.</summary>
    public double OnTop { get; init; }

    /// <summary>The ground's happiness decides the factor.</summary>
    public bool Dynamic { get; init; }

    public Id<EventType>? RelatedEvent { get; init; }
    public string Icon { get => field ?? Name; init; }
    public bool HideFromPlayer { get; init; }

    /// <summary>For the levels of one bonus, which share a text; empty = the text under its own name.</summary>
    public string TitleKey { get; init; } = "";

    public string LocalizationKey => TitleKey == "" ? this.NameKey() : TitleKey;
}

/// <summary>From far-reaching to narrow.</summary>
public enum BuffHierarchy { Player, OrderBoard, BuildingGround, BuildingGroup, Building, Guild }

public enum BuffContext
{
    Any,
    Production,
    Construction,
    Expansion,
    Event,
    Order,
    Project,
    Offer,
    StorageLimit,
    Help,
    PlayerAction,
    Energy,
    Fishing,
}

public enum BuffTarget
{
    Any,
    Time,
    Cost,
    Reward,
    InventoryGroup,
    Help,
    ProjectAdValue,
    ProjectContributionValue,
    FishingSpawnpointId,
    RegenerationMaxAmount,
    FishingMaxSlotAmount,
    FishingMaxStorageAmount,
    MarketTruckReturnTime,
}
