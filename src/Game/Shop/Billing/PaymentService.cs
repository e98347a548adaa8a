/*
 * Stands between the game and one shop: requests are checked here before they go on, and the
 * shop's answers are raised again as events. Initialize sets the flag and connects the shop's
 * callbacks once a user id is accepted, and UnInitialize takes both back. Until then product
 * requests and purchases fail with InvalidAccount, while a check for unfinished purchases only
 * logs an error.
 */
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>Lets only complete requests reach a shop, and only once it has started.</summary>
sealed class PaymentService : IPaymentService
{
    readonly APaymentShop shop;
    bool isInitialized;

    public PaymentService(APaymentShop shop) => this.shop = shop;

    public event Action<PaymentError>? OnPurchaseFailed, OnConsumeProductFailed;

    public event Action<PurchasedPackage, Action>? OnInAppPackagePurchased, OnSubscriptionPurchased;

    public event Action? OnConsumeProductSuccess;

    public void Initialize(string proposedUserId, Action<string> succeeded, Action<string> failed) => shop.Initialize(
        proposedUserId,
        userId =>
        {
            isInitialized = true;
            // The callbacks are connected before succeeded runs, so a caller may ask for
            // unfinished purchases from inside it and the answers still reach the listeners.
            shop.OnPackagePurchased = Dispatch;
            // The lambda reads the event when it is called, so listeners that subscribe after the
            // start are heard too. Assigning the event's delegate itself would freeze the list as
            // it is now.
            shop.OnPurchaseFailed = error => OnPurchaseFailed?.Invoke(error);
            shop.OnConsumeProductSuccess = () => OnConsumeProductSuccess?.Invoke();
            shop.OnConsumeProductFailed = error => OnConsumeProductFailed?.Invoke(error);
            succeeded(userId);
        },
        message =>
        {
            UnInitialize();
            failed(message);
        });

    public void UnInitialize()
    {
        isInitialized = false;
        shop.OnPackagePurchased = null;
        shop.OnPurchaseFailed = shop.OnConsumeProductFailed = null;
        shop.OnConsumeProductSuccess = null;
    }

    public string SetNewPaymentUserId(string proposedUserId) => shop.SetNewPaymentUserId(proposedUserId);

    public void RequestPaymentPackages(
        IReadOnlyList<string>? productIds, Action<PaymentPackage[]> succeeded, Action<PaymentError> failed)
    {
        // The start is checked first, so a null list before it gives InvalidAccount. An empty list
        // is passed on to the shop.
        if (!isInitialized) failed(new(PaymentErrorCode.InvalidAccount));
        else if (productIds is null) failed(new(PaymentErrorCode.PackageListIsNull));
        else shop.GetProductInfoFromStoreBackend(productIds, succeeded, failed);
    }

    public void CheckForUnfinishedTransactions()
    {
        if (isInitialized) shop.GetPendingPayments();
        else Log.Error<PaymentService>("Payment service is not initialized yet!");
    }

    public void PurchasePackage(PurchasingPackage? package)
    {
        if (!isInitialized) Fail(PaymentErrorCode.InvalidAccount);
        else if (package is null) Fail(PaymentErrorCode.PackageIsNull);
        else if (package.PaymentPackage.ProductIdentifier.Length == 0) Fail(PaymentErrorCode.ItemUnavailable);
        else shop.BuyPackage(package);

        void Fail(PaymentErrorCode code) => OnPurchaseFailed?.Invoke(new(code));
    }

    void Dispatch(PurchasedPackage purchase, Action consume)
    {
        // The type follows from the prefix of the product id: "sub_gold" goes to the subscription
        // listeners, "gold" to the others. Nothing is consumed here; that is left to the listener,
        // which gets the action.
        var listeners = purchase.PurchasingPackage.PaymentPackage.PackagePurchaseType switch
        {
            PurchaseType.InAppPurchase => OnInAppPackagePurchased,
            PurchaseType.Subscription => OnSubscriptionPurchased,
            _ => null,
        };
        listeners?.Invoke(purchase, consume);
    }
}
