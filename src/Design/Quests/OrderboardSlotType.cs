using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>An order board: its slots, payments and help.</summary>
public sealed record OrderboardSlotType : IRecord<OrderboardSlotType>
{
    public Id<OrderboardSlotType> Id { get; init; }
    public string Name { get; init; } = "";
    public OrderBoardKind OrderBoardType { get; init; }
    public IReadOnlyList<PaymentKind> PaymentType { get; init; } = [];
    public Id<PlayerActionCounterType>? ProvideOrderHelpActionCounterId { get; init; }

    /// <summary>The item that tells how many slots are open.</summary>
    public InventoryItemData OrderSlotType { get; init; }

    public InventoryItemData? CouponType { get; init; }
    public IReadOnlyList<ItemTransaction> ProvideHelpReward { get; init; } = [];
    public ItemTransaction? OrderCompletionReward { get; init; }
    public IReadOnlyList<OrderSlot> Slot { get; init; } = [];

    public IReadOnlyList<int> PlayerLevelsToGetSlotResource { get; init; } = [];

    /// <summary>Seconds a vehicle is away.</summary>
    public int DeliveryDurationCooldown { get; init; } = 5;

    public bool OnlyWholeOrdersAreFulfillable { get; init; }
    public bool AllowPurchaseOfMissingResources { get; init; }
    public bool AllowDismissForInactiveOrders { get; init; }
    public Id<EventType>? EventId { get; init; }
    public Id<FeatureUnlockType>? FeatureUnlockId { get; init; }

    /// <summary>The building whose tap opens the board; none = a place beside the grid.</summary>
    public Id<BuildingType>? BuildingId { get; init; }
    public Id<BuildingGroundType>? IslandId { get; init; }
}

public sealed record OrderSlot
{
    public int SlotId { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
}

public enum OrderBoardKind { Market, Plane, Ship, TouristIsland, SpringTime2025 }

public enum PaymentKind { Default, Coupon, Advertisement, Help }
