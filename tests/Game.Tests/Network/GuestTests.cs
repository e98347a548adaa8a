/*
 * Checks which device ids the game tells to which server, and by what it recognises a server. Some
 * tests connect a guest to a TestIsland and ask its server through PlayerOf which player an id
 * belongs to. The others only choose a server by its address and look at the request that
 * DeviceIds creates for it, so ChooseServer has to come before CreateRequest. A server's
 * fingerprint, given as the path of its address, counts for more than its host and port.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Tests.Network;

/// <summary>A game in the world of another computer, whose host may be curious.</summary>
public sealed class GuestTests
{
    static readonly string Known = new('a', 32);

    [Fact]
    public void A_host_learns_nothing_that_opens_the_players_other_worlds()
    {
        using var guest = new TestIsland(isAbroad: true);
        // The first device that a server sees becomes player 1. Had the guest logged in with its
        // stored id as it is, that id would be player 1 here.
        Assert.NotEqual(1, PlayerOf(guest, guest.Options.Secrets["FakeDeviceId"]!));
    }

    [Fact]
    public void Nobody_is_told_from_somebody_else_who_learns_nothing()
    {
        // The gateway keeps its address but is expected to have another fingerprint than the
        // server really has, so an answer comes from a stranger.
        using var guest = new TestIsland(isAbroad: true, connects: false, configure: options => options with
        {
            Gateway = Task.FromResult(options.Gateway.Result with { Fingerprint = new('a', 32) }),
        });
        guest.Wire.IsOpen = false;
        guest.Player.Wait<View>(view => view.Name == "trouble.nobody");
        guest.Wire.IsOpen = true;
        guest.Player.Wait<View>(view => view.Name == "trouble.stranger");
        // Being given number 1 proves that no device has logged in before, so the game kept its id
        // from the stranger.
        Assert.Equal(1, PlayerOf(guest, "the first device that it ever sees"));
    }

    [Fact]
    public void Each_server_learns_ids_of_its_own_and_only_one_that_knows_the_player_hears_of_former_ones()
    {
        using var island = new TestIsland();
        var secrets = island.Options.Secrets;
        // A token saved under an address or a fingerprint makes that server a known one. The port
        // doesn't matter: the token for known.example:8080 brings one former id at port 9090 as
        // well. With an unknown fingerprint in the address there is none, and where the token was
        // saved for plain http at the same address, a proof is sent instead.
        foreach (var known in (string[])["http://127.0.0.1:8080", "https://known.example:8080", Known])
            secrets[$"AUTH_TOKENS_SAVE_KEY_{known}"] = "a token";
        (string Address, int Former, bool HasProof)[] servers =
        [
            ("https://new.example", 0, false), ($"https://10.0.0.7/{new string('b', 32)}", 0, false),
            ("https://known.example:9090", 1, false), ($"https://10.0.0.7/{Known}", 1, false),
            ($"https://known.example:9090/{new string('d', 32)}", 0, false),
            ($"https://127.0.0.1:8080/{new string('c', 32)}", 0, true),
        ];
        var told = servers.SelectMany(server =>
        {
            island.Get<IServerEnvironmentService>().ChooseServer(ServerSelectionDialog.Read(server.Address)!);
            var request = island.Get<DeviceIds>().CreateRequest();
            Assert.Equal((server.Former, server.HasProof), (request.Former.Count, request.FormerProof != ""));
            return request.Former.Append(request.Id);
        }).ToList();
        // Covers former ids as well as current ones, so no two servers could find out by comparing
        // them that they have met the same player.
        Assert.Distinct(told);
        Assert.DoesNotContain(told, secrets.Names.Select(name => secrets[name]!).Contains);
    }

    [Fact]
    public void Only_the_server_of_the_players_own_world_hears_by_an_address_for_friends_who_its_owner_is()
    {
        const string Owner = "the owner's id";
        using var island = new TestIsland(configure: options => options with
        {
            OwnServer = new(new("https://127.0.0.1:8080")) { Fingerprint = Known, OwnersId = Owner },
        });
        // The fingerprint decides alone: with it a foreign address counts as the player's own
        // server, while the right address with another fingerprint, or with none, doesn't.
        foreach (var (address, isOwn) in ((string, bool)[])
            [
                ($"https://10.0.0.7/{Known}", true), ($"https://127.0.0.1:8080/{new string('b', 32)}", false),
                ("https://127.0.0.1:8080", false),
            ])
        {
            island.Get<IServerEnvironmentService>().ChooseServer(ServerSelectionDialog.Read(address)!);
            Assert.Equal(isOwn, island.Get<DeviceIds>().CreateRequest().Former.Contains(Owner));
        }
    }

    [Fact]
    public void A_server_that_was_behind_a_proxy_knows_the_player_when_it_proves_who_it_is()
    {
        using var island = new TestIsland();
        var environments = island.Get<IServerEnvironmentService>();
        environments.ChooseServer(ServerSelectionDialog.Read("https://play.example")!);
        // Has to be read before Identify, which changes the id that the game uses for this server.
        var former = island.Get<DeviceIds>().Current;
        environments.Identify(environments.Server with { Fingerprint = Known, IsNamed = true });
        var request = island.Get<DeviceIds>().CreateRequest();
        Assert.NotEqual(former, request.Id);
        Assert.Equal([former], request.Former);
    }

    [Fact]
    public void A_server_is_the_same_by_any_address()
    {
        using var guest = new TestIsland(isAbroad: true);
        var environments = guest.Get<IServerEnvironmentService>();
        var (server, player) = (environments.Server, guest.Get<ILoginService>().PlayerId.Current);
        foreach (var address in (string[])[$"{server.Uri}", $"http://{server.Uri.Authority}"])
        {
            environments.ChooseServer(ServerSelectionDialog.Read(address)!);
            // Without a valid token the game must log in by its device id again, so getting the
            // same player shows that the id is the same.
            guest.Get<IAuthService>().ExpireCurrentAuthToken();
            guest.Wire.Cut();
            // The second address has neither https nor a path, so it equals the first server only
            // after the server has been identified.
            guest.Player.Until(() => environments.Server == server, what: "the identified server");
            guest.Connect();
            Assert.Equal(player, guest.Get<ILoginService>().PlayerId.Current);
        }
    }

    /// <summary>
    /// Asks the server directly, past the game's own login, and reads the player's number from the
    /// token in the answer. An id that the server doesn't know gets a new player, so asking changes
    /// the server's state.
    /// </summary>
    static long PlayerOf(TestIsland island, string device)
    {
        var address = $"{island.Server.Address}authenticate/device";
        var answer = island.Finish(island.Get<RestClient>().PostAsync(address, new AuthRequestData(device)));
        return AuthToken.FromJwt(AuthType.DeviceId, answer.Read<AuthResponseData>()!.Jwt).PlayerId;
    }
}
