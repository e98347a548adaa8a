/*
 * Measures how long commands take when 100 players, and then 1000, each send about one a second.
 * For each size Play starts a server in a folder of its own, lets the clients join, gives them
 * wheat and runs them side by side for 15 turns. All of them add to one Times, and Run compares
 * the 99th percentiles of the two sizes.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>
/// Players who all play at once: they sell, save a setting, and look at their orders or the whole island.
/// </summary>
static class Crowd
{
    const int Few = 100, Many = 1000, Level = 9, Seconds = 15, JoiningAtOnce = 20;

    public static async Task Run(DesignData design, DirectoryInfo folder)
    {
        Figures.Title($"Players of level {Level}, each with a mixed command a second");
        var few = await Play(design, folder.CreateSubdirectory("few"), Few);
        var many = await Play(design, folder.CreateSubdirectory("many"), Many);
        Figures.Print($"the latter against those of {Few} players", many / few, "×");
    }

    /// <summary>The milliseconds within which 99 of 100 commands are answered.</summary>
    static async Task<double> Play(DesignData design, DirectoryInfo folder, int players)
    {
        await using var server = await GameServer.Start(
            new() { Design = design.StartingAt(Level), DataFolder = folder.FullName, DeveloperMode = true });
        List<Client> clients = [];
        // Twenty join at once, so 100 players come in five groups, and each client's index stays
        // the number in its name.
        foreach (var group in Enumerable.Range(0, players).Chunk(JoiningAtOnce))
            clients.AddRange(await Task.WhenAll(group.Select(i => Client.Join(server.Address, $"player {i}"))));
        var wheat = design.Resources["wheat"].Item;
        // Two of five commands sell a wheat, which makes 6 sales in 15 turns; 15 are more than
        // enough.
        foreach (var client in clients)
            await client.Ask(new AddItemsCheatRequest { Item = { Wheat(Seconds) }, IgnoreLimits = true });

        var times = new Times();
        await Task.WhenAll(clients.Select(async (client, i) =>
        {
            // Spreads the starts over a second: of 1000 players, number 250 begins after a quarter
            // of it. Otherwise all commands would arrive at the same moment.
            await Task.Delay(TimeSpan.FromSeconds((double)i / players));
            using var second = new PeriodicTimer(TimeSpan.FromSeconds(1));
            for (var turn = 0; turn < Seconds; turn++)
            {
                // Player 3 in turn 4 sends command 7, and 7 % 5 is 2: the setting.
                await times.Add(() => client.Ask(Command(i + turn), key: turn));
                // A slow answer delays the player's next command, and ticks missed meanwhile count
                // as one, so nobody catches up in a burst.
                await second.WaitForNextTickAsync();
            }
        }));
        foreach (var client in clients) client.Dispose();
        Figures.Print($"half of the commands of {players:N0} players take less than", times.Median / 1000, "ms");
        Figures.Print("99 of 100 take less than", times.At(.99) / 1000, "ms");
        // In microseconds, as Times counts; Run needs only the ratio.
        return times.At(.99);

        IMessage Command(int number) => (number % 5) switch
        {
            0 => new PlayerGameStateRequest(),
            1 => new OrderboardInfoRequest(),
            2 => new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "n", Value = $"{number}" } } },
            _ => new SellResourcesRequest { SellItem = { Wheat(1) } },
        };

        ItemParam Wheat(int amount) =>
            new() { BalancingId = wheat.Id, InventoryGroupId = wheat.Group.Value, Amount = amount };
    }
}
