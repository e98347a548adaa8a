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

    /// <param name="certificate">Null opens the port to this machine only.</param>
    public static void Listen(
        this KestrelServerOptions kestrel, int port, ServerCertificate? certificate, Action<string> log)
    {
        if (certificate is null)
            kestrel.Listen(IPAddress.Loopback, port);
        else
            kestrel.ListenAnyIP(port, open => EncryptForOthers(open, () => certificate.Latest(log)));
    }

    static void EncryptForOthers(ListenOptions port, Func<SslStreamCertificateContext> certificate)
    {
        port.Protocols = HttpProtocols.Http1; // The sockets can't use a newer one.
        ConnectionDelegate? unencrypted = null;
        port.Use(encrypted => async connection =>
            await (await IsPlainFromHere(connection) ? unencrypted! : encrypted)(connection));
        port.UseHttps(new TlsHandshakeCallbackOptions
        {
            OnConnection = _ => new(new SslServerAuthenticationOptions { ServerCertificateContext = certificate() }),
        });
        port.Use(next => unencrypted = next);
    }

    static async Task<bool> IsPlainFromHere(ConnectionContext connection)
    {
        if (connection.RemoteEndPoint is not IPEndPoint caller || !IPAddress.IsLoopback(caller.Address))
            return false;

        var input = connection.Transport.Input;
        var start = (await input.ReadAsync()).Buffer;
        var isPlain = !start.IsEmpty && start.FirstSpan[0] != TlsHandshake;
        input.AdvanceTo(start.Start);
        return isPlain;
    }
}
