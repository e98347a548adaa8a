/*
 * Stands in for the shop, daily deals and hot deals by answering that the shop is shut and nothing
 * is on sale.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>There is nothing on offer, and no shop to open.</summary>
sealed class ClosedShop : IPaymentDialogService, IDailyDealService, IHotDealService
{
    public IValue<bool> IsShopOpen { get; } = new Value<bool>(false);

    /// <summary>
    /// An empty list, not null, so callers can go through it directly.
    /// </summary>
    public IReadOnlyList<DailyDealContainerParam> GetActiveDailyDeals(DailyDealGroup group) => [];

    public IReadOnlyList<HotDealContainerParam> GetActiveHotDeals() => [];

    /// <summary>
    /// Already complete, so a caller that awaits the dialog carries on at once.
    /// </summary>
    public Task ShowShopDialogAsync(ShopTabIdentifier? tabToSelect, bool queueDialog) => Task.CompletedTask;

    public Task ShowOfferAsync(PaymentOfferPackage offerToShow) => Task.CompletedTask;

    public void ShowPaymentInProgressDialogInBackground() { }

    public void ShowPaymentCanceledDialogInBackground() { }
}
