using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

sealed class PaymentShopSamsung(IStorePlugin plugin, GameLoop loop)
    : APaymentShop<SamsungPackage>(new SamsungIab(plugin), new CorePaymentsSamsungListener(), loop)
{
    public override string StoreId => "samsung";

    protected override string CreatePurchaseReceipt(SamsungPackage purchase) => new JsonObject
    {
        ["itemId"] = purchase.ProductIdentifier,
        ["paymentId"] = purchase.PaymentId,
        ["purchaseId"] = purchase.TransactionId,
        ["userId"] = purchase.UserId,
    }.ToBase64();
}

sealed class SamsungIab(IStorePlugin plugin) : PluginStoreIab(plugin, ClassName)
{
    public const string ClassName = "com.samsung.android.sdk.iap.lib.activity.SamsungIAPFragment";

    const OperationMode Mode = OperationMode.OperationModeProduction;

    /// <summary>This plug-in doesn't answer its start.</summary>
    public override void Initialize(CorePaymentsListener listener)
    {
        base.Initialize(listener);
        Call("setOperationMode", JsonNamingPolicy.SnakeCaseUpper.ConvertName($"{Mode}"));
        listener.InitializeSuccessEvent?.Invoke(listener.UserId);
    }

    public override void GetProductData(IReadOnlyList<string> productIds) =>
        Call("getProductDetails", string.Join(',', productIds));

    public override void RequestPendingPurchases() =>
        Call("getOwnedList", $"{ItemType.Item}".ToLowerInvariant());

    public override void Purchase(PurchasingPackage package) =>
        Call("startPayment", package.PaymentPackage.ProductIdentifier, package.UserId);

    public override void ConsumeProduct(string parameter) => Call("consumePurchasedItems", parameter);

    enum OperationMode { OperationModeTestFailure, OperationModeProduction, OperationModeTest }

    enum ItemType { Item, Subscription, All }
}

/// <summary>Success and failure come as the same message, and differ by its error object.</summary>
sealed class CorePaymentsSamsungListener : CorePaymentsListener
{
    public override void Receive(string method, string text)
    {
        switch (method, ErrorIn(text)?.ToJsonString())
        {
            case ("OnGetProductsDetails", { } error): base.Receive("OnGetProductInfoFailed", error); break;
            case ("OnGetProductsDetails", _): ReceiveProducts(text, "results", ReadProduct); break;
            case ("OnGetOwnedProducts", { } error): GetPendingPurchasesFailedEvent?.Invoke(error); break;
            case ("OnGetOwnedProducts", _):
                ReceivePending(text, json => json.Children("results").Select(ReadPurchase));
                break;
            case ("OnPayment", { } error): PurchaseFailedEvent?.Invoke(error); break;
            case ("OnPayment", _): ReceivePurchase(text, json => ReadPurchase(json.Child("results"))); break;
            case ("OnConsumePurchasedItems", _): ConsumeProductSucceededEvent?.Invoke(); break;
            default: base.Receive(method, text); break;
        }
    }

    /// <summary>The code 0 means that there is none.</summary>
    static PaymentError? ErrorIn(string text)
    {
        if (StoreJson.Read(text)?["errorInfo"] is not JsonObject info) return null;
        try
        {
            if (info["errorCode"] is not JsonValue value || !value.TryGetValue(out int code))
                throw new FormatException("\"errorCode\" is no whole number.");
            return code == 0 ? null : new(code, info.Text("errorString"), info.Optional("extraString"));
        }
        catch (FormatException unreadable)
        {
            return new((int)PaymentErrorCode.ParsingError, unreadable.Message);
        }
    }

    static PaymentPackage ReadProduct(JsonObject json) => new(json.Text("mItemId"))
    {
        PriceFormatted = json.Text("mItemPriceString"),
        CurrencyCode = json.Optional("mCurrencyCode"),
        Title = json.Optional("mItemName"),
        Description = json.Optional("mItemDesc"),
    };

    SamsungPackage ReadPurchase(JsonObject json)
    {
        var userId = Encoding.UTF8.GetString(Convert.FromBase64String(json.Optional("mPassThroughParam")));
        return new(RequestOf(json.Text("mItemId"), userId), json.Text("mPurchaseId"), json.Optional("mPaymentId"));
    }
}

sealed record SamsungPackage(PurchasingPackage PurchasingPackage, string TransactionId, string PaymentId)
    : PurchasedPackage(PurchasingPackage, TransactionId);
