/*
 * Answers which growth funds are bought, which packages they hold and how many can be collected.
 * Funds are found by the id of their offer, and the answers are worked out at each call from the
 * design data, the inventory and the bought counts of the exchange service. A fund counts as
 * bought while the player holds its main cost item or has bought one of its packages. The
 * extension methods below give the state of one package, and the list's data factory shares them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>Keeps nothing: a fund's state follows from the player's items and the exchanges they bought.</summary>
sealed class GrowthFundService : GameService, IGrowthFundService
{
    /// <summary>
    /// Goes by the held item alone, so a fund whose last share is spent is left out, though
    /// DidUserPurchaseGrowthFund still says yes. The result looks at the whole list, so pass an
    /// empty one.
    /// </summary>
    public bool TryGetPurchasedGrowthFunds(List<OfferType> listToFill)
    {
        listToFill.AddRange(Design.GrowthFunds.Where(HoldsMainCost).Select(fund => Design.Offers[fund.Offer]));
        return listToFill.Count > 0;
    }

    public bool TryGetPackagesForGrowthFund(OfferType growthFund, List<ResourceExchangeContainerType> listToFill)
    {
        if (Find(growthFund.Id.Value) is not { } fund) return false;
        listToFill.AddRange(PackagesOf(fund));
        return true;
    }

    /// <summary>
    /// For an unknown offer the item is the default value, so use it only after true.
    /// </summary>
    public bool TryGetMainCostForGrowthFundPackages(int growthFundOfferId, out InventoryItemData mainCost)
    {
        var fund = Find(growthFundOfferId);
        mainCost = fund?.MainPackageCostItem ?? default;
        return fund is not null;
    }

    public bool DidUserPurchaseGrowthFund(OfferType growthFund) => FindPurchased(growthFund.Id.Value) is not null;

    /// <summary>
    /// False means the fund is unknown or not bought; true with 0 means that it is bought and
    /// nothing waits.
    /// </summary>
    public bool TryGetCollectiblePackageCountForGrowthFund(int offerId, out int amountOfPackagesReadyToCollect)
    {
        var fund = FindPurchased(offerId);
        amountOfPackagesReadyToCollect = fund is null ? 0 : CountCollectible(fund);
        return fund is not null;
    }

    public int GetCollectiblePackageCountForAllActiveGrowthFunds() =>
        Design.GrowthFunds.Where(IsPurchased).Sum(CountCollectible);

    public void FillAllGrowthFundMainCosts(List<InventoryItemData> listToFill) =>
        listToFill.AddRange(Design.GrowthFunds.Select(fund => fund.MainPackageCostItem));

    /// <summary>
    /// Without a match the id is 0 and the result false. Offers that name no tab are passed over.
    /// </summary>
    public bool TryGetOfferIdForGrowthFundTab(ShopTabIdentifier tabIdentifier, out int growthFundOfferId)
    {
        var offer = Design.GrowthFunds.Select(fund => Design.Offers[fund.Offer]).FirstOrDefault(each =>
            each.DisplayOptions.TryGetShopTabIdentifier(out var tab) && tab == tabIdentifier.TabName);
        growthFundOfferId = offer?.Id.Value ?? 0;
        return offer is not null;
    }

    /// <summary>
    /// A fund that isn't bought gives false, even before its packages are looked at.
    /// </summary>
    public bool DidUserCollectAllPackagesForGrowthFund(int growthFundOfferId) =>
        FindPurchased(growthFundOfferId) is { } fund && PackagesOf(fund).All(Stage.Tools.IsBought);

    GrowthFundData? Find(int offerId) => Design.GrowthFunds.FirstOrDefault(fund => fund.Offer.Value == offerId);

    GrowthFundData? FindPurchased(int offerId) => Find(offerId) is { } fund && IsPurchased(fund) ? fund : null;

    IEnumerable<ResourceExchangeContainerType> PackagesOf(GrowthFundData fund) =>
        fund.Packages.Select(id => Design.ResourceExchangeContainers[id]);

    bool HoldsMainCost(GrowthFundData fund) => Get<IPlayerInventoryService>().GetAmount(fund.MainPackageCostItem) > 0;

    /// <summary>
    /// The packages have to count, too: once no main cost item is left, they are the sign that the
    /// fund was bought.
    /// </summary>
    bool IsPurchased(GrowthFundData fund) => HoldsMainCost(fund) || PackagesOf(fund).Any(Stage.Tools.IsBought);

    /// <summary>
    /// Doesn't ask whether the fund is bought, so callers filter first. A package counts if its
    /// requirements are met and its limit isn't reached.
    /// </summary>
    int CountCollectible(GrowthFundData fund) =>
        PackagesOf(fund).Count(package => !Stage.Tools.IsSoldOut(package) && Stage.Tools.IsUnlocked(package));
}

/// <summary>What the service, the list and the page all ask about one package.</summary>
static class GrowthFundPackages
{
    public static bool IsUnlocked(this Toolbox tools, ResourceExchangeContainerType package) =>
        package.Requirements.AreMet(tools.Get<IPlayerFacts>());

    /// <summary>
    /// A record is enough, whatever its amount; IsSoldOut compares the amount with the limit.
    /// </summary>
    public static bool IsBought(this Toolbox tools, ResourceExchangeContainerType package) =>
        tools.BoughtCount(package) is not null;

    /// <summary>
    /// A maximum of 0 means no limit, so such a package is never sold out. With a maximum of 1, a
    /// count of 1 is sold out; without a record the comparison with null is false.
    /// </summary>
    public static bool IsSoldOut(this Toolbox tools, ResourceExchangeContainerType package) =>
        package.MaxPurchaseAmount > 0 && tools.BoughtCount(package) >= package.MaxPurchaseAmount;

    /// <summary>
    /// Null stands for no record, which keeps it apart from a recorded amount of 0.
    /// </summary>
    static int? BoughtCount(this Toolbox tools, ResourceExchangeContainerType package) =>
        tools.Get<IResourceExchangeOfferService>()
            .TryGetBoughtCountForLimitedResourceExchangeContainer(package.Id.Value, out var count) ? count : null;
}
