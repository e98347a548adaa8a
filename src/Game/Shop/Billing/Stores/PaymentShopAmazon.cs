/*
 * Sells through the Amazon plug-in, whose messages reach the listener as a method name and a text.
 * The listener reads products and receipts from the JSON and leaves other messages to its base
 * class, and the shop packs a receipt as Base64 JSON. The user id in force is the one that counts:
 * a proposed one is not taken up, and a purchase for another is refused.
 */
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>This store has user ids of its own, and sells to no other.</summary>
sealed class PaymentShopAmazon(IStorePlugin plugin, GameLoop loop)
    : APaymentShop<AmazonReceipt>(new PluginStoreIab(plugin, ClassName), new CorePaymentsAmazonListener(), loop)
{
    public const string ClassName = "com.kestrelproduction.payments.amazon.AmazonIAB";

    public override string StoreId => "amazonmobile";

    /// <summary>
    /// Callers must go on with the returned id, as the proposed one has no effect.
    /// </summary>
    public override string SetNewPaymentUserId(string proposedUserId) => UserId;

    public override void BuyPackage(PurchasingPackage package)
    {
        // A request made with any other id ends here with DifferentUserIds, before base.BuyPackage
        // is reached.
        if (package.UserId == UserId) base.BuyPackage(package);
        else OnPurchaseFailed?.Invoke(new(PaymentErrorCode.DifferentUserIds));
    }

    protected override string CreatePurchaseReceipt(AmazonReceipt purchase) => new JsonObject
    {
        ["userId"] = purchase.UserId, ["receiptId"] = purchase.TransactionId, ["sku"] = purchase.ProductIdentifier,
    }.ToBase64();
}

sealed class CorePaymentsAmazonListener : CorePaymentsListener
{
    public override void Receive(string method, string text)
    {
        switch (method)
        {
            case "OnInitializationSuccess": InitializeSuccessEvent?.Invoke(text); break;
            case "OnGetProductInfoSuccess": ReceiveProducts(text, "details", ReadProduct); break;
            case "OnGetPendingPurchasesSuccess":
                // USER_DATA stands once beside the list, so all its receipts get the same user. It
                // may be absent, which leaves the user id empty, whereas a fresh purchase without
                // userData throws.
                ReceivePending(text, json =>
                    json.Children("RECEIPTS").Select(receipt => ReadReceipt(receipt, json["USER_DATA"] as JsonObject)));
                break;
            case "OnPurchaseSuccess":
                ReceivePurchase(text, json => ReadReceipt(json.Child("receipt"), json.Child("userData")));
                break;
            default: base.Receive(method, text); break;
        }
    }

    /// <summary>
    /// No currency code is read, so it stays empty and the price text is parsed by the rule for two
    /// decimals: "4,99" gives 4.99 and "1,200" gives 1200.
    /// </summary>
    static AmazonProductInfo ReadProduct(JsonObject json) =>
        new(json.Text("sku"), json.Optional("productType"), json.Optional("smallIconUrl"))
        {
            PriceFormatted = json.Text("price"),
            Title = json.Optional("title"),
            Description = json.Optional("description"),
        };

    AmazonReceipt ReadReceipt(JsonObject json, JsonObject? user) => new(
        RequestOf(json.Text("sku"), user?.Optional("userId") ?? ""), json.Text("receiptId"),
        json.Optional("itemType"), json.Optional("purchaseDate"), json.Optional("endDate"));
}

sealed record AmazonProductInfo(string ProductIdentifier, string ProductType, string SmallIconUrl)
    : PaymentPackage(ProductIdentifier);

sealed record AmazonReceipt(
    PurchasingPackage PurchasingPackage, string TransactionId, string ItemType, string PurchaseDate, string EndDate)
    : PurchasedPackage(PurchasingPackage, TransactionId);
