using System.Buffers.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Network.Accounts;

public enum AuthType { DeviceId = 1, GooglePlay, AppleSignIn, Email }

/// <summary>Opens the connections of one player for a while. The default value stands for no token.</summary>
public readonly record struct AuthToken(
    [property: JsonPropertyName("_authType")] AuthType AuthType,
    [property: JsonPropertyName("_token")] string? Token,
    [property: JsonPropertyName("_playerId")] long PlayerId,
    [property: JsonPropertyName("_tokenExpirationTimeStamp")] int TokenExpirationTimeStamp)
{
    /// <summary>Tokens are sent as a header, and kept.</summary>
    const int MaxLength = 4096;

    /// <summary>Reads the token's payload without checking its signature. Empty if it can't be read.</summary>
    internal static AuthToken FromJwt(AuthType authType, string? jwt)
    {
        if (jwt?.Length > MaxLength || jwt?.Split('.') is not [_, var payload, _, ..] || !jwt.All(IsAllowed))
            return default;
        try
        {
            return JsonSerializer.Deserialize(Base64Url.DecodeFromChars(payload), NetworkJson.Default.JwtAuthData)
                is { PlayerId: { } playerId, Exp: { } expiry } ? new(authType, jwt, playerId, expiry) : default;
        }
        catch (Exception exception) when (exception is JsonException or FormatException)
        {
            return default;
        }
    }

    /// <summary>A line break would end the header.</summary>
    static bool IsAllowed(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.';

    /// <summary>Without the token itself, which belongs in no log.</summary>
    public override string ToString() => $"{AuthType} token of player {PlayerId}";
}

sealed record AuthTokens([property: JsonPropertyName("Tokens")] AuthToken[]? Tokens);

sealed record JwtAuthData(long? PlayerId, int? Exp);
