/*
 * Turns the ways a purchase can go wrong into log entries, tracking steps and dialogs.
 * GamePaymentService calls in with what happened, and the method for that case picks which of the
 * three it gets. Failure messages go through Tell, errors worth counting through Track; a player's
 * own cancelling is neither logged nor tracked.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Shop.Payments;

/// <summary>Tells the player, the log and tracking what went wrong with a purchase.</summary>
sealed class GamePaymentErrorHandler(Toolbox tools)
{
    /// <summary>
    /// True from before the dialog opens until its AskAsync has finished; a message that comes in
    /// between is dropped, not queued, even if its text differs.
    /// </summary>
    bool isShowingMessage;

    public void OnPaymentNotInitialized()
    {
        Log.Error<GamePaymentErrorHandler>("Payment Not Initialized");
        Tell("store.failed");
    }

    public void OnPaymentInProgress() => tools.Get<IPaymentDialogService>().ShowPaymentInProgressDialogInBackground();

    /// <param name="isPlayerWaiting">False where only the request for unfinished purchases has failed.</param>
    public void OnPurchaseFailed(PaymentError error, bool didShowCancelledDialog, bool isPlayerWaiting)
    {
        if (!error.IsPaymentCanceledByUser)
        {
            Track(error);
            // Without a waiting player the failure is still tracked and logged, but no dialog
            // interrupts the game.
            if (isPlayerWaiting) Tell("store.failed");
        }
        else if (!didShowCancelledDialog) tools.Get<IPaymentDialogService>().ShowPaymentCanceledDialogInBackground();
    }

    public void OnConsumeProductFailed(PaymentError error) => Track(error);

    public void OnValidationFailed(PurchasedPackage purchase)
    {
        Log.Error<GamePaymentErrorHandler>(
            $"PurchasedPackage({purchase.PurchasingPackage.PaymentPackage};{purchase.UserId}) could not be validated");
        Tell("store.unconfirmed");
    }

    public void OnTestPurchaseRefused() => Tell("testStore.refused");

    public void OnGenericException(Exception exception)
    {
        Log.Exception<GamePaymentErrorHandler>(exception);
        Tell("store.unconfirmed");
    }

    void Track(PaymentError error)
    {
        tools.Get<IShopTrackingService>().PaymentFailure(error.ToPrettyString());
        Log.Error<GamePaymentErrorHandler>(error.ToPrettyString());
    }

    /// <summary>Several unfinished purchases may fail together: one message is enough.</summary>
    void Tell(string texts) => Guard.InBackground(async () =>
    {
        // No await stands between the test and the set, so two calls on one thread can't both get
        // past.
        if (isShowingMessage) return;
        isShowingMessage = true;
        await tools.Get<IUiStackingService>().AskAsync(new SingleButtonDialog(texts) { Picture = "receipt" });
        isShowingMessage = false;
    });
}
