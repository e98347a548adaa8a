using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Issues and checks JSON Web Tokens, signed with this installation's key. A token that names another algorithm is
/// rejected.
/// </summary>
sealed class Tokens(ServerOptions options)
{
    const int Lifetime = 24 * 3600;
    static readonly string Head = Encode("""{"alg":"HS256","typ":"JWT"}"""u8);

    readonly byte[] key = SecretFile.ReadOrCreate(options.DataFolder, "token.key");

    int Now => (int)options.Time.GetUtcNow().ToUnixTimeSeconds();

    public string Issue(long player)
    {
        var claims = JsonSerializer.SerializeToUtf8Bytes(new Claims(player, Now + Lifetime), TokenJson.Default.Claims);
        var signed = $"{Head}.{Encode(claims)}";
        return $"{signed}.{Sign(signed)}";
    }

    /// <summary>The player whom the header "Authorization" proves, if it does.</summary>
    public long? Read(string? authorization)
    {
        if (authorization?.Split(' ', '.') is not ["Bearer", var head, var claims, var signature] || head != Head)
            return null;
        var ours = Encoding.UTF8.GetBytes(Sign($"{head}.{claims}"));
        if (!CryptographicOperations.FixedTimeEquals(ours, Encoding.UTF8.GetBytes(signature)))
            return null;
        var (player, expiry) = JsonSerializer.Deserialize(Base64Url.DecodeFromChars(claims), TokenJson.Default.Claims)!;
        return expiry > Now ? player : null;
    }

    /// <summary>The player of a call's bearer token; refuses without a valid one.</summary>
    public long Require(HttpContext context) =>
        Read(context.Request.Headers.Authorization) ?? throw new Refused(StatusCode.DisconnectJwtReplaced);

    string Sign(string text) => Encode(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));

    static string Encode(ReadOnlySpan<byte> bytes) => Base64Url.EncodeToString(bytes);
}

sealed record Claims(
    [property: JsonPropertyName("playerId")] long Player,
    [property: JsonPropertyName("exp")] int Expiry);

[JsonSerializable(typeof(Claims))]
sealed partial class TokenJson : JsonSerializerContext;
