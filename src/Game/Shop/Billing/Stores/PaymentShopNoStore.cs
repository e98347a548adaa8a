using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>Starts at once, and has nothing to sell.</summary>
sealed class PaymentShopNoStore : APaymentShop
{
    public override string StoreId => "nostore";

    public override void GetProductInfoFromStoreBackend(
        IReadOnlyList<string> productIds, Action<PaymentPackage[]> succeeded, Action<PaymentError> failed) =>
        succeeded([]);

    public override void GetPendingPayments() { }

    public override void BuyPackage(PurchasingPackage package)
    {
        Log.Error<PaymentShopNoStore>("Packages cannot be bought from PaymentShopNoStore");
        OnPurchaseFailed?.Invoke(new(PaymentErrorCode.ItemUnavailable));
    }

    protected override void Initialize() => OnInitializationComplete(UserId);
}
