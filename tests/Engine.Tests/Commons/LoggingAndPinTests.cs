/*
 * Checks log filtering, stored logger settings, and the validation and pinning of server
 * certificates. Settings and pins go through a temporary folder, which Dispose deletes with all
 * that the tests wrote. The certificates are made in memory by SelfSigned, and their chains are
 * put together by hand, so no server is needed.
 */
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Engine.Commons;
using Kestrel.Tidewood.Engine.Commons.Certificates;
using Kestrel.Tidewood.Engine.Commons.Logging;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Commons;

public sealed class LoggingAndPinTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    readonly ServerCertificates certificates = new(new EmptyLogger());

    /// <summary>
    /// A new object on each use, so what is saved and loaded has to pass through the folder.
    /// </summary>
    ConfigAssetUtil Assets => new(folder.FullName);

    [Fact]
    public void A_connected_logger_writes_from_its_level_up_and_the_factorys_stay_silent()
    {
        var lines = new List<(LogLevel, string)>();
        using var log = Log.To(line => lines.Add((line.Level, line.Text)));
        var connected = new CoreLogger(new EngineAppender());
        // Both loggers get the same calls, yet only the connected one's two lines may arrive. Info
        // lies below Warn and is dropped, Fatal arrives as Error, and the braces in "{windy}" stay
        // as they are.
        foreach (var logger in new[] { connected, CoreLoggerFactory.GetLogger(this) })
        {
            logger.Level = CoreLogLevel.Warn;
            logger.Info("calm");
            logger.Warn("{windy}");
            logger.Fatal("sunk");
        }
        Assert.Equal([(LogLevel.Warning, "{windy}"), (LogLevel.Error, "sunk")], lines);
    }

    [Fact]
    public void Namespaces_get_the_parents_they_share_and_are_stored()
    {
        Assert.Null(CoreLoggingSettings.Load(Assets));
        var settings = new CoreLoggingSettings();
        settings.RegisterLoggerNamespace("A.B.X");
        settings.RegisterLoggerNamespace("A.B.C.D");
        settings.Save(Assets);
        // A.B.X and A.B.C.D share A.B, which gets an entry of its own. A.B.C has only one
        // namespace below it and gets none.
        Assert.Equal(["Root", "A.B.X", "A.B.C.D", "A.B"], CoreLoggingSettings.Load(Assets)!.Settings.Keys);

        // One key without a value: lists of unequal length must be refused, not read in part.
        Assets.Set(CoreLoggingSettings.AssetName, new { keys = new[] { "A" }, values = Array.Empty<int>() });
        Assert.Throws<InvalidDataException>(() => CoreLoggingSettings.Load(Assets));
    }

    [Theory]
    [InlineData(SslPolicyErrors.None, true)]
    [InlineData(SslPolicyErrors.RemoteCertificateNameMismatch, false)]
    [InlineData(SslPolicyErrors.RemoteCertificateNotAvailable, false)]
    [InlineData(SslPolicyErrors.RemoteCertificateChainErrors, false)]
    public void Every_policy_error_is_refused_even_without_a_chain_status(SslPolicyErrors errors, bool isAccepted)
    {
        // The chain is never built, so it has no status to report, and the verdict has to come
        // from the policy errors alone.
        using var chain = new X509Chain();
        using var root = SelfSigned("CN=Harbour");
        Assert.Equal(isAccepted, certificates.ValidateServerCertificate(this, root, chain, errors));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_chain_may_lack_its_revocation_status_but_not_a_trusted_root(bool isTrusted)
    {
        using var root = SelfSigned("CN=Harbour");
        using var key = ECDsa.Create();
        using var server = new CertificateRequest("CN=Pier", key, HashAlgorithmName.SHA256)
            .Create(root, root.NotBefore, root.NotAfter, [1]);
        using var chain = new X509Chain();
        chain.ChainPolicy.TrustMode = X509ChainTrustMode.CustomRootTrust;
        // ExtraStore lets the chain find the root without trusting it. Build fails in both cases,
        // since the server's certificate names no place to ask about revocation; only with the
        // trusted root is that the sole flaw, and accepted.
        if (isTrusted) chain.ChainPolicy.CustomTrustStore.Add(root);
        else chain.ChainPolicy.ExtraStore.Add(root);
        Assert.False(chain.Build(server));
        Assert.Equal(isTrusted, certificates.ValidateServerCertificate(
            this, server, chain, SslPolicyErrors.RemoteCertificateChainErrors));
    }

    [Fact]
    public void A_root_stays_while_an_endpoint_uses_it_and_after_a_failed_import()
    {
        using var root = SelfSigned("CN=Harbour");
        var hash = root.GetCertHashString();
        var saved = new SSLCertificatesMappings();
        saved.AddCertificate("https://harbour.example", root);
        saved.Save(Assets);

        var pins = SSLCertificatesMappings.Load(Assets)!;
        // The endpoint still uses this root, so the removal must have no effect. It works further
        // down, once the endpoint's own entry has gone.
        pins.RemoveRootCertificate(hash);
        File.WriteAllText(Path.Combine(folder.FullName, "broken.cer"), "no certificate");
        Assert.ThrowsAny<CryptographicException>(() => pins.ImportAllRootCertificates(folder));
        Assert.Equal("CN=Harbour", pins.RootCertificates[hash]);

        pins.RemoveCertificate("https://harbour.example");
        pins.RemoveRootCertificate(hash);
        Assert.False(pins.ContainsCertificate(hash));
    }

    public void Dispose() => folder.Delete(recursive: true);

    static X509Certificate2 SelfSigned(string name)
    {
        using var key = ECDsa.Create();
        var request = new CertificateRequest(name, key, HashAlgorithmName.SHA256);
        // Marks the certificate as an authority, which it must be to sign the one for the server.
        request.CertificateExtensions.Add(X509BasicConstraintsExtension.CreateForCertificateAuthority());
        return request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
    }
}
