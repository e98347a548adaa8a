using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>The server looks these purchases up with a key, which the store gives for a token of that server.</summary>
sealed class PaymentShopMicrosoft(MicrosoftIab iab, GameLoop loop)
    : APaymentShop<MicrosoftStoreReceipt>(iab, new CorePaymentsMicrosoftListener(iab, loop), loop)
{
    public override string StoreId => "microsoft";

    protected override string CreatePurchaseReceipt(MicrosoftStoreReceipt purchase) => new JsonObject
    {
        ["productId"] = purchase.ProductIdentifier,
        ["transactionId"] = purchase.TransactionId,
        ["userId"] = purchase.UserId,
    }.ToBase64();
}

sealed class MicrosoftIab(IStorePlugin plugin) : PluginStoreIab(plugin, ClassName)
{
    public const string ClassName = "MicrosoftStoreBinding";

    public void GetCollectionStoreId(string collectionsToken, string userId) =>
        Call("getCollectionStoreId", collectionsToken, userId);
}

sealed class CorePaymentsMicrosoftListener(MicrosoftIab iab, GameLoop loop) : CorePaymentsListener
{
    const int KeyTimeout = 10;

    /// <summary>The store's latest answers, by user id. Empty where the store has refused.</summary>
    readonly Dictionary<string, string> keys = [];

    public override void Receive(string method, string text)
    {
        switch (method)
        {
            case "OnGetProductInfoSuccess": ReceiveProducts(text, "details", ReadProduct); break;
            case "OnGetPendingPurchasesSuccess":
                ReceivePending(text, json => json.Children("purchases").Select(ReadPurchase));
                break;
            case "OnPurchaseSuccess": ReceivePurchase(text, ReadPurchase); break;
            case "OnCollectionStoreId":
                if (StoreJson.Read(text) is { } answer) keys[answer.Optional("userId")] = answer.Optional("key");
                break;
            default: base.Receive(method, text); break;
        }
    }

    static MicrosoftStoreProduct ReadProduct(JsonObject json) =>
        new(json.Text("productId"), json.Text("storeId"), ReadKind(json.Text("productKind")))
        {
            PriceFormatted = json.Text("price"),
            CurrencyCode = json.Optional("currency"),
            Title = json.Optional("title"),
            Description = json.Optional("description"),
        };

    static MicrosoftStoreProductKind ReadKind(string name) => Enum.TryParse(name, out MicrosoftStoreProductKind kind)
        ? kind
        : throw new FormatException($"There is no product kind \"{name}\".");

    MicrosoftStoreReceipt ReadPurchase(JsonObject json)
    {
        var request = RequestOf(json.Text("productId"), json.Optional("userId"));
        return new(
            request, json.Text("transactionId"), json.Text("storeId"), token => GetKeyAsync(token, request.UserId));
    }

    async Task<string> GetKeyAsync(string collectionsToken, string userId)
    {
        keys.Remove(userId);
        iab.GetCollectionStoreId(collectionsToken, userId);
        var limit = loop.Now + KeyTimeout;
        await loop.Until(() => keys.ContainsKey(userId) || loop.Now >= limit);
        return keys.GetValueOrDefault(userId) is { Length: > 0 } key
            ? key
            : throw new IOException("The store gave no key to its purchases.");
    }
}

enum MicrosoftStoreProductKind { Application, Game, Consumable, UnmanagedConsumable, Durable }

/// <param name="PackageStoreId">The store's own name for the product.</param>
sealed record MicrosoftStoreProduct(
    string ProductIdentifier, string PackageStoreId, MicrosoftStoreProductKind ProductKind)
    : PaymentPackage(ProductIdentifier);

/// <param name="GetCollectionStoreId">From the server's collections token to the key to the buyer's purchases.</param>
sealed record MicrosoftStoreReceipt(
    PurchasingPackage PurchasingPackage, string TransactionId, string PackageStoreId,
    Func<string, Task<string>> GetCollectionStoreId) : PurchasedPackage(PurchasingPackage, TransactionId);
