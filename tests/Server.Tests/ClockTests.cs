using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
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
            (true, Hour, -60 * Year, 0), // A small computer starts in 1970, until the network tells it the date.
            (true, Hour, 60 * Year, 2 * Hour),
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

    /// <summary>As left by versions that followed the computer's clock back, or to where the game can't count on.</summary>
    [Theory]
    [InlineData(Year, Year + Hour, "DROP TABLE clock; DELETE FROM migration WHERE name LIKE '%-clock.sql'")]
    [InlineData(5 * Year, 7 * Day, """
        UPDATE clock SET world = world + 66000000000;
        UPDATE player_state SET document = json_set(document, '$.Buildings[2].Construction.EndTime',
            (document ->> '$.Buildings[2].Construction.EndTime') + 66000000) WHERE domain = 'island'
        """)]
    public async Task What_was_begun_in_the_future_ends_in_time(int ahead, int stays, string change)
    {
        await using var server = await TestServer.Start();
        server.Time.Error = TimeSpan.FromSeconds(ahead);
        await using (var early = await server.Join())
            await early.Ask(Build(Hut, 4, 0));

        await server.Restart(() =>
        {
            server.Time.Error = TimeSpan.Zero;
            using var world = Sqlite.Open($"{server.Folder}/world.db");
            world.Execute(change);
        });
        await using var client = await server.Join();
        var site = (await client.Ask(new PlayerGameStateRequest())).Building.Single(each => each.Construction != null);
        Assert.InRange(site.Construction.RemainingTime, 1, 60);
        Assert.InRange(await server.Inside(game => game.Get<Clock>().Now) - server.Now, 0, stays);
    }
}
