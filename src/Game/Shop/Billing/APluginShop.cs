/*
 * Implements the shop flow for stores reached through a plug-in. Requests go out through the
 * bridge, and answers arrive later as events of the listener, which the constructor ties to the
 * shop's callbacks. A reported purchase gets its receipt and is handed to the game together with
 * an action that consumes it. A failed consumption is repeated after a pause if the error says
 * what to consume.
 */
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>A shop that calls its store through a bridge, and hears the answers through a listener.</summary>
abstract class APaymentShop<TPurchase> : APaymentShop where TPurchase : PurchasedPackage
{
    const int ConsumptionRetrySeconds = 30;

    readonly AStoreIab storeIab;
    readonly CorePaymentsListener listener;
    readonly GameLoop loop;

    protected APaymentShop(AStoreIab storeIab, CorePaymentsListener listener, GameLoop loop)
    {
        this.storeIab = storeIab;
        this.listener = listener;
        this.loop = loop;
        // Assigned rather than added, so a listener can serve only one shop: a second one would
        // take over its events.
        listener.InitializeSuccessEvent = OnInitializationComplete;
        listener.InitializationFailedEvent = OnInitializationFailed;
        listener.PurchaseSuccessEvent = PurchaseSucceeded;
        listener.GetPendingPurchasesSuccessEvent = pending => pending.ForEach(PurchaseSucceeded);
        // A failed request for pending purchases is reported in the same way as a failed purchase.
        listener.PurchaseFailedEvent = listener.GetPendingPurchasesFailedEvent =
            text => OnPurchaseFailed?.Invoke(PaymentError.FromJson(text));
        listener.ConsumeProductSucceededEvent = () => OnConsumeProductSuccess?.Invoke();
        listener.ConsumeProductFailedEvent = text => Guard.InBackground(() => ConsumeProductFailedAsync(text));
    }

    /// <summary>
    /// Kept in the listener alone, because it needs the id for the purchases it reads. A second
    /// copy here could drift apart from it.
    /// </summary>
    protected sealed override string UserId { get => listener.UserId; set => listener.UserId = value; }

    /// <summary>A second request before the answer takes the place of the first.</summary>
    public override void GetProductInfoFromStoreBackend(
        IReadOnlyList<string> productIds, Action<PaymentPackage[]> succeeded, Action<PaymentError> failed)
    {
        listener.ProductInfoReceivedSuccessEvent = succeeded;
        listener.ProductInfoReceivedFailedEvent = failed;
        storeIab.GetProductData(productIds);
    }

    public override void GetPendingPayments() => storeIab.RequestPendingPurchases();

    public override void BuyPackage(PurchasingPackage package) => storeIab.Purchase(package);

    protected override void Initialize() => storeIab.Initialize(listener);

    protected abstract string CreatePurchaseReceipt(TPurchase purchase);

    protected virtual void ConsumeProduct(TPurchase purchase) => ConsumeProduct(purchase.TransactionId);

    protected void ConsumeProduct(string parameter)
    {
        // An empty parameter names no purchase, so it is reported as a failure without calling the
        // store.
        if (parameter.Length > 0) storeIab.ConsumeProduct(parameter);
        else ConsumeProductRetryFailed("Consumption Parameter Null or Empty");
    }

    void PurchaseSucceeded(PurchasedPackage reported)
    {
        // The store's listener must report purchases of type TPurchase, or this cast throws.
        // Nothing is consumed until the receiver calls the action it is given, so it can deal with
        // the purchase first.
        var purchase = (TPurchase)reported;
        OnPackagePurchased?.Invoke(
            reported with { ReceiptBase64 = CreatePurchaseReceipt(purchase), StoreId = StoreId },
            () => ConsumeProduct(purchase));
    }

    /// <summary>Tries again for as long as the store's error names the purchase.</summary>
    async Task ConsumeProductFailedAsync(string text)
    {
        if (!PaymentError.FromJson(text).TryGetMetaData(out var parameter))
        {
            ConsumeProductRetryFailed(text);
            return;
        }
        Log.Warning<APaymentShop>(
            $"Retrying failed consumption of product in {ConsumptionRetrySeconds} secs. Error: {text}");
        // Only the call is covered here. If the store refuses again, its answer comes through the
        // listener and starts a new round. Cancellation of the wait isn't reported as a failed
        // consumption.
        try
        {
            await loop.Delay(ConsumptionRetrySeconds);
            ConsumeProduct(parameter);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            ConsumeProductRetryFailed(exception.Message);
        }
    }

    void ConsumeProductRetryFailed(string text) => OnConsumeProductFailed?.Invoke(PaymentError.FromJson(text));
}
