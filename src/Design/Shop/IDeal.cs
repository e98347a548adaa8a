using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>A bargain of the day or of the hour.</summary>
public interface IDeal : IShopTrackingInfoProvider
{
    /// <summary>Its id among the deals of its kind.</summary>
    int ContainerId { get; }
    string TitleLocalizationKey { get; }
    /// <summary>Empty: the picture of the reward.</summary>
    string Icon { get; }
    /// <summary>It is paid by watching a video.</summary>
    bool IsAdvertisement { get; }
    /// <summary>It is only offered while this event runs.</summary>
    Id<EventType>? EventId { get; }
    /// <summary>How often it can ever be bought; 0 = any.</summary>
    int MaxPurchaseAmount { get; }

    /// <summary>How often it can be bought until the deals change; 0 = any.</summary>
    int TempMaxPurchaseAmount { get; }

    int Weight { get; }

    /// <summary>Not offered to those who already own the reward.</summary>
    bool NeedsInventoryCheck { get; }

    Requirements? Requirement { get; }
    ItemTransaction? Cost { get; }
    ItemTransaction? Reward { get; }

    /// <summary>The category that it is drawn in, and how many of that category a player sees.</summary>
    (Enum Category, int Amount) SlotsIn(DealSlots slots);
}

public static class Deals
{
    public static string IconOf(this DesignData design, IDeal deal) =>
        deal is { Icon: "", Reward: { } reward } ? design.IconOf(design.Items[reward.Item]) : deal.Icon;

    public static bool IsOwnedBy(this IDeal deal, IInventory inventory) =>
        deal is { NeedsInventoryCheck: true, Reward: { } reward } && inventory.GetAmount(reward.Item) > 0;

    /// <summary>How often a deal can still be bought until the deals change.</summary>
    public static int Left(this IDeal deal, int boughtEver, int boughtInThisRoll, int limitOfThisRoll)
    {
        var leftForEver = deal.MaxPurchaseAmount == 0 ? int.MaxValue : deal.MaxPurchaseAmount - boughtEver;
        return Math.Max(0, Math.Min(leftForEver, limitOfThisRoll - boughtInThisRoll));
    }
}

public enum DealRewardKind { Default, RandomResourceContainer }
