using System.Security.Authentication;
using System.Security.Cryptography;
using System.Text.Json;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>
/// Finds out which server lies behind an address. The game signs in nowhere before: what it tells depends on who that
/// is, so that nobody learns what opens another server, and players find their islands again at a new address.
/// </summary>
sealed class ServerIdentifier : GameService
{
    ServerAddress? identified;

    /// <exception cref="WebsocketConnectionLostException">Nobody is there, or somebody else.</exception>
    public async Task IdentifyAsync()
    {
        var environments = Get<IServerEnvironmentService>();
        var server = environments.Server;
        if (server.IsOwn || server.HasUsualPorts || server == identified) return;
        environments.Identify(identified = await FindAsync(server));
    }

    /// <summary>
    /// An address on this machine may be a tunnel to anywhere, or anybody's who has an account here. So it is only good
    /// for the certificate that is found there, and the way to its owner is encrypted.
    /// </summary>
    async Task<ServerAddress> FindAsync(ServerAddress server)
    {
        var isHere = server.Uri.Scheme == Uri.UriSchemeHttp;
        var address = new UriBuilder(server.Uri) { Scheme = Uri.UriSchemeHttps }.Uri;
        // Whoever leaves the fingerprint out means the server that was there the last time.
        var known = new Setting<string>($"SERVER_CERTIFICATE_{address}", "");
        var expected = server.Fingerprint != "" ? server.Fingerprint : Get<ISaveService>().Get(known);
        var shown = "";
        // With connections of its own: one that was only opened to ask must never carry a secret.
        using var web = new RestClient(Loop, (_, certificate, errors) =>
        {
            shown = certificate is null ? "" : ServerAddress.FingerprintOf(certificate);
            return isHere || errors == default || shown == expected;
        });
        var challenge = RandomNumberGenerator.GetHexString(32);
        var answer = await web.GetAsync($"{address}public/identity/{address.Host}/{challenge}");
        if (answer.Result == RestResult.ConnectionError) throw Lost(answer.Error, answer.IsRefusedCertificate);

        var fingerprint = isHere || shown == expected
            ? shown
            : ProofIn(answer)?.FingerprintAt(address.Host, challenge) ?? "";
        if (server.Fingerprint != "" && fingerprint != server.Fingerprint)
            throw Lost("Another server is at this address.", isStranger: true);
        if (!isHere && fingerprint != "") Get<ISaveService>().Set(known, fingerprint);
        return new(address) { Fingerprint = fingerprint, IsNamed = fingerprint != "" && fingerprint != shown };
    }

    static ServerProof? ProofIn(RestAnswer answer)
    {
        try
        {
            return answer.IsSuccess ? answer.Read<ServerProof>() : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static WebsocketConnectionLostException Lost(string reason, bool isStranger) =>
        new(reason, isStranger ? new AuthenticationException(reason) : null);
}
