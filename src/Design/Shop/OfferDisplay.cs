/*
 * Holds plain display settings for an offer, with one OfferBonus per badge, tied to its variant by
 * SpecificationId.
 */
namespace Kestrel.Tidewood.Design.Shop;

/// <summary>How and where the shop shows an offer.</summary>
public sealed record OfferDisplay
{
    /// <summary>
    /// Setting this replaces the default list, so ShopDialog has to be named again if the offer
    /// should stay there.
    /// </summary>
    public IReadOnlyList<OfferPlace> Places { get; init; } = [OfferPlace.ShopDialog];
    public string ShopTab { get; init; } = "";
    public bool HideRemainingPurchases { get; init; }
    public IReadOnlyList<OfferBonus> Bonuses { get; init; } = [];
}

public enum OfferPlace { ShopDialog, HudSpotlight, FeatureSpecific }

/// <summary>The badge of one variant.</summary>
public sealed record OfferBonus
{
    public int SpecificationId { get; init; }
    public double DisplayBonusFactor { get; init; }
    public int StrikeThroughReward { get; init; }
    public int MultiplierOnBadge { get; init; }
    public double DiscountBadgeFactor { get; init; }
    public IReadOnlyList<InventoryItemData> HeroRewards { get; init; } = [];
}
