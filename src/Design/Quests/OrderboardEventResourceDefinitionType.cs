/*
 * Ties the goods of an event to order boards, with the numbers and requirements that apply to each
 * entry's board; BelongsTo matches such a record to an event from either side.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>How the goods of an event appear in orders while it runs.</summary>
public sealed record OrderboardEventResourceDefinitionType : IRecord<OrderboardEventResourceDefinitionType>
{
    public Id<OrderboardEventResourceDefinitionType> Id { get; init; }
    public string Name { get; init; } = "";
    /// <summary>
    /// When null, only the event's own reference can make BelongsTo true.
    /// </summary>
    public Id<EventType>? EventId { get; init; }
    public InventoryItemData EventResources { get; init; }
    public IReadOnlyList<EventOrders> Orderboards { get; init; } = [];

    /// <summary>Either of the two may name the other.</summary>
    public bool BelongsTo(EventType host) => host.Id == EventId || host.OrderboardEventResourceDefinitionsId == Id;
}

public sealed record EventOrders
{
    public Id<OrderboardSlotType> OrderboardType { get; init; }
    public EventRewardSource SourceType { get; init; }
    public bool HideReward { get; init; }
    /// <summary>
    /// Stays 0, not 1, when it is left out.
    /// </summary>
    public double RewardPointsMultiplier { get; init; }
    public int FlatValue { get; init; }
    public double ProgressFactor { get; init; }
    public Requirements? Requirements { get; init; }
}

/// <summary>
/// Order comes first and is therefore the default for an entry that sets no SourceType.
/// </summary>
public enum EventRewardSource { Order, OrderPosition }
