using System.Text.Json;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class HighscoreTests : IAsyncLifetime
{
    TestServer server = null!;
    Web web = null!;

    public async ValueTask InitializeAsync()
    {
        server = await TestServer.Start();
        web = new(server);
        await Join("Ada", 30, "GB");
        await Join("Bob", 50, "NZ");
        await Join("Eve", 10, "GB");
        await Join("Adam", 10, "nowhere");
        await server.SignIn("somebody who never played");
    }

    public async ValueTask DisposeAsync()
    {
        web.Dispose();
        await server.DisposeAsync();
    }

    [Theory]
    [InlineData("?pageSize=1000&position=1", "4: 1 Bob 50, 2 Ada 30, 3 Eve 10, 4 Adam 10")]
    [InlineData("?pageSize=2&position=2", "4: 2 Ada 30, 3 Eve 10")]
    [InlineData("?pageSize=2&position=9", "4: ")]
    [InlineData("?pageSize=9&position=1&region=EUW", "2: 1 Ada 30, 2 Eve 10")]
    [InlineData("?pageSize=9&position=1&region=RU", "0: ")]
    [InlineData("/sectionByName?pageSize=3&name=eve", "4: 2 Ada 30, 3 Eve 10, 4 Adam 10")]
    [InlineData("/sectionByName?pageSize=3&name=Eve&region=OCE", "1: ")]
    public async Task Players_are_ranked_by_experience(string query, string board)
    {
        var answer = await web.Get($"/highscore/player/xp{query}");
        var rows = JsonDocument.Parse(answer[answer.IndexOf('[')..]).RootElement.EnumerateArray()
            .Select(row => $"{row.GetProperty("pos")} {row.GetProperty("name")} {row.GetProperty("xp")}");
        Assert.Equal(board, $"{answer.Split(' ')[2]}: {string.Join(", ", rows)}");
    }

    [Theory]
    [InlineData("player/xp/search?name=%C3%A4d", """200 ["Ada","Adam"]""")]
    [InlineData("player/xp/search?name=AD", """200 ["Ada","Adam"]""")]
    [InlineData("player/xp/search?name=ad&language=EUW", """200 ["Ada"]""")]
    [InlineData("player/xp/search?name=%25", "200 []")]
    [InlineData("player/xp/positionByName?name=Ad", "404 ")]
    [InlineData("player/xp/positionByName?name=Eve&region=EUW",
        """200 {"id":3,"name":"Eve","level":1,"xp":10,"pic":0,"frame":0,"pos":2,"cc":"GB","pattern":0,"color":0}""")]
    [InlineData("player/xp?pageSize=0&position=1", "400 ")]
    [InlineData("player/xp?pageSize=9&position=x", "400 ")]
    [InlineData("player/xp?pageSize=9&position=1&region=17", "400 ")]
    [InlineData("player/xp/search", "400 ")]
    [InlineData("guild/xp?pageSize=9&position=1", "200 of 0 []")]
    public async Task Players_find_each_other(string query, string answer) =>
        Assert.Equal(answer, await web.Get($"/highscore/{query}"));

    [Fact]
    public async Task A_board_that_has_been_read_follows_experience_names_and_deletions()
    {
        await Players_are_ranked_by_experience("?pageSize=9&position=1&region=EUW", "2: 1 Ada 30, 2 Eve 10");
        await using var eve = await server.Join("Eve");
        await eve.Ask(new ChangePlayerNameRequest { PlayerName = "Evie" });
        await eve.Ask(new AddItemsCheatRequest { Item = { TestDesign.Item(TestDesign.Experience, 30) } });
        await server.Inside(game => game.Get<Players>().Delete(2));

        await Players_are_ranked_by_experience("?pageSize=9&position=1", "3: 1 Evie 40, 2 Ada 30, 3 Adam 10");
        await Players_are_ranked_by_experience(
            "/sectionByName?pageSize=9&name=Evie&region=EUW", "2: 1 Evie 40, 2 Ada 30");
        await Players_find_each_other("player/xp/positionByName?name=Eve", "404 ");
    }

    async Task Join(string name, int experience, string country)
    {
        await using var player = await server.Join(name);
        await player.Ask(new LoginRequest { Country = country });
        await player.Ask(new ChangePlayerNameRequest { PlayerName = name });
        await player.Ask(new AddItemsCheatRequest { Item = { TestDesign.Item(TestDesign.Experience, experience) } });
    }
}
