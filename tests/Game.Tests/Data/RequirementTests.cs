using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class RequirementTests
{
    static readonly DesignData Design = TestIsland.Design;
    static readonly ItemId Gems = Design.Constants.HardCurrency, Coins = Design.Constants.SoftCurrency;
    static readonly ItemId Bread = Design.Resources["bread"].Item, Wheat = Design.Resources["wheat"].Item;

    [Fact]
    public void What_is_missing_can_be_bought_for_gems()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var (gems, coins) = (inventory.Amount(Gems), inventory.Amount(Coins));
        var asked = island.Start(() =>
            island.Get<IRequirementService>().CanPayAsync(new(Coins, 10), new(Bread, 1), new(Bread, 1)));

        var dialog = island.Player.Wait<MissingResourcesLayout>();
        island.Player.Click(dialog.Buy);

        Assert.True(island.Finish(asked));
        Assert.Equal(2, inventory.Amount(Bread));
        Assert.Equal(coins, inventory.Amount(Coins));
        Assert.Equal(gems - Prices.Shortfall(Design, [new(Bread, 2)]), inventory.Amount(Gems));
    }

    [Fact]
    public void Whoever_lacks_the_gems_too_learns_it_and_pays_nothing()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var gems = inventory.Amount(Gems);
        var asked = island.Start(() => island.Get<IRequirementService>().CanPayAsync(new ItemAmount(Bread, 1_000)));

        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Buy);
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>(dialog => dialog.Leave.Active).Leave);
        Assert.False(asked.IsCompleted);
        Leave(island);

        Assert.False(island.Finish(asked));
        Assert.Equal(gems, inventory.Amount(Gems));
    }

    [Fact]
    public void Closing_the_dialog_means_no()
    {
        using var island = new TestIsland();
        var asked = island.Start(() => island.Get<IRequirementService>().CanPayAsync(new ItemAmount(Bread, 1)));
        island.Player.Wait<MissingResourcesLayout>();
        Leave(island);
        Assert.False(island.Finish(asked));
    }

    [Fact]
    public void Selling_goods_makes_room_for_others()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var free = inventory.Limit(Bread.Group).Current!.Value - inventory.Amount(Bread.Group);
        var asked = island.Start(() =>
            island.Get<IRequirementService>().HaveRoomAsync(new ItemAmount(Bread, free + 2)));

        island.Player.Click(island.Player.Wait<StorageLayout>().Sell);

        Assert.True(island.Finish(asked));
        Assert.Equal(Design.Start.Items.Single(item => item.Item == Wheat).Amount - 2, inventory.Amount(Wheat));
    }

    /// <summary>By a click beside the dialog.</summary>
    static void Leave(TestIsland island)
    {
        island.Player.RunFor(.5);
        island.Player.ClickAt(new(30, 500));
    }
}
