using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Something sold for money, in one or more variants.</summary>
public sealed record OfferType : IRecord<OfferType>
{
    public Id<OfferType> Id { get; init; }
    public string Name { get; init; } = "";
    public OfferCategory Category { get; init; }
    public bool IsActive { get; init; } = true;
    public bool EvaluateActivePersonalOfferState { get; init; }

    /// <summary>Joins the conditions by their position: "0 &amp;&amp; (1 || 2)".</summary>
    public string LogicalConditionExpression { get; init; } = "";

    public int MaxPurchaseAmount { get; init; }

    /// <summary>Seconds.</summary>
    public int RunTime { get; init; }

    /// <summary>Seconds.</summary>
    public int Cooldown { get; init; }

    public int MaxPurchaseCycles { get; init; }
    public int MaxTempPurchaseAmount { get; init; }
    public Id<OfferType>? UpsellOfferId { get; init; }
    public Id<OfferType>? BenchmarkOfferId { get; init; }
    public IReadOnlyList<Id<OfferType>> MutualExclusionOffer { get; init; } = [];
    public bool CommunityPageExclusive { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<OfferCondition> Conditions { get; init; } = [];
    public IReadOnlyList<OfferSpecification> Specifications { get; init; } = [];
    public int? Priority { get; init; }
    public FeatureDependentOffer? FeatureDependent { get; init; }
    public string Icon { get => field ?? Name; init; }
    public OfferDisplay Display { get; init; } = new();
}

public sealed record OfferSpecification
{
    public int SpecificationId { get; init; }

    /// <summary>Names the product in the store.</summary>
    public string ShopIdPart { get; init; } = "";

    public bool HideFromView { get; init; }
    public int? UpsellSpecificationId { get; init; }
    public Requirements? SpecificationRequirements { get; init; }
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}

public sealed record FeatureDependentOffer
{
    public Id<EventType>? EventId { get; init; }
    public bool IsChainOffer { get; init; }
    public ItemTransaction? MaxInventoryItemAmount { get; init; }
}

public enum OfferCategory { HardCurrency, Scheduled, Personal, Special, FeatureDependent, PiggyBank }
