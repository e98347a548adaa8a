using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Kestrel.Tidewood.Protocol.Tests;

public sealed class ServerProofTests : IDisposable
{
    readonly X509Certificate2 server = CreateCertificate(), other = CreateCertificate();

    public void Dispose()
    {
        server.Dispose();
        other.Dispose();
    }

    [Fact]
    public void Only_the_server_itself_can_prove_where_it_is()
    {
        var signature = ServerProof.Sign(server, "play.example", "challenge");
        var proof = new ServerProof(Convert.ToBase64String(server.RawData), signature);

        Assert.Equal(ServerAddress.FingerprintOf(server), proof.FingerprintAt("play.example", "challenge"));
        Assert.Equal("", proof.FingerprintAt("evil.example", "challenge"));
        Assert.Equal("", proof.FingerprintAt("play.example", "another challenge"));
        foreach (var forged in (ServerProof[])
            [
                proof with { Certificate = Convert.ToBase64String(other.RawData) }, proof with { Signature = "" },
                proof with { Certificate = "nonsense" },
            ])
            Assert.Equal("", forged.FingerprintAt("play.example", "challenge"));
    }

    static X509Certificate2 CreateCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        return new CertificateRequest("CN=Somebody", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.MaxValue);
    }
}
