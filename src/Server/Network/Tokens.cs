using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Network.Accounts;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Issues and checks JSON Web Tokens, signed with this installation's key. A token that names another algorithm is
/// rejected. One ends when its device no longer opens the island, or when the island's login changes.
/// </summary>
sealed class Tokens(
    ServerOptions options, Clock clock, Turns turns, Pace pace, WhoIsWho whoIsWho, EmailAccounts accounts)
{
    const int Lifetime = 24 * 3600, PasswordProofSeconds = 300;

    static readonly string Head = Encode("""{"alg":"HS256","typ":"JWT"}"""u8);

    readonly byte[] key = SecretFile.ReadOrCreate(options.DataFolder, "token.key");

    /// <summary>Call within the turn that identified the player.</summary>
    /// <param name="device">As the database knows it; null for somebody who has given the password.</param>
    public string Issue(long player, byte[]? device = null)
    {
        var claims = new Claims(player, clock.Now + Lifetime, device, accounts.MarkOf(player));
        var signed = $"{Head}.{Encode(JsonSerializer.SerializeToUtf8Bytes(claims, TokenJson.Default.Claims))}";
        return $"{signed}.{Sign(signed)}";
    }

    /// <summary>The player whom the header "Authorization" proves, if it does.</summary>
    public async Task<long?> Read(HttpContext context) =>
        SignedClaims(context) is { } claims && await turns.Take(() => IsStillValid(context)) ? claims.Player : null;

    /// <summary>Refuses a call without a valid bearer token, and lets whoever asks for too much wait.</summary>
    public async Task Require(HttpContext context)
    {
        var player = await Read(context) ?? throw new Refused(StatusCode.DisconnectJwtReplaced);
        await pace.Keep(Caller.Of(context, player));
    }

    /// <summary>
    /// The player of a call's bearer token. Ask within the turn that acts, or reads what it tells: the token may have
    /// ended since the call began, as its caller can hold it open.
    /// </summary>
    public long PlayerOf(HttpContext context) => IsStillValid(context)
        ? SignedClaims(context)!.Player
        : throw new Refused(StatusCode.DisconnectJwtReplaced);

    /// <summary>Call within a turn.</summary>
    public bool IsStillValid(HttpContext context) => SignedClaims(context) is { } claims && claims.Expiry > clock.Now
        && claims.Login is not null && claims.Login == accounts.MarkOf(claims.Player)
        && (claims.Device is null || whoIsWho.Opens(claims.Device, claims.Player));

    /// <summary>Whether the call's token was issued for the password a moment ago. Call within a turn.</summary>
    public bool ProvesPassword(HttpContext context) => SignedClaims(context) is { Device: null } claims
        && claims.Expiry - Lifetime > clock.Now - PasswordProofSeconds;

    Claims? SignedClaims(HttpContext context)
    {
        string? authorization = context.Request.Headers.Authorization;
        if (authorization?.Split(' ', '.') is not ["Bearer", var head, var claims, var signature] || head != Head)
            return null;
        var ours = Encoding.UTF8.GetBytes(Sign($"{head}.{claims}"));
        if (!CryptographicOperations.FixedTimeEquals(ours, Encoding.UTF8.GetBytes(signature)))
            return null;
        return JsonSerializer.Deserialize(Base64Url.DecodeFromChars(claims), TokenJson.Default.Claims);
    }

    /// <summary>A token's text has a dot, so that nothing else that is signed can pass for one.</summary>
    public string Sign(string text) => Encode(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));

    static string Encode(ReadOnlySpan<byte> bytes) => Base64Url.EncodeToString(bytes);
}

sealed record Claims(
    [property: JsonPropertyName("playerId")] long Player,
    [property: JsonPropertyName("exp")] int Expiry,
    [property: JsonPropertyName("device")] byte[]? Device = null,
    [property: JsonPropertyName("login")] string? Login = null);

// Without a device is something else than with the owner's, which is empty.
[JsonSourceGenerationOptions(DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull)]
[JsonSerializable(typeof(Claims))]
sealed partial class TokenJson : JsonSerializerContext;
