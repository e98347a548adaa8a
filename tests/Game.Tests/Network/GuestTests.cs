using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>A game in the world of another computer, whose host may be curious.</summary>
public sealed class GuestTests
{
    [Fact]
    public void A_host_learns_nothing_that_opens_the_players_other_worlds()
    {
        using var guest = new TestIsland(isAbroad: true);
        Assert.NotEqual(1, PlayerOf(guest, guest.Options.Secrets["FakeDeviceId"]!));
    }

    [Fact]
    public void Nobody_is_told_from_somebody_else_who_learns_nothing()
    {
        using var guest = new TestIsland(isAbroad: true, connects: false, configure: options => options with
        {
            Gateway = Task.FromResult(options.Gateway.Result with { Fingerprint = new('a', 32) }),
        });
        guest.Wire.IsOpen = false;
        guest.Player.Wait<View>(view => view.Name == "trouble.nobody");
        guest.Wire.IsOpen = true;
        guest.Player.Wait<View>(view => view.Name == "trouble.stranger");
        Assert.Equal(1, PlayerOf(guest, "the first device that it ever sees"));
    }

    [Fact]
    public void Each_server_has_an_id_of_its_own_unless_it_knows_the_player_by_the_former_one()
    {
        using var island = new TestIsland();
        var secrets = island.Options.Secrets;
        secrets["AUTH_TOKENS_SAVE_KEY_wss://known.example/game"] = """{"Tokens":[]}""";
        string[] servers =
        [
            "http://127.0.0.1:8080", "https://known.example",
            "https://one.example", "https://two.example", $"https://known.example/{new string('a', 32)}",
        ];
        var ids = servers.Select(server =>
        {
            island.Get<IServerEnvironmentService>().SetCurrentSelectedEnvironment(server, isApprovalEnvironment: false);
            return island.Get<DeviceIds>().Current;
        }).ToArray();
        Assert.All(ids[..2], id => Assert.Equal(secrets["FakeDeviceId"], id));
        Assert.Distinct(ids[1..]);
    }

    [Fact]
    public void Whoever_leaves_the_certificate_out_means_the_server_that_was_there()
    {
        var settings = new SaveService("");
        var server = new ServerAddress(new("https://10.0.0.7:8080")) { Fingerprint = new('a', 32) };
        settings.WithKnownCertificate(server);
        Assert.Equal(server with { IsRemembered = true }, settings.WithKnownCertificate(new(server.Uri)));
        Assert.Equal("", settings.WithKnownCertificate(new(new("https://10.0.0.8:8080"))).Fingerprint);
    }

    static long PlayerOf(TestIsland island, string device)
    {
        var address = $"{island.Server.Address}authenticate/device";
        var answer = island.Finish(island.Get<RestClient>().PostAsync(address, new AuthRequestData(device)));
        return AuthToken.FromJwt(AuthType.DeviceId, answer.Read<AuthResponseData>()!.Jwt).PlayerId;
    }
}
