using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Network.Accounts;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Issues and checks JSON Web Tokens, signed with this installation's key. A token that names another algorithm is
/// rejected, and so is one from before its player's address or password changed.
/// </summary>
sealed class Tokens(
    ServerOptions options, Database database, Clock clock, Turns turns, Players players, EmailAccounts accounts)
{
    const int Lifetime = 24 * 3600, PasswordProofSeconds = 300;

    /// <summary>Games that came in with a token from before this kind wouldn't tell their new device id.</summary>
    static readonly string Head = Encode("""{"alg":"HS256","typ":"JWT","kid":"2"}"""u8);

    /// <summary>
    /// Whoever came after the copy that the world goes on from may have the number of somebody who comes now.
    /// </summary>
    readonly byte[] key = SecretFile.ReadOrCreate(options.DataFolder, "token.key", isOver: database.HasGoneBack);

    /// <summary>Call within the turn that identified the player.</summary>
    /// <param name="isGuest">See <see cref="EmailAccounts.IsGuest"/>.</param>
    public string Issue(long player, bool isGuest, bool gavePassword = false)
    {
        var claims = new Claims(
            player, clock.Now + Lifetime, accounts.GenerationOf(player), gavePassword ? clock.Now : 0, isGuest);
        var signed = $"{Head}.{Encode(JsonSerializer.SerializeToUtf8Bytes(claims, TokenJson.Default.Claims))}";
        return $"{signed}.{Sign(signed)}";
    }

    /// <summary>The player whom the header "Authorization" proves, if it does.</summary>
    public async Task<long?> Read(HttpContext context) =>
        SignedClaims(context) is { } claims && await turns.Take(() => IsValid(claims)) ? claims.Player : null;

    /// <summary>The player of a call's bearer token; refuses without a valid one.</summary>
    public async Task<long> Require(HttpContext context) =>
        await Read(context) ?? throw new Refused(StatusCode.DisconnectJwtReplaced);

    /// <summary>Call within the turn that acts: a caller can hold its request open until its token has ended.</summary>
    public bool IsStillValid(HttpContext context) => SignedClaims(context) is { } claims && IsValid(claims);

    /// <summary>Whether the call's token was issued to a guest.</summary>
    public bool IsGuest(HttpContext context) => SignedClaims(context) is not { IsGuest: false };

    /// <summary>Whether the call's token was issued for the password a moment ago. Call within a turn.</summary>
    public bool ProvesPassword(HttpContext context) =>
        SignedClaims(context)?.PasswordTime > clock.Now - PasswordProofSeconds;

    bool IsValid(Claims claims) =>
        claims.Expiry > clock.Now && players.Exists(claims.Player)
            && claims.Generation == accounts.GenerationOf(claims.Player);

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
    [property: JsonPropertyName("gen")] int Generation = 0,
    [property: JsonPropertyName("auth_time")] int PasswordTime = 0,
    [property: JsonPropertyName("guest")] bool IsGuest = false);

[JsonSerializable(typeof(Claims))]
sealed partial class TokenJson : JsonSerializerContext;
