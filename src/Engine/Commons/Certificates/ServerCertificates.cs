using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons.Certificates;

/// <summary>Checks the certificates that servers present.</summary>
public sealed class ServerCertificates(ICoreLogger logger)
{
    /// <summary>Both come together when nobody can tell whether a certificate was revoked.</summary>
    const X509ChainStatusFlags UnknownRevocation =
        X509ChainStatusFlags.RevocationStatusUnknown | X509ChainStatusFlags.OfflineRevocation;

    static readonly TimeSpan RetrievalTimeout = TimeSpan.FromMinutes(1);

    /// <summary>
    /// A <see cref="RemoteCertificateValidationCallback"/>. Of all errors it only lets pass that a revocation status is
    /// unknown, and what is gone once the chain is built again with all that is online.
    /// </summary>
    public bool ValidateServerCertificate(
        object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors policyErrors)
    {
        if (policyErrors == SslPolicyErrors.None)
        {
            logger.Debug("No SSL Policy Error - HTTPSRequest validation successful");
            return true;
        }
        logger.Warn($"ValidateServerCertificate:: SSL Cert Error: {policyErrors}");
        if (policyErrors != SslPolicyErrors.RemoteCertificateChainErrors || certificate is null || chain is null)
            return false;

        var problems = chain.ChainStatus;
        foreach (var status in problems) logger.Warn($"Found an error in chain status {status.StatusInformation}");
        return problems.Length > 0 && (problems.All(status => (status.Status & ~UnknownRevocation) == 0)
            || IsValidOnline(certificate, chain));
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

    bool IsValidOnline(X509Certificate certificate, X509Chain presented)
    {
        using var server = X509CertificateLoader.LoadCertificate(certificate.GetRawCertData());
        using var chain = new X509Chain();
        // The intermediates that the server has sent: not every certificate says where to get them.
        chain.ChainPolicy.ExtraStore.AddRange(presented.ChainPolicy.ExtraStore);
        foreach (var use in presented.ChainPolicy.ApplicationPolicy) chain.ChainPolicy.ApplicationPolicy.Add(use);
        chain.ChainPolicy.RevocationMode = X509RevocationMode.Online;
        chain.ChainPolicy.RevocationFlag = X509RevocationFlag.EntireChain;
        chain.ChainPolicy.UrlRetrievalTimeout = RetrievalTimeout;
        var isValid = chain.Build(server);
        logger.Info($"Checking if chain rebuilt from certificate is valid {isValid}");
        return isValid;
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
