using System.Net;
using System.Net.NetworkInformation;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Network;

namespace Kestrel.Tidewood.Server;

/// <summary>
/// Proves to players on other computers that they have reached this server, and encrypts what they send.
/// </summary>
public sealed class ServerCertificate
{
    const string FileOfWorld = "certificate.pem";

    readonly Lock reading = new();
    readonly string file;
    string text;
    SslStreamCertificateContext context;

    /// <exception cref="CryptographicException">The text is something else.</exception>
    ServerCertificate(string text, string file = "")
    {
        (this.text, this.file) = (text, file);
        context = ContextOf(text);
    }

    /// <summary>
    /// What an address must carry if the certificate is self-made. Otherwise empty.
    /// </summary>
    public string Fingerprint => IsSelfMade ? ServerAddress.FingerprintOf(Certificate) : "";

    /// <summary>Whether the world has got it just now, and was closed to other computers before.</summary>
    internal bool IsNew { get; private init; }

    /// <summary>Whether no authority vouches for it.</summary>
    public bool IsSelfMade => Certificate.SubjectName.RawData.AsSpan().SequenceEqual(Certificate.IssuerName.RawData);

    internal X509Certificate2 Certificate => context.TargetCertificate;

    IEnumerable<X509SubjectAlternativeNameExtension> Names =>
        Certificate.Extensions.OfType<X509SubjectAlternativeNameExtension>();

    /// <summary>Of a whole domain, this machine probably has the name that it calls itself.</summary>
    IEnumerable<string> ConfirmedHosts =>
        from names in Names
        from host in names.EnumerateDnsNames().Concat(names.EnumerateIPAddresses().Select(address => $"{address}"))
        select host.Replace("*", Environment.MachineName);

    static IEnumerable<IPAddress> NetworkAddresses =>
        from adapter in NetworkInterface.GetAllNetworkInterfaces()
        where adapter.OperationalStatus != OperationalStatus.Down
        from assigned in adapter.GetIPProperties().UnicastAddresses
        let address = assigned.Address
        where !IPAddress.IsLoopback(address) && !address.IsIPv6LinkLocal
        orderby address.AddressFamily
        select address;

    /// <summary>
    /// The server's own, made at its first start. Players know the server by it, so it stays with the world.
    /// </summary>
    /// <param name="first">What a world begins with that has none yet, in place of a new one.</param>
    public static ServerCertificate OfWorld(string folder, ServerCertificate? first = null)
    {
        Directory.CreateDirectory(folder);
        var isNew = !IsIn(folder);
        return new(Encoding.ASCII.GetString(SecretFile.ReadOrCreate(
            folder, FileOfWorld, () => first is null ? Create() : Encoding.ASCII.GetBytes(first.text), IsWhole)))
        {
            IsNew = isNew,
        };
    }

    /// <summary>Whether the world was ever open to other computers.</summary>
    internal static bool IsIn(string folder) => File.Exists(Path.Combine(folder, FileOfWorld));

    /// <param name="file">Text (PEM) with the certificate, its private key and those of authorities in between.</param>
    /// <exception cref="IOException">It holds something else.</exception>
    public static ServerCertificate Read(string file)
    {
        try
        {
            return new(File.ReadAllText(file), file);
        }
        catch (CryptographicException exception)
        {
            throw new IOException($"{file} is no certificate with its private key: {exception.Message}", exception);
        }
    }

    /// <summary>Where players on other computers find a server with this certificate.</summary>
    public IEnumerable<ServerAddress> AddressesAt(int port)
    {
        var hosts = IsSelfMade ? NetworkAddresses.Select(address => $"{address}") : ConfirmedHosts;
        return hosts.Select(host => AddressAt(host, port) with { Fingerprint = Fingerprint });
    }

    /// <summary>With the fingerprint, even if an authority vouches for the server.</summary>
    public ServerAddress AddressAt(string host, int port) =>
        new(new UriBuilder("https", host, port).Uri) { Fingerprint = ServerAddress.FingerprintOf(Certificate) };

    /// <param name="host">As the client calls this server. It says nothing if that is a bare network address.</param>
    internal bool IsFor(string host) => host == ""
        ? Names.Any(names => names.EnumerateIPAddresses().Any())
        : Uri.CheckHostName(host) != UriHostNameType.Unknown && Certificate.MatchesHostname(host);

    /// <summary>
    /// For the next connection: an authority's certificate is renewed every few months, while the server runs. Its file
    /// may be a link to another each time, whose own date stays.
    /// </summary>
    internal SslStreamCertificateContext Latest(Action<string> log)
    {
        lock (reading)
        {
            if (file == "")
                return context;
            var former = text;
            text = "";
            try
            {
                text = File.ReadAllText(file);
                if (text == former)
                    return context;
                context = ContextOf(text);
            }
            catch (Exception e) when (e is CryptographicException or IOException or UnauthorizedAccessException)
            {
                if (text != former)
                    log($"{file} has changed, but can't be used: {e.Message} "
                        + "The server goes on with the former certificate.");
            }
            return context;
        }
    }

    static SslStreamCertificateContext ContextOf(string text)
    {
        var chain = new X509Certificate2Collection();
        chain.ImportFromPem(text);
        return SslStreamCertificateContext.Create(X509Certificate2.CreateFromPem(text, text), chain);
    }

    static bool IsWhole(byte[] text)
    {
        try
        {
            return new ServerCertificate(Encoding.ASCII.GetString(text)).Certificate.HasPrivateKey;
        }
        catch (CryptographicException)
        {
            return false;
        }
    }

    /// <summary>It never ends, and never has to begin: the clocks of two computers may differ by years.</summary>
    static byte[] Create()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Tidewood", key, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.MaxValue);
        return Encoding.ASCII.GetBytes($"{certificate.ExportCertificatePem()}\n{key.ExportPkcs8PrivateKeyPem()}\n");
    }
}
