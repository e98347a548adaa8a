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

    /// <inheritdoc cref="AuthTokensSaveKey"/>
    string HasIsland { get; }
}

/// <summary>The same keys for every environment.</summary>
sealed class SimpleSaveKeyService : ISaveKeyService
{
    public string LastUsedPlayerIdKey => "PLAYER_ID";

    public Setting<int> PreferredAuthType => new("PREFERRED_AUTH_TYPE", -1);

    public string AuthTokensSaveKey => "AUTH_TOKENS_SAVE_KEY";

    public string AppleIdData => "APPLE_ID_DATA";

    public string HasIsland => "HAS_ISLAND";
}

/// <summary>
/// The keys of the server that the player has chosen. They don't depend on what it says: a server that could name
/// another one would get its tokens.
/// </summary>
sealed class HostSaveKeyService(IServerEnvironmentService environments) : ISaveKeyService
{
    public string LastUsedPlayerIdKey => $"PLAYER_ID{Server}";

    public Setting<int> PreferredAuthType => new($"PREFERRED_AUTH_TYPE{Server}", -1);

    public string AuthTokensSaveKey => $"AUTH_TOKENS_SAVE_KEY_{Server}";

    public string AppleIdData => $"APPLE_ID_DATA_{Server}";

    public string HasIsland => $"HAS_ISLAND_{Server}";

    string Server => environments.Server.Id;
}
