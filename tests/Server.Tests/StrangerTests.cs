using System.Net;
using System.Net.WebSockets;
using Kestrel.Tidewood.Server.Network;
using Kestrel.Tidewood.Server.Network.Accounts;
using Kestrel.Tidewood.Server.Profile;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Attacks from other computers on a world that friends may join.</summary>
public sealed class StrangerTests : IAsyncLifetime
{
    TestServer server = null!;

    public async ValueTask InitializeAsync() => server = await TestServer.Start(prepare: it => it.IsBehindProxy = true);

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task A_household_makes_a_family_and_no_army()
    {
        using var stranger = From("2001:db8:7:1::1");
        for (var count = 0; count < 40; count++)
            Assert.StartsWith("200", await SignUp(stranger, $"{count}"));

        using var sameHome = From("2001:db8:7:ff::9");
        Assert.StartsWith("429", await SignUp(sameHome, "one too many"));
        Assert.StartsWith("200", await SignUp(sameHome, "0"));
        using var elsewhere = From("203.0.113.7");
        Assert.StartsWith("200", await SignUp(elsewhere, "somebody else"));
        await server.SignIn("the host");
    }

    [Fact]
    public async Task Whoever_asks_for_more_than_anybody_can_play_waits_also_on_a_new_connection()
    {
        const int AtOnce = 500, Logins = 2;
        var token = await server.SignIn("flooder");
        await using (var first = await Connect())
            for (var count = Logins; count < AtOnce; count++)
                await first.Ask(new ServerTimeRequest());
        await using var second = await Connect();
        using var web = From("203.0.113.7", token);
        using var elsewhere = From("198.51.100.1", token);
        Task[] late = [second.Ask(new ServerTimeRequest()), web.Get("/link/status")];
        await elsewhere.Get("/link/status");

        await using var host = await server.Join("the host");
        for (var count = 0; count < 2 * AtOnce; count++)
            await host.Ask(new ServerTimeRequest());
        Assert.DoesNotContain(late, answer => answer.IsCompleted);
        server.Time.Advance(TimeSpan.FromSeconds(.2));
        await Task.WhenAll(late);

        async Task<TestClient> Connect()
        {
            var socket = new ClientWebSocket();
            socket.Options.SetRequestHeader("X-Forwarded-For", "203.0.113.7");
            var client = await TestClient.Connect(server.GameAddress, token, socket);
            await client.Ask(new LoginRequest());
            return client;
        }
    }

    [Fact]
    public async Task Thousands_of_connections_that_ask_and_go_are_soon_forgotten()
    {
        var pace = server.Game.Get<Pace>();
        var flooder = new Caller(Player: 1, IPAddress.Parse("203.0.113.7"));
        var waits = Enumerable.Range(0, 2000).Select(_ => pace.Keep(flooder)).ToList();
        Assert.False(waits[^1].IsCompleted);
        server.Time.Advance(TimeSpan.FromSeconds(1));
        await Task.WhenAll(waits);
    }

    [Fact]
    public async Task Only_games_on_this_computer_write_to_the_error_log()
    {
        using var stranger = From("203.0.113.7");
        using var here = new Web(server);
        await stranger.Post("/gelf", "a stranger's error");
        await here.Post("/gelf", "the host's error");
        Assert.Equal("the host's error\n", File.ReadAllText(Path.Combine(server.Folder.FullName, "client.log")));
    }

    [Fact]
    public async Task Many_players_give_no_more_guesses_and_shut_no_owner_out()
    {
        var login = new { id = "ada@example.org", password = "a long secret" };
        using var ada = await Web.Register(server, "ada", login.id, login.password);
        for (var guess = 0; guess < 5; guess++)
        {
            using var pawn = From("203.0.113.7", await server.SignIn($"pawn {guess}"));
            Assert.Equal("403 ", await pawn.Post("/authenticate/email", new { login.id, password = $"{guess}" }));
        }

        using var another = From("203.0.113.7", await server.SignIn("another pawn"));
        Assert.Equal("429 ", await another.Post("/authenticate/email", login));
        using var newComputer = From("198.51.100.1");
        Assert.StartsWith("200", await newComputer.Post("/authenticate/email", login));
    }

    [Fact]
    public async Task Whoever_tries_a_wrong_password_again_and_again_keeps_no_classmate_out()
    {
        var login = new { id = "ada@example.org", password = "a long secret" };
        (await Web.Register(server, "ada", login.id, login.password)).Dispose();
        using var school = From("203.0.113.7");
        for (var press = 0; press < 60; press++)
            await school.Post("/authenticate/email", new { id = "bob@example.org", password = "forgotten" });
        Assert.StartsWith("200", await school.Post("/authenticate/email", login));
    }

