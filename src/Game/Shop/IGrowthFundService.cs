using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Offers that pay out level by level. Funds are known by the id of their offer.</summary>
public interface IGrowthFundService
{
    /// <summary>Adds those of which the player still holds the main cost item.</summary>
    bool TryGetPurchasedGrowthFunds(List<OfferType> listToFill);

    bool TryGetPackagesForGrowthFund(OfferType growthFund, List<ResourceExchangeContainerType> listToFill);

    bool TryGetMainCostForGrowthFundPackages(int growthFundOfferId, out InventoryItemData mainCost);

    bool DidUserPurchaseGrowthFund(OfferType growthFund);

    /// <summary>False for a fund that wasn't bought.</summary>
    bool TryGetCollectiblePackageCountForGrowthFund(int offerId, out int amountOfPackagesReadyToCollect);

    int GetCollectiblePackageCountForAllActiveGrowthFunds();

    /// <summary>The items that buying a fund gives, and that its packages cost.</summary>
    void FillAllGrowthFundMainCosts(List<InventoryItemData> listToFill);

    /// <param name="growthFundOfferId">0 for any other tab.</param>
    bool TryGetOfferIdForGrowthFundTab(ShopTabIdentifier tabIdentifier, out int growthFundOfferId);

    bool DidUserCollectAllPackagesForGrowthFund(int growthFundOfferId);
}
