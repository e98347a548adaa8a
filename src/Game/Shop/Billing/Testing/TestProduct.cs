using System.Globalization;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop.Billing.Testing;

/// <param name="Price">As the player reads it.</param>
sealed record TestProduct(string Id, int Cents, string Price)
{
    public const string Currency = "USD", Title = "Test product", Description = "It costs no money.";

    public string Value => (Cents / 100m).ToString("0.00", CultureInfo.InvariantCulture);
}

/// <summary>Saved on this machine until it is consumed.</summary>
sealed record TestPurchase(TestReceipt Receipt, DateTimeOffset Time)
{
    [JsonIgnore]
    public string Id => Receipt.TransactionId;

    [JsonIgnore]
    public string Token => Receipt.ToToken();

    [JsonIgnore]
    public string Date => Time.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);
}
