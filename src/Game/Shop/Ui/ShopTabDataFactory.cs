using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <param name="OptionalBadgeRelatedOfferId">The offer of the growth fund that it sells; 0 = none.</param>
sealed record ShopTabData(ShopTab Tab, bool IsLocked, int OptionalBadgeRelatedOfferId, int SortOrder)
{
    public bool IsSelected { get; set; }

    public LocalizerParams FloatingTextParams => LocalizerParams.CreateText("shop.unlocksAtLevel", Tab.UnlockLevel());
}

/// <summary>Decides which tabs there are at this moment, their order, and which one opens.</summary>
sealed class ShopTabDataFactory(Toolbox tools, IEnumerable<ShopTab> known)
{
    const int SortOrderOffsetForPurchasedOfferTabs = 10_000;

    IGrowthFundService Funds => tools.Get<IGrowthFundService>();

    /// <param name="tabToSelect">
    /// A locked one gives way to the special offers, and those to the gems. If it isn't listed, none is selected.
    /// </param>
    public void FillShopTabDataList(List<ShopTabData> listToFill, ref ShopTabIdentifier tabToSelect)
    {
        if (IsLocked(tabToSelect))
            tabToSelect = IsLocked(ShopTabIdentifier.SpecialOffers)
                ? ShopTabIdentifier.HardCurrency
                : ShopTabIdentifier.SpecialOffers;
        foreach (var data in GatherTabs().Select(DataOf).OrderBy(data => data.SortOrder))
            listToFill.Add(data with { IsSelected = data.Tab.Identifier == tabToSelect });
    }

    bool IsLocked(ShopTabIdentifier tab) => tools.Get<IPlayerService>().PlayerLevel.Current < Find(tab)?.UnlockLevel();

    ShopTab? Find(ShopTabIdentifier tab) => known.FirstOrDefault(each => each.Identifier == tab);

    /// <summary>In the order that decides between equal sort keys.</summary>
    IEnumerable<ShopTab> GatherTabs()
    {
        var offers = tools.Get<IPaymentOfferService>().GetAllActiveOffers().Select(offer => offer.OfferBalancingAsset);
        List<OfferType> funds = [];
        Funds.TryGetPurchasedGrowthFunds(funds);
        return TabsOf(offers).Union(known.Where(tab => tab.IsListed())).Union(TabsOf(funds))
            .Union(known.Where(tab => tab.IsPermanent));
    }

    IEnumerable<ShopTab> TabsOf(IEnumerable<OfferType> offers) => offers
        .Select(offer => offer.DisplayOptions.TryGetShopTabIdentifier(out var tab) ? Find(new(tab)) : null)
        .OfType<ShopTab>();

    ShopTabData DataOf(ShopTab tab)
    {
        var order = tab.GetSortOrder(tools.Get<IBalancingDataService>().AbTestGroup);
        if (Funds.TryGetOfferIdForGrowthFundTab(tab.Identifier, out var fund)
            && Funds.DidUserCollectAllPackagesForGrowthFund(fund))
            order += SortOrderOffsetForPurchasedOfferTabs;
        return new(tab, IsLocked(tab.Identifier), fund, order);
    }
}
