using System.Text.Json;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>Finds the test store's word in the receipt of each store that it stands in for.</summary>
static class ReceiptReader
{
    const int MaxLength = 2048;

    /// <summary>Refuses whatever isn't a whole receipt of that platform.</summary>
    public static TestReceipt Read(PlatformType platform, string text)
    {
        try
        {
            return (text.Length <= MaxLength ? Find(platform, text) : null)
                ?? throw new Refused(StatusCode.InvalidPaymentReceipt);
        }
        catch (Exception unreadable) when (unreadable is FormatException or JsonException)
        {
            throw new Refused(StatusCode.InvalidPaymentReceipt);
        }
    }

    static TestReceipt? Find(PlatformType platform, string text) => platform switch
    {
        PlatformType.Android => TestReceipt.FromToken(Field(JsonElement.Parse(text), "purchaseToken")),
        PlatformType.Huawei => TestReceipt.FromToken(text),
        PlatformType.Amazon => TestReceipt.FromToken(Field(Decode(text), "receiptId")),
        PlatformType.Samsung => TestReceipt.FromToken(Field(Decode(text), "purchaseId")),
        PlatformType.Ios => TestReceipt.FromToken(Field(Decode(text), "receiptData")),
        PlatformType.Test => Unsigned(Decode(text)),
        _ => throw new Refused(StatusCode.InvalidPaymentPlatform),
    };

    /// <summary>The local shop signs nothing.</summary>
    static TestReceipt Unsigned(JsonElement json) =>
        new(Field(json, "transaction_id"), Field(json, "product_identifier"), Field(json, "user_id"));

    static JsonElement Decode(string base64) => JsonElement.Parse(Convert.FromBase64String(base64));

    static string Field(JsonElement json, string name) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var value)
        && value.ValueKind == JsonValueKind.String
            ? value.ToString()
            : throw new FormatException();
}
