using System.Text.Json.Nodes;
using static Kestrel.Tidewood.Game.Shop.Billing.Testing.TestProduct;

namespace Kestrel.Tidewood.Game.Shop.Billing.Testing;

// Each puts the signed token into a field that its store's receipt carries to the server.

sealed class GooglePlayDialect : StoreDialect
{
    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases) =>
        new("OnGetPendingPurchasesSuccess", List("purchases", purchases.Select(Describe)));

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["productId"] = product.Id, ["type"] = "inapp", ["title"] = Title, ["description"] = Description,
        ["price"] = product.Price, ["price_currency_code"] = Currency,
        ["price_amount_micros"] = product.Cents * 10_000L,
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["productId"] = purchase.Receipt.ProductId, ["userId"] = purchase.Receipt.UserId, ["orderId"] = purchase.Id,
        ["signedData"] = new JsonObject { ["purchaseToken"] = purchase.Token }.ToJsonString(),
        ["signature"] = purchase.Token.Split(':')[^1], ["purchaseToken"] = purchase.Token,
        ["packageName"] = "tidewood", ["purchaseTime"] = purchase.Date, ["purchaseType"] = "test",
    };
}

sealed class AmazonDialect : StoreDialect
{
    const string Customer = "test-customer";

    public override StoreMessage Started() => new("OnInitializationSuccess", Customer);

    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases)
    {
        var answer = List("RECEIPTS", purchases.Select(Describe));
        answer["USER_DATA"] = User();
        return new("OnGetPendingPurchasesSuccess", answer);
    }

    public override StoreMessage Purchased(TestPurchase purchase) =>
        new("OnPurchaseSuccess", new JsonObject { ["userData"] = User(), ["receipt"] = Describe(purchase) });

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["sku"] = product.Id, ["productType"] = "CONSUMABLE", ["title"] = Title, ["description"] = Description,
        ["price"] = product.Price, ["smallIconUrl"] = "",
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["sku"] = purchase.Receipt.ProductId, ["receiptId"] = purchase.Token, ["itemType"] = "CONSUMABLE",
        ["purchaseDate"] = purchase.Date,
    };

    static JsonObject User() => new() { ["userId"] = Customer };
}

sealed class HuaweiDialect : StoreDialect
{
    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases) =>
        new("OnGetPendingPurchasesSuccess", List("pendingPurchases", purchases.Select(Describe)));

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["productId"] = product.Id, ["productName"] = Title, ["description"] = Description,
        ["price"] = product.Price, ["currency"] = Currency,
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["purchaseData"] = new JsonObject
        {
            ["productId"] = purchase.Receipt.ProductId, ["developerPayload"] = purchase.Receipt.UserId,
            ["orderId"] = purchase.Id, ["purchaseTime"] = purchase.Date, ["purchaseToken"] = purchase.Token,
        }.ToJsonString(),
        ["appDataSignature"] = purchase.Token.Split(':')[^1],
    };
}

sealed class SamsungDialect : StoreDialect
{
    public override (string ProductId, string UserId) ReadOrder(string[] arguments) => (arguments[0], arguments[1]);

    public override StoreMessage? Started() => null;

    public override StoreMessage Products(IEnumerable<TestProduct> products) =>
        new("OnGetProductsDetails", List("results", products.Select(Describe)));

    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases) =>
        new("OnGetOwnedProducts", List("results", purchases.Select(Describe)));

    public override StoreMessage Purchased(TestPurchase purchase) =>
        new("OnPayment", new JsonObject { ["errorInfo"] = Info(new(0, "")), ["results"] = Describe(purchase) });

    public override StoreMessage Consumed() => new("OnConsumePurchasedItems");

    public override StoreMessage Failed(StoreCall call, PaymentError error) => call switch
    {
        StoreCall.Describe => new("OnGetProductsDetails", new JsonObject { ["errorInfo"] = Info(error) }),
        StoreCall.ListPending => new("OnGetOwnedProducts", new JsonObject { ["errorInfo"] = Info(error) }),
        StoreCall.Buy => new("OnPayment", new JsonObject { ["errorInfo"] = Info(error) }),
        _ => base.Failed(call, error),
    };

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["mItemId"] = product.Id, ["mItemName"] = Title, ["mItemDesc"] = Description,
        ["mItemPriceString"] = product.Price, ["mCurrencyCode"] = Currency,
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["mItemId"] = purchase.Receipt.ProductId, ["mPassThroughParam"] = StoreJson.ToBase64(purchase.Receipt.UserId),
        ["mPaymentId"] = purchase.Id, ["mPurchaseId"] = purchase.Token,
    };

    static JsonObject Info(PaymentError error) =>
        new() { ["errorCode"] = error.ErrorCode, ["errorString"] = error.Description };
}

sealed class MicrosoftDialect : StoreDialect
{
    /// <param name="key">Empty refuses it.</param>
    public static StoreMessage Key(string userId, string key) =>
        new("OnCollectionStoreId", new JsonObject { ["userId"] = userId, ["key"] = key });

    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases) =>
        new("OnGetPendingPurchasesSuccess", List("purchases", purchases.Select(Describe)));

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["productId"] = product.Id, ["storeId"] = product.Id, ["productKind"] = "UnmanagedConsumable",
        ["title"] = Title, ["description"] = Description, ["price"] = product.Price, ["currency"] = Currency,
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["productId"] = purchase.Receipt.ProductId, ["storeId"] = purchase.Receipt.ProductId,
        ["userId"] = purchase.Receipt.UserId, ["transactionId"] = purchase.Token,
    };
}

sealed class ITunesDialect : StoreDialect
{
    public override StoreMessage Products(IEnumerable<TestProduct> products) =>
        new("OnProductListReceived", List("products", products.Select(Describe)));

    public override StoreMessage Pending(IEnumerable<TestPurchase> purchases) =>
        new("OnTransactionUpdated", List("transactions", purchases.Select(Describe)));

    public override StoreMessage Purchased(TestPurchase purchase) => Pending([purchase]);

    protected override JsonObject Describe(TestProduct product) => new()
    {
        ["productId"] = product.Id, ["title"] = Title, ["description"] = Description, ["value"] = product.Value,
        ["price"] = product.Price, ["price_currency_code"] = Currency, ["price_currency_symbol"] = "$",
    };

    protected override JsonObject Describe(TestPurchase purchase) => new()
    {
        ["productIdentifier"] = purchase.Receipt.ProductId, ["userId"] = purchase.Receipt.UserId,
        ["transactionState"] = "1", ["transactionIdentifier"] = purchase.Id, ["transactionDate"] = purchase.Date,
        ["receipt"] = purchase.Token,
    };
}
