using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A tab of the shop, by its name.</summary>
public sealed record ShopTabIdentifier(string TabName)
{
    public static readonly ShopTabIdentifier
        DailyDeals = new("DailyDeals"), HotDeals = new("HotDeals"),
        HardCurrency = new("HardCurrency"), SoftCurrency = new("SoftCurrency"), GuildFunds = new("GuildFunds");
}

/// <summary>The ways into the shop. Each task ends when its dialog is closed.</summary>
public interface IPaymentDialogService
{
    /// <summary>Buttons that lead to the shop show only while it is open.</summary>
    IValue<bool> IsShopOpen { get; }

    /// <param name="queueDialog">Whether to wait until other dialogs are closed.</param>
    Task ShowShopDialogAsync(ShopTabIdentifier? tabToSelect = null, bool queueDialog = false);

    Task ShowOfferAsync(PaymentOfferPackage offerToShow);

    void ShowPaymentInProgressDialogInBackground();

    void ShowPaymentCanceledDialogInBackground();
}
