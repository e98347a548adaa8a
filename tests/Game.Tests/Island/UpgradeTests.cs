/*
 * Covers the upgrade of buildings: the list of changes between two levels, the arrow and dialog
 * that lead to an upgrade, and the info table that compares levels. The first tests work on design
 * data alone through Changes. The others enter an island of their own and open dialogs through the
 * stacking service with Start, because AskAsync runs on while the dialog is open and the test has
 * to act in it meanwhile.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Island.Ui.Upgrades.BuildingLevelEffectChangeType;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class UpgradeTests
{
    /// <summary>
    /// Compares a level with the one after it. For the highest level After has nothing to give, and
    /// the helper then compares the level with itself.
    /// </summary>
    static IReadOnlyList<BuildingLevelEffectChange> Changes(BuildingType level) =>
        new BuildingLevelEffectChangeHelper(TestIsland.Design)
            .GetBuildingLevelEffectChanges(level, TestIsland.Design.Levels.After(level));

    /// <summary>
    /// The query picks out the buildings that fail, so a failing test lists their names. The change
    /// of the level number alone does not count as something to look forward to.
    /// </summary>
    [Fact]
    public void Each_level_has_something_to_look_forward_to() => Assert.Empty(
        from building in TestIsland.Design.Buildings
        where TestIsland.Design.Levels.After(building) is not null
        where !Changes(building).Any(change => change.IsImproved && change.Type != LevelChange)
        select building.Name);

    [Fact]
    public void The_highest_level_is_compared_with_itself()
    {
        var rows = Changes(TestIsland.Design.Buildings["house-3"]);
        Assert.Equal([LevelChange, EffectInventoryChange], rows.Select(row => row.Type));
        Assert.DoesNotContain(rows, row => row.IsChanged);
    }

    [Fact]
    public void The_arrow_waits_for_the_price_and_the_dialog_lists_the_extra_workers()
    {
        // Sample 4 has a windmill but too little wood for its upgrade. The first ShowsArrow must
        // come before the gift, as 6 wood is just what the price asks for.
        using var island = new TestIsland(sample: 4).Enter();
        var mill = island.Building("windmill-1");
        var selection = island.Get<IBuildingSelection>();
        Assert.False(ShowsArrow());
        island.Give(("wood", 6));
        Assert.True(ShowsArrow());

        island.Player.Press(Key.U);
        var dialog = island.Player.Wait<UpgradeDialog>();
        Assert.Equal([6, 1], dialog.All<ItemRequirementDisplay>().Select(display => display.Needs!.Value.Amount));
        island.Player.RunFor(1);
        island.Player.Press(Key.Enter);
        island.Player.RunFor(1);
        Assert.True(mill.IsIn(BuildingState.Idle)); // Enter buys nothing.
        var button = dialog.Find<CostButton>()!;
        // The wood is taken away and given back while the dialog is open, to show that the button
        // follows the inventory: blue when the price cannot be paid, another colour when it can.
        var wood = island.Amount("wood");
        island.Give(("wood", -wood));
        Assert.Equal(Palette.Blue, button.Colors);
        island.Give(("wood", wood));
        Assert.NotEqual(Palette.Blue, button.Colors);
        Assert.Equal(mill, selection.Selected.Current); // Its panel keeps what was chosen there.
        island.Player.Click(button);
        island.Await(mill, BuildingState.Upgrade);
        // Starting the upgrade ends the selection, although the mill was still selected while the
        // dialog was open.
        Assert.Null(selection.Selected.Current);

        // Unselects the mill first, so that its HUD comes up anew and shows the arrow for the
        // present inventory. The pauses let the old HUD go and the new one settle.
        bool ShowsArrow()
        {
            selection.UnselectBuildings();
            island.Player.RunFor(1);
            selection.Select(mill);
            island.Player.RunFor(1);
            return island.Player.Wait<UpgradeBadgeEnabler>().All<Panel>().Single().All<SignView>().Any();
        }
    }

    [Fact]
    public void A_working_building_says_why_it_is_not_upgraded()
    {
        using var island = new TestIsland().Enter();
        // The level and the goods come first, since building the mill and starting the flour
        // depend on them. What is left also has to cover the upgrade, so that only the running
        // production stands in its way.
        island.GrowTo(4);
        island.Give(("coins", 1000), ("wheat", 20), ("wood", 6));
        var mill = island.Build("windmill-1", 28, 49);
        island.Start(mill, "flour", portions: 3);
        island.Start(() => island.Get<IUiStackingService>().AskAsync(new UpgradeDialog(mill)));
        island.ClickSettled<CostButton>();
        // The click is answered with the reason instead of an upgrade, and the mill goes on
        // producing.
        island.Player.Wait<Localizer>(
            label => label.Shows is LocalizerParams.Keyed { Key: "obstacle.production.reason" });
        Assert.True(mill.IsIn(BuildingState.Production));

        island.Await(mill, BuildingState.ProductionFinished);
        Assert.False(island.Player.Wait<CostButton>().IsAvailable); // The flour has yet to be collected.
    }

    [Fact]
    public void The_info_table_marks_the_standing_level_and_its_arrows_wrap_around()
    {
        using var island = new TestIsland().Enter();
        var design = TestIsland.Design;
        var level = design.Buildings["bakery-3"];
        var recipes = design.Levels.Recipes(design.Buildings["bakery-2"].Id);
        var home = design.BuildingGrounds["home"].Id;
        // A bakery of level 3 that is under construction still stands at level 2, so the middle of
        // the three rows is highlighted.
        var data = new BuildingInfoData(null, level.Id, 0, home, IsUnderConstruction: true);
        island.Start(() => island.Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(data)));
        var table = island.Player.Wait<BuildingInfoTableScroller>();
        Assert.Equal([false, true, false], table.Items.Select(row => row.IsHighlighted));
        // Waits until the last row has its cell, because Cells would fail on a row that is not
        // built yet.
        island.Player.Until(() => table.CellAt(2) is not null);
        // The cell after the costs has index Cost.Count: with two costs it is cell 2. It must
        // differ in all three levels.
        Assert.Equal(3, Enumerable.Range(0, 3).Select(row => Cells(row)[recipes[0].Cost.Count]).Distinct().Count());

        var chooser = island.Player.Wait<BuildingInfoChooser>();
        // The table starts at the first recipe, so one click on the first arrow has to wrap around
        // to the last.
        island.ClickSettled<SignButton>(arrow => arrow == chooser.All<SignButton>().First());
        island.Player.Until(() => chooser.All<Caption>().Any(caption => caption.Icon == recipes[^1].Icon));
        island.Player.RunFor(.1);
        // A row holds a cell for each cost, one between, and one for each reward. With two costs
        // and one reward that makes four.
        Assert.Equal(recipes[^1].Cost.Count + 1 + recipes[^1].Reward.Count, Cells(1).Count);

        // Leaves out inactive cells, so the count fits the recipe that is shown at the moment.
        List<LocalizerParams?> Cells(int row) =>
        [
            .. from cell in table.CellAt(row)!.All<BuildingInfoTableCell>()
               where cell.Active
               select cell.All<Localizer>().Single().Shows,
        ];
    }

    [Theory]
    [InlineData("library-1")] // While no research is looked up.
    [InlineData("fair-kitchen-1")] // Between two fairs.
    public void A_building_itself_is_shown_where_there_is_nothing_to_tabulate(string name)
    {
        using var island = new TestIsland().Enter();
        var info = new BuildingInfoDialog(BuildingInfoData.Of(TestIsland.Design.Buildings[name]));
        island.Start(() => island.Get<IUiStackingService>().AskAsync(info));
        // Waits for the model before looking for a table, or the check could pass just because the
        // dialog was not filled yet.
        island.Player.Until(() => info.All<ModelView>().Any(model => model.Model != ""));
        Assert.Null(info.Find<BuildingInfoTableScroller>());
    }

    [Fact]
    public void A_long_table_opens_at_its_start_and_jumps_to_the_highlighted_row_when_asked()
    {
        using var island = new TestIsland().Enter();
        var level = TestIsland.Design.Buildings["town-hall-1"];
        island.Start(() =>
            island.Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(BuildingInfoData.Of(level))));
        var table = island.Player.Wait<BuildingInfoTableScroller>();
        // Puts 20 rows in place of the real ones, with only row 12 highlighted, so that the row
        // lies out of sight while the table stands at its start.
        table.SetData([.. Enumerable.Range(0, 20).Select(row => new BuildingInfoTableItemData(level, [], row == 12))]);
        island.Player.RunFor(.5);
        Assert.Equal(0, table.Visible.First);
        // Setting the data does not scroll by itself. The jump to the highlighted row comes from
        // this call on the manager above the table.
        table.FindAbove<ABuildingInfoManager>()!.OnTableInfoSet();
        island.Player.RunFor(.1);
        Assert.True(table.IsWhole(12));
    }
}
