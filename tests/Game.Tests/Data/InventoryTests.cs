/*
 * Checks how the inventories of the player and the guild take in answers, and what they tell those
 * who watch them. Tests with a TestIsland send real requests and compare with the amounts before;
 * those with a ScriptedGame hand in responses or items directly, so the totals are known in full.
 * Watchers write into lists, so both the order and the number of their calls are checked.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class InventoryTests
{
    static readonly DesignData Design = TestIsland.Design;
    static readonly InventoryItemData Coins = Design.Constants.SoftCurrency, Wheat = Design.Resources["wheat"].Item;

    /// <summary>
    /// Starts empty for each test, as xUnit makes a new instance for each.
    /// </summary>
    readonly List<string> told = [];

    [Fact]
    public void A_new_player_owns_what_the_start_gives()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        foreach (var (item, amount) in Design.Start.Items) Assert.Equal(amount, inventory.GetAmount(item));
        Assert.True(inventory.Limit(InventoryGroupType.Goods).Current > 0);
        Assert.Null(inventory.Limit(Coins.Group).Current);
    }

    [Fact]
    public void What_an_answer_tells_is_there_before_its_asker_goes_on()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var (coins, wheat) = (inventory.GetAmount(Coins), inventory.GetAmount(Wheat));
        // Watch tells the present amount at once, hence the first entry with its zeros. The second
        // entry shows that the wheat is already in when the watcher of coins is called.
        inventory.Held(Coins).Watch(amount =>
            told.Add($"{amount - coins} coins, {inventory.GetAmount(Wheat) - wheat} wheat"));

        var answer = island.Ask(Gift(new(Coins, 7), new(Wheat, 2)));

        Assert.Equal(["0 coins, 0 wheat", "7 coins, 2 wheat"], told);
        Assert.Equal([7, 2], inventory.TakeChangesBy(answer).Select(change => change.Difference));
    }

    [Fact]
    public void Totals_go_to_the_owner_that_the_answer_declares()
    {
        using var game = new ScriptedGame();
        // The cost is the player's and GuildItem the guild's, though both come in one answer. The
        // Item of the next answer is the guild's alone, so its 9 coins leave the player's 5 as
        // they are.
        game.Receive(new CreateGuildResponse
        {
            Cost = { TestIsland.Item("coins", 5) },
            GuildItem = { TestIsland.Item("wheat", 7) },
        });
        game.Receive(new UpgradeGuildBuildingResponse { Item = { TestIsland.Item("coins", 9) } });

        var player = game.Get<IPlayerInventoryService>();
        var guild = game.Get<IGuildInventoryService>();
        Assert.Equal((5, 0), (player.GetAmount(Coins), player.GetAmount(Wheat)));
        Assert.Equal((9, 7), (guild.GetAmount(Coins), guild.GetAmount(Wheat)));
    }

    [Fact]
    public void A_change_made_here_never_takes_goods_below_zero()
    {
        using var game = new ScriptedGame();
        var player = game.Get<IPlayerInventoryService>();
        player.Update([TestIsland.Item("wheat", 3)]);
        player.Held(Wheat).Watch(amount => told.Add($"{amount}"));

        // 3 - 10 stops at 0. Taking 1 more changes nothing and tells nobody, and adding 2 gives 2,
        // so no debt is kept.
        player.ModifyAmount(Wheat, -10);
        player.ModifyAmount(Wheat, -1);
        player.ModifyAmount(Wheat, 2);

        Assert.Equal(["3", "0", "2"], told);
    }

    [Fact]
    public void Counters_wait_for_flying_rewards_and_decisions_dont()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var coins = inventory.GetAmount(Coins);
        List<long> shown = [];
        inventory.Shown(Coins).Watch(amount => shown.Add(amount - coins));

        var collecting = CollectAsync();
        island.Player.Until(() => collecting.IsCompleted);
        Assert.Equal(coins + 7, inventory.GetAmount(Coins));

        island.Ask(Gift(new ItemTransaction(Coins, -3)));
        collecting.Result.Dispose();
        collecting.Result.Dispose();
        island.Player.RunFor(1);
        // The 7 coins held back count for GetAmount but not for Shown. Spending 3 shows -3 at
        // once, and releasing the 7 shows 4. The second Dispose must not release them again, which
        // would show 11.
        Assert.Equal([0, -3, 4], shown);

        async Task<IDisposable> CollectAsync()
        {
            var answer = await island.Get<INetworkService>()
                .SendNetworkMessageAsync(Gift(new ItemTransaction(Coins, 7)));
            // The hold begins as soon as the request returns. If it came too late, a 7 would turn
            // up among the shown amounts.
            return inventory.HoldBack(inventory.TakeChangesBy(answer).Single().ToItemTransaction());
        }
    }

    [Fact]
    public void Each_good_has_its_own_limit_and_what_arrives_together_is_summed()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var apple = Design.Resources["apple"].Item;
        var free = inventory.Limit(Wheat.Group).Current!.Value - inventory.GetAmount(Wheat);
        // Exactly as much as is free is no excess, and coins have no limit.
        Assert.Empty(inventory.Excess([new(Wheat, free), new(Coins, 1_000_000)]));
        // Wheat adds up to free - 3 + 5 = free + 2, so 2 are too many. The apples take none of
        // wheat's room.
        Assert.Equal([new(Wheat, 2)], inventory.Excess([new(Wheat, free - 3), new(apple, 5), new(Wheat, 5)]));
    }

    static AddItemsCheatRequest Gift(params ItemTransaction[] items) =>
        new() { Item = { items.Select(item => item.ToItemParam()) } };
}
