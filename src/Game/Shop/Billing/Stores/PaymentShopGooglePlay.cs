/*
 * Sells through Google Play. The listener turns the plug-in's JSON into products and purchases,
 * and completes each purchase with the price of its product, so products should be received before
 * purchases are read. The shop packs the signed purchase and that price into the receipt. It
 * finishes a purchase by its token, in one of two ways that depend on the product's type.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>
/// Takes a GoogleIab and not its base type, because AcknowledgeToken is declared there and
/// subscriptions need it.
/// </summary>
sealed class PaymentShopGooglePlay(GoogleIab iab, GameLoop loop)
    : APaymentShop<GooglePurchase>(iab, new CorePaymentsGooglePlayListener(), loop)
{
    public override string StoreId => "googleplay";

    /// <summary>
    /// The signed data goes in as a string, not as a parsed object: writing it anew could change
    /// characters that the signature covers.
    /// </summary>
    protected override string CreatePurchaseReceipt(GooglePurchase purchase) => new JsonObject
    {
        ["jsonData"] = purchase.JsonData,
        ["signature"] = purchase.Signature,
        ["priceMicros"] = purchase.PriceMicros,
        ["currency"] = purchase.Currency,
        ["userId"] = purchase.UserId,
    }.ToBase64();

    protected override void ConsumeProduct(GooglePurchase purchase)
    {
        // Google Play consumes products that can be bought again, while a subscription is only
        // acknowledged. The type comes from the "sub" prefix of the product id, not from the
        // purchase's own PurchaseType text.
        if (purchase.PurchasingPackage.PaymentPackage.PackagePurchaseType == PurchaseType.Subscription)
            iab.AcknowledgeToken(purchase.PurchaseToken);
        else ConsumeProduct(purchase.PurchaseToken);
    }
}

sealed class GoogleIab(IStorePlugin plugin) : PluginStoreIab(plugin, ClassName)
{
    public const string ClassName = "com.kestrelproduction.payments.googleplay.BillingManager";

    public void AcknowledgeToken(string purchaseToken) => Call("AcknowledgeToken", purchaseToken);
}

sealed class CorePaymentsGooglePlayListener : CorePaymentsListener
{
    public override void Receive(string method, string text)
    {
        switch (method)
        {
            case "OnGetProductInfoSuccess": ReceiveProducts(text, "details", ReadProduct); break;
            case "OnGetPendingPurchasesSuccess":
                ReceivePending(text, json => json.Children("purchases").Select(ReadPurchase));
                break;
            case "OnPurchaseSuccess": ReceivePurchase(text, ReadPurchase); break;
            default: base.Receive(method, text); break;
        }
    }

    static GoogleSkuInfo ReadProduct(JsonObject json) =>
        new(json.Text("productId"), json.Optional("type"), json.Optional("price_amount_micros"))
        {
            PriceFormatted = json.Text("price"),
            CurrencyCode = json.Optional("price_currency_code"),
            Title = json.Optional("title"),
            Description = json.Optional("description"),
        };

    GooglePurchase ReadPurchase(JsonObject json)
    {
        // The price is not read from the purchase but from the product with the same id. If that
        // product has not been received, price and currency stay empty and the purchase is still
        // read.
        var product = PaymentPackages.GetValueOrDefault(json.Text("productId")) as GoogleSkuInfo;
        // The product id, order id, signed data and token are required, and a missing one throws a
        // FormatException. The other fields become empty.
        return new(
            RequestOf(json.Text("productId"), json.Optional("userId")), json.Text("orderId"),
            JsonData: json.Text("signedData"), Signature: json.Optional("signature"),
            PackageName: json.Optional("packageName"), PurchaseTime: json.Optional("purchaseTime"),
            PurchaseToken: json.Text("purchaseToken"), PurchaseType: json.Optional("purchaseType"),
            PriceMicros: product?.PriceMicros ?? "", Currency: product?.CurrencyCode ?? "");
    }
}

/// <param name="PriceMicros">Millionths of the currency's unit.</param>
sealed record GoogleSkuInfo(string ProductIdentifier, string Type, string PriceMicros)
    : PaymentPackage(ProductIdentifier)
{
    public override bool TryGetPriceAsFloat(out float price)
    {
        // An amount that is absent or no whole number leads to the formatted text instead.
        if (!long.TryParse(PriceMicros, CultureInfo.InvariantCulture, out var micros))
            return base.TryGetPriceAsFloat(out price);
        // 4990000 gives 4.99. The division is done in double and narrowed last, as a float holds
        // whole numbers exactly only up to 16777216, which is less than 17 units in millionths.
        price = (float)(micros / 1e6);
        return true;
    }
}

/// <param name="JsonData">The purchase as the store has signed it.</param>
sealed record GooglePurchase(
    PurchasingPackage PurchasingPackage, string TransactionId, string JsonData, string Signature, string PackageName,
    string PurchaseTime, string PurchaseToken, string PurchaseType, string PriceMicros, string Currency)
    : PurchasedPackage(PurchasingPackage, TransactionId);
