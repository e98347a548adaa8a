using System.Text.Json.Nodes;
using Kestrel.Tidewood.Game.Shop.Billing.Stores;

namespace Kestrel.Tidewood.Game.Shop.Billing.Testing;

enum StoreCall { Start, Describe, ListPending, Buy, Consume, GiveKey }

sealed record StoreMessage(string Method, string Text = "")
{
    public StoreMessage(string method, JsonObject json) : this(method, json.ToJsonString()) { }
}

/// <summary>How the test store words its answers for one store. The defaults are what most stores share.</summary>
abstract class StoreDialect
{
    public static StoreDialect Of(string className) => className switch
    {
        GoogleIab.ClassName => new GooglePlayDialect(),
        PaymentShopAmazon.ClassName => new AmazonDialect(),
        PaymentShopHuawei.ClassName => new HuaweiDialect(),
        SamsungIab.ClassName => new SamsungDialect(),
        MicrosoftIab.ClassName => new MicrosoftDialect(),
        PaymentShopITunes.ClassName => new ITunesDialect(),
        _ => throw new ArgumentException($"There is no plug-in {className}.", nameof(className)),
    };

    /// <summary>Null for a method that has no answer.</summary>
    public static StoreCall? CallOf(string method) => method switch
    {
        "init" => StoreCall.Start,
        "getProductData" or "getProductDetails" => StoreCall.Describe,
        "getPendingPurchases" or "getOwnedList" => StoreCall.ListPending,
        "purchase" or "startPayment" => StoreCall.Buy,
        "consumeProduct" or "consumePurchasedItems" or "AcknowledgeToken" => StoreCall.Consume,
        "getCollectionStoreId" => StoreCall.GiveKey,
        _ => null,
    };

    public virtual (string ProductId, string UserId) ReadOrder(string[] arguments)
    {
        var order = StoreJson.Parse(arguments[0]);
        return (order.Text("productIdentifier"), order.Text("userId"));
    }

    public virtual StoreMessage? Started() => new("OnInitializationSuccess");

    public virtual StoreMessage Products(IEnumerable<TestProduct> products) =>
        new("OnGetProductInfoSuccess", List("details", products.Select(Describe)));

    public abstract StoreMessage Pending(IEnumerable<TestPurchase> purchases);

    public virtual StoreMessage Purchased(TestPurchase purchase) => new("OnPurchaseSuccess", Describe(purchase));

    public virtual StoreMessage Consumed() => new("OnConsumeProductSuccess");

    public virtual StoreMessage Failed(StoreCall call, PaymentError error) => call switch
    {
        StoreCall.Start => new("OnInitializationFailed", error.Description ?? ""),
        StoreCall.Describe => new("OnGetProductInfoFailed", error.ToJsonString()),
        StoreCall.ListPending => new("OnGetPendingPurchasesFailed", error.ToJsonString()),
        StoreCall.Buy => new("OnPurchaseFailed", error.ToJsonString()),
        _ => new("OnConsumeProductFailed", error.ToJsonString()),
    };

    protected abstract JsonObject Describe(TestProduct product);

    protected abstract JsonObject Describe(TestPurchase purchase);

    protected static JsonObject List(string key, IEnumerable<JsonObject> entries) =>
        new() { [key] = new JsonArray([.. entries]) };
}
