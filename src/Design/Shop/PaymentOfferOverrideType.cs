namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Shows an offer in another way to one test group. What it sells stays the same.</summary>
public sealed record PaymentOfferOverrideType : IRecord<PaymentOfferOverrideType>
{
    public Id<PaymentOfferOverrideType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The group, in any letter case.</summary>
    public string AbTestName { get; init; } = "";

    public Id<OfferType> BalancingId { get; init; }
    public SpotlightOfferLayoutOptions Layout { get; init; }

    /// <summary>Empty keeps the offer's own.</summary>
    public string HudIconReference { get; init; } = "";

    public OfferDisplayCategory DisplayCategory { get; init; }
    public string ShopTabIdentifier { get; init; } = "";

    /// <summary>They count only for variants that have bonus data.</summary>
    public IReadOnlyList<OfferLayoutOverrideData> OfferLayoutOverrides { get; init; } = [];

    public bool IsFor(string abTestGroup) => AbTestName.Equals(abTestGroup, StringComparison.OrdinalIgnoreCase);

    /// <summary>Any other offer is returned as it is.</summary>
    public OfferType ApplyClientDataOverride(OfferType offer)
    {
        if (offer.Id != BalancingId) return offer;
        var changed = OfferLayoutOverrides.Aggregate(offer, Apply);
        var options = changed.DisplayOptions with
        {
            DisplayCategory = DisplayCategory, TabIdentifier = ShopTabIdentifier,
        };
        // An offer tells them only in the places that need them.
        var spotlight = options.SpotlightOfferOptions;
        return changed with
        {
            DisplayOptions = options with
            {
                SpotlightOfferOptions = spotlight with
                {
                    Layout = Layout,
                    HudIconReference = HudIconReference.Length > 0 ? HudIconReference : spotlight.HudIconReference,
                },
            },
        };
    }

    static OfferType Apply(OfferType offer, OfferLayoutOverrideData layout)
    {
        var bonuses = offer.DisplayOptions.OfferSpecificationBonusData.ToList();
        var at = bonuses.FindIndex(bonus => bonus.SpecificationId == layout.SpecificationId);
        if (at < 0) return offer;
        bonuses[at] = bonuses[at] with
        {
            FirstHeroReward = layout.FirstHeroReward, SecondHeroReward = layout.SecondHeroReward,
        };
        offer = offer with { DisplayOptions = offer.DisplayOptions with { OfferSpecificationBonusData = bonuses } };
        var variant = offer.IndexOf(layout.SpecificationId, offer.Specifications.Count);
        if (layout.OfferImageReference.Length == 0 || variant < 0) return offer;
        if (offer.Pictures.Count == 0) return offer with { Pictures = [layout.OfferImageReference] };
        var pictures = offer.Pictures.ToList();
        // Variants without a picture of their own share the last one. If one of them gets its own, the others keep it.
        if (variant >= pictures.Count)
            pictures.AddRange(Enumerable.Repeat(pictures[^1], offer.Specifications.Count - pictures.Count));
        pictures[variant] = layout.OfferImageReference;
        return offer with { Pictures = pictures };
    }
}

public sealed record OfferLayoutOverrideData
{
    public int SpecificationId { get; init; } = 1;
    public HeroRewardData FirstHeroReward { get; init; } = new();
    public HeroRewardData SecondHeroReward { get; init; } = new();

    /// <summary>Empty keeps the variant's own picture.</summary>
    public string OfferImageReference { get; init; } = "";
}
