/*
 * Finds out whether a wanted item is on sale as a daily or hot deal, and opens the shop on a given
 * tab. The first Find collects the active deals and the design from the services, and passes them
 * to the second, which can also be called with lists of the caller's own.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>What the buttons share that lead to the deal for one thing.</summary>
static class DealShortcuts
{
    /// <summary>
    /// A service may return null for its deals, as for a daily group not received yet, and that
    /// counts as no deals. A deal bought 2 of 3 times still counts, one bought 3 of 3 times
    /// doesn't.
    /// </summary>
    public static (bool IsDailyDeal, bool IsHotDeal) Find(Toolbox tools, Func<ItemTransaction, bool> isWanted) => Find(
        tools.Get<IBalancingDataService>().Current, isWanted,
        tools.Get<IDailyDealService>().GetActiveDailyDeals(DailyDealGroup.StandardDailyDeal) ?? [],
        tools.Get<IHotDealService>().GetActiveHotDeals() ?? []);

    /// <summary>Deals that are sold out don't count.</summary>
    public static (bool IsDailyDeal, bool IsHotDeal) Find(
        DesignData design, Func<ItemTransaction, bool> isWanted,
        IEnumerable<DailyDealContainerParam> dailyDeals, IEnumerable<HotDealContainerParam> hotDeals) => (
        dailyDeals.Any(deal => deal.TempPurchaseAmount < deal.TempMaxPurchaseAmount
            && design.DailyDeals.Find(new(deal.DailyDealContainerId))?.Reward is { } reward && isWanted(reward)),
        hotDeals.Any(deal => deal.TempPurchaseAmount < deal.TempMaxPurchaseAmount
            && design.HotDeals.Find(new(deal.HotDealContainerId))?.Reward is { } reward && isWanted(reward)));

    /// <summary>A shop that is open already only changes its tab.</summary>
    public static async Task OpenAsync(Toolbox tools, ShopTabIdentifier tab)
    {
        // The open shop is looked up by its identifier first, so that no second dialog is asked
        // for on top of it.
        if (tools.Get<IUiIdentifierService>().TryGetSceneObjectByUiIdentifier(IShopDialog.Identifier, out var shop))
            (shop as IShopDialog)?.OpenTab(tab);
        else await tools.Get<IPaymentDialogService>().ShowShopDialogAsync(tab, queueDialog: false);
    }
}
