/*
 * Sells through the Huawei plug-in. The listener reads products and purchases from JSON and leaves
 * other messages to its base class. The purchase token serves twice: the shop hands it out
 * unchanged as the receipt, and also consumes the purchase with it.
 */
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

sealed class PaymentShopHuawei(IStorePlugin plugin, GameLoop loop)
    : APaymentShop<HuaweiPackage>(new PluginStoreIab(plugin, ClassName), new CorePaymentsHuaweiListener(), loop)
{
    public const string ClassName = "com.kestrelproduction.payments.huawei.HuaweiIAB";

    public override string StoreId => "huawei";

    protected override string CreatePurchaseReceipt(HuaweiPackage purchase) => purchase.PurchaseToken;

    /// <summary>
    /// Consumption goes by the token; TransactionId holds the order id, which is another value.
    /// </summary>
    protected override void ConsumeProduct(HuaweiPackage purchase) => ConsumeProduct(purchase.PurchaseToken);
}

sealed class CorePaymentsHuaweiListener : CorePaymentsListener
{
    public override void Receive(string method, string text)
    {
        switch (method)
        {
            case "OnGetProductInfoSuccess": ReceiveProducts(text, "details", ReadProduct); break;
            case "OnGetPendingPurchasesSuccess":
                ReceivePending(text, json => json.Children("pendingPurchases").Select(ReadPurchase));
                break;
            case "OnPurchaseSuccess": ReceivePurchase(text, ReadPurchase); break;
            default: base.Receive(method, text); break;
        }
    }

    static PaymentPackage ReadProduct(JsonObject json) => new(json.Text("productId"))
    {
        PriceFormatted = json.Text("price"),
        CurrencyCode = json.Optional("currency"),
        Title = json.Optional("productName"),
        Description = json.Optional("description"),
    };

    HuaweiPackage ReadPurchase(JsonObject json)
    {
        // purchaseData is a string that holds JSON of its own, so it is parsed a second time. Text
        // that is no JSON object throws a FormatException, just as a missing field does. The
        // signature stands beside it in the outer object.
        var data = StoreJson.Parse(json.Text("purchaseData"));
        // The user id is taken from developerPayload, and RequestOf gets an empty one where that
        // is absent.
        return new(
            RequestOf(data.Text("productId"), data.Optional("developerPayload")), data.Text("orderId"),
            json.Optional("appDataSignature"), data.Text("purchaseToken"), EndDate: data.Optional("purchaseTime"));
    }
}

sealed record HuaweiPackage(
    PurchasingPackage PurchasingPackage, string TransactionId, string AppDataSignature, string PurchaseToken,
    string EndDate) : PurchasedPackage(PurchasingPackage, TransactionId);
