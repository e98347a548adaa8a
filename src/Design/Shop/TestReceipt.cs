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

    /// <summary>What a store gives for a server's token, so that this server may look up a user's purchases.</summary>
    public static string KeyOf(string collectionsToken, string userId) => Sign($"{collectionsToken}:{userId}");

    public string ToToken() => Sign($"{TransactionId}:{ProductId}:{UserId}");

    /// <summary>Null unless the test store has signed exactly this.</summary>
    public static TestReceipt? FromToken(string? token) =>
        token?.Split(':') is [var transaction, var product, var user, _]
        && new TestReceipt(transaction, product, user) is var receipt && receipt.ToToken() == token
            ? receipt
            : null;

    static string Sign(string text) =>
        $"{text}:{Convert.ToHexStringLower(HMACSHA256.HashData(Key, Encoding.UTF8.GetBytes(text)))}";
}
