using System.Text.Json;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class AccountTests : IAsyncLifetime
{
    const string Address = "ada@example.org", Password = "a long secret";
    const string Refused = "403 ";

    TestServer server = null!;
    Web guest = null!, ada = null!;

    public async ValueTask InitializeAsync()
    {
        server = await TestServer.Start();
        guest = new(server);
        ada = await Web.Register(server, "ada's device", Address, Password);
    }

    public async ValueTask DisposeAsync()
    {
        guest.Dispose();
        ada.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public async Task All_refusals_look_alike()
    {
        (string Address, string Password)[] wrong =
        [
            (Address, "another secret"), (Address, ""), ("eve@example.org", Password), ("nonsense", Password), ("", ""),
        ];
        foreach (var (id, password) in wrong)
        {
            Assert.Equal(Refused, await guest.Post("/authenticate/email", new { id, password }));
            var found = await guest.Post("/lookup/email", new { id, password });
            Assert.Equal("""200 {"status":"Password_Is_Wrong","player":null,"items":null}""", found);
        }
        Assert.StartsWith("200", await guest.Post("/authenticate/email", new { id = Address, password = Password }));

        for (var guess = 0; guess < 5; guess++)
            Assert.Equal(Refused, await guest.Post("/authenticate/email", new { id = Address, password = $"{guess}" }));
        Assert.Equal("429 ", await guest.Post("/authenticate/email", new { id = Address, password = Password }));
        Assert.Contains("Too_Many_Tries", await guest.Post("/lookup/email", new { id = Address, password = Password }));
        server.Time.Advance(TimeSpan.FromMinutes(15));
        Assert.StartsWith("200", await guest.Post("/authenticate/email", new { id = Address, password = Password }));
    }

    [Fact]
    public async Task Nobody_takes_an_address_or_asks_without_a_token()
    {
        using var eve = new Web(server, await server.SignIn("eve's device"));
        foreach (var (id, password) in ((string, string)[])
            [
                (Address, "a wrong secret"), ("eve", Password), ("Eve <eve@example.org>", Password),
                ("eve@example.org", "short"),
            ])
            Assert.Equal(Refused, await eve.Post(
                "/link/email", new { id, password, device = TestClient.DeviceId("eve's device") }));
        var stranger = new { id = "eve@example.org", password = Password, device = TestClient.DeviceId("a thief") };
        Assert.Equal(Refused, await eve.Post("/link/email", stranger));
        Assert.Equal(Refused, await eve.Post("/authenticate/email/verify", Address));

        Assert.Equal(Refused, await guest.Post("/link/email", new { id = "eve@example.org", password = Password }));
        Assert.Equal(Refused, await guest.Post("/link/device", new { id = TestClient.DeviceId("ada's device") }));
        Assert.Equal(Refused, await guest.Post("/link/status/email", new { email = Address }));
        Assert.Equal(Refused, await guest.Get("/link/status"));
        Assert.StartsWith("400", await guest.Post("/authenticate/email", """{"id":null}"""));
    }

    [Theory]
    [InlineData("email", "ada@example.org ", "Is_Your_Email")]
    [InlineData("email", "Eve@Example.org", "Is_In_Use")]
    [InlineData("email", "bob@example.org", "Ok")]
    [InlineData("email", "bob@localhost", "Malformed")]
    [InlineData("password", "Grüße, Welt", "Ok")]
    [InlineData("password", "1234567", "Too_Short")]
    [InlineData("password", "tab\tulator", "Malformed")]
    public async Task Players_hear_what_is_wrong_with_their_choice(string kind, string text, string verdict)
    {
        using var eve = await Web.Register(server, "eve's device", "eve@example.org", Password);
        var question = new Dictionary<string, string> { [kind] = text };
        Assert.Equal($$"""200 {"status":"{{verdict}}"}""", await ada.Post($"/link/status/{kind}", question));
    }

    [Fact]
    public async Task An_address_brings_its_player_to_any_device()
    {
        await server.Restart();
        using var anywhere = new Web(server);
        var credentials = new { id = " ADA@example.org", password = Password };
        using var player = await anywhere.SignIn("/authenticate/email", credentials);
        Assert.Equal("200 ", await player.Post("/authenticate/email/verify", Address));
        Assert.Equal("""200 {"status":{"EMAIL":"Linked","APPLE":"None","EMAIL_ADDRESS":"ada@example.org"}}""",
            await player.Get("/link/status"));
        Assert.Equal("200 ", await player.Post("/link/device", new { id = TestClient.DeviceId("new device") }));

        Assert.Equal(await PlayerOf("ada's device"), await PlayerOf("new device"));
        Assert.DoesNotContain("example", await server.ReadWorld());
    }

    [Fact]
    public async Task A_device_that_goes_over_to_another_player_can_bring_back_the_first()
    {
        var device = new { id = "the shared device" };
        await using (var first = await server.Join(device.id))
            await first.Ask(new ChangePlayerNameRequest { PlayerName = "Bob" });
        Assert.Equal("200 []", await guest.Post("/lookup/device/left", device));
        using (var signedIn = await guest.SignIn("/authenticate/email", new { id = Address, password = Password }))
            await signedIn.Post("/link/device", device);

        var left = JsonDocument.Parse((await guest.Post("/lookup/device/left", device))[4..]).RootElement;
        var bob = Assert.Single(left.EnumerateArray());
        Assert.Equal("Bob", bob.GetProperty("name").GetString());
        var password = $"{bob.GetProperty("playerId")}";
        Assert.Equal(Refused, await guest.Post("/authenticate/device", new { id = "eve's other device", password }));
        using (var player = await guest.SignIn("/authenticate/device", new { device.id, password }))
            await player.Post("/link/device", device);

        await using var again = await server.Join(device.id);
        Assert.Equal("Bob", (await again.Ask(new PlayerGameStateRequest())).PlayerName);
        Assert.Equal("200 []", await guest.Post("/lookup/device/left", device));
    }

    [Fact]
    public async Task A_world_that_has_come_without_its_keys_takes_new_logins()
    {
        await server.Restart(() =>
        {
            foreach (var key in server.Folder.GetFiles("*.key*")) key.Delete();
        });
        using var again = await Web.Register(server, "ada's device", Address, Password);
        Assert.Contains(Address, await again.Get("/link/status"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(32)]
    public async Task Addresses_are_known_even_when_their_key_is_lost(int zeros)
    {
        var key = Path.Combine(server.Folder.FullName, "address.key");
        await server.Restart(() => File.WriteAllBytes(key, new byte[zeros]));

        using var web = new Web(server);
        Assert.StartsWith("200", await web.Post("/authenticate/email", new { id = Address, password = Password }));
    }

    [Fact]
    public async Task A_new_password_signs_out_every_other_device()
    {
        var thief = new { id = TestClient.DeviceId("who knew the password") };
        using (var signedIn = await guest.SignIn("/authenticate/email", new { id = Address, password = Password }))
            Assert.Equal("200 ", await signedIn.Post("/link/device", thief));
        Assert.Contains("playerId", await guest.Post("/lookup/device", thief));

        var device = TestClient.DeviceId("ada's device");
        var change = new { id = Address, password = "a new secret", currentPassword = Password, device };
        Assert.Equal("200 ", await ada.Post("/link/email", change));
        Assert.Contains("Id_Is_Missing", await guest.Post("/lookup/device", thief));
        Assert.Contains("playerId", await guest.Post("/lookup/device", new { id = device }));
    }

    [Fact]
    public async Task A_login_that_moves_ends_the_old_tokens_and_a_new_one_shuts_the_other_device_out()
    {
        var device = new { id = TestClient.DeviceId("bob's device") };
        using var bob = await Web.Register(server, "bob's device", Address, Password);
        Assert.Equal(Refused, await ada.Get("/link/status"));
        Assert.Contains("playerId", await guest.Post("/lookup/device/left", device));

        using var atHome = await Web.Register(server, "ada's device", "ada@example.net", Password);
        Assert.Equal("200 []", await guest.Post("/lookup/device/left", device));
    }

    [Fact]
    public async Task A_token_from_before_the_first_login_never_counts_again()
    {
        using var early = new Web(server, await server.SignIn("bob's device"));
        foreach (var device in (string[])["bob's device", "eve's device"]) // Eve's island takes it over.
            (await Web.Register(server, device, "bob@example.org", Password)).Dispose();
        Assert.Equal(Refused, await early.Get("/link/status"));
    }

    /// <summary>One may be a sold computer, or somebody who has moved in: nobody can tell which.</summary>
    [Theory]
    [InlineData("ada's device", "eve's device")]
    [InlineData("eve's device", "ada's device")]
    public async Task Of_two_on_an_island_without_a_login_whoever_sets_one_up_stays(string first, string second)
    {
        var island = await PlayerOf("ada's device");
        (await Web.Register(server, "eve's device", Address, Password)).Dispose(); // To another island.
        var eves = new { id = TestClient.DeviceId("eve's device"), password = $"{island}" };
        using (var eve = await guest.SignIn("/authenticate/device", eves))
            Assert.Equal("200 ", await eve.Post("/link/device", eves));
        using var late = new Web(server, await server.SignIn(second));

        using var stays = await Web.Register(server, first, "ada@example.net", Password);
        Assert.Contains("ada@example.net", await stays.Get("/link/status"));
        Assert.Equal(island, await PlayerOf(first));
        Assert.Equal(Refused, await late.Get("/link/status"));
        var device = new { id = TestClient.DeviceId(second) };
        Assert.Contains("Id_Is_Missing", await guest.Post("/lookup/device", device));
        Assert.Equal("200 []", await guest.Post("/lookup/device/left", device));
    }

    [Theory]
    [InlineData("/link/device", "the device of a thief")]
    [InlineData("/link/email", "thief@example.org")]
    [InlineData("/link/status/email", Address)]
    public async Task A_request_that_is_held_open_does_not_outlive_its_token(string path, string id)
    {
        using var signedIn = await guest.SignIn("/authenticate/email", new { id = Address, password = Password });
        var body = new { id, email = id, password = Password, device = TestClient.DeviceId("ada's device") };

        var answer = await signedIn.PostLate(path, body, meanwhile: async () =>
            (await Web.Register(server, "bob's device", Address, Password)).Dispose());

        Assert.Equal(Refused, answer);
    }

    [Fact]
    public async Task A_login_does_not_move_where_no_device_could_lead_back()
    {
        using var deviceless = await Web.Register(server, "bob's device", "bob@example.org", Password);
        var credentials = new { id = Address, password = Password, currentPassword = Password };
        using (var signedIn = await guest.SignIn("/authenticate/email", credentials))
            await signedIn.Post("/link/device", new { id = TestClient.DeviceId("bob's device") });

        Assert.Equal(Refused, await deviceless.Post("/link/email", credentials));
        Assert.Contains("Linked", await ada.Get("/link/status"));
    }

    async Task<long> PlayerOf(string device)
    {
        await using var client = await server.Join(device);
        return (await client.Ask(new LoginRequest())).PlayerId;
    }
}
