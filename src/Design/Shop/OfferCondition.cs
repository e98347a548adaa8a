using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>When a personal offer shows up. <see cref="Kind"/> tells which of the values counts.</summary>
public sealed record OfferCondition
{
    public OfferConditionKind Kind { get; init; }

    /// <summary>What joins it to the condition before, where there is no expression: "&amp;&amp;" or "||".</summary>
    public string LogicalConnectionOperator { get; init; } = "&&";

    /// <summary>How many purchases, or expired offers, it takes.</summary>
    public int ConditionCounter { get; init; } = 1;

    public IReadOnlyList<Id<OfferType>> ActivationConditionOfferIdBought { get; init; } = [];
    public IReadOnlyList<Id<OfferType>> ActivationConditionOfferIdExpired { get; init; } = [];
    public int MaxTimeSinceLastPurchase { get; init; }
    public int MinTimeSinceLastPurchase { get; init; }
    public Id<EventType>? EventId { get; init; }
    public int MinLevelRequirement { get; init; }
    public int MaxLevelRequirement { get; init; }
    public ItemOwned? InventoryItemOwned { get; init; }
}

public sealed record ItemOwned
{
    public InventoryItemData Item { get; init; }
    public long? MinAmount { get; init; }
    public long? MaxAmount { get; init; }
}

public enum OfferConditionKind
{
    ActivationConditionOfferIdBought,
    ActivationConditionOfferIdExpired,
    MaxTimeSinceLastPurchase,
    MinTimeSinceLastPurchase,
    EventId,
    MinLevelRequirement,
    MaxLevelRequirement,
    InventoryItemOwned,
}
