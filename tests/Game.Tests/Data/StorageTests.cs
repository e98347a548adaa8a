/*
 * Plays the storage as a player meets it: selling, throwing away, making room, opening chests,
 * upgrading the building, and gaining energy from biscuits. The field enters a new island for each
 * test, and Dispose closes it. Choose opens the sale panel for a good and sets the amount; its
 * caller must have opened the storage before, and sells by clicking the button it returns. Free is
 * worked out anew at each reading, so the same expression tells the room before an action and
 * after it.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.StorageBuilding;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class StorageTests : IDisposable
{
    static readonly DesignData Design = TestIsland.Design;
    static readonly InventoryItemData Wheat = Design.Resources["wheat"].Item, Bread = Design.Resources["bread"].Item;

    readonly TestIsland island = new TestIsland().Enter();

    IPlayerInventoryService Inventory => island.Get<IPlayerInventoryService>();

    /// <summary>
    /// How much more wheat fits. It is negative when wheat lies beyond its limit, and it needs a
    /// group that has a limit, since Current is null for others.
    /// </summary>
    long Free => Inventory.Limit(Wheat.Group).Current!.Value - Inventory.GetAmount(Wheat);

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_double_click_that_sells_all_of_one_good_leaves_the_next_alone()
    {
        island.Give(("flour", 2));
        var (wheat, coins) = (island.Amount("wheat"), island.Amount("coins"));
        island.Player.Click(island.Player.Wait<StorageButton>());

        // Keeps the place and not the button, because the second click has to land on the same
        // spot even when the first has sold everything and something else may lie there.
        var sell = Choose(Wheat, wheat).WindowBounds.Center;
        island.Player.ClickAt(sell);
        island.Player.ClickAt(sell);
        island.Player.Until(() => Inventory.GetAmount(Wheat) == 0);

        // Wheat brings 2 coins each. Flour still at 2 shows that the second click sold none of it.
        Assert.Equal((2, coins + 2 * wheat), (island.Amount("flour"), island.Amount("coins")));
    }

    [Fact]
    public void Without_an_answer_yet_the_same_sale_again_counts_and_what_is_sold_is_offered_no_more()
    {
        var wheat = island.Amount("wheat");
        island.Player.Click(island.Player.Wait<StorageButton>());
        // No answer comes while the wire is silent, so the player must not wait for one. Both
        // switches are turned together, and turned back together below.
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        for (var i = 0; i < 2; i++)
        {
            island.Player.Click(Choose(Wheat, 1));
            island.Player.Until(() => island.Player.Find<ContextPanelSlider>() is null);
        }
        Assert.Equal(wheat - 2, Inventory.GetAmount(Wheat));

        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
        island.Player.RunFor(2);
        // The late answers must not take the two sales off again, which would leave wheat - 4.
        Assert.Equal(wheat - 2, island.Amount("wheat"));
    }

    [Fact]
    public void A_refused_sale_leaves_what_is_really_there()
    {
        var wheat = island.Amount("wheat");
        // Only this side counts the extra 5. The sale of wheat + 5 is therefore refused, and the
        // amount has to fall back to the real one.
        Inventory.ModifyAmount(Wheat, 5);
        island.Player.Click(island.Player.Wait<StorageButton>());
        island.Player.Click(Choose(Wheat, wheat + 5));
        island.Player.Until(() => Inventory.GetAmount(Wheat) == wheat);
        island.Errors.Clear(); // The refusal is logged.
    }

    [Fact]
    public void Goods_pressed_within_a_moment_open_one_panel()
    {
        island.Player.Click(island.Player.Wait<StorageButton>());
        island.Player.RunFor(1);
        // ToList picks both cells before the first press can change what is on the screen. No
        // RunFor comes between the presses, so the second arrives while the first panel is only
        // just opening.
        foreach (var cell in island.Player.Ui.All<StorageCellView>().Take(2).ToList())
        {
            island.Player.PointAt(cell.WindowBounds.Center);
            island.Player.Press(Key.MouseLeft);
        }
        island.Player.RunFor(1);
        Assert.Single(island.Player.Ui.All<ContextPanelSlider>());
    }

    [Fact]
    public void A_click_beside_the_sale_reaches_the_tab_that_lies_there()
    {
        island.Player.Click(island.Player.Wait<StorageButton>());
        Choose(Wheat, 1);
        // One click has to do two things: close the panel and switch the tab, after which no wheat
        // cell is left.
        island.Player.ClickAt(
            island.Player.Wait<StorageDialog>().FindControl("storage.treasures")!.WindowBounds.Center);
        island.Player.Until(() => island.Player.Find<ContextPanelSlider>() is null);
        Assert.Null(island.Player.Find<StorageCellView>(cell => cell.Item.Item == Wheat));
    }

    [Fact]
    public void The_goods_scroll_beside_a_sale_which_then_ends()
    {
        // The list must be long enough to scroll twice, so the player gets one more of each good
        // in the group.
        var kinds = Design.Resources.Where(good => good.Item.Group == Wheat.Group);
        island.Give([.. kinds.Select(good => (good.Name, 1L))]);
        island.Player.Click(island.Player.Wait<StorageButton>());
        var goods = island.Player.Wait<StorageCellView>().FindAbove<RecyclingList<ItemTransaction>>()!;
        var edge = goods.WindowBounds.Center with { X = goods.WindowBounds.X + 4 };

        ScrollBesideSale(() => island.Player.Scroll(edge, -1));
        ScrollBesideSale(() => island.Player.Drag(edge, edge - new Vector2(0, 100)));

        void ScrollBesideSale(Action scroll)
        {
            // Read anew for each call, so the drag has to get further than the wheel did.
            var before = goods.Scroll;
            Choose(island.Player.Find<StorageCellView>(cell => goods.SideOf(cell.Index) == 0)!.Item.Item, 1);
            scroll();
            island.Player.Until(() => goods.Scroll > before && island.Player.Find<ContextPanelSlider>() is null);
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void The_name_of_all_that_is_stored_fits_on_its_place(string language)
    {
        island.Get<ILocalizationService>().TrySetLanguage(language);
        island.Player.Click(island.Player.Wait<StorageButton>());
        var name = island.Player.Wait<StorageCellView>(cell => cell.Item.Item == Wheat).All<Localizer>().Last();
        var texts =
            from category in Design.StorageCategories
            from item in category.Items(Design)
            from amount in new[] { 1, 2 }
            select LocalizerParams.CreateText(Design.NameKey(Design.Items[item]), amount);
        // The query is lazy and handles one text at a time: IsCut puts it on the label, and Select
        // then reads the label. Collecting the cut texts before the Select would make it repeat
        // whatever was shown last.
        Assert.Equal("", string.Join(", ", texts.Where(IsCut).Select(text => name.Text.Text)));

        bool IsCut(LocalizerParams text)
        {
            name.Shows = text;
            // The label needs a little time to lay out the new text before IsCut speaks of it.
            island.Player.Sleep(TimeSpan.FromSeconds(.02));
            return name.Layout.IsCut;
        }
    }

    [Fact]
    public void Selling_the_excess_makes_room_before_the_check_answers()
    {
        // Two more than fit. With 10 free the gain is 12, and selling 2 makes 12 free, which is
        // what the last line expects.
        var gain = new ItemTransaction(Wheat, Free + 2);
        var asked = island.Start(() => island.Get<IRequirementService>().HaveRoomAsync(gain));

        island.Player.Click(island.Player.Wait<AutoSellLayout>().Slider.Confirm);

        Assert.True(island.Finish(asked));
        Assert.Equal(gain.Amount, Free);
    }

    /// <summary>
    /// Both overloads sell the excess and are met, but only the one for a single item leaves it in
    /// the list given to WithExcessItems. The brackets in [gain] choose the overload for lists.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void An_excess_that_was_resolved_is_listed_for_a_single_item_but_not_for_a_list(bool isSingle, int listed)
    {
        var checks = island.Get<IRequirementService>().PlayerInventory;
        var gain = new ItemTransaction(Wheat, Free + 2);
        var check = isSingle
            ? checks.InventoryItemsStorageSpaceAvailableCheck(gain)
            : checks.InventoryItemsStorageSpaceAvailableCheck([gain]);
        List<ItemTransaction> excess = [];
        var asked = island.Start(() => check.WithExcessItems(excess).IsMetAsync());

        island.Player.Click(island.Player.Wait<AutoSellLayout>().Slider.Confirm);

        Assert.True(island.Finish(asked));
        Assert.Equal(listed, excess.Count);
    }

    [Fact]
    public void A_good_beyond_its_limit_leaves_room_for_others_and_one_sale_makes_room_for_itself()
    {
        // Brings Free to -50. Bread has a limit of its own, so its check ends without a dialog.
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("wheat", Free + 50) }, IgnoreLimits = true });
        var requirements = island.Get<IRequirementService>();
        Assert.True(island.Finish(island.Start(() => requirements.HaveRoomAsync(new ItemTransaction(Bread, 2)))));
        var asked = island.Start(() => requirements.HaveRoomAsync(new ItemTransaction(Wheat, 2)));

        island.Player.Click(island.Player.Wait<AutoSellLayout>().Slider.Confirm);

        Assert.True(island.Finish(asked));
        // One sale covers the 50 beyond the limit and the 2 to come: -50 + 52 = 2.
        Assert.Equal(2, Free);
    }

    [Fact]
    public void What_is_thrown_away_is_lost_and_the_rest_is_collected()
    {
        // Leaves room for one, so the dialog opens only if the field yields more than that. The
        // one that fits is still collected, which brings Free to 0.
        island.Give(("wheat", Free - 1));
        var field = island.Building("field-1");
        island.Tap(field);

        island.Player.Click(island.Player.Wait<AutoSellLayout>().Discard);

        island.Await(field, BuildingState.Idle);
        Assert.Equal(0, Free);
    }

    [Fact]
    public void A_chest_waits_in_the_storage_until_it_is_opened()
    {
        var chest = Design.Resources["seaChest"].Item;
        island.Give(("seaChest", 2));
        island.Player.Click(island.Player.Wait<StorageButton>());
        island.Player.Click(island.Player.Wait<StorageDialog>().FindControl("storage.treasures")!);
        island.Player.Click(island.Player.Wait<StorageCellView>(cell => cell.Item.Item == chest));
        island.Player.Click(island.Player.Wait<RandomResourceContainerInfoDialog>().Open!);

        var celebration = island.Player.Wait<RewardCelebrationStepDialog>();
        island.Player.Until(() => celebration.All<Label>().Any(label => label.Text.Text == "Sea chest"));
        Assert.Equal(1, island.Amount("seaChest"));
    }

    [Fact]
    public void During_its_upgrade_the_storage_offers_a_skip_and_afterwards_leads_out_only_who_has_left_it_alone()
    {
        island.GrowTo(3);
        // Limits are ignored so that the costs arrive in full, whatever the storage can hold.
        island.Ask(new AddItemsCheatRequest
        {
            Item = { Design.Buildings["storage-2"].ConstructionStates.Costs.ToRepeatedItemParams() },
            IgnoreLimits = true,
        });
        var storage = island.Building("storage-1");
        Assert.True(island.Finish(island.Start(() => island.Get<IBuildingService>().TryUpgradeBuildingAsync(storage))));

        island.Player.Click(island.Player.Wait<StorageButton>());
        var header = island.Player.Wait<StorageBuildingHeader>();
        Assert.False(header.Upgrade.Active);
        island.Player.Click(Assert.Single(header.All<SkipButton>()));
        // What changes meanwhile doesn't take the press away.
        island.Give(("flour", 1));
        island.Player.Wait<SkipTimerConfirmationDialog>().CompleteWithDefault();

        island.Player.PointAt(default);
        island.Player.Sleep(TimeSpan.FromSeconds(Design.Buildings["storage-2"].ConstructionTime));
        island.Player.Wait<FloatingText>(text => text.Text.Text.Contains("Bram has finished"));
        // Eighty seconds pass here, more than the 61 that close the dialog below, but each move of
        // the pointer starts the wait again. The first step leaves it where it already is, at
        // zero.
        for (var i = 0; i < 8; i++)
        {
            island.Player.RunFor(10);
            island.Player.PointAt(new(i, i));
        }
        Assert.NotNull(island.Player.Find<StorageDialog>());
        island.Player.RunFor(61);
        Assert.Null(island.Player.Find<StorageDialog>());

        island.Player.Click(island.Player.Wait<StorageButton>());
        island.Player.Click(island.Player.Wait<StorageDialog>().FindControl("storage.unveil")!);
        island.Player.Until(() => !storage.IsIn(BuildingState.UpgradeFinished));
    }

    [Fact]
    public void Energy_comes_back_with_time_and_with_biscuits()
    {
        var energy = island.Get<IEnergyService>();
        var type = Design.Energies[0];
        var start = energy.GetEnergyAmount(type.Id);

        // A server in trouble is asked again.
        island.Wire.RefuseNextCommand(CommandCode.EnergyUpdate, StatusCode.InternalServerError);
        island.Player.Sleep(TimeSpan.FromSeconds(type.RegenerationInterval));
        island.Player.Until(() => energy.GetEnergyAmount(type.Id) == start + 1);
        island.Give(("biscuit", 100));
        // One came with time and 100 from the biscuits, which are used up one for one.
        island.Player.Until(() => energy.GetEnergyAmount(type.Id) == start + 101);

        Assert.Equal(0, island.Amount("biscuit"));
        Assert.True(energy.TryGetEnergyParam(type.Id, out var pool) && pool.UpdateTime == 0);
    }

    /// <summary>Opens the panel that sells an item, and returns its button.</summary>
    Button Choose(InventoryItemData item, long amount)
    {
        island.Player.Click(island.Player.Wait<StorageCellView>(cell => cell.Item.Item == item));
        var panel = island.Player.Wait<ContextPanelSlider>();
        // Callers use the button's place on the screen, so the panel gets a second to settle
        // first.
        island.Player.RunFor(1);
        panel.Find<Slider>()!.Value = amount;
        // The button is known only by its colour, so another green one before it in the panel
        // would be returned instead.
        return panel.All<Button>().First(button => button.Colors == Palette.Green);
    }
}
