/*
 * Follows buildings into the shed and out of it again, and through demolition, using the real
 * dialogs and the build menu's storage tab. Each test gets a fresh island at level 3. Store fills
 * the shed directly through a cheat request, OpenShed shows its list, and Demolish answers both
 * confirmations. Operations that ask the player something are started without waiting, then
 * answered through their dialog, and only then finished.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Demolition;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class BuildingStorageTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test, so no test sees another's island. The field is
    /// set before the constructor raises the level.
    /// </summary>
    readonly TestIsland island = new TestIsland().Enter();

    public BuildingStorageTests() => island.GrowTo(3);

    IPlayerInventoryService Inventory => island.Get<IPlayerInventoryService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_building_is_put_away_only_when_confirmed_and_comes_back_for_nothing()
    {
        var coins = island.Amount("coins");
        var bench = island.Building("bench-1");
        island.Get<IBuildingSelection>().Select(bench);
        island.ClickSettled<StoreBuildingButton>();
        // The default answer counts as a refusal. The second that follows would reveal a bench
        // that was removed all the same.
        island.Player.Wait<BuildingStorageConfirmationDialog>().CompleteWithDefault();
        island.Player.RunFor(1);
        Assert.True(bench.Exists);

        island.ClickSettled<StoreBuildingButton>();
        island.Player.Wait<BuildingStorageConfirmationDialog>().Complete(true);
        island.Player.Until(() => !bench.Exists);

        OpenShed();
        island.ClickSettled<BuildingStorageItemView>();
        island.Player.Wait<PlacementControls>();
        island.Player.RunFor(.3);
        island.Player.Press(Key.Enter);
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        Assert.True(island.Building("bench-1").IsIn(BuildingState.Idle));
        // The coins match the amount from before storing, so neither putting away nor putting up
        // again has a price.
        Assert.Equal(coins, island.Amount("coins"));
    }

    [Fact]
    public void What_was_put_away_can_be_put_up_again_though_its_level_asks_for_more_by_now()
    {
        // Put straight into the shed, so the level that building a manor-3 asks for is never met.
        Store("manor-3", 1);
        OpenShed();
        island.ClickSettled<BuildingStorageItemView>();
        island.Player.Wait<PlacementControls>();
    }

    [Fact]
    public void Guidance_finds_one_entry_of_a_building_that_is_stored_twice()
    {
        Store("path-1", 2);
        OpenShed();
        island.Player.RunFor(1);

        island.Get<IUiElementRegistryService>()
            .TryGetRegisteredUiElementsByUiElementType(UiElementType.BuildingStorageScrollerItem, out var entries);
        // Two stored paths must leave a single registered element, and an enabled one, or guidance
        // could point at the wrong entry.
        Assert.True(Assert.Single(entries).UiRect.IsEnabled);
    }

    [Fact]
    public void A_full_shed_sells_a_slot_and_the_building_then_goes_in()
    {
        // Ten units fill the shed, so storing the lamp has to offer another slot first.
        Store("path-1", 10);
        var coins = island.Amount("coins");
        // Started but not awaited, because the call cannot end before the dialogs below are
        // answered.
        var storing = island.Start(() => island.Get<IBuildingService>().StoreBuildingAsync(island.Building("lamp-1")));
        island.ClickSettled<CostButton>();
        island.Player.Wait<BuildingStorageConfirmationDialog>().Complete(true);

        Assert.True(island.Finish(storing));
        // The slot costs 200 coins and raises the limit from 10 to 11; storing the lamp adds no
        // cost.
        Assert.Equal(coins - 200, island.Amount("coins"));
        Assert.Equal(11, Inventory.Limit(InventoryGroupType.StoredBuildings).Current);
    }

    [Fact]
    public void The_list_has_presents_a_divider_each_stored_unit_the_free_slots_and_one_to_buy()
    {
        Store("path-1", 8);
        // Uses the building's Item, where Store uses StoredItem. That is what makes the oak a
        // present and lists it ahead of the divider.
        ItemTransaction[] present = [new(TestIsland.Design.Buildings["oak-1"].Item, 1)];
        island.Ask(new AddItemsCheatRequest { Item = { present.ToRepeatedItemParams() } });
        var list = OpenShed();
        // One present, the divider, eight stored paths, two free slots up to the limit of ten, and
        // one slot to buy.
        Assert.Equal("B|BBBBBBBB..$", Kinds());

        // The slot for sale is the last entry, so the list is scrolled there before its view is
        // clicked.
        island.Finish(list.JumpToAsync(list.Items.Count - 1));
        island.ClickSettled<BuildingStorageBuySlotView>();
        island.Player.Wait<BuyExtraSlotDialog>();
        island.ClickSettled<Button>(button => button.Icon == "coin");
        island.Player.Until(() => Kinds() == "B|BBBBBBBB...$");

        // The numeric value of the entry type picks its letter: 0 gives B for a building, 2 gives
        // $ for a slot to buy, 3 gives a dot for a free slot and 4 the divider.
        string Kinds() => string.Concat(list.Items.Select(item => "B*$.|"[(int)item.BuildingScrollerItemType]));
    }

    [Fact]
    public void A_shed_that_other_islands_have_filled_says_so()
    {
        // These ten belong to another island, yet they use up the shared limit. The list here has
        // no building to show, only the offer to expand.
        Store("boardwalk-1", 10);
        var list = OpenShed();

        Assert.Equal(BuildingScrollerItemType.StorageExpansionSc, Assert.Single(list.Items).BuildingScrollerItemType);
        Assert.Contains(island.Player.Ui.All<Localizer>(), note => note.Text.Text.StartsWith("10 buildings"));
    }

    [Fact]
    public void An_island_whose_buildings_stay_has_no_shed()
    {
        var design = TestIsland.Design;
        Assert.Single(BuildingStorageTabData.Of(design, design.BuildingGrounds["parrotKey"].Id));
        Assert.Empty(BuildingStorageTabData.Of(design, design.BuildingGrounds["mistIsle"].Id));
    }

    [Fact]
    public void A_stored_building_is_demolished_from_the_list()
    {
        Store("house-1", 1);
        var coins = island.Amount("coins");
        var list = OpenShed();
        island.ClickSettled<Button>(button => button.Name == "demolish");
        // A building in the shed has no demolition requirements to display.
        Assert.Null(island.Player.Wait<DemolitionLayout>().Find<DemolitionRequirementDisplay>());
        Demolish();

        // The house was the only stored unit, so its entry turns into a free slot at the head of
        // the list.
        island.Player.Until(() => list.Items[0].BuildingScrollerItemType == BuildingScrollerItemType.EmptyStorageSlot);
        var refund = TestIsland.Design.Buildings["house-1"].DemolitionStates.Rewards[0].Amount;
        Assert.Equal(coins + refund, island.Amount("coins"));
    }

    [Fact]
    public void Demolishing_from_edit_mode_leaves_that_mode_and_asks_twice()
    {
        var fountain = island.Building("fountain-1");
        // Picking the fountain up to move it enters edit mode. The flags must already be clear
        // when the demolition dialog is there.
        island.Get<IBuildingPlacement>().StartMovementOfBuilding(fountain);
        island.ClickSettled<DestroyBuildingButton>();
        island.Player.Wait<DemolitionDialog>();
        Assert.Equal(TidewoodFlag.None, island.Get<ITidewoodGlobalsService>().ActiveFlags);

        Demolish();
        island.Player.Until(() => !fountain.Exists && island.Player.Find<DemolitionDialog>() is null);
    }

    [Fact]
    public void A_busy_building_is_neither_stored_nor_demolished()
    {
        var building = island.Building("field-1");
        // The call ends with false without any dialog being answered, because the field is still
        // in use.
        Assert.False(island.Finish(island.Start(() => island.Get<IBuildingService>().StoreBuildingAsync(building))));
        island.Get<IUiStackingService>().Open(new DemolitionDialog(new(building)));
        Assert.False(island.Player.Wait<DemolitionLayout>().Demolish.IsAvailable);
    }

    [Fact]
    public void A_needed_house_names_its_people()
    {
        var reason = island.Get<BuildingStorageService>().ReasonToStay(island.Building("house-1"));
        Assert.Contains("homes", island.Get<ILocalizationService>().Localize(reason!).Text);
    }

    [Fact]
    public void A_house_that_still_earns_pays_what_is_ready_and_is_put_away()
    {
        var house = island.Building("house-1");
        island.Get<IBuildingSelection>().Select(house);
        // The button is unavailable at first because the house is needed for its people.
        island.Player.Until(() => !island.Player.Wait<StoreBuildingButton>().IsAvailable);
        // Twenty more workers make the house dispensable, which releases the button.
        ItemTransaction[] neighbours = [new(TestIsland.Design.BuildingGrounds["home"].Workers, 20)];
        island.Ask(new AddItemsCheatRequest { Item = { neighbours.ToRepeatedItemParams() } });
        // Makes sure that rent is waiting, since the final comparison of coins depends on it.
        Assert.True(house.IsIn(BuildingState.Collectable));
        var coins = island.Amount("coins");

        island.ClickSettled<StoreBuildingButton>();
        island.Player.Wait<BuildingStorageConfirmationDialog>().Complete(true);

        island.Player.Until(() => !house.Exists);
        Assert.True(island.Amount("coins") > coins);
    }

    /// <summary>
    /// Adds stored units on the server's side without any building having stood on the ground, so
    /// neither level nor price matters.
    /// </summary>
    void Store(string building, int amount)
    {
        ItemTransaction[] stored = [new(TestIsland.Design.Buildings[building].StoredItem, amount)];
        island.Ask(new AddItemsCheatRequest { Item = { stored.ToRepeatedItemParams() } });
    }

    BuildingStorageScroller OpenShed()
    {
        island.Player.RunFor(.5);
        island.Player.Press(Key.B);
        // The shed's tab follows those of the building categories, so its index equals their
        // number.
        island.Player.Wait<ConstructionDialogLayout>().Tabs.Open = Enum.GetValues<BuildingCategory>().Length;
        return island.Player.Wait<BuildingStorageScroller>();
    }

    /// <summary>
    /// Expects a demolition layout to be open. It matches the button by identity, so no other
    /// button can be hit, and then confirms the second question.
    /// </summary>
    void Demolish()
    {
        var layout = island.Player.Wait<DemolitionLayout>();
        island.ClickSettled<Button>(button => button == layout.Demolish);
        island.Player.Wait<ConfirmDialog>().Complete(true);
    }
}
