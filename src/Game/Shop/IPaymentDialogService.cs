using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The ways into the shop, and the payout of purchases. Each task ends when its dialog is closed.</summary>
public interface IPaymentDialogService
{
    /// <summary>Whether the player has the shop yet. Buttons that lead there show only then.</summary>
    IValue<bool> IsShopOpen { get; }

    /// <summary>Lets what an answer has brought fly up from the middle of the window.</summary>
    void ClaimResourcesWithoutDialog(IPlayerItems answer);

    void ShowPaymentInProgressDialogInBackground();

    void ShowPaymentCanceledDialogInBackground();

    /// <summary>The first of the offers that have a button on the HUD, with its partner if it has one.</summary>
    Task ShowSpotlightOfferDialogAsync(bool queueDialog = false);

    /// <summary>A shop that is open already comes to the front with that tab, and the task ends at once.</summary>
    /// <param name="queueDialog">Whether to wait until other dialogs are closed.</param>
    Task ShowShopDialogAsync(ShopTabIdentifier? tabToSelect = null, bool queueDialog = false);

    /// <summary>In the shop if it has a tab there, else in a dialog of its own.</summary>
    Task ShowOfferAsync(PaymentOfferPackage offerToShow);

    /// <summary>Shows, claims and deletes the letters that bring purchases.</summary>
    Task CheckForOfferPurchaseMessageAsync();

    Func<ISpotlightDialog> SpotlightOfferDialogSingleOfferViewAsset { get; }

    Func<ISpotlightDialog> SpotlightOfferDialogMultiOfferViewAsset { get; }

    Func<ISpotlightDialog> SpotlightOfferDialogMultiOfferHeroLayoutViewAsset { get; }
}

/// <summary>A dialog for offers outside the shop. It opens once; the task ends when it is closed.</summary>
public interface ISpotlightDialog
{
    Task ShowSingleOfferAsync(PaymentOfferPackage offer, bool queueDialog = false);

    Task ShowMultiOfferAsync(PaymentOfferPackage first, PaymentOfferPackage second, bool queueDialog = false);
}
