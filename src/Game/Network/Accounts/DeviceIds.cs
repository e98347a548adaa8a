using System.Security.Cryptography;
using System.Text;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>
/// What this device signs in with. Whoever knows it is the player, so no other computer learns what another one knows.
/// </summary>
sealed class DeviceIds(Secrets secrets) : GameService
{
    /// <summary>For the server that the player has chosen.</summary>
    public string Current
    {
        get
        {
            var device = Get<IDeviceInfoService>().UniqueId;
            var server = Get<IServerEnvironmentService>().Server;
            if (server.IsOwn) return IsChosen(device) ? device : server.OwnersId;
            return server.Uri.Scheme == Uri.UriSchemeHttp || KnowsDevice(server) ? device : Derive(device, server.Id);
        }
    }

    /// <summary>What the server may know the player by from earlier versions of the game.</summary>
    public IReadOnlyList<string> Former =>
        Get<IServerEnvironmentService>().Server.IsOwn ? [Get<IDeviceInfoService>().UniqueId] : [];

    /// <summary>
    /// Earlier versions told every server the same id, and left the tokens under the address of the game's socket. They
    /// only knew servers that an authority vouches for.
    /// </summary>
    bool KnowsDevice(ServerAddress server) => server.Fingerprint == "" && new[] { "", "/game" }
        .Any(path => secrets[$"AUTH_TOKENS_SAVE_KEY_wss://{server.Uri.Authority}{path}"] is not null);

    /// <summary>Developers may come into their own world as somebody else. No generated id looks like theirs.</summary>
    static bool IsChosen(string device) =>
#if DEBUG
        !Guid.TryParse(device, out _);
#else
        false;
#endif

    static string Derive(string device, string server) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(device), Encoding.UTF8.GetBytes(server)));
}
