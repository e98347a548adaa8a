using System.Security.Cryptography;
using System.Text;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>
/// What this device signs in with. Whoever knows it is the player there, so each server gets one of its own. It follows
/// from a secret that nobody is told.
/// </summary>
/// <param name="own">The server of the player's own world. By an address for friends, it still knows its owner.</param>
sealed class DeviceIds(Secrets secrets, ServerAddress? own = null) : GameService
{
    const string TokensKey = "AUTH_TOKENS_SAVE_KEY_";

    /// <summary>For the server that the player has chosen.</summary>
    public string Current => !Server.IsOwn ? IdAt(Server) : IsChosen(Device) ? Device : Server.OwnersId;

    ServerAddress Server => Get<IServerEnvironmentService>().Server;

    string Device => Get<IDeviceInfoService>().UniqueId;

    /// <summary>
    /// By what the server may know the device from earlier versions of the game, or from when only its name was known.
    /// </summary>
    IEnumerable<string> Former =>
        Server.IsOwn ? [Device]
        : Server.Fingerprint == "" && Server.Uri.Scheme == Uri.UriSchemeHttps && FormerNames.Any(IsShared) ? [Device]
        : FormerNames.Where(name => !IsShared(name)).Select(name => Derive(Device, name))
            .Concat(Server.IsNamed ? [IdAt(Server with { Fingerprint = "" })] : [])
            .Concat(Server.Fingerprint != "" && Server.Fingerprint == own?.Fingerprint ? [own.OwnersId] : []);

    /// <summary>Stands in for an id that other servers know as well.</summary>
    string FormerProof => !Server.IsOwn && Server.Fingerprint != "" && FormerNames.Any(IsShared)
        ? DeviceProof.Of(DeviceProof.Hash(Device), Server.Fingerprint)
        : "";

    /// <summary>
    /// Under what the chosen server was filed before there was a secret: its certificate, or its address with any port.
    /// One that is new to the player has none, and learns nothing of earlier ids. Neither does one with a certificate
    /// that says nothing of the address: somebody else may be there.
    /// </summary>
    IEnumerable<string> FormerNames => secrets
        .GetOrAdd("FormerServers", () => string.Join(' ', secrets.Names.Select(name => name.Replace(TokensKey, ""))))
        .Split(' ')
        .Where(name => name == Server.Fingerprint || Uri.TryCreate(name, UriKind.Absolute, out var address)
            && (address.Host == Server.Uri.Host && (Server.Fingerprint == "" || Server.IsNamed)
                || address.IsLoopback && Server.Uri.IsLoopback));

    /// <summary>For signing in with <see cref="Current"/>.</summary>
    /// <param name="player">One whom the device has left; empty for the one whom it plays.</param>
    public AuthRequestData CreateRequest(string player = "") =>
        new(Current, player) { Former = [.. Former], FormerProof = FormerProof };

    /// <summary>All servers on this machine were told the same id, and at first all others, too.</summary>
    static bool IsShared(string name) =>
        name.StartsWith("http:", StringComparison.Ordinal) || name.StartsWith("wss:", StringComparison.Ordinal);

    string IdAt(ServerAddress server) =>
        Derive(secrets.GetOrAdd("DeviceSecret", () => $"{Guid.NewGuid()}"), $"{Device} {server.Id}");

    /// <summary>Developers may come into their own world as somebody else. No generated id looks like theirs.</summary>
    static bool IsChosen(string device) =>
#if DEBUG
        !Guid.TryParse(device, out _);
#else
        false;
#endif

    static string Derive(string secret, string text) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(text)));
}
