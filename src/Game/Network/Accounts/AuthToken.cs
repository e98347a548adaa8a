using System.Buffers.Text;
using System.Text.Json;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Opens the connections of one player for a while. It belongs in no log.</summary>
sealed record AuthToken(string Token, long PlayerId, int TokenExpirationTimeStamp)
{
    /// <summary>Reads what a token says of itself. Only the server can tell whether that is true.</summary>
    /// <exception cref="HttpRequestException">It isn't a token.</exception>
    public static AuthToken Read(string token)
    {
        try
        {
            var claims = JsonSerializer.Deserialize(
                Base64Url.DecodeFromChars(token.Split('.')[1]), NetworkJson.Default.JwtAuthData)!;
            return new(token, claims.PlayerId, claims.Exp);
        }
        catch (Exception cause) when (cause is JsonException or FormatException or IndexOutOfRangeException)
        {
            throw new HttpRequestException("The server's token can't be read.");
        }
    }

    public override string ToString() => $"token of player {PlayerId}";
}

sealed record JwtAuthData
{
    public required long PlayerId { get; init; }
    public required int Exp { get; init; }
}
