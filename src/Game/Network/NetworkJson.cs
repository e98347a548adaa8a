using System.Text.Json.Serialization;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The JSON of HTTP calls and tokens. Generated, because reflection would slow down the start.</summary>
[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    NumberHandling = JsonNumberHandling.AllowReadingFromString)]
[JsonSerializable(typeof(ServerEnvironmentsWrapper))]
[JsonSerializable(typeof(ServerProof))]
[JsonSerializable(typeof(ClientVersionWrapper))]
[JsonSerializable(typeof(AuthTokens))]
[JsonSerializable(typeof(AppleIdData))]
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