    [Fact]
    public async Task Whoever_has_bought_a_computer_cannot_keep_its_former_owner_from_signing_it_out()
    {
        const string Password = "a long secret";
        (await Web.Register(server, "old computer", "ada@example.org", Password)).Dispose();
        using var buyer = From("203.0.113.7", await server.SignIn("old computer"));
        using var ada = From("198.51.100.1", await server.SignIn("old computer"));
        for (var guess = 0; guess < 6; guess++)
            Assert.Equal(guess < 5 ? "403 " : "429 ", await ChangePassword(buyer, $"{guess}", "old computer"));

        Assert.Equal("200 ", await ChangePassword(ada, Password, "new computer"));
        Assert.Equal("403 ", await buyer.Get("/link/status"));
    }

    [Fact]
    public async Task Whoever_asks_about_addresses_again_and_again_keeps_nobody_at_home_from_a_new_password()
    {
        const string Password = "a long secret";
        (await Web.Register(server, "ada's computer", "ada@example.org", Password)).Dispose();
        using var ada = From("203.0.113.7", await server.SignIn("ada's computer"));
        using var sameHome = From("203.0.113.7", await server.SignIn("a curious child's"));
        for (var count = 0; count < 100; count++)
            await sameHome.Post("/link/status/email", new { email = $"{count}@example.org" });
        Assert.Contains("Too_Many_Tries", await ada.Post("/link/status/email", new { email = "bob@example.org" }));

        Assert.Equal("200 ", await ChangePassword(ada, Password, "ada's computer"));
    }

    [Fact]
    public async Task Behind_a_tunnel_no_false_address_or_former_device_gives_more_guesses_or_locks_the_others_out()
    {
        server.IsBehindProxy = false;
        await server.Restart();
        var login = new { id = "ada@example.org", password = "a long secret" };
        var signedOut = TestClient.DeviceId("a former guest's device");
        using (var ada = await Web.Register(server, "ada", login.id, login.password))
        {
            using var guest = await ada.SignIn("/authenticate/email", login);
            await guest.Post("/link/device", new { id = signedOut });
            var change = new { login.id, login.password, currentPassword = login.password, device = TestClient.DeviceId("ada") };
            Assert.Equal("200 ", await ada.Post("/link/email", change));
        }

        for (var guess = 0; guess < 6; guess++)
        {
            using var pretender = From($"203.0.113.{guess}");
            var device = guess < 5 ? "" : signedOut;
            var answer = await pretender.Post("/authenticate/email", new { login.id, password = $"{guess}", device });
            Assert.Equal(guess < 5 ? "403 " : "429 ", answer);
        }
        using var newComputer = new Web(server, await server.SignIn("ada's new computer"));
        Assert.StartsWith("200", await newComputer.Post("/authenticate/email", login));

        const int FirstPawn = 1000, Pawns = 200;
        await server.Inside(game => Assert.Equal(95, Enumerable.Range(FirstPawn, Pawns)
            .Count(pawn => game.Get<LoginAttempts>().TakeGuess(new(pawn, Home: null), login.id, owner: 1))));
        Assert.Equal("429 ", await newComputer.Post("/authenticate/email", login));
    }

    [Fact]
    public async Task A_class_sets_up_its_logins_and_logs_in_at_once()
    {
        const string Password = "a long secret";
        using var school = From("203.0.113.7");
        await Task.WhenAll(Enumerable.Range(0, 30).Select(Register));
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(pupil =>
            school.Post("/authenticate/email", new { id = $"{pupil}@example.org", password = Password })));
        Assert.All(answers, answer => Assert.StartsWith("200", answer));

