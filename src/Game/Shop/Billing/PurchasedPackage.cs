using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>A user's wish to buy a product.</summary>
public sealed class PurchasingPackage
{
    /// <param name="userId">Empty for the default one.</param>
    /// <param name="defaultPaymentUserId">The user that the store was started for.</param>
    public PurchasingPackage(PaymentPackage product, string userId, string defaultPaymentUserId)
    {
        PaymentPackage = product.ToPlain();
        UserId = userId.Length > 0 ? userId : defaultPaymentUserId;
        if (UserId != defaultPaymentUserId)
            Log.Warning<PurchasingPackage>(
                $"paymentUserId in the current Purchase: {product.ProductIdentifier} provided: {UserId} is different " +
                $"than defaultPaymentUserId: {defaultPaymentUserId}. Using provided paymentUserId: {UserId}");
    }

    public string UserId { get; }

    public PaymentPackage PaymentPackage { get; }

    public string ToJson() =>
        new JsonObject { ["productIdentifier"] = PaymentPackage.ProductIdentifier, ["userId"] = UserId }.ToJsonString();
}

/// <summary>A purchase that the store has been paid for.</summary>
public record PurchasedPackage(PurchasingPackage PurchasingPackage, string TransactionId)
{
    public string StoreId { get; init; } = "";

    /// <summary>What the server validates. Each store has its own form.</summary>
    public string ReceiptBase64 { get; init; } = "";

    public string ProductIdentifier => PurchasingPackage.PaymentPackage.ProductIdentifier;

    public string UserId => PurchasingPackage.UserId;
}
