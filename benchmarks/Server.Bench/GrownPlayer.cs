/*
 * Compares a sale by a player of level 17 with a bare echo and a bare insert. Run starts its own
 * server on a stepped clock, while the raw server and the echo client belong to the caller and
 * stay open. Each round takes all four times in turn, so a busy spell of the machine falls on all
 * alike.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>A player with quests, orders and achievements, which look at every fact and every second.</summary>
static class GrownPlayer
{
    const int Level = 17, Rounds = 2000;

    public static async Task Run(DesignData design, string folder, RawServer raw, Client echo)
    {
        var time = new SteppedTime();
        await using var server = await GameServer.Start(
            new() { Design = design.StartingAt(Level), DataFolder = folder, DeveloperMode = true, Time = time });
        using var player = await Client.Join(server.Address, "grown");
        var wheat = design.Resources["wheat"].Item;
        ItemParam Wheat(int amount) =>
            new() { BalancingId = wheat.Id, InventoryGroupId = wheat.Group.Value, Amount = amount };
        await player.Ask(new AddItemsCheatRequest { Item = { Wheat(Rounds) }, IgnoreLimits = true });

        Times bare = new(), row = new(), second = new(), sale = new();
        for (var i = 0; i < Rounds; i++)
        {
            await bare.Add(() => echo.Ask(new ServerTimeRequest()));
            await row.Add(raw.Save);
            // The clock moves just before the query, so that the query pays for catching up with
            // the second and the sale after it does not.
            time.Now += TimeSpan.FromSeconds(1);
            await second.Add(() => player.Ask(new ServerTimeRequest()));
            await sale.Add(() => player.Ask(new SellResourcesRequest { SellItem = { Wheat(1) } }, key: i));
        }
        Figures.Title($"A player of level {Level}");
        Figures.Print("catching up with a second, and a query", second.Median, "µs");
        Figures.Print("a sale", sale.Median, "µs");
        // With 60 µs for the echo and 40 µs for the row, a sale of 150 µs comes to 1.5×.
        var rawChange = bare.Median + row.Median;
        Figures.Print("against a bare echo and a bare transaction", sale.Median / rawChange, "×", atMost: 2);
    }
}
