/*
 * Describes an offer ready for sale and how offers are ordered. A package only passes on what its
 * design, variant and product say, and stays as it was built except for the two timestamps, which
 * PaymentOfferService writes when it finds the offer active.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Shop.Billing;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>
/// Compared by value, so that a newly made one finds its entry in PaymentOfferService's cache.
/// </summary>
public readonly record struct PaymentOfferIdentifier(int OfferId, int SpecificationId);

/// <summary>One variant of an offer, joined with the store's product that sells it.</summary>
/// <param name="priority">Lower ones come first.</param>
public sealed class PaymentOfferPackage(
    OfferType offer, OfferSpecification variant, PaymentPackage product, int priority) : IShopTrackingInfoProvider
{
    public int OfferId => offer.Id.Value;

    public int SpecificationId => variant.SpecificationId;

    public OfferCategory Category => offer.Category;

    public OfferType OfferBalancingAsset => offer;

    public OfferSpecification OfferSpecification => variant;

    public PaymentPackage PaymentPackage => product;

    public int Priority => priority;

    /// <summary>Server time; 0 = none.</summary>
    public int StartTimestamp { get; internal set; }

    /// <summary>Server time; 0 = none.</summary>
    public int EndTimestamp { get; internal set; }

    /// <summary>
    /// An offer named Spring with the id part p5 gives Spring#p5, or Spring#p5#USD if it is a chain
    /// offer.
    /// </summary>
    public string GetTrackingInfo() =>
        $"{offer.Name}#{variant.ShopIdPart}{(offer.FeatureDependent is { IsChainOffer: true } ? "#USD" : "")}";
}

public static class PaymentOfferSortHelper
{
    /// <summary>
    /// Equal priorities compare as 0, and List.Sort may leave those in any order.
    /// </summary>
    public static int SortOffersBySortOrder(PaymentOfferPackage x, PaymentOfferPackage y) =>
        x.Priority.CompareTo(y.Priority);

    /// <summary>
    /// The specification decides only between equal priorities: (1, 9) comes before (2, 1), and (1,
    /// 2) before (1, 9).
    /// </summary>
    public static int SortOffersBySortOrderAndSpecificationId(PaymentOfferPackage x, PaymentOfferPackage y) =>
        (x.Priority, x.SpecificationId).CompareTo((y.Priority, y.SpecificationId));
}
