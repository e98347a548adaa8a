using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons.Certificates;

/// <summary>Checks the certificates that servers present.</summary>
public sealed class ServerCertificates(ICoreLogger logger)
{
    /// <summary>A <see cref="RemoteCertificateValidationCallback"/> that refuses every policy error.</summary>
    public bool ValidateServerCertificate(
        object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors policyErrors)
    {
        if (policyErrors == SslPolicyErrors.None)
        {
            logger.Debug("No SSL Policy Error - HTTPSRequest validation successful");
            return true;
        }
        logger.Warn($"ValidateServerCertificate:: SSL Cert Error: {policyErrors}");
        foreach (var status in chain?.ChainStatus ?? [])
            logger.Warn($"Found an error in chain status {status.StatusInformation}");
        return false;
    }

    /// <summary>The root of the endpoint's chain, or null. A chain that fails validation is never captured.</summary>
    public async Task<X509Certificate2?> LoadCertificateHashAsync(string uri)
    {
        if (!Uri.IsWellFormedUriString(uri, UriKind.Absolute))
        {
            logger.Warn($"Malformed / Invalid Uri {uri}");
            return null;
        }

        X509Certificate2? root = null;
        // The hook belongs to this one handler. A redirect would capture the root of another endpoint.
        var handler = new SocketsHttpHandler { AllowAutoRedirect = false };
        handler.SslOptions.RemoteCertificateValidationCallback = (sender, certificate, chain, errors) =>
        {
            if (!ValidateServerCertificate(sender, certificate, chain, errors)) return false;
            root = FindRoot(chain, uri);
            return true;
        };
        using var http = new HttpClient(handler);
        try
        {
            (await http.GetAsync(uri, HttpCompletionOption.ResponseHeadersRead)).Dispose();
        }
        catch (Exception failure)
            when (failure is HttpRequestException or NotSupportedException or TaskCanceledException)
        {
            logger.Warn($"The request to {uri} failed", failure);
        }
        return root;
    }

    X509Certificate2? FindRoot(X509Chain? chain, string uri)
    {
        var certificates = chain?.ChainElements.Select(element => element.Certificate).ToList() ?? [];
        foreach (var certificate in certificates)
            logger.Debug($"Certificate in Chain: {certificate.GetCertHashString()} issued from {certificate.Issuer}");
        if (certificates is not [_, .., var root])
        {
            logger.Warn($"Could not find root certificate for uri {uri}");
            return null;
        }
        logger.Debug($"found root Certificate {root.GetCertHashString()} from {root.Issuer}");

        // A copy: the chain's certificates are disposed after the handshake.
        return X509CertificateLoader.LoadCertificate(root.RawData);
    }
}
