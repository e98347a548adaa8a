using System.Text.Json.Serialization;
using Kestrel.Tidewood.Game.Network.Accounts;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>How the records of HTTP calls are written: generated, because reflection would slow down the start.</summary>
[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, NumberHandling = JsonNumberHandling.AllowReadingFromString)]
[JsonSerializable(typeof(ServerEnvironmentsWrapper))]
[JsonSerializable(typeof(AuthRequestData))]
[JsonSerializable(typeof(AuthResponseData))]
[JsonSerializable(typeof(JwtAuthData))]
[JsonSerializable(typeof(LinkStatusResponse))]
[JsonSerializable(typeof(EmailValidStatusRequest))]
[JsonSerializable(typeof(PasswordValidStatusRequest))]
[JsonSerializable(typeof(StatusResponse))]
[JsonSerializable(typeof(LookupResponse))]
[JsonSerializable(typeof(PlayerSummary[]))]
sealed partial class NetworkJson : JsonSerializerContext;
