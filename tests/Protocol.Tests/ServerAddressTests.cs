namespace Kestrel.Tidewood.Protocol.Tests;

public sealed class ServerAddressTests
{
    const string Fingerprint = "5f4968bfd67a06ad4aa98302b8383724";

    [Theory]
    [InlineData($"https://10.0.0.7:8080/{Fingerprint}", Fingerprint)]
    [InlineData($" https://[fd00::2]:8080/{Fingerprint}/", Fingerprint)]
    [InlineData("https://play.example", "https://play.example")]
    [InlineData("http://127.0.0.1:8080/", "http://127.0.0.1:8080")]
    [InlineData("http://10.0.0.7:8080", null)]
    [InlineData("https://10.0.0.7:8080/5f4968bfd67a06ad4aa98302b838372", null)]
    [InlineData("https://play.example@10.0.0.7", null)]
    public void A_typed_address_names_one_server_or_none(string typed, string? id)
    {
        ServerAddress.TryParse(typed, out var server);
        Assert.Equal(id, server?.Id);
    }
}
