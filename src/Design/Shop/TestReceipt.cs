using System.Security.Cryptography;
using System.Text;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>What the test store has sold to whom. The game carries it to the server as a signed token.</summary>
public sealed record TestReceipt(string TransactionId, string ProductId, string UserId)
{
    /// <summary>
    /// No secret, as the store runs on the player's machine: the signature only shows that a token is unchanged. That
    /// is why a server takes these receipts only when it is started for them.
    /// </summary>
    static ReadOnlySpan<byte> Key => "Tidewood test store"u8;

    public string ToToken()
    {
        var text = $"{TransactionId}:{ProductId}:{UserId}";
        return $"{text}:{Convert.ToHexStringLower(HMACSHA256.HashData(Key, Encoding.UTF8.GetBytes(text)))}";
    }

    /// <summary>Null unless the test store has signed exactly this.</summary>
    public static TestReceipt? FromToken(string? token) =>
        token?.Split(':') is [var transaction, var product, var user, _]
        && new TestReceipt(transaction, product, user) is var receipt && receipt.ToToken() == token
            ? receipt
            : null;
}
