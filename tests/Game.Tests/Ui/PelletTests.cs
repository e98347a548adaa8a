/*
 * Tests how inventory changes reach the screen: gains fly as pellets and are announced on landing,
 * losses at once, while panels count along. Several tests go through Change, which updates the
 * inventory and drops the pellets, then run the player for a while and compare the screen or the
 * landed list. The waits depend on flight times, so a change to those can break them. xUnit makes
 * a new instance for each case, so island and landed are not shared.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class PelletTests : IDisposable
{
    static readonly DesignData Design = TestIsland.Design;
    static readonly InventoryItemData
        Coins = Design.Constants.SoftCurrency, Gems = Design.Constants.HardCurrency,
        Wheat = Design.Resources["wheat"].Item;

    readonly TestIsland island = new();
    readonly List<InventoryItemData> landed = [];

    public PelletTests()
    {
        // The listener is added last, so updates from connecting and from the first second stay
        // out of the landed list.
        island.Connect();
        island.Player.RunFor(1);
        island.Player.Ui.Stage.Events.AddListener<InventoryDisplayUpdateEvent>(shown => landed.Add(shown.Change.Item));
    }

    IPlayerInventoryService Inventory => island.Get<IPlayerInventoryService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void One_pellet_flies_for_each_gain_highest_priority_first_and_losses_are_shown_at_once()
    {
        var coins = Inventory.GetAmount(Coins);
        Change(new(Wheat, -1), new(Coins, 500), new(Gems, 9));
        island.Player.RunFor(.5);
        Assert.Equal(2, island.Player.Ui.All<FlyingRewardPellet>().Count());
        // After half a second only the loss has been announced, and the coins still show their old
        // count although the inventory is already updated. Gems then land before coins, even
        // though coins were named first.
        Assert.Equal([Wheat], landed);
        Assert.Equal(coins, Inventory.Shown(Coins).Current);
        island.Player.RunFor(1);
        Assert.Equal([Wheat, Gems, Coins], landed);
        Assert.Equal(coins + 500, Inventory.Shown(Coins).Current);
    }

    [Fact]
    public void A_gain_that_is_gone_already_counts_up_from_nothing()
    {
        InventoryChange? seen = null;
        island.Events.AddListener<InventoryDisplayUpdateEvent>(shown => seen = shown.Change);
        var gain = new ItemTransaction(Design.Resources["bread"].Item, 5);
        // The bread is not put into the inventory here, and the task is not awaited; the change
        // announced must still hold 0 and 5.
        _ = island.Get<IFlyingRewardPelletService>()
            .DropPelletsAsync([gain], [Vector2.Zero], PelletDataType.Default);
        island.Player.Until(() => seen is not null);
        Assert.Equal(new InventoryChange(gain.Item, 0, 5), seen);
    }

    [Fact]
    public void Amounts_that_start_at_one_point_do_not_cover_each_other()
    {
        Change(new(Wheat, 3), new(Coins, 250), new(Gems, 10));
        island.Player.RunFor(.45);
        var places = island.Player.Ui.All<FlyingRewardPellet>().Select(pellet => pellet.WindowBounds).ToList();
        Assert.Equal(3, places.Count);
        // Skipping to index + 1 compares each pair once, three pairs here. Two pellets 40 wide and
        // 40 high pass if their centres are more than 60 apart across or more than 40 down.
        foreach (var (index, one) in places.Index())
            Assert.All(places.Skip(index + 1), other =>
            {
                var apart = Vector2.Abs(one.Center - other.Center);
                Assert.True(apart.X > one.Size.X * 1.5f || apart.Y > one.Size.Y);
            });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_answer_announces_each_change_once_even_while_the_same_item_is_on_its_way(bool dropsPellets)
    {
        // Two wheat stay held back until the test ends, so the answer comes in while the same item
        // is still pending.
        using var earlier = Inventory.HoldBack(new(Wheat, 2));
        var request = new AddItemsCheatRequest
        {
            Item = { new ItemTransaction(Coins, -1).ToItemParam(), new ItemTransaction(Wheat, 1).ToItemParam() },
        };
        var asking = island.Start(() => island.Get<IPlayerRequests>().AskAsync(request, new(600, 400), dropsPellets));
        island.Player.Until(() => asking.IsCompleted);
        island.Player.RunFor(.1);
        // With pellets the wheat is still in the air at this point; without them both changes are
        // out already. Two seconds later both cases must give the same list, so nothing was
        // announced twice.
        Assert.Equal(dropsPellets ? [Coins] : [Coins, Wheat], landed);
        island.Player.RunFor(2);
        Assert.Equal([Coins, Wheat], landed);
    }

    [Fact]
    public void Gains_of_one_good_share_a_panel_that_counts_against_the_limit_and_leaves()
    {
        var before = Inventory.GetAmount(Wheat);
        var limit = Inventory.Limit(Wheat.Group).Current;
        Change(new ItemTransaction(Wheat, 3));
        island.Player.RunFor(.3);
        Change(new ItemTransaction(Wheat, 4));
        island.Player.RunFor(.3);
        // The second gain has joined the first one's panel, which still shows the old amount. It
        // has to end 3 + 4 = 7 higher.
        var text = Assert.Single(island.Player.Ui.All<ItemStorageDisplay>()).Find<Label>()!;
        Assert.Equal($"{before} / {limit}", text.Text.Text);
        island.Player.Until(() => text.Text.Text == $"{before + 7} / {limit}", limit: 3);
        island.Player.Until(() => !text.IsEnabled, limit: 3);
    }

    [Fact]
    public void Counters_cover_no_button_of_a_dialog()
    {
        island.Player.Click(island.Player.Ui.FindControl("hud.storage")!);
        var dialog = island.Player.Wait<StorageDialog>();
        island.Player.RunFor(1);
        Change([.. Design.Resources.Where(good => good.Item.Group == Wheat.Group).Take(4)
            .Select(good => new ItemTransaction(good.Item, 1))]);
        island.Player.Until(() => island.Player.Ui.All<ItemStorageDisplay>().Count() == 4, limit: 3);
        island.Player.RunFor(.4);
        Assert.DoesNotContain(dialog.All<Button>(), button =>
            island.Player.Ui.All<ItemStorageDisplay>().Any(panel => panel.WindowBounds.Overlaps(button.WindowBounds)));
    }

    [Fact]
    public void Biscuits_are_counted_together_with_those_in_their_pool()
    {
        // The starting count comes from the energy service, and the panel shows it without a
        // limit.
        var held = island.Get<IEnergyService>().GetEnergyAmount(Design.Energies["energy"].Id);
        var request = new AddItemsCheatRequest { Item = { TestIsland.Item("biscuit", 3) } };
        island.Start(() => island.Get<IPlayerRequests>().AskAsync(request, new Vector2(600, 400)));
        var text = island.Player.Wait<ItemStorageDisplay>().Find<Label>()!;
        Assert.Equal($"{held}", text.Text.Text);
        island.Player.Until(() => text.Text.Text == $"{held + 3}", limit: 3);
        island.Player.Until(() => !text.IsEnabled, limit: 3);
    }

    [Fact]
    public void Goods_that_find_no_free_panel_are_shown_all_the_same()
    {
        ItemTransaction[] gains =
        [
            .. Design.Resources.Where(good => good.Item.Group == Wheat.Group).Take(7)
                .Select(good => new ItemTransaction(good.Item, 1)),
        ];
        Change(gains);
        island.Player.RunFor(5);
        // All seven goods must be announced, in the order given, and no panel may be left after
        // five seconds.
        Assert.Equal(gains.Select(gain => gain.Item), landed);
        Assert.Empty(island.Player.Ui.All<ItemStorageDisplay>());
    }

    /// <summary>
    /// Takes differences, but the inventory is updated with totals, so each amount is added to what
    /// is held: 20 wheat and a change of -1 become 19. Callers run the player themselves to let the
    /// pellets fly.
    /// </summary>
    void Change(params ItemTransaction[] by) => island.Start(async () =>
    {
        var totals = by.Select(change =>
            (change with { Amount = Inventory.GetAmount(change.Item) + change.Amount }).ToItemParam());
        await island.Get<IFlyingRewardPelletService>().DropPelletAsync(Inventory.Update(totals), new Vector2(600, 400));
        return true;
    });
}
