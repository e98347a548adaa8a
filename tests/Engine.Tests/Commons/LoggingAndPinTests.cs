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

    ConfigAssetUtil Assets => new(folder.FullName);

    [Fact]
    public void A_connected_logger_writes_from_its_level_up_and_the_factorys_stay_silent()
    {
        var lines = new List<(LogLevel, string)>();
        using var log = Log.To(line => lines.Add((line.Level, line.Text)));
        var connected = new CoreLogger(new EngineAppender());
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
        Assert.Equal(["Root", "A.B.X", "A.B.C.D", "A.B"], CoreLoggingSettings.Load(Assets)!.Settings.Keys);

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
        using var chain = new X509Chain();
        var certificates = new ServerCertificates(new EmptyLogger());
        Assert.Equal(isAccepted, certificates.ValidateServerCertificate(this, null, chain, errors));
    }

    [Fact]
    public void A_root_stays_while_an_endpoint_uses_it_and_after_a_failed_import()
    {
        using var key = ECDsa.Create();
        using var root = new CertificateRequest("CN=Harbour", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
        var hash = root.GetCertHashString();
        var saved = new SSLCertificatesMappings();
        saved.AddCertificate("https://harbour.example", root);
        saved.Save(Assets);

        var pins = SSLCertificatesMappings.Load(Assets)!;
        pins.RemoveRootCertificate(hash);
        File.WriteAllText(Path.Combine(folder.FullName, "broken.cer"), "no certificate");
        Assert.ThrowsAny<CryptographicException>(() => pins.ImportAllRootCertificates(folder));
        Assert.Equal("CN=Harbour", pins.RootCertificates[hash]);

        pins.RemoveCertificate("https://harbour.example");
        pins.RemoveRootCertificate(hash);
        Assert.False(pins.ContainsCertificate(hash));
    }

    public void Dispose() => folder.Delete(recursive: true);
}
