using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Holds the token that opens the connections. This device alone is enough to get one: whoever knows its id is the player.</summary>
sealed class AuthService(Secrets secrets) : GameService
{
    const string DeviceKey = "FakeDeviceId", TokenKey = "AUTH_TOKENS_SAVE_KEY_";

    /// <summary>Seconds that a token must still be good for.</summary>
    const int TokenTimeStampCheckInSeconds = 180;

    AuthToken? current;

    public AuthToken CurrentAuthToken
    {
        get => current ?? throw new InvalidOperationException("Await SetAuthTokenAsync first.");
        set => secrets[SecretName] = (current = value).Token;
    }

    public string DeviceId => secrets[DeviceKey] ??= Guid.NewGuid().ToString();

    /// <summary>Each world has its own tokens. A server on this machine has another port every time.</summary>
    string SecretName => new Uri(Environment.GameEndpoint) is { IsLoopback: true } here
        ? TokenKey + here.Host
        : TokenKey + Environment.GameEndpoint;

    ServerEnvironmentData Environment => Get<IServerEnvironmentService>().CurrentEnvironment;

    public string Address(string path) => $"{Environment.AuthenticationEndpoint}/{path}";

    /// <summary>Makes sure that there is a token, if need be a new one.</summary>
    public async Task SetAuthTokenAsync()
    {
        current ??= Remembered();
        var soon = Get<ITimeService>().CurrentUtcTimestampInt + TokenTimeStampCheckInSeconds;
        if (current is null || current.TokenExpirationTimeStamp <= soon)
            CurrentAuthToken = await RequestAuthTokenAsync("device", new(DeviceId));
    }

    /// <summary>A server has refused it: the next one will be new.</summary>
    public void ExpireCurrentAuthToken()
    {
        current = null;
        secrets[SecretName] = null;
    }

    /// <exception cref="HttpRequestException">The server doesn't know these credentials.</exception>
    public async Task<AuthToken> RequestAuthTokenAsync(string kind, AuthRequestData credentials) => AuthToken.Read(
        (await Get<RestClient>().PostAsync<AuthResponseData>(Address($"authenticate/{kind}"), credentials)).Jwt ?? "");

    AuthToken? Remembered()
    {
        try
        {
            return secrets[SecretName] is { } token ? AuthToken.Read(token) : null;
        }
        catch (HttpRequestException)
        {
            return null;
        }
    }
}
