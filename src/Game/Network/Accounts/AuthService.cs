using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Holds the token that opens the connections. This device alone is enough to get one: whoever knows its id is the player.</summary>
sealed class AuthService(Secrets secrets, RestClient rest) : GameService
{
    const string DeviceKey = "FakeDeviceId", TokenKey = "AUTH_TOKENS_SAVE_KEY_";

    /// <summary>Seconds that a token must still be good for.</summary>
    const int TokenTimeStampCheckInSeconds = 180;

    AuthToken? current;

    public AuthToken CurrentAuthToken => current ?? throw new InvalidOperationException("Await SetAuthTokenAsync first.");

    string DeviceId => secrets[DeviceKey] ??= Guid.NewGuid().ToString();

    ServerEnvironmentData Environment => Get<IServerEnvironmentService>().CurrentEnvironment;

    /// <summary>Each world has its own tokens. A server on this machine has another port every time.</summary>
    string SecretName => new Uri(Environment.GameEndpoint) is { IsLoopback: true } here
        ? TokenKey + here.Host
        : TokenKey + Environment.GameEndpoint;

    /// <summary>Makes sure that there is a token, if need be a new one.</summary>
    public async Task SetAuthTokenAsync()
    {
        current ??= Remembered();
        var soon = Get<ITimeService>().CurrentUtcTimestampInt + TokenTimeStampCheckInSeconds;
        if (current is null || current.TokenExpirationTimeStamp <= soon) await RequestAuthTokenAsync("device", new(DeviceId));
    }

    /// <summary>A server has refused it: the next one will be new.</summary>
    public void ExpireCurrentAuthToken()
    {
        current = null;
        secrets[SecretName] = null;
    }

    async Task RequestAuthTokenAsync(string kind, AuthRequestData credentials)
    {
        var answer = await rest.PostAsync($"{Environment.AuthenticationEndpoint}/authenticate/{kind}", credentials,
            NetworkJson.Default.AuthRequestData, NetworkJson.Default.AuthResponseData);
        current = AuthToken.Read(answer.Jwt ?? "");
        secrets[SecretName] = current.Token;
    }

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
