using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Something sold for money, in one or more variants. See also <see cref="OfferLooks"/>.</summary>
public sealed record OfferType : IRecord<OfferType>, IHasTexts
{
    public Id<OfferType> Id { get; init; }
    public string Name { get; init; } = "";
    public OfferCategory Category { get; init; }
    public bool IsActive { get; init; } = true;
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<OfferSpecification> Specifications { get; init; } = [];

    /// <summary>Lower ones come first.</summary>
    public int Priority { get; init; }

    /// <summary>How often a player can ever buy each variant; 0 = without limit.</summary>
    public int MaxPurchaseAmount { get; init; }

    /// <summary>The same, within one run of the offer or of its event.</summary>
    public int MaxTempPurchaseAmount { get; init; }

    /// <summary>The dearer offer that is shown beside this one.</summary>
    public Id<OfferType>? UpsellOfferId { get; init; }

    /// <summary>The cheaper offer that is shown beside this one.</summary>
    public Id<OfferType>? BenchmarkOfferId { get; init; }

    /// <summary>Sold on the community page, never in the game.</summary>
    public bool CommunityPageExclusive { get; init; }

    public CommunityPageCategory CommunityPageCategory { get; init; }

    /// <summary>When a scheduled offer runs.</summary>
    public IReadOnlyList<OfferDays> Schedule { get; init; } = [];

    /// <summary>When a personal offer starts.</summary>
    public IReadOnlyList<OfferCondition> Conditions { get; init; } = [];

    /// <summary>Joins the conditions by their position: "0 &amp;&amp; (1 || 2)".</summary>
    public string LogicalConditionExpression { get; init; } = "";

    /// <summary>A personal offer ends early when its conditions no longer hold.</summary>
    public bool EvaluateActivePersonalOfferState { get; init; }

    /// <summary>Seconds that a personal offer runs.</summary>
    public int RunTime { get; init; }

    /// <summary>Seconds before it may run again.</summary>
    public int Cooldown { get; init; }

    /// <summary>How often it runs for one player; 0 = without limit.</summary>
    public int MaxPurchaseCycles { get; init; }

    /// <summary>A personal offer doesn't start while one of these runs.</summary>
    public IReadOnlyList<Id<OfferType>> MutualExclusionOffer { get; init; } = [];

    public FeatureDependentOffer? FeatureDependent { get; init; }

    public OfferDisplayOptions DisplayOptions { get; init; } = new();
    public bool IsHardCurrencyOnly { get; init; }

    /// <summary>Its spotlight points to the community's own shop.</summary>
    public bool SaveMoreEnabled { get; init; }

    /// <summary>Icons, in the order of the variants. The last serves all further ones.</summary>
    public IReadOnlyList<string> Pictures { get; init; } = [];

    /// <summary>Takes their place once it is bought.</summary>
    public string AlternatePayoutPicture { get; init; } = "";

    /// <summary>Move the picture in the payout dialog, in the order of the variants.</summary>
    public IReadOnlyList<PictureOffset> PayoutOffsets { get; init; } = [];

    /// <summary>The name of a dialog that shows the purchase in place of the usual one.</summary>
    public string CustomPayoutDialog { get; init; } = "";

    public bool IsLimited => MaxPurchaseAmount > 0 || MaxTempPurchaseAmount > 0;

    public IEnumerable<string> TextKeys => Specifications.Select(each => each.NameKey).Where(key => key.Length > 0);

    public bool AreConditionsMet(Func<OfferCondition, bool> isMet)
    {
        var expression = LogicalConditionExpression.Length > 0
            ? LogicalConditionExpression
            : string.Concat(Conditions.Select((each, at) => at == 0 ? "0" : $"{each.LogicalConnectionOperator}{at}"));
        return expression.Length == 0 || ConditionExpression.Evaluate(expression, [.. Conditions.Select(isMet)]);
    }

    public OfferSpecification? FindSpecification(int specificationId) =>
        Specifications.FirstOrDefault(each => each.SpecificationId == specificationId);
}

public sealed record OfferSpecification
{
    public int SpecificationId { get; init; } = 1;

    /// <summary>The name of its <see cref="StoreProductType"/>.</summary>
    public string ShopIdPart { get; init; } = "";

    /// <summary>The key of its own name; empty for the offer's.</summary>
    public string NameKey { get; init; } = "";

    /// <summary>Offered only as another variant's upsell.</summary>
    public bool HideFromView { get; init; }

    /// <summary>The variant that is offered once this one is bought.</summary>
    public int? UpsellSpecificationId { get; init; }

    public Requirements? SpecificationRequirements { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}

/// <summary>Days of the four weeks of the calendar, as in <see cref="CalendarEntry"/>.</summary>
public sealed record OfferDays
{
    public int Day { get; init; } = 1;
    public int Days { get; init; } = 1;
}

public sealed record PictureOffset
{
    public float X { get; init; }
    public float Y { get; init; }
}

/// <summary>With an event or a highest amount it is offered by itself; otherwise its feature offers it.</summary>
public sealed record FeatureDependentOffer
{
    /// <summary>It is offered while this event runs.</summary>
    public Id<EventType>? EventId { get; init; }

    /// <summary>Its chain offers it, whatever else is set.</summary>
    public bool IsChainOffer { get; init; }

    /// <summary>It is offered while the player holds no more than this.</summary>
    public ItemTransaction? MaxInventoryItemAmount { get; init; }
}

public enum OfferCategory { HardCurrency, Scheduled, Personal, Special, FeatureDependent, PiggyBank }

public enum CommunityPageCategory
{
    Unknown,
    CommunityPageExclusives,
    SpecialOffers,
    HardCurrencyPackages,
    TimeLimited,
    SeasonPass,
    GrowthFunds,
    Hidden,
    CommunityPageDeals,
}