        async Task Register(int number)
        {
            var (email, device) = ($"{number}@example.org", TestClient.DeviceId($"computer {number}"));
            using var pupil = await school.SignIn("/authenticate/device", new { id = device });
            Assert.Contains("Ok", await pupil.Post("/link/status/email", new { email }));
            Assert.Equal("200 ", await pupil.Post("/link/email", new { id = email, password = Password, device }));
        }
    }

    [Fact]
    public async Task A_flood_of_passwords_holds_up_its_own_household_whose_victims_may_try_again()
    {
        var login = new { id = "ada@example.org", password = "a long secret" };
        using var ada = await Web.Register(server, "ada", login.id, login.password);
        using var sameHome = From("203.0.113.7");
        using var elsewhere = From("198.51.100.1");
        var (passwords, attacker) = (server.Game.Get<Passwords>(), new Caller(null, IPAddress.Parse("203.0.113.7")));
        var flood = new List<Task>();
        for (var tries = 0; tries < 10; tries++)
        {
            flood.AddRange(Enumerable.Range(0, 500).Select(_ => passwords.Verify(attacker, "a guess", null)));
            Assert.IsType<BadHttpRequestException>(flood[^1].Exception?.InnerException);
            await sameHome.Post("/authenticate/email", login);
        }

        Assert.StartsWith("200", await AskDuringFlood(attacker, () => elsewhere.Post("/authenticate/email", login)));
        await Task.WhenAll(flood.Where(guess => !guess.IsFaulted));
        Assert.StartsWith("200", await sameHome.Post("/authenticate/email", login));
    }

    [Fact]
    public async Task A_flood_of_passwords_through_a_tunnel_keeps_no_other_player_of_this_machine_out()
    {
        var login = new { id = "ada@example.org", password = "a long secret" };
        (await Web.Register(server, "ada", login.id, login.password)).Dispose();
        using var newComputer = new Web(server, await server.SignIn("ada's new computer"));
        var attacker = new Caller(Player: 1000, Home: null);
        Assert.StartsWith("200", await AskDuringFlood(attacker, () => newComputer.Post("/authenticate/email", login)));
    }

    [Fact]
    public async Task A_web_page_signs_nobody_up()
    {
        var before = await server.ReadWorld();
        using var page = new Web(server, headers: ("Origin", "https://example.org"));
        Assert.Equal("403 ", await SignUp(page, "whoever reads it"));
        Assert.Equal(before, await server.ReadWorld());
    }

    [Theory]
    [InlineData("gpj.\u202Etxt", "gpj.txt")]
    [InlineData("\uFFFE is no letter", "\uFFFE is no letter")]
    [InlineData("1\n2\r\n3\u20284\n5\n6\n7\n8\n9\n10\n11\n12", "1\n2\n3\n4\n5\n6\n7\n8\n9\n10 11 12")]
    public void A_text_of_whatever_letters_keeps_to_its_direction_and_its_place(string written, string kept) =>
        Assert.Equal(kept, PlayerTexts.Check(written, 200, StatusCode.TextBlocked));

    [Fact]
    public void A_renewed_certificate_is_shown_at_once_and_half_of_one_never()
    {
        var folder = server.Folder;
        var (file, target) = (Path.Combine(folder.FullName, "given.pem"), Path.Combine(folder.FullName, "target.pem"));
        File.CreateSymbolicLink(file, target);
        var renewals = new[] { "former", "latter" }.Select(name => folder.CreateSubdirectory(name).FullName)
            .Select(world => (ServerCertificate.OfWorld(world), File.ReadAllText($"{world}/certificate.pem"))).ToList();
        File.WriteAllText(target, renewals[0].Item2);
        var shown = ServerCertificate.Read(file);
        File.WriteAllText(target, renewals[1].Item2);
        shown.Latest(Assert.Fail);
        Assert.Equal(renewals[1].Item1.Fingerprint, shown.Fingerprint);

        var problems = new List<string>();
        File.WriteAllText(target, renewals[0].Item2[..99]);
        for (var connections = 0; connections < 3; connections++)
            shown.Latest(problems.Add);
        Assert.Equal(renewals[1].Item1.Fingerprint, shown.Fingerprint);
        Assert.Single(problems);
    }

    /// <summary>Of the login that Ada has.</summary>
    static Task<string> ChangePassword(Web web, string currentPassword, string computer)
    {
        const string Address = "ada@example.org";
        var device = TestClient.DeviceId(computer);
        return web.Post("/link/email", new { id = Address, password = "new secret", currentPassword, device });
    }

    Web From(string address, string? token = null) => new(server, token, ("X-Forwarded-For", address));

    /// <summary>The attacker guesses passwords until the answer is there.</summary>
    async Task<string> AskDuringFlood(Caller attacker, Func<Task<string>> ask)
    {
        const int AtOnce = 100;
        var (passwords, isOver) = (server.Game.Get<Passwords>(), false);
        var flood = Enumerable.Range(0, AtOnce).Select(_ => Guess()).ToList();
        var answer = await ask();
        isOver = true;
        await Task.WhenAll(flood);
        return answer;

        async Task Guess()
        {
            while (!isOver)
            {
                try
                {
                    await passwords.Verify(attacker, "a guess", null);
                }
                catch (BadHttpRequestException)
                {
                    await Task.Delay(1); // As many as the server takes are waiting.
                }
            }
        }
    }

    static Task<string> SignUp(Web web, string device) =>
        web.Post("/authenticate/device", new { id = TestClient.DeviceId(device) });
}
