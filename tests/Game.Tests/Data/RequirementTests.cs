/*
 * Checks what happens when a player can't pay: a dialog offers what is missing for gems, and the
 * task that asked gives true only after a purchase. Each test begins the task with Start, acts on
 * the dialog as a player would, and reads the outcome with Finish. The task can't end in between,
 * since it waits for the dialog. Amounts read before and after show what was paid.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class RequirementTests
{
    static readonly DesignData Design = TestIsland.Design;
    static readonly InventoryItemData Gems = Design.Constants.HardCurrency, Coins = Design.Constants.SoftCurrency;
    static readonly InventoryItemData Bread = Design.Resources["bread"].Item;

    [Fact]
    public void What_is_missing_can_be_bought_for_gems()
    {
        using var island = new TestIsland();
        island.GrowTo(TestIsland.Design.Levels.FirstPlayerLevelToMake(Bread)!.Value);
        var inventory = island.Get<IPlayerInventoryService>();
        var (gems, coins) = (inventory.GetAmount(Gems), inventory.GetAmount(Coins));
        // Bread is named twice to show that equal items are summed: the price below is that of 2.
        var asked = island.Start(() =>
            island.Get<IRequirementService>().CanPayAsync(new(Coins, 10), new(Bread, 1), new(Bread, 1)));

        var dialog = island.Player.Wait<MissingResourcesLayout>();
        island.Player.Click(dialog.Buy);

        Assert.True(island.Finish(asked));
        // The check makes sure that the player can pay, but takes no payment: the bought bread is
        // still there, and so are the 10 coins.
        Assert.Equal(2, inventory.GetAmount(Bread));
        Assert.Equal(coins, inventory.GetAmount(Coins));
        Assert.Equal(gems - Prices.Shortfall(Design, [new(Bread, 2)]), inventory.GetAmount(Gems));
    }

    [Fact]
    public void Whoever_lacks_the_gems_too_learns_it_and_pays_nothing()
    {
        using var island = new TestIsland();
        var inventory = island.Get<IPlayerInventoryService>();
        var gems = inventory.GetAmount(Gems);
        var asked =
            island.Start(() => island.Get<IRequirementService>().CanPayAsync(new ItemTransaction(Bread, 1_000)));

        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Buy);
        // Buy doesn't end the matter here. The click on Leave has to wait for a dialog in which
        // that button is active.
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>(dialog => dialog.Leave.Active).Leave);

        Assert.False(island.Finish(asked));
        Assert.Equal(gems, inventory.GetAmount(Gems));
    }

    [Fact]
    public void Closing_the_dialog_means_no()
    {
        using var island = new TestIsland();
        var asked = island.Start(() => island.Get<IRequirementService>().CanPayAsync(new ItemTransaction(Bread, 1)));
        island.Player.Wait<MissingResourcesLayout>();
        Leave(island);
        Assert.False(island.Finish(asked));
    }

    [Fact]
    public void A_building_pays_its_own_shortfall_and_only_once_a_builder_is_free()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(2);
        // Negative gifts empty both amounts, so coins and builder are missing together. The dialog
        // about the builder must come first, and the gems are read before it, so a refusal that
        // cost any would spoil the sum at the end.
        island.Give(("coins", -island.Amount("coins")), ("buildSlots", -island.Amount("buildSlots")));
        var house = Design.Buildings["house-1"];
        var gems = island.Amount("gems");
        var refused = Build();
        island.Player.Wait<ConstructionLimitReachedDialog>().CompleteWithDefault();
        Assert.False(island.Finish(refused));

        island.Give(("buildSlots", 1));
        var built = Build();
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Buy);

        Assert.True(island.Finish(built));
        // No coins are left because the bought ones went into the house.
        Assert.Equal(0, island.Amount("coins"));
        Assert.Equal(gems - Prices.Shortfall(Design, house.ConstructionStates.Costs), island.Amount("gems"));

        // Both tries use the same place, so the refused one must leave it free.
        Task<bool> Build() => island.Start(() =>
            island.Get<IBuildingService>().ConstructBuildingAsync(house, Design.BuildingGrounds[0], new(28, 49)));
    }

    [Fact]
    public void Gems_among_the_costs_are_not_spent_on_what_is_missing()
    {
        using var island = new TestIsland();
        var gems = island.Amount("gems");
        // The costs take every gem the player has. Gems for the bread would have to come out of
        // them, so buying must fail even if there are enough for the bread alone.
        var asked = island.Start(() => island.Get<IRequirementService>().CanPayAsync(new(Gems, gems), new(Bread, 1)));

        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Buy);
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>(dialog => dialog.Leave.Active).Leave);

        Assert.False(island.Finish(asked));
        Assert.Equal(gems, island.Amount("gems"));
    }

    /// <summary>By a click beside the dialog.</summary>
    static void Leave(TestIsland island)
    {
        island.Player.RunFor(.5);
        island.Player.ClickAt(new(30, 500));
    }
}
