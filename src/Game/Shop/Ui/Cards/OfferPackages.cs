/*
 * Extension methods that sort offer packages for the shop and by priority, and read how often one
 * can still be bought.
 */
namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

static class OfferPackages
{
    public static IEnumerable<PaymentOfferPackage> InShopOrder(this IEnumerable<PaymentOfferPackage> packages) =>
        packages.Order(
            Comparer<PaymentOfferPackage>.Create(PaymentOfferSortHelper.SortOffersBySortOrderAndSpecificationId));

    /// <summary>
    /// Order is stable, so packages that the comparison holds equal keep the order they came in.
    /// </summary>
    public static IEnumerable<PaymentOfferPackage> ByPriority(this IEnumerable<PaymentOfferPackage> packages) =>
        packages.Order(Comparer<PaymentOfferPackage>.Create(PaymentOfferSortHelper.SortOffersBySortOrder));

    /// <summary>The largest number where there is no limit.</summary>
    public static int RemainingPurchases(this IPaymentOfferService offers, PaymentOfferPackage package)
    {
        offers.TryGetRemainingPurchaseAmount(package.OfferId, package.SpecificationId, out var remaining);
        return remaining;
    }
}
