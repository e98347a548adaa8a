using System.Diagnostics.CodeAnalysis;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Kestrel.Tidewood.Protocol;

/// <summary>
/// Who a server is: where players come to it, and the certificate that it must show there. What a player has with a
/// server is filed under its <see cref="Id"/>, whatever the server says of itself.
/// </summary>
public sealed record ServerAddress
{
    /// <summary>Half of the hash: too much to forge, and few enough letters to type.</summary>
    const int FingerprintLength = 32;

    public ServerAddress(Uri uri) => Uri = new(uri.GetLeftPart(UriPartial.Authority));

    /// <summary>Scheme, host and port. It ends with a slash.</summary>
    public Uri Uri { get; }

    /// <summary>
    /// Of the server's own certificate, the only one that is accepted. Empty accepts any that an authority vouches for.
    /// </summary>
    public string Fingerprint { get; init; } = "";

    /// <summary>Whether the server has proven that an authority's certificate is its own, too.</summary>
    public bool IsNamed { get; init; }

    /// <summary>Whether each service has the port that is usual for it, because only a host was named.</summary>
    public bool HasUsualPorts { get; init; }

    /// <summary>What the owner of its world has for a device id there. Empty in somebody else's world.</summary>
    public string OwnersId { get; init; } = "";

    /// <summary>Whether it is the player's own world, which may have another port at every start.</summary>
    public bool IsOwn => OwnersId != "";

    /// <summary>
    /// A server with a certificate of its own stays the same when it moves to another address. Otherwise an authority
    /// vouches for the name, whatever the port.
    /// </summary>
    public string Id =>
        IsOwn ? Uri.Host
        : Fingerprint != "" ? Fingerprint
        : Uri.Scheme == Uri.UriSchemeHttps ? $"https://{Uri.Host}"
        : Uri.GetLeftPart(UriPartial.Authority);

    /// <summary>
    /// Reads an address such as https://10.0.0.7:8080/FINGERPRINT. Only this machine's needn't be encrypted.
    /// </summary>
    public static bool TryParse(string? text, [NotNullWhen(true)] out ServerAddress? address)
    {
        address = null;
        if (!Uri.TryCreate(text?.Trim(), UriKind.Absolute, out var uri) || uri.UserInfo != "" || uri.Query != ""
            || uri.Fragment != "" || uri.Scheme != "https" && uri is not { Scheme: "http", IsLoopback: true })
            return false;

        var fingerprint = uri.AbsolutePath.Trim('/').ToLowerInvariant();
        if (fingerprint != "" && (uri.Scheme != "https" || fingerprint.Length != FingerprintLength
            || !fingerprint.All(char.IsAsciiHexDigit)))
            return false;
        address = new(uri) { Fingerprint = fingerprint };
        return true;
    }

    /// <summary>Reads the name of a host. Tokens travel unencrypted only within this machine.</summary>
    public static bool TryParseHost(string text, [NotNullWhen(true)] out ServerAddress? address)
    {
        address = Uri.CheckHostName(text) is UriHostNameType.Dns or UriHostNameType.IPv4
            ? new(new Uri($"{(new Uri($"http://{text}").IsLoopback ? "http" : "https")}://{text}:8080"))
            {
                HasUsualPorts = true,
            }
            : null;
        return address is not null;
    }

    public static string FingerprintOf(X509Certificate certificate) =>
        certificate.GetCertHashString(HashAlgorithmName.SHA256)[..FingerprintLength].ToLowerInvariant();

    public bool Accepts(X509Certificate? certificate, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None && (Fingerprint == "" || IsNamed)
        || certificate is not null && FingerprintOf(certificate) == Fingerprint;

    /// <summary>Whether an http or WebSocket address leads to this server, and is encrypted if this one is.</summary>
    public bool Includes(Uri address) => address.Host == Uri.Host && address.Port == Uri.Port
        && (address.Scheme is "https" or "wss") == (Uri.Scheme is "https");

    /// <summary>As players type it.</summary>
    public override string ToString() => $"{Uri}{Fingerprint}";
}
