/*
 * Checks the facts that commands raise and what happens to the work of those who listen to them.
 * Each test starts its own server and hooks into its Probe: OnFact runs for each fact, CatchUp
 * when a player is brought up to date. The requests then go through a client, and the answers or
 * the stored world show which changes were kept. Hooks are set after the joins, so signing in adds
 * nothing to what they hear or do.
 */
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class FactTests
{
    [Fact]
    public async Task Earning_spending_and_adjusting_are_told_apart()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var heard = new List<Fact>();
        server.Probe.OnFact = (_, fact) => heard.Add(fact);

        await client.Ask(Bake(1));
        await client.Ask(new CancelProductionRequest { BuildingId = FirstBakery });
        // Leaves 3 wheat: 10 at the start, less 2 for baking, plus 2 given back, less 7. The
        // construction below therefore spends exactly 3 wheat, and gems for the 2 declared
        // missing.
        await client.Ask(new AddItemsCheatRequest { Item = { Item(Wheat, -7) } });
        await client.Ask(new ConstructBuildingRequest(Build(Bakery, 4, 0)) { MissingItem = { Item(Wheat, 2) } });
        server.Time.Advance(TimeSpan.FromSeconds(60));
        await client.Ask(new CollectProductsRequest { BuildingId = FirstHut });

        // The order counts. The cancellation is picked from the heard list itself, so only its
        // place and its being the only one are checked, while the last fact is compared by its
        // products below.
        Assert.Equal(
        [
            new ItemSpent(Wheat, 2), new ProductionStarted(Game.Buildings[2], Game.Recipes[1], 1),
            new ItemAdjusted(Wheat, 2), heard.OfType<ProductionCancelled>().Single(),
            new ItemAdjusted(Wheat, -7),
            new ItemSpent(Wheat, 3), new ItemSpent(Gems, 3), new ItemAdjusted(People, -2),
            new ItemEarned(Coins, 6),
        ], heard[..^1]);
        Assert.Equal([new(Coins, 6)], Assert.IsType<ProductsCollected>(heard[^1]).Products);
    }

    [Fact]
    public async Task What_a_listener_does_belongs_to_the_command()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var untouched = await server.ReadWorld();
        server.Probe.OnFact = (player, fact) =>
        {
            // The gem is earned before the refusal is thrown, so an unchanged world proves that a
            // listener's own changes are undone with the command.
            if (fact is ProductionStarted)
                player.Inventory.Earn([new(Gems, 1)]);
            if (fact is ProductionStarted { Portions: 3 })
                throw new Refused(StatusCode.InvalidData);
        };

        Assert.Equal(StatusCode.InvalidData, await client.Refuse(Bake(3)));
        Assert.Equal(untouched, await server.ReadWorld());
        Assert.Equal([Item(Wheat, 8), Item(Gems, 11)], (await client.Ask(Bake(1))).Item);
    }

    [Fact]
    public async Task An_absent_player_is_caught_up_when_touched_and_listeners_hear_of_it()
    {
        await using var server = await TestServer.Start();
        await server.SignIn("absent");
        await using var visitor = await server.Join();
        server.Probe.CatchUp = player => player.Inventory.Earn([new(Coins, 1)]);
        server.Probe.OnFact = (player, _) => player.Profile.Name = "Caught up";
        server.Time.Advance(TimeSpan.FromHours(1));

        Assert.Equal("Caught up", (await visitor.Ask(new OtherPlayerGameStateRequest { PlayerId = 1 })).PlayerName);
        // Exactly one coin more: the visit caught the player up once, and what the listener did to
        // the name was part of it.
        Assert.Equal(StartCoins + 1, await server.Inside(game => game.Get<Players>()[1].Inventory.GetAmount(Coins)));
    }

    [Fact]
    public async Task Items_gained_between_commands_travel_with_the_next_answer_even_after_a_refusal()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        await server.Inside(game => game.Get<Players>()[1].Inventory.Earn([new(Gems, 1)]));

        await client.Refuse(Bake(0));
        // Gems come first because they changed first. The refused command in between must not use
        // up the pending 11 gems.
        Assert.Equal([Item(Gems, 11), Item(Wheat, 8)], (await client.Ask(Bake(1))).Item);
    }
}
