using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>A game in the world of another computer, whose host may be curious.</summary>
public sealed class GuestTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_is_told_no_id_that_opens_other_worlds_unless_it_had_that_before(bool isKnown)
    {
        using var guest = new TestIsland(isAbroad: true, configure: options =>
        {
            var formerKey = $"AUTH_TOKENS_SAVE_KEY_wss://{options.Gateway.Result.Uri.Authority}/game";
            if (isKnown) options.Secrets[formerKey] = """{"Tokens":[]}""";
            return options;
        });
        Assert.Equal(isKnown, PlayerOf(guest, guest.Options.Secrets["FakeDeviceId"]!) == 1);
    }

    [Fact]
    public void A_server_with_another_certificate_is_told_nothing()
    {
        using var guest = new TestIsland(isAbroad: true, connects: false, configure: options => options with
        {
            Gateway = Task.FromResult(options.Gateway.Result with { Fingerprint = new('a', 32) }),
        });
        guest.Player.Wait<View>(view => view.Name == "trouble.stranger");
        Assert.Equal(1, PlayerOf(guest, "the first device that it ever sees"));
    }

    static long PlayerOf(TestIsland island, string device)
    {
        var address = $"{island.Server.Address}authenticate/device";
        var answer = island.Finish(island.Get<RestClient>().PostAsync(address, new AuthRequestData(device)));
        return AuthToken.FromJwt(AuthType.DeviceId, answer.Read<AuthResponseData>()!.Jwt).PlayerId;
    }
}
