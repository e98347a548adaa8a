/*
 * Defines what the game can ask of any store and how the answers come back, through callbacks.
 * Initialize must come first, because it stores the callbacks that the protected methods later
 * invoke with the outcome.
 */
namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>The flow of one store, from its start to the consumption of a purchase.</summary>
abstract class APaymentShop
{
    Action<string>? onInitializationComplete, onInitializationFailed;

    public Action<PurchasedPackage, Action>? OnPackagePurchased { get; set; }

    public Action<PaymentError>? OnPurchaseFailed { get; set; }

    public Action? OnConsumeProductSuccess { get; set; }

    public Action<PaymentError>? OnConsumeProductFailed { get; set; }

    public abstract string StoreId { get; }

    protected virtual string UserId { get; set; } = "";

    /// <summary>
    /// The callbacks and the user id are set before the store is started, since its answer may need
    /// them at once.
    /// </summary>
    public void Initialize(string proposedUserId, Action<string> completed, Action<string> failed)
    {
        onInitializationComplete = completed;
        onInitializationFailed = failed;
        UserId = proposedUserId;
        Initialize();
    }

    public virtual string SetNewPaymentUserId(string proposedUserId) => UserId = proposedUserId;

    public abstract void GetProductInfoFromStoreBackend(
        IReadOnlyList<string> productIds, Action<PaymentPackage[]> succeeded, Action<PaymentError> failed);

    public abstract void GetPendingPayments();

    public abstract void BuyPackage(PurchasingPackage package);

    protected abstract void Initialize();

    /// <summary>
    /// The store may settle on another id than the proposed one; it is kept before the caller hears
    /// of it.
    /// </summary>
    protected void OnInitializationComplete(string userId) => onInitializationComplete?.Invoke(UserId = userId);

    protected void OnInitializationFailed(string message) => onInitializationFailed?.Invoke(message);
}
