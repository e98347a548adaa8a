/*
 * Describes one daily deal as init-only data and offers it through IDeal, the view it shares with
 * hot deals. Category drives the logic: it decides IsAdvertisement and picks the rows of DealSlots
 * that SlotsIn adds up. ContainerId and TextKeys are implemented explicitly, so callers reach them
 * only through the interfaces.
 */
using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

public sealed record DailyDealType : IRecord<DailyDealType>, IDeal, IHasTexts
{
    public Id<DailyDealType> Id { get; init; }
    public string Name { get; init; } = "";
    public DailyDealCategory Category { get; init; }
    public DealRewardKind RewardType { get; init; }
    public Id<EventType>? EventId { get; init; }
    public int MaxPurchaseAmount { get; init; }
    public int TempMaxPurchaseAmount { get; init; }
    public int Weight { get; init; } = 1;
    public int StacksizeDistributionContainer { get; init; }
    public DailyDealGroup DailyDealGroup { get; init; }

    /// <summary>Seconds. The shortest of a group's deals counts for the group.</summary>
    public int RefreshTimer { get; init; }

    public bool NeedsInventoryCheck { get; init; }
    public Requirements? Requirement { get; init; }
    public ItemTransaction? Cost { get; init; }
    public ItemTransaction? Reward { get; init; }
    public string Icon { get; init; } = "";

    public bool IsAdvertisement => Category == DailyDealCategory.Advertisement;
    public string TitleLocalizationKey => this.NameKey();

    int IDeal.ContainerId => Id.Value;
    IEnumerable<string> IHasTexts.TextKeys => [TitleLocalizationKey];

    /// <summary>
    /// A deal named "Boat" without an event gives "EventId=0#Boat".
    /// </summary>
    public string GetTrackingInfo() => $"EventId={EventId?.Value ?? 0}#{Name}";

    /// <summary>
    /// Several rows of one category add up, 2 and 1 to 3, and no row gives 0. The category is
    /// returned as Enum so that daily and hot deals fit one signature.
    /// </summary>
    public (Enum Category, int Amount) SlotsIn(DealSlots slots) =>
        (Category, slots.DailyDealSlots.Where(slot => slot.DailyDealCategory == Category).Sum(slot => slot.Amount));
}

/// <summary>
/// StoredName derives stored keys from these member names, except for MysteryIsland, so renaming
/// another member changes its key.
/// </summary>
public enum DailyDealGroup { StandardDailyDeal, ThemedEvent, SkinMerchant, FishingMerchant, MysteryIsland }

public enum DailyDealCategory
{
    RandomResourceContainer,
    Advertisement,
    Pics,
    LP2,
    HC,
    SC,
    LP3,
    LP,
    TP,
    TouristCoin1,
    TouristCoin2,
    TouristCoin3,
    EventSpecial,
    EventDecoPic,
    Event,
    Event2,
    SkinMerchant,
    FishingPremium,
    FishingCrate,
    FishingMaterialCrate,
    Fishing,
    EventSkins,
}
