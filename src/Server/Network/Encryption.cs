using System.Net;
using System.Net.Security;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Https;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// Encrypts what comes from other computers. From this one, also through a proxy or a tunnel, a port takes both kinds.
/// </summary>
static class Encryption
{
    const byte TlsHandshake = 0x16;

    /// <summary>Without a certificate, the port is open to this machine only.</summary>
    public static void Listen(this KestrelServerOptions kestrel, int port, ServerOptions options)
    {
        if (options.Certificate is { } own)
            kestrel.ListenAnyIP(port, open => EncryptForOthers(open, own, options));
        else
            kestrel.Listen(IPAddress.Loopback, port);
    }

    static void EncryptForOthers(ListenOptions port, ServerCertificate own, ServerOptions options)
    {
        port.Protocols = HttpProtocols.Http1; // The sockets can't use a newer one.
        ConnectionDelegate? unencrypted = null;
        port.Use(encrypted => async connection =>
            await (await IsPlainFromHere(connection) ? unencrypted! : encrypted)(connection));
        port.UseHttps(new TlsHandshakeCallbackOptions
        {
            OnConnection = client => new(new SslServerAuthenticationOptions
            {
                ServerCertificateContext = (NamedBy(client) ?? own).Latest(options.Log),
            }),
        });
        port.Use(next => unencrypted = next);

        // Whoever knows the server by its own certificate must still find that.
        ServerCertificate? NamedBy(TlsHandshakeCallbackContext client) =>
            client.ClientHelloInfo.ServerName is var name && options.NamedCertificate is { } named && named.IsFor(name)
                && (name != "" || !IsFromHere(client.Connection)) ? named : null;
    }

    static async Task<bool> IsPlainFromHere(ConnectionContext connection)
    {
        if (!IsFromHere(connection))
            return false;

        var input = connection.Transport.Input;
        var start = (await input.ReadAsync()).Buffer;
        var isPlain = !start.IsEmpty && start.FirstSpan[0] != TlsHandshake;
        input.AdvanceTo(start.Start);
        return isPlain;
    }

    static bool IsFromHere(ConnectionContext connection) =>
        connection.RemoteEndPoint is IPEndPoint caller && IPAddress.IsLoopback(caller.Address);
}
