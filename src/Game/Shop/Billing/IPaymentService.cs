namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>A store, whichever it is. It answers on the main thread, at once or later.</summary>
interface IPaymentService
{
    /// <summary>A purchase has failed, or the request for unfinished ones.</summary>
    event Action<PaymentError>? OnPurchaseFailed;

    /// <summary>With the action that consumes the purchase. Until then the store reports it as unfinished.</summary>
    event Action<PurchasedPackage, Action>? OnInAppPackagePurchased;

    event Action<PurchasedPackage, Action>? OnSubscriptionPurchased;

    event Action? OnConsumeProductSuccess;

    event Action<PaymentError>? OnConsumeProductFailed;

    /// <param name="succeeded">Gets the user id that the store has accepted.</param>
    /// <param name="failed">Gets the store's message.</param>
    void Initialize(string proposedUserId, Action<string> succeeded, Action<string> failed);

    void UnInitialize();

    /// <summary>Returns the id that now counts: a store may keep its own.</summary>
    string SetNewPaymentUserId(string proposedUserId);

    void RequestPaymentPackages(
        IReadOnlyList<string>? productIds, Action<PaymentPackage[]> succeeded, Action<PaymentError> failed);

    /// <summary>Reports each purchase again that was paid but not consumed.</summary>
    void CheckForUnfinishedTransactions();

    void PurchasePackage(PurchasingPackage? package);
}
