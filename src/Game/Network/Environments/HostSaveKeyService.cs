using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>The keys that differ by server environment. All others are in <see cref="SaveKeys"/>.</summary>
public interface ISaveKeyService
{
    /// <summary>A reserved name: nothing is stored under it.</summary>
    string LastUsedPlayerIdKey { get; }

    /// <summary>Negative while none is stored.</summary>
    Setting<int> PreferredAuthType { get; }

    /// <summary>A name among the <see cref="Secrets"/>.</summary>
    string AuthTokensSaveKey { get; }

    /// <inheritdoc cref="AuthTokensSaveKey"/>
    string AppleIdData { get; }
}

/// <summary>The same keys for every environment.</summary>
sealed class SimpleSaveKeyService : ISaveKeyService
{
    public string LastUsedPlayerIdKey => "PLAYER_ID";

    public Setting<int> PreferredAuthType => new("PREFERRED_AUTH_TYPE", -1);

    public string AuthTokensSaveKey => "AUTH_TOKENS_SAVE_KEY";

    public string AppleIdData => "APPLE_ID_DATA";
}

sealed class HostSaveKeyService(IServerEnvironmentService environments) : ISaveKeyService
{
    public string LastUsedPlayerIdKey => $"PLAYER_ID{Host}";

    public Setting<int> PreferredAuthType => new($"PREFERRED_AUTH_TYPE{Host}", -1);

    public string AuthTokensSaveKey => $"AUTH_TOKENS_SAVE_KEY_{Host}";

    public string AppleIdData => $"APPLE_ID_DATA_{Host}";

    /// <summary>Without the port for a server on this machine, which has another one at every start.</summary>
    string Host
    {
        get
        {
            var endpoint = environments.GetCurrentSelectedEnvironment().GameEndpoint;
            return Uri.TryCreate(endpoint, UriKind.Absolute, out var uri) && uri.IsLoopback ? uri.Host : endpoint;
        }
    }
}
