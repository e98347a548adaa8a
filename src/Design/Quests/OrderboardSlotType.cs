using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>An order board: its slots, payments and help, and how it shows on the island.</summary>
public sealed record OrderboardSlotType : IRecord<OrderboardSlotType>
{
    public static readonly Id<OrderboardSlotType>
        Market = new(13001), Plane = new(13002), Ship = new(13003), Customers = new(13004);

    public Id<OrderboardSlotType> Id { get; init; }
    public string Name { get; init; } = "";
    public OrderBoardKind OrderBoardType { get; init; }
    public Id<FeatureUnlockType>? FeatureUnlockId { get; init; }

    /// <summary>It is only open while an event runs that names it.</summary>
    public bool IsEventRelated { get; init; }

    /// <summary>What the server draws.</summary>
    public OrderRules Orders { get; init; } = new();

    /// <summary>The item that tells how many slots are open; none = all are.</summary>
    public InventoryItemData? SlotResource { get; init; }

    public IReadOnlyList<OrderSlot> Slot { get; init; } = [];

    /// <summary>Each of these levels brings one slot.</summary>
    public IReadOnlyList<int> PlayerLevelsToGetSlotResource { get; init; } = [];

    public IReadOnlyList<OrderPaymentType> PaymentType { get; init; } = [];
    public InventoryItemData? CouponType { get; init; }

    /// <summary>None = the hard currency.</summary>
    public InventoryItemData? SkipDismissedOrderCostCurrency { get; init; }

    public Id<PlayerActionCounterType>? RequestOrderHelpActionCounterId { get; init; }
    public Id<PlayerActionCounterType>? ProvideOrderHelpActionCounterId { get; init; }
    public IReadOnlyList<ItemTransaction> ProvideHelpReward { get; init; } = [];

    /// <summary>Added to the reward of each order.</summary>
    public ItemTransaction? OrderCompletionReward { get; init; }

    /// <summary>The order's own reward comes with its last position.</summary>
    public bool WillAutoCompleteOrders { get; init; }

    public bool OnlyWholeOrdersAreFulfillable { get; init; }
    public bool AllowPurchaseOfMissingResources { get; init; }
    public bool AllowDismissForInactiveOrders { get; init; }
    public bool UseCustomerOrderCommands { get; init; }

    /// <summary>It has no orders until the player first looks at it.</summary>
    public bool RequiresManualOrderBoardStart { get; init; }

    /// <summary>Its dialog shows the event's ladder; otherwise only the next milestone.</summary>
    public bool HasEventThresholdProgressBar { get; init; } = true;

    /// <summary>Seconds that a delivery is seen on its way.</summary>
    public int DeliveryDurationCooldown { get; init; } = 5;

    /// <summary>Its vehicle is away while there is nothing to load.</summary>
    public bool HasProductionState { get; init; }

    /// <summary>Up to this level the dialog closes, and the camera shows the delivery.</summary>
    public int BuildingDeliveryAnimationMaximumPlayerLevel { get; init; }

    public bool BuildingDeliveryDropPelletFromBuildingNotItem { get; init; }
    public bool ShouldDisplayRewardCelebrationStep { get; init; }
    public double BasePelletDelayBeforeRewardCelebration { get; init; } = .85;

    /// <summary>The building that stands for the board; none = it has places beside the grid.</summary>
    public Id<BuildingType>? BuildingId { get; init; }

    public Id<BuildingGroundType>? IslandId { get; init; }

    /// <summary>What stands there even while the board is locked, such as the airfield.</summary>
    public OrderBoardWorldSlotIdAndAssetRef? Site { get; init; }

    public bool SpawnEntityForEachOrder { get => field && BuildingId is null; init; }
    public IReadOnlyList<OrderBoardWorldSlotIdAndAssetRef> Places { get; init; } = [];
    public bool SpawnEntityForEachOrderPosition { get; init; }
    public IReadOnlyList<OrderBoardWorldSlotIdAndAssetRefForPositions> PositionPlaces { get; init; } = [];

    public string UnlocksAtLevelLocaKey => $"orders.{Name}.locked";
    public string AlreadyAskedForHelpInSamePositionFloatingTextLocaKey => $"orders.{Name}.askedForCrate";
    public string AlreadyAskedForHelpInSameOrderFloatingTextLocaKey => $"orders.{Name}.askedForOrder";

    /// <param name="orderId">0 for the whole board.</param>
    public OrderBoardWorldSlotIdAndAssetRef? PlaceOf(int orderId) =>
        BuildingId is null ? Places.FirstOrDefault(place => place.OrderId == orderId) : null;

    public OrderBoardWorldSlotIdAndAssetRefForPositions? PositionPlacesOf(int orderId) =>
        BuildingId is null ? PositionPlaces.FirstOrDefault(places => places.OrderId == orderId) : null;

    /// <summary>How many orders the board holds at once.</summary>
    public int OpenSlots(IInventory inventory, IReadOnlyList<BuffType> buffs)
    {
        if (SlotResource is not { } item) return Slot.Count;
        var buffed = BuffedValue.Rounded(BuffQuery.ForOrderBoardSlots(Id, inventory.GetAmount(item)), buffs);
        return (int)Math.Clamp(buffed, 0, Slot.Count);
    }

    public ItemTransaction BuffedReward(ItemTransaction reward, IReadOnlyList<BuffType> buffs) =>
        reward with { Amount = BuffedValue.Rounded(BuffQuery.ForOrderBoardRewards(Id, reward), buffs) };

    public int BuffedWait(int seconds, IReadOnlyList<BuffType> buffs) =>
        (int)Math.Max(0, BuffedValue.Rounded(BuffQuery.ForOrderBoardWaitingTime(Id, seconds), buffs));

    public ItemTransaction SkipPrice(DesignData design, int seconds) =>
        new(SkipDismissedOrderCostCurrency ?? design.Constants.HardCurrency, Prices.Skip(design, seconds));
}

public sealed record OrderSlot
{
    public int SlotId { get; init; }
    public Requirements? Requirements { get; init; }

    /// <summary>Empty for a slot that comes with a level.</summary>
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
}

public enum OrderBoardKind { Market, Plane, Ship, TouristIsland, SpringTime2025 }

/// <summary>How a position or a wait is paid. The numbers travel.</summary>
public enum OrderPaymentType { DefaultCost = 0, Coupon = 1, Advertisement = 2, Help = 3 }
