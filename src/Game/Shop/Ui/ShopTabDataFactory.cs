using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <param name="OptionalBadgeRelatedOfferId">The offer of the growth fund that it sells; 0 = none.</param>
sealed record ShopTabData(ShopTab Tab, bool IsLocked, int OptionalBadgeRelatedOfferId, int SortOrder)
{
    public bool IsSelected { get; set; }

    public LocalizerParams FloatingTextParams => LocalizerParams.CreateText("shop.unlocksAtLevel", Tab.UnlockLevel);
}

/// <summary>Decides which tabs there are at this moment, their order, and which one opens.</summary>
sealed class ShopTabDataFactory(Toolbox tools, IEnumerable<ShopTab> known)
{
    const int SortOrderOffsetForPurchasedOfferTabs = 10_000;

    IGrowthFundService Funds => tools.Get<IGrowthFundService>();

    /// <summary>A tab that is locked or isn't there gives way to the special offers, and those to the gems.</summary>
    public List<ShopTabData> CreateShopTabDataList(ShopTabIdentifier? tabToSelect)
    {
        var tabs = GatherTabs().Select(DataOf).OrderBy(data => data.SortOrder).ToList();
        var selected = Unlocked(tabToSelect) ?? Unlocked(ShopTabIdentifier.SpecialOffers)
            ?? tabs.Find(data => data.Tab.Identifier == ShopTabIdentifier.HardCurrency);
        selected?.IsSelected = true;
        return tabs;

        ShopTabData? Unlocked(ShopTabIdentifier? tab) =>
            tabs.Find(data => data.Tab.Identifier == tab && !data.IsLocked);
    }

    IEnumerable<ShopTab> GatherTabs()
    {
        var offers = tools.Get<IPaymentOfferService>().GetAllActiveOffers()
            .ConvertAll(offer => offer.OfferBalancingAsset);
        Funds.TryGetPurchasedGrowthFunds(offers);
        var named = offers.Select(offer => offer.DisplayOptions.TabIdentifier).ToHashSet();
        return known.Where(tab => named.Contains(tab.Identifier.TabName) || tab.IsListed());
    }

    ShopTabData DataOf(ShopTab tab)
    {
        var order = tab.GetSortOrder(tools.Get<IBalancingDataService>().AbTestGroup);
        if (Funds.TryGetOfferIdForGrowthFundTab(tab.Identifier, out var fund)
            && Funds.DidUserCollectAllPackagesForGrowthFund(fund))
            order += SortOrderOffsetForPurchasedOfferTabs;
        return new(tab, tools.Get<IPlayerService>().PlayerLevel.Current < tab.UnlockLevel, fund, order);
    }
}
