/*
 * Adds the growth fund service to the game and, for each fund in the design data, a shop tab and a
 * scene that shows it as bought. The tabs are set up once from the options' design, while their
 * content, listing and resources read the current design data when asked. The scene gives the
 * player the fund's cost item, buys the first package if need be and opens the shop on that tab.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>Offers that pay out level by level, each on a tab of the shop.</summary>
sealed class GrowthFundFeature : IFeature
{
    const int SortOrder = 35, SortOrderAbTest = 58;

    public void AddTo(GameSetup game)
    {
        var funds = game.Service(new GrowthFundService());
        var design = game.Options.Design;
        foreach (var fund in design.GrowthFunds)
        {
            var tab = new ShopTabIdentifier(design.Offers[fund.Offer].DisplayOptions.TabIdentifier);
            // The offer is looked up when the content is made, not here, so that the tab shows the
            // records in play by then.
            game.ShopTab(new(tab, "seedling", SortOrder, () => new GrowthFundTabContent(OfferOf(fund)))
            {
                SortOrderAbTest = SortOrderAbTest, Badge = () => new GrowthFundBadge(),
                // After the last package neither a share nor the sold-out offer names the tab.
                IsListed = () => funds.DidUserPurchaseGrowthFund(OfferOf(fund)),
                RestrictedDisplayResources = Money,
            });
            game.Scene($"shop/{tab.TabName} bought", () => BoughtSceneAsync(game, fund, tab));
        }

        // The player's test group may have records of its own.
        DesignData Played() => game.Get<IBalancingDataService>().Current;

        // Goes by the fund's id and not by the captured record, whose offer may differ in the
        // current data. The id has to exist there as well.
        OfferType OfferOf(GrowthFundData fund) => Played().Offers[Played().GrowthFunds[fund.Id].Offer];

        IReadOnlyList<RestrictedDisplayResources> Money() =>
            [new(Played().Constants.SoftCurrency), new(Played().Constants.HardCurrency)];
    }

    static async Task<UiNode> BoughtSceneAsync(GameSetup game, GrowthFundData fund, ShopTabIdentifier tab)
    {
        // One share for each package: a fund with 8 packages gives 8. Holding a share is what
        // makes the fund count as bought.
        var shares = new ItemTransaction(fund.MainPackageCostItem, fund.Packages.Count).ToItemParam();
        await game.Get<INetworkService>().SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { shares } });
        // Opening the scene again must not buy the first package twice, so it is bought only
        // without a record of it.
        if (!game.Stage.Tools.IsBought(game.Options.Design.ResourceExchangeContainers[fund.Packages[0]]))
            await game.Get<IResourceExchangeOfferService>().PurchaseOfferAsync(fund.Packages[0].Value);
        return new ShopDialog(new(game.Stage.Tools, game.All<ShopTab>()), tab);
    }
}
