using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Kestrel.Tidewood.Protocol.Tests;

public sealed class ServerAddressTests
{
    const string Fingerprint = "5f4968bfd67a06ad4aa98302b8383724";

    [Theory]
    [InlineData($"https://10.0.0.7:8080/{Fingerprint}", Fingerprint)]
    [InlineData($" https://[fd00::2]:8080/{Fingerprint}/", Fingerprint)]
    [InlineData("https://play.example:8080", "https://play.example")]
    [InlineData("http://127.0.0.1:8080/", "http://127.0.0.1:8080")]
    [InlineData("http://10.0.0.7:8080", null)]
    [InlineData("https://10.0.0.7:8080/5f4968bfd67a06ad4aa98302b838372", null)]
    [InlineData("https://play.example@10.0.0.7", null)]
    public void A_typed_address_names_one_server_or_none(string typed, string? id)
    {
        ServerAddress.TryParse(typed, out var server);
        Assert.Equal(id, server?.Id);
    }

    [Theory]
    [InlineData("", false, SslPolicyErrors.None, true)]
    [InlineData("", false, SslPolicyErrors.RemoteCertificateChainErrors, false)]
    [InlineData(Fingerprint, false, SslPolicyErrors.None, false)]
    [InlineData(Fingerprint, true, SslPolicyErrors.None, true)]
    [InlineData(Fingerprint, true, SslPolicyErrors.RemoteCertificateChainErrors, false)]
    public void An_authority_vouches_for_a_server_unless_the_address_names_its_certificate(
        string fingerprint, bool isNamed, SslPolicyErrors errors, bool isAccepted)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Somebody", key, HashAlgorithmName.SHA256);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.MaxValue);
        var server = new ServerAddress(new("https://play.example"))
        {
            Fingerprint = fingerprint, IsNamed = isNamed,
        };
        Assert.Equal(isAccepted, server.Accepts(certificate, errors));
        var pinned = server with { Fingerprint = ServerAddress.FingerprintOf(certificate) };
        Assert.True(pinned.Accepts(certificate, errors));
    }
}
