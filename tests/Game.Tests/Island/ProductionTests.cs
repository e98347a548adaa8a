/*
 * Tests work in production buildings from selecting a recipe to collecting the product, mostly by
 * playing on a sample island's field through its panels, buttons and keys. The field may hold a
 * production when the island is entered, so tests that need it idle first call Collect, then open
 * a panel with Select and start work there or through the island's helper. Results are read from
 * the field's state and components, the inventory and the current selection. Some tests go round
 * the panels and call the production service, the portion helper or the data factory directly.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Production.Advice;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ProductionTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();
    readonly Entity field;

    /// <summary>
    /// Field initialisers run before the constructor's body, so the island has been entered by the
    /// time the building is looked up.
    /// </summary>
    public ProductionTests() => field = island.Building("field-1");

    IProductionService Production => island.Get<IProductionService>();

    Entity? Selected => island.Get<IBuildingSelection>().Selected.Current;

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_second_click_on_an_idle_building_only_deselects_it_and_Enter_starts_one_portion()
    {
        Collect(field);
        Select<ProductionItemContextMenu>(field);
        island.Tap(field);
        island.Player.RunFor(1);
        // Staying idle matters as much as losing the selection: the second tap must not be taken
        // as a wish to start the recipe on offer.
        Assert.Equal((null, true), (Selected, field.IsIn(BuildingState.Idle)));

        Select<ProductionItemContextMenu>(field);
        island.Player.Press(Key.Enter);
        island.Await(field, BuildingState.Production);

        Assert.Equal(1, field.Get<ProductionData>().StackSize);
    }

    [Fact]
    public void Work_that_is_started_again_before_the_answer_has_come_is_one_wish()
    {
        Collect(field);
        // With the wire silent no answer arrives, so the player must also stop waiting for outside
        // work, or the frames between the two starts couldn't run. Both switches are turned back
        // before the production is awaited.
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        for (var i = 0; i < 2; i++)
        {
            var panel = Select<ProductionItemContextMenu>(field);
            island.Player.Click(panel.Find<StartWorkButton>()!);
            island.Player.RunFor(.5);
            island.Get<IBuildingSelection>().UnselectBuildings();
            island.Player.RunFor(.5);
        }

        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
        island.Await(field, BuildingState.Production);
        island.Player.RunFor(.5);
        // A second request would have been refused or answered with a message; no floating text
        // shows that the repeated start went by quietly.
        Assert.Null(island.Player.Find<FloatingText>());
    }

    /// <summary>
    /// A portion costs 10 and at most 5 may be chosen. At level 11, below the minimum of 12, one is
    /// offered whatever is held. At level 12, 34 pays for 3, and 0 still offers 1. With
    /// 50,000,000,000 the quotient of 5,000,000,000 is beyond an int, so it has to be capped at 5
    /// before it is narrowed.
    /// </summary>
    [Theory]
    [InlineData(11, 34, 1)]
    [InlineData(12, 34, 3)]
    [InlineData(12, 0, 1)]
    [InlineData(12, 50_000_000_000, 5)]
    public void Experienced_players_are_offered_as_many_portions_as_they_can_pay(int level, long held, int portions)
    {
        if (held > 0) island.Give(("sunshine", held));
        var cost = new ItemTransaction(TestIsland.Design.Resources["sunshine"].Item, 10);

        Assert.Equal(portions, ProductionStackSizeHelper.GetPreselectedStackSizeForRecipe(
            maxStackSize: 5, [cost], level, useMaxStackSizeAsDefaultMinLevel: 12,
            island.Get<IPlayerInventoryService>()));
    }

    [Fact]
    public void The_button_that_starts_work_is_blue_while_something_is_lacking()
    {
        Collect(field);
        var panel = Select<ProductionItemContextMenu>(field);
        var (start, portions) = (panel.Find<StartWorkButton>()!, panel.Find<IncrementDecrementButtonDisplay>()!);
        Assert.Equal(Palette.Orange, start.Colors);

        // The player now holds exactly the cost of one portion, which is enough. Two portions
        // double the cost, and the button turns blue until the second call reads the doubled
        // amount and provides it.
        Hold(start.FurtherCosts[0].Amount);
        Assert.Equal(Palette.Orange, start.Colors);
        portions.Value = 2;
        Assert.Equal(Palette.Blue, start.Colors);
        Hold(start.FurtherCosts[0].Amount);
        Assert.Equal(Palette.Orange, start.Colors);

        // Update sets the amount held rather than adding to it, so the player has exactly what is
        // passed, whatever was there before.
        void Hold(long amount) => island.Get<IPlayerInventoryService>()
            .Update([(start.FurtherCosts[0] with { Amount = amount }).ToItemParam()]);
    }

    [Fact]
    public void Each_variant_proposes_as_many_portions_as_its_own_goods_last_for()
    {
        // Level 12 is needed for more than one portion to be proposed at all.
        island.GrowTo(12);
        island.Give(("sunshine", 5));
        Collect(field);
        var portions = Select<ProductionItemContextMenu>(field).Find<IncrementDecrementButtonDisplay>()!;
        Assert.Equal(10, portions.Value);

        portions.Value = 2;
        // This recipe is already chosen, so clicking it again must keep the player's own number. A
        // fixed wait is used because no change is expected.
        island.Player.Click(island.Player.Wait<ProductionItemView>());
        island.Player.RunFor(.5);
        Assert.Equal(2, portions.Value);
        var variants = island.Player.Wait<RecipeVariantContainer>();
        island.Player.Click(variants.All<RecipeSelectionButton>().Last());
        // The last variant costs one sunshine a portion, so the 5 given last for 5 portions. Only
        // a change of variant proposes anew: clicking the same one again below keeps 3, and going
        // back to the first brings 10.
        island.Player.Until(() => portions.Value == 5);
        portions.Value = 3;
        island.Player.Click(variants.All<RecipeSelectionButton>().Last());
        island.Player.RunFor(.5);
        Assert.Equal(3, portions.Value);
        island.Player.Click(variants.All<RecipeSelectionButton>().First());
        island.Player.Until(() => portions.Value == 10);
    }

    [Fact]
    public void A_recipe_costs_in_its_tooltip_what_it_costs_in_its_panel()
    {
        island.Give(("happiness", 5_000));
        Collect(field);
        var panel = Select<ProductionItemContextMenu>(field);
        // Only pointing at the recipe brings up its tooltip; a click would choose the recipe
        // instead.
        island.Player.PointAt(island.Player.Wait<ProductionItemView>().WindowBounds.Center);
        Assert.Contains("Free", AmountsIn(panel));
        Assert.Contains("Free", AmountsIn(island.Player.Wait<RecipeTooltip>()));

        // Collects the amounts as they are written on screen, at any depth below the node, so
        // panel and tooltip are compared by what the player reads.
        static IEnumerable<string> AmountsIn(UiNode node) =>
            node.All<ItemDisplay>().Select(display => display.Amount.Text.Text);
    }

    [Fact]
    public void Research_shortens_work_by_as_much_as_the_recipe_says()
    {
        island.GrowTo(12);
        island.Give(("coins", 1_000));
        island.Ask(new UnlockResearchLevelRequest { ResearchId = TestIsland.Design.Researches["furrows-1"].Id.Value });
        Collect(field);
        Select<ProductionItemContextMenu>(field);
        // Read before the work starts, so that the time promised in the panel can be held against
        // the timer that then runs: 14 for one portion, 28 for two.
        var told = island.Player.Wait<ProductionItemView>().Data.Recipe.ProductionTime;
        island.Start(field, "wheat", portions: 2);

        Assert.Equal(14, told);
        Assert.Equal(2 * told, field.Get<TimerData>().DurationInSeconds);
    }

    [Fact]
    public void An_instant_variant_glows_until_it_is_chosen_is_offered_again_and_ripens_at_once()
    {
        island.Give(("sunshine", 5));
        Collect(field);
        var variants = Select<RecipeVariantContainer>(field);
        Assert.NotNull(variants.Find<RecipeSelectionButton.InstantGlow>());

        island.Player.Click(variants.All<RecipeSelectionButton>().Last());
        island.Player.Until(() => variants.Find<RecipeSelectionButton.InstantGlow>() is null);
        // Leaving the building and coming back shows that the instant variant is still the chosen
        // one, as the button that starts it with sunshine is found straight away.
        island.Get<IBuildingSelection>().UnselectBuildings();
        island.Player.RunFor(1);
        var start = Select<ProductionItemContextMenu>(field).FindControl("start.withSunshine");
        island.Player.Press(Key.Enter); // Nobody spends it with a careless key.
        island.Player.RunFor(.5);
        Assert.True(field.IsIn(BuildingState.Idle));
        island.Player.Click(start!);

        // The short limit is the point of the check: ordinary work wouldn't be ripe so soon. One
        // portion has taken one of the five sunshine.
        island.Player.Until(() => field.IsIn(BuildingState.ProductionFinished), limit: 2);
        Assert.Equal(4, island.Amount("sunshine"));
    }

    [Fact]
    public void What_has_been_made_is_told_once_it_can_be_collected()
    {
        Collect(field);
        var made = new List<string>();
        // Added after the first product has been collected, so only the wheat started below can
        // end up in the list.
        island.Events.AddListener<ProductionFinishedEvent>(finished =>
        {
            if (finished.Building == field && finished.TryGetProductionData(out var data)) made.Add(data.Recipe.Name);
        });
        island.Start(field, "wheat");
        Assert.Empty(made);

        island.Await(field, BuildingState.ProductionFinished);
        Assert.Equal(["wheat"], made);
    }

    [Fact]
    public void Two_taps_before_the_answer_collect_once()
    {
        var events = 0;
        island.Events.AddListener<ProductionCollectedEvent>(_ => events++);

        // Both calls are made before either is awaited, so the second comes while the first still
        // has no answer. It must report that nothing can be collected, and the event must be sent
        // once.
        var both = island.Finish(Task.WhenAll(
            Production.TryCollectProductAsync(field), Production.TryCollectProductAsync(field)));

        Assert.Equal((true, false, 1), (both[0].CanCollect, both[1].CanCollect, events));
        Assert.Equal(20, both[0].InventoryChanges[0].Difference);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Produce_all_offers_to_buy_what_the_first_building_left_over_lacks_unless_a_dialog_is_open(bool isBusy)
    {
        island.Give(("coins", 500));
        var second = island.Build("field-1", 28, 49);
        Collect(field);
        // One sunshine pays for a single portion. The first field uses it up, and the second is
        // left over lacking its own.
        island.Give(("sunshine", 1));
        var sunny = TestIsland.Design.Recipes["sunny-wheat"];

        var starting = Production.StartProduceAllAsync(field, sunny, stackSize: 1);
        // The dialog is opened before another frame runs and stays unanswered, so the offer finds
        // the screen taken. Starting must still end with true, but the second field is then not
        // selected.
        if (isBusy) _ = island.Get<IUiStackingService>().AskAsync(new ConfirmDialog("work.cancel"));
        else island.Player.Wait<MissingResourcesViewController>().CompleteWithDefault();

        Assert.True(island.Finish(starting));
        Assert.True(field.Has<ProductionData>());
        Assert.Equal(isBusy ? null : second, Selected);
    }

    [Fact]
    public void Escape_folds_the_offer_to_start_everywhere_before_it_leaves_the_building_and_Enter_takes_it()
    {
        island.GrowTo(12);
        island.Give(("coins", 500));
        var other = island.Build("field-1", 28, 49);
        Collect(field);
        Select<ProductionItemContextMenu>(field);
        var everywhere = island.Player.Wait<ProductionProduceAllContextMenu>();
        // Some people click everything twice.
        island.Player.DoubleClickAt(everywhere.All<Button>().First().WindowBounds.Center, pause: .15);
        island.Player.RunFor(1);
        Assert.NotNull(everywhere.Find<Panel>());

        island.Player.Press(Key.Escape);
        island.Player.RunFor(.5);
        // The first Escape closes only the offer and leaves the field selected; it takes another
        // to leave the building.
        Assert.Equal((null, field), (everywhere.Find<Panel>(), Selected));
        island.Player.Press(Key.Escape);
        island.Player.Until(() => Selected is null);

        Select<ProductionItemContextMenu>(field);
        island.Player.Click(island.Player.Wait<ProductionProduceAllContextMenu>().All<Button>().First());
        island.Player.RunFor(.5);
        // While the offer is unfolded, Enter belongs to it and starts both fields, not just the
        // selected one.
        island.Player.Press(Key.Enter);
        island.Await(field, BuildingState.Production);
        island.Await(other, BuildingState.Production);
    }

    [Fact]
    public void Produce_all_counts_only_buildings_whose_level_makes_the_recipe()
    {
        // ToList creates the two entities now and only once. Left lazy, the query would add no
        // bakery until it was read, and more with each reading.
        var bakeries = new[] { "bakery-1", "bakery-2" }.Select(Add).ToList();
        // Both bakeries make bread, but pie needs the second one, so an idle bakery of the lower
        // level must not be counted for it.
        Assert.Equal((2, 1), (CountIdle("bread"), CountIdle("pie")));

        // The entities get just a building and an idle state, which is enough for counting;
        // nothing is placed through the game's own building process.
        Entity Add(string name) => island.Get<Engine.Entities.World>().Create()
            .Set(new Building(0, TestIsland.Design.Buildings[name], field.Get<Building>().Ground))
            .Set(BuildingState.Idle);

        int CountIdle(string recipe)
        {
            List<ProductionItemViewData> variants = [];
            // The count passed in is 0, so what comes back in the variant was worked out by the
            // factory. The second bakery is asked because it makes both recipes.
            island.Get<ProductionItemDataFactory>().FillProductionItemDataForRecipeGroup(
                new(bakeries[1], TestIsland.Design.Recipes[recipe], IsEnabled: true, IdleBuildingCount: 0), variants);
            return variants[0].IdleBuildingCount;
        }
    }

    [Fact]
    public void Whoever_lacks_the_gems_to_finish_early_is_offered_some_and_otherwise_lets_go_of_the_building()
    {
        Collect(field);
        island.Start(field, "wheat", portions: 2);
        var gems = new ItemTransaction(TestIsland.Design.Constants.HardCurrency, 0);
        // An amount of 0 replaces what the player had, so finishing early can't be paid for.
        island.Get<IPlayerInventoryService>().Update([gems.ToItemParam()]);

        island.Player.Click(Select<ProductionSkipButton>(field));
        island.Player.Click(island.Player.Wait<SkipTimerConfirmationDialog>().Find<SkipButton>()!);
        island.Player.Wait<MissingResourcesViewController>().CompleteWithDefault();

        island.Player.Until(() => Selected is null);
        // Still producing: closing the offer with its default answer has let go of the building
        // but hasn't finished its work.
        Assert.True(field.IsIn(BuildingState.Production));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Stopping_gives_back_the_costs_unless_the_work_ends_before_the_answer(bool answersInTime)
    {
        Collect(field);
        // Noted before the start, which takes the costs, so that equal amounts at the end mean a
        // full refund.
        var coins = island.Amount("coins");
        island.Start(field, "wheat", portions: 2);
        island.Player.Click(Select<RunningProductionContextMenu>(field).All<Button>().Last());
        var question = island.Player.Wait<ConfirmDialog>();

        if (answersInTime) question.Complete(true);
        // Without an answer the question stays open until the work has run out. It must then end
        // by itself, and the coins stay spent because there is nothing left to stop.
        island.Await(field, answersInTime ? BuildingState.Idle : BuildingState.ProductionFinished);
        island.Player.RunFor(.5);

        Assert.Equal((true, null), (question.Ended.IsCompleted, Selected));
        Assert.Equal(answersInTime, island.Amount("coins") == coins);
    }

    [Fact]
    public void The_bell_of_a_running_production_sets_its_reminder_and_takes_it_back()
    {
        Collect(field);
        island.Start(field, "wheat", portions: 2);
        var bell = Select<SetProductionReminderButton>(field);

        // The first click sets the reminder and the second takes it back. The bell is crossed out
        // just when no reminder is set, so the two values are opposites in both rounds.
        foreach (var isSet in new[] { true, false })
        {
            island.Player.Click(bell);
            island.Player.RunFor(.2);
            Assert.Equal((isSet, !isSet), (field.Get<ProcessFinishedReminderSet>().Value, IsCrossedOut()));
        }

        bool IsCrossedOut() => bell.Find<SignView>() is { Active: true };
    }

    /// <summary>
    /// The limit is the time allowed for leaving: up to 10 after having spoken, but within 1 when
    /// Escape is pressed.
    /// </summary>
    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 1)]
    public void Somebody_comes_to_an_idle_building_speaks_when_tapped_and_leaves_at_once_on_Escape(
        bool pressesEscape, float limit)
    {
        var adviceGivers = island.Get<Engine.Entities.World>().With<ProductionAdviceGiver>();
        Collect(field);
        island.Player.RunFor(1);
        // At the starting level nobody comes, though the field is idle; the visit begins only
        // after growing to level 2. The same query is asked again then, and finds the visitor.
        Assert.True(adviceGivers.IsEmpty);

        island.GrowTo(2);
        var bubble = island.Player.Wait<ProductionAdviceGiverSpeechBubble>(limit: 60);
        var adviceGiver = adviceGivers.Single();
        island.Player.RunFor(1);
        island.Player.ClickAt(bubble.WindowBounds.Center);

        island.Player.Until(() => adviceGiver.Get<WorldSign>().Node.Find<Localizer>() is not null);
        // The tap was meant for the bubble and must not reach the building behind it.
        Assert.Null(Selected);
        if (pressesEscape) island.Player.Press(Key.Escape);
        island.Player.Until(() => !adviceGiver.Exists, limit);
        Assert.Null(island.Player.Find<ConfirmDialog>());
    }

    void Collect(Entity building)
    {
        // Without a production there is nothing to collect and the building is left as it is.
        // Otherwise the work is awaited first, so the tests can start anew afterwards.
        if (!building.Has<ProductionData>()) return;
        island.Await(building, BuildingState.ProductionFinished);
        Assert.True(island.Finish(Production.TryCollectProductAsync(building)).CanCollect);
    }

    T Select<T>(Entity building) where T : UiNode
    {
        // The building must not be selected yet, since tapping a selected idle one deselects it. T
        // may be the panel itself or any node that appears with it, such as a single button.
        island.Tap(building);
        var panel = island.Player.Wait<T>();
        island.Player.RunFor(1); // The panel slides in, and the camera comes to rest.
        return panel;
    }
}
