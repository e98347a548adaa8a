/*
 * Tests a whole server from outside, through game clients and web requests: what it stores,
 * copies, tells and deletes. Each test starts a server of its own, whose clock moves only when the
 * test advances it, so exact times can be compared. The name given to Join stands for a device,
 * and another name means another player.
 */
namespace Kestrel.Tidewood.Server.Tests;

public class ConnectionTests
{
    [Fact]
    public async Task A_player_finds_everything_as_it_was()
    {
        await using var server = await TestServer.Start();
        // Declared outside the block because the client is disposed before the restart, while its
        // last answer is still needed afterwards.
        PlayerGameStateResponse left;
        await using (var client = await server.Join())
        {
            await client.Ask(TestDesign.LongTexts());
            await client.Ask(TestDesign.Build(TestDesign.Hut, 4, 0));
            left = await client.Ask(new PlayerGameStateRequest());
            // Two buildings come with a new island and the hut is the third.
            Assert.Equal(3, left.Building.Count);
        }
        await server.Restart();

        await using var again = await server.Join();
        // Compares the whole answer by value. This works because the clock stands still over the
        // restart, so remaining times are equal too.
        Assert.Equal(left, await again.Ask(new PlayerGameStateRequest()));
        await using var other = await server.Join("other device");
        Assert.Equal(2, (await other.Ask(new PlayerGameStateRequest())).Building.Count);
    }

    [Fact]
    public async Task A_world_that_is_never_closed_is_copied_each_day()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var copy = Path.Combine(server.Folder.FullName, "world.db.copy");
        // The second round shows that the copying goes on and isn't done just once.
        for (var day = 0; day < 2; day++)
        {
            File.Delete(copy);
            await client.Ask(TestDesign.LongTexts());
            server.Time.Advance(TimeSpan.FromDays(1));
            // The copy is made beside the requests, so its moment isn't known. Each round moves
            // the clock a second and waits for an answer, which gives the server time to work.
            while (!File.Exists(copy))
            {
                server.Time.Advance(TimeSpan.FromSeconds(1));
                await client.Ask(new ServerTimeRequest());
            }
        }
    }

    [Fact]
    public async Task The_server_tells_its_time()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        // Half a second is included so that an answer cut to whole seconds would fail. The field
        // holds milliseconds, whatever its name begins with.
        server.Time.Advance(TimeSpan.FromMilliseconds(2500));
        var answer = await client.Ask(new ServerTimeRequest());
        Assert.Equal(server.Time.GetUtcNow().ToUnixTimeMilliseconds(), answer.SecondsSinceEpochMillis);
    }

    [Fact]
    public async Task Each_article_raises_the_version_of_the_news()
    {
        await using var server = await TestServer.Start();
        using var web = new Web(server);
        // Splitting gives one piece more than there are articles, hence the subtraction.
        var articles = (await web.Get("/news")).Split("<article>").Length - 1;
        Assert.Equal($"200 {articles}", await web.Get("/news/version"));
        Assert.Contains("<h1>Help</h1>", await web.Get("/help"));
    }

    [Fact]
    public async Task Behind_a_proxy_on_this_machine_the_server_names_the_clients_address()
    {
        await using var server = await TestServer.Start();
        using var http = new HttpClient { BaseAddress = server.Address };
        http.DefaultRequestHeaders.Add("X-Forwarded-Proto", "https");
        http.DefaultRequestHeaders.Add("X-Forwarded-Host", "play.example");
        var list = await http.GetStringAsync("/public/environment/all", TestContext.Current.CancellationToken);
        // The forwarded scheme decides both addresses: https turns into wss for the game
        // connection and stays https for the other.
        Assert.Contains("\"wss://play.example/game\"", list);
        Assert.Contains("\"https://play.example\"", list);
    }

    [Fact]
    public async Task Players_visit_each_other()
    {
        await using var server = await TestServer.Start();
        await using var host = await server.Join("host");
        await host.Ask(new ChangePlayerNameRequest { PlayerName = "Ada" });
        var player = (await host.Ask(new LoginRequest())).PlayerId;

        await using var guest = await server.Join("guest");
        // Differs from the taken name only in case, so names are compared without regard to it.
        Assert.Equal(StatusCode.NameInUse, await guest.Refuse(new ChangePlayerNameRequest { PlayerName = "ADA" }));
        var island = await guest.Ask(new OtherPlayerGameStateRequest { PlayerId = player });
        Assert.Equal(("Ada", 2), (island.PlayerName, island.Building.Count));
    }

    [Fact]
    public async Task A_connected_player_is_deleted_in_time_and_disconnected()
    {
        await using var server = await TestServer.Start();
        await using var bystander = await server.Join("bystander");
        // Read after the bystander has joined but before the other player has, so that the
        // comparison at the end shows both that nothing of the deleted player is left and that the
        // bystander is untouched.
        var others = await server.ReadWorld();

        await using var client = await server.Join();
        var end = (await client.Ask(new StartGdprDeletionRequest())).GdprDeletionTime;
        server.Time.Advance(DateTimeOffset.FromUnixTimeSeconds(end) - server.Time.GetUtcNow());
        // The closed connection is also the sign that the deletion has run, so the world is read
        // only after it.
        await Assert.ThrowsAsync<ClosedException>(client.Receive);
        Assert.Equal(others, await server.ReadWorld());
    }
}
