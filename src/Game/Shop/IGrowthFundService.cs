using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Offers that pay out level by level. Funds are known by the id of their offer.</summary>
public interface IGrowthFundService
{
    bool TryGetPurchasedGrowthFunds(List<OfferType> listToFill);

    int GetCollectiblePackageCountForAllActiveGrowthFunds();

    /// <summary>The items that buying a fund gives, and that its packages cost.</summary>
    void FillAllGrowthFundMainCosts(List<InventoryItemData> listToFill);

    /// <param name="growthFundOfferId">0 for any other tab.</param>
    bool TryGetOfferIdForGrowthFundTab(ShopTabIdentifier tabIdentifier, out int growthFundOfferId);

    bool DidUserCollectAllPackagesForGrowthFund(int growthFundOfferId);
}

/// <summary>For a game without growth funds.</summary>
sealed class NoGrowthFunds : IGrowthFundService
{
    public bool TryGetPurchasedGrowthFunds(List<OfferType> listToFill) => false;

    public int GetCollectiblePackageCountForAllActiveGrowthFunds() => 0;

    public void FillAllGrowthFundMainCosts(List<InventoryItemData> listToFill) { }

    public bool TryGetOfferIdForGrowthFundTab(ShopTabIdentifier tabIdentifier, out int growthFundOfferId)
    {
        growthFundOfferId = 0;
        return false;
    }

    public bool DidUserCollectAllPackagesForGrowthFund(int growthFundOfferId) => false;
}
