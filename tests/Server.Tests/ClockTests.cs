using Kestrel.Tidewood.Server.Core;
using Microsoft.Data.Sqlite;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public sealed class ClockTests
{
    const int Hour = 3600, Day = 24 * Hour, Year = 365 * Day;

    [Fact]
    public async Task Time_goes_on_whatever_the_computers_clock_does()
    {
        await using var server = await TestServer.Start();
        foreach (var (isOff, pause, correction, expected) in new (bool, int, int, int)[]
        {
            (false, 8 * Hour, Year, Year + 8 * Hour), // Nobody can tell yet that it is wrong.
            (false, 8 * Hour, -Year, 8 * Hour),
            (true, 8 * Hour, 0, 8 * Hour),
            (true, Hour, -11 * Year, 0), // A flat battery; nobody knows how long the server was off.
            (false, Hour, 11 * Year, Hour),
            (true, Hour, 60 * Year, 0), // More than the game can count.
            (false, Hour, -60 * Year, Hour),
            (true, 2 * Year, 0, Year + 2 * Hour), // The clocks agree again.
            (false, Hour, 5 * Year, Hour), // What a clock shows that has failed.
            (true, Hour, -5 * Year, Hour),
        })
        {
            var before = await Now();
            if (isOff) await server.Restart(Pass);
            else Pass();
            Assert.Equal((isOff, pause, correction, expected), (isOff, pause, correction, await Now() - before));

            void Pass()
            {
                server.Time.Advance(TimeSpan.FromSeconds(pause));
                server.Time.Error += TimeSpan.FromSeconds(correction);
            }
        }

        Task<int> Now() => server.Inside(game => game.Get<Clock>().Now);
    }

    /// <summary>As left by versions that followed the computer's clock back.</summary>
    [Fact]
    public async Task A_world_that_was_played_in_the_future_goes_on_from_there()
    {
        await using var server = await TestServer.Start();
        server.Time.Error = TimeSpan.FromDays(365);
        await using (var ahead = await server.Join())
            await ahead.Ask(Build(Hut, 4, 0));

        await server.Restart(() =>
        {
            server.Time.Error = TimeSpan.Zero;
            using var world = new SqliteConnection($"Data Source={server.Folder}/world.db;Pooling=False");
            world.Open();
            using var forget = world.CreateCommand();
            forget.CommandText = "DROP TABLE clock; DELETE FROM migration WHERE name LIKE '%-clock.sql'";
            forget.ExecuteNonQuery();
        });
        await using var client = await server.Join();
        var site = (await client.Ask(new PlayerGameStateRequest())).Building.Single(each => each.Construction != null);
        Assert.InRange(site.Construction.RemainingTime, 1, 60);
    }
}
