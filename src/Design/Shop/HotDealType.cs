/*
 * Describes one hot deal as init-only data and maps it to IDeal, so that callers can treat it like
 * a daily deal. Its event is called RelatedEventId here and appears as EventId only through the
 * interface. Category decides IsAdvertisement, IsCommunityPageDeal and which rows of DealSlots
 * SlotsIn adds up.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

public sealed record HotDealType : IRecord<HotDealType>, IDeal, IHasTexts
{
    public Id<HotDealType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? RelatedEventId { get; init; }
    public HotDealCategory Category { get; init; }
    public DealRewardKind RewardType { get; init; }
    public int MaxPurchaseAmount { get; init; }
    public int TempMaxPurchaseAmount { get; init; }
    public int Weight { get; init; } = 1;
    public int StacksizeDistributionContainer { get; init; }
    public bool NeedsInventoryCheck { get; init; }
    /// <summary>Seconds after its purchase in which a free gift isn't drawn again.</summary>
    public int CommunityPageCooldown { get; init; }
    public Requirements? Requirement { get; init; }
    public ItemTransaction? Cost { get; init; }
    public ItemTransaction? Reward { get; init; }
    public string Icon { get; init; } = "";
    /// <summary>
    /// The default is spelled out because the enum's zero value is Unknown, not Hidden.
    /// </summary>
    public CommunityPageCategory CommunityPageCategory { get; init; } = CommunityPageCategory.Hidden;

    public bool IsCommunityPageDeal => Category == HotDealCategory.CommunityPage;

    public bool IsAdvertisement => Category == HotDealCategory.Advertisement;
    public string TitleLocalizationKey => this.NameKey();

    int IDeal.ContainerId => Id.Value;
    Id<EventType>? IDeal.EventId => RelatedEventId;
    IEnumerable<string> IHasTexts.TextKeys => [TitleLocalizationKey];

    public string GetTrackingInfo() => Name;

    /// <summary>
    /// Only HotDealSlots are read. Rows of 1 and 2 for this category give 3, and no row gives 0.
    /// </summary>
    public (Enum Category, int Amount) SlotsIn(DealSlots slots) =>
        (Category, slots.HotDealSlots.Where(slot => slot.HotDealCategory == Category).Sum(slot => slot.Amount));
}

/// <summary>
/// Advertisement is the zero value, so a deal whose category is left unset counts as one.
/// </summary>
public enum HotDealCategory
{
    Advertisement,
    RandomResourceContainer,
    FishingLure,
    Pics,
    HC,
    SC,
    CommunityPage,
    SeaEvent,
    SpringTimeEvent,
}
