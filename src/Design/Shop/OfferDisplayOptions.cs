namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Where an offer shows. Content joins several with commas: "shopDialog, hudSpotlight".</summary>
[Flags]
public enum OfferDisplayCategory { Hidden = 0, ShopDialog = 1, HudSpotlight = 2, FeatureSpecific = 4 }

/// <summary>How and where an offer is shown.</summary>
public sealed record OfferDisplayOptions
{
    public OfferDisplayCategory DisplayCategory { get; init; }

    /// <summary>The name of its tab. Empty unless it shows in the shop.</summary>
    public string TabIdentifier { get => DoesNotNeedShopTabIdentifier ? "" : field ?? ""; init; }

    public bool HideRemainingPurchases { get; init; }

    /// <summary>It has spotlight options, although it has no button on the HUD.</summary>
    public bool NeedsSpotlightOptions { get; init; }

    /// <summary>The defaults unless it needs them.</summary>
    public SpotlightOfferOptions SpotlightOfferOptions
    {
        get => (DoesNotNeedSpotlightOfferOptions ? null : field) ?? SpotlightOfferOptions.None;
        init;
    }

    public IReadOnlyList<OfferSpecificationBonusData> OfferSpecificationBonusData { get; init; } = [];

    public bool IsFeatureSpecificOffer => ShouldShowInCategory(OfferDisplayCategory.FeatureSpecific);

    public bool DoesNotNeedShopTabIdentifier => !ShouldShowInCategory(OfferDisplayCategory.ShopDialog);

    public bool DoesNotNeedSpotlightOfferOptions =>
        !ShouldShowInCategory(OfferDisplayCategory.HudSpotlight) && !NeedsSpotlightOptions;

    public bool ShouldShowInCategory(OfferDisplayCategory category) => (category & DisplayCategory) != 0;

    public bool TryGetShopTabIdentifier(out string tab)
    {
        tab = TabIdentifier;
        return !DoesNotNeedShopTabIdentifier;
    }

    public bool TryGetSpotlightOfferOptions(out SpotlightOfferOptions options)
    {
        options = SpotlightOfferOptions;
        return !DoesNotNeedSpotlightOfferOptions;
    }
}

/// <summary>The badges and featured rewards of one variant. A number counts only above 0.</summary>
public sealed record OfferSpecificationBonusData
{
    public int SpecificationId { get; init; } = 1;

    /// <summary>1 is shown as 100% more.</summary>
    public float DisplayBonusFactor { get; init; }

    /// <summary>The crossed-out amount beside the real one.</summary>
    public int StrikeThroughReward { get; init; }

    public int MultiplierOnBadge { get; init; }

    /// <summary>0.4 is shown as 40% off.</summary>
    public float DiscountBadgeFactor { get; init; }

    public HeroRewardData FirstHeroReward { get; init; } = new();
    public HeroRewardData SecondHeroReward { get; init; } = new();
}
