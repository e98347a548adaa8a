/*
 * Compares a page of the experience ranking among 100,000 players with one among 100. Start builds
 * each world in three steps: a server creates the database and closes, SQL fills in the players,
 * and a second server opens the result. Run then asks both worlds in turn, while a player in the
 * large one keeps changing names.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Microsoft.Data.Sqlite;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>A page of the leaderboard shall cost the same in a full world as in a small one.</summary>
static class Leaderboards
{
    const int Few = 100, Many = 100_000, Rounds = 500;

    public static async Task Run(DesignData design, DirectoryInfo folder)
    {
        await using var small = await Start(design, folder.CreateSubdirectory("few"), Few);
        await using var large = await Start(design, folder.CreateSubdirectory("many"), Many);
        using var http = new HttpClient();
        using var player = await Client.Join(large.Address, "a player who earns");
        var (first, amongFew, amongMany) = (new Times(), new Times(), new Times());
        // Goes untimed, so that the first use of the HTTP client doesn't count towards the first
        // look at the large world.
        await Page(small, 1);
        await first.Add(() => Page(large, 1));
        for (var i = 0; i < Rounds; i++)
        {
            await amongFew.Add(() => Page(small, 1));
            // The ranking changes between two pages.
            await player.Ask(new ChangePlayerNameRequest { PlayerName = $"Earner {i}" }, key: i);
            // Walks through the whole ranking: from position 1 in the first round, by about 200 a
            // round, to 99,701 in the last, where a page of 100 still fits.
            await amongMany.Add(() => Page(large, 1 + i * (Many - Few) / Rounds));
        }
        Figures.Title("Leaderboards");
        Figures.Print("the first look at 100,000 players", first.Median / 1000, "ms");
        Figures.Print("a page among them", amongMany.Median, "µs");
        Figures.Print("against one among 100", amongMany.Median / amongFew.Median, "×", atMost: 2);

        Task Page(GameServer server, int position) =>
            http.GetStringAsync(new Uri(server.Address, $"/highscore/player/xp?pageSize=100&position={position}"));
    }

    /// <summary>A world in which so many players have a profile and some experience.</summary>
    static async Task<GameServer> Start(DesignData design, DirectoryInfo folder, int players)
    {
        var options = new ServerOptions { Design = design, DataFolder = folder.FullName, HasNeighbours = false };
        // The tables come from the server itself, and it has to be closed before they are filled
        // from outside.
        await (await GameServer.Start(options)).DisposeAsync();
        var experience = design.Constants.Experience;
        // Without pooling, disposing the connection really closes the file before the next server
        // opens it.
        await using (var world = new SqliteConnection($"Data Source={folder.FullName}/world.db;Pooling=False"))
        {
            world.Open();
            await using var fill = world.CreateCommand();
            // The ids run from 1 to the number of players. The factor 7919 and the modulus 100003
            // have no common divisor, so all the amounts differ, and they are out of order: player
            // 1 has 7919, player 12 has 95,028 and player 13 only 2944.
            fill.CommandText = $"""
                WITH RECURSIVE ids (id) AS (SELECT 1 UNION ALL SELECT id + 1 FROM ids WHERE id < {players})
                INSERT INTO player (id) SELECT id FROM ids;
                INSERT INTO player_state SELECT id, 'profile',
                    json_object('Name', 'Player ' || id, 'Level', 9, 'Picture', 0, 'Frame', 0, 'Country', 'GB')
                FROM player;
                INSERT INTO item SELECT id, {experience.Group.Value}, {experience.Id}, id * 7919 % 100003 FROM player;
                """;
            fill.ExecuteNonQuery();
        }
        return await GameServer.Start(options);
    }
}
