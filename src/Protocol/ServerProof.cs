using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Kestrel.Tidewood.Protocol;

/// <summary>
/// An authority vouches for a name, and a host may change that. So the server's own certificate, by which players have
/// always known it, signs the name that they have come by.
/// </summary>
/// <param name="Certificate">The server's own, in base 64.</param>
/// <param name="Signature">Empty if the server can't tell that the name is its own, as behind a proxy.</param>
public sealed record ServerProof(string Certificate, string Signature = "")
{
    /// <param name="challenge">Chosen by who asks, so that no earlier answer will do.</param>
    public static string Sign(X509Certificate2 certificate, string host, string challenge)
    {
        using var key = certificate.GetECDsaPrivateKey();
        var signature = key?.SignData(Statement(host, challenge), HashAlgorithmName.SHA256);
        return Convert.ToBase64String(signature ?? []); // A host may have brought a certificate of another kind.
    }

    /// <summary>Of the server's own certificate; empty if the name isn't proven to be the server's.</summary>
    public string FingerprintAt(string host, string challenge)
    {
        try
        {
            using var certificate = X509CertificateLoader.LoadCertificate(Convert.FromBase64String(Certificate));
            using var key = certificate.GetECDsaPublicKey();
            var signature = Convert.FromBase64String(Signature);
            return key?.VerifyData(Statement(host, challenge), signature, HashAlgorithmName.SHA256) == true
                ? ServerAddress.FingerprintOf(certificate)
                : "";
        }
        catch (Exception nonsense) when (nonsense is FormatException or CryptographicException)
        {
            return "";
        }
    }

    static byte[] Statement(string host, string challenge) =>
        Encoding.UTF8.GetBytes($"Tidewood is at {host.ToLowerInvariant()}, {challenge}");
}
