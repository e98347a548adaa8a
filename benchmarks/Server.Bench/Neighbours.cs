/*
 * Measures the simulated neighbours on a stepped clock, by how long a server takes to answer once
 * time has passed. Pass moves the clock and then asks for the time, so the catching up falls into
 * the timed answer. Two servers run one after the other with the same options, and so with the
 * same folder and clock.
 */
using System.Diagnostics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>What the simulated people cost: as they move in, beside a guild mate, and after an absence.</summary>
static class Neighbours
{
    const int Level = 12, Rounds = 300, RoundSeconds = 25;

    public static async Task Run(DesignData design, string folder)
    {
        var time = new SteppedTime();
        var options = new ServerOptions { Design = design.StartingAt(Level), DataFolder = folder, Time = time };
        Figures.Title($"{design.Neighbours.Count} neighbours");
        await using (var server = await GameServer.Start(options))
        {
            using var player = await Client.Join(server.Address, "neighbour");
            Times movingIn = new(), round = new();
            await Pass(player, seconds: 10); // Or else, if coming in took long, no second has passed.
            await movingIn.Add(() => Pass(player, seconds: 10));
            Figures.Print("moving in and founding their guilds, once", movingIn.Median / 1000, "ms");

            // Comes after the moving in, since the neighbours found their guilds only then.
            await player.Ask(new JoinGuildRequest { GuildId = 1 });
            // 300 rounds of 25 seconds make a little over two hours of the game's time.
            for (var i = 0; i < Rounds; i++) await round.Add(() => Pass(player, RoundSeconds));
            Figures.Print("a round of the player's guild mates", round.Median / 1000, "ms");
            Figures.Print("99 of 100 take less than", round.At(.99) / 1000, "ms");
        }

        // No server runs while the month passes, so the next one meets it all at once, within the
        // time taken below.
        time.Now += TimeSpan.FromDays(30);
        var start = Stopwatch.GetTimestamp();
        await using var later = await GameServer.Start(options);
        using var returned = await Client.Join(later.Address, "neighbour");
        Figures.Print(
            "starting and coming in after a month", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", 1000);

        Task Pass(Client player, int seconds)
        {
            time.Now += TimeSpan.FromSeconds(seconds);
            return player.Ask(new ServerTimeRequest());
        }
    }
}
