using System.Text.Json;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>Finds the test store's word in the receipt of each store that it stands in for.</summary>
static class ReceiptReader
{
    /// <summary>The test store needs no account, so all servers share one token.</summary>
    public const string CollectionsToken = "test-store";

    const int MaxLength = 2048;

    /// <summary>Refuses whatever isn't a whole receipt of the request's platform.</summary>
    public static TestReceipt Read(ValidatePaymentRequest request)
    {
        try
        {
            return (request.PaymentReceipt.Length <= MaxLength ? Find(request, request.PaymentReceipt) : null)
                ?? throw new Refused(StatusCode.InvalidPaymentReceipt);
        }
        // Half of an escaped surrogate pair is only noticed when it is read, as an invalid operation.
        catch (Exception unreadable) when (unreadable is FormatException or JsonException or InvalidOperationException)
        {
            throw new Refused(StatusCode.InvalidPaymentReceipt);
        }
    }

    static TestReceipt? Find(ValidatePaymentRequest request, string text) => request.Platform switch
    {
        PlatformType.Android => TestReceipt.FromToken(Field(JsonElement.Parse(text), "purchaseToken")),
        PlatformType.Huawei => TestReceipt.FromToken(text),
        PlatformType.Amazon => TestReceipt.FromToken(Field(Decode(text), "receiptId")),
        PlatformType.Samsung => TestReceipt.FromToken(Field(Decode(text), "purchaseId")),
        PlatformType.Ios => TestReceipt.FromToken(Field(Decode(text), "receiptData")),
        PlatformType.UniversalWindowsPlatform =>
            LookUp(request, TestReceipt.FromToken(Field(Decode(text), "transactionId"))),
        PlatformType.Test => Unsigned(Decode(text)),
        _ => throw new Refused(StatusCode.InvalidPaymentPlatform),
    };

    /// <summary>This store confirms a purchase only with the key to its buyer's purchases.</summary>
    static TestReceipt? LookUp(ValidatePaymentRequest request, TestReceipt? receipt) =>
        receipt?.UserId == request.TicketReference && receipt.ProductId == request.ProductId
        && request.StoreIdKey == TestReceipt.KeyOf(CollectionsToken, receipt.UserId)
            ? receipt
            : null;

    /// <summary>The local shop signs nothing. Each user's ids are kept apart, or one could use up another's.</summary>
    static TestReceipt Unsigned(JsonElement json)
    {
        var user = Field(json, "user_id");
        return new($"local:{user}:{Field(json, "transaction_id")}", Field(json, "product_identifier"), user);
    }

    static JsonElement Decode(string base64) => JsonElement.Parse(Convert.FromBase64String(base64));

    static string Field(JsonElement json, string name) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var value)
        && value.ValueKind == JsonValueKind.String
            ? value.ToString()
            : throw new FormatException();
}
