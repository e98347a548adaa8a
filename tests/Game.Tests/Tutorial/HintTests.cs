/*
 * Plays the game's "show me" hints on a test island or a fishing trip and checks where their
 * arrows point, where a player who presses them ends up, and what stays behind. A hint runs in the
 * background while the test lets time pass through the player's RunFor, Until or Wait, so it has
 * to be started first and looked at afterwards. ShowAsync plays the guidance of a quest task,
 * while ShowHowToBuildAsync and ShowSourceAsync ask the guidance service for a hint without a
 * quest. Follow acts as an obedient player who presses what is shown until the hint ends. Check
 * sends a list of hints through one island, stopping and clearing up between them. The tests share
 * the tables Design and Tasks, but each makes an island or a trip of its own.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Tests.Fishing;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

/// <summary>"Show me", wherever it stands.</summary>
public sealed class HintTests
{
    /// <summary>
    /// Has to stay above Tasks: static fields are set in the order in which they are written, and
    /// Tasks reads this one while it is built.
    /// </summary>
    static readonly DesignData Design = TestIsland.DesignWithStory;

    /// <summary>One for each way in which a task can look, with the quest that asks for it.</summary>
    static readonly IReadOnlyDictionary<string, (int Quest, QuestTask Task)> Tasks =
        Design.Quests.SelectMany(quest => quest.Task.Select(task => (quest.Id.Value, task)))
            .Concat(Design.DailyQuests.SelectMany(quest => quest.Task.Select(task => (quest.Id.Value, task))))
            .Concat(Design.SeasonFestivalQuests.SelectMany(quest => quest.Task.Select(task => (quest.Id.Value, task))))
            .Concat(Design.CruiseShipMissions.SelectMany(quest => quest.Task.Select(task => (quest.Id.Value, task))))
            .Where(each => each.task.Kind != QuestTaskKind.AutoComplete)
            .DistinctBy(each => Design.TryGetQuestTaskConfigData(each.task))
            .ToDictionary(each => Design.TryGetQuestTaskConfigData(each.task)!.Name);

    /// <summary>
    /// The two samples put the same hints before a far and an early island, since a hint may take
    /// another way where less is built or unlocked.
    /// </summary>
    [Theory, InlineData(24), InlineData(3)]
    public void Every_task_has_a_hint_that_shows_something_and_leaves_nothing_behind(int level)
    {
        using var island = new TestIsland(sample: level).Enter();
        // Takes the keys of Tasks, so a new kind of task in the design is tested without a change
        // here.
        Check(island, Tasks.Keys, task => ShowAsync(island, task));
    }

    [Theory, InlineData(24), InlineData(3)]
    public void Every_good_has_a_hint_that_shows_where_it_comes_from(int level)
    {
        using var island = new TestIsland(sample: level).Enter();
        // One island serves all the goods in turn, and Check names the good in front of each
        // fault.
        Check(
            island, Design.Resources.Where(IsWanted).Select(good => good.Name), good => ShowSourceAsync(island, good));

        // Resources in other inventory groups are left out, so a good in a new group goes untested
        // until the group's name is added here.
        static bool IsWanted(ResourceType good) => new[] { "goods", "currencies", "eventGoods", "lures", "luckyTreats" }
            .Contains(Design.InventoryGroups[good.Item.Group].Name);
    }

    /// <summary>
    /// The second value is what Follow answers: the type name of the last view if a dialog is open
    /// at the end, otherwise that of the last event it heard. "give" and "startRecipe" therefore
    /// end with work that has begun, and "upgrade" with an open dialog.
    /// </summary>
    [Theory]
    [InlineData("give", nameof(ProductionStartedEvent))]
    [InlineData("startRecipe", nameof(ProductionStartedEvent))]
    [InlineData("construct", nameof(BuildingSetDownEvent))]
    [InlineData("upgrade", "UpgradeDialog")]
    [InlineData("research", "ResearchDialog")]
    [InlineData("haveLand", "ExpansionContentViewController")]
    [InlineData("happiness", "ConstructionTabsContent")]
    [InlineData("playerName", "ChangePlayerNameDialog")]
    [InlineData("islandName", "ChangeIslandNameDialog")]
    [InlineData("dailyQuests", "ConversationDialog")]
    [InlineData("rune", "ShrineDialog")]
    [InlineData("greet", "FriendshipDialog")]
    [InlineData("giveTreat", "LuckyTreatDialog")]
    [InlineData("marketOrder", "MarketOrderBoardDialog")]
    [InlineData("quest", "QuestBookDialog")]
    public void Whoever_presses_what_is_shown_arrives(string task, string result)
    {
        using var island = new TestIsland(sample: 24).Enter();
        island.Player.RunFor(2); // The residents take their places.
        Assert.Equal(result, Follow(island, task));
    }

    /// <summary>
    /// These hints point at things on the home island, so the view has to go back there before an
    /// arrow is of use.
    /// </summary>
    [Theory, InlineData("construct"), InlineData("upgrade"), InlineData("happiness")]
    public void Whoever_asks_on_another_island_is_led_home_first(string task)
    {
        using var island = new TestIsland(sample: 24).Enter();
        // Moves the view alone to the other building ground; the second after it lets the game
        // notice which island is now in view.
        island.Get<IGameCamera>().Place(Design.BuildingGrounds["parrotKey"].Layout.GetCenterPosition());
        island.Player.RunFor(1);
        // Not awaited, as nobody presses anything here and the hint may well go on after the test
        // has seen enough.
        _ = island.Start(async () =>
        {
            await ShowAsync(island, task);
            return true;
        });
        island.Player.Until(() =>
            island.Get<ITidewoodGlobalsService>().ActiveIslandViewId == BuildingGroundType.Home.Value);
    }

    /// <summary>
    /// The last number is how many benches remain in the shed. Where having one is enough, the
    /// stored bench is put up and 1 becomes 0; where one must be constructed, the stored one does
    /// not count, so a new one is set down and 1 remains.
    /// </summary>
    [Theory, InlineData(HaveBuildingOfGroup, 0), InlineData(ConstructBuildingOfGroup, 1)]
    public void A_building_in_the_shed_is_put_up_where_that_is_enough(QuestTaskKind kind, int left)
    {
        using var island = new TestIsland(sample: 24).Enter();
        var stored = Design.Buildings["bench-1"].StoredItem;
        island.Ask(new AddItemsCheatRequest
        {
            Item = { new ItemParam { BalancingId = stored.Id, InventoryGroupId = stored.Group.Value, Amount = 1 } },
        });
        // Names the group and not the bench itself, so the hint has to find out on its own that
        // what lies in the shed belongs to it.
        var goal = new QuestGoal(kind, BalancingId: new("buildingGroups", Design.BuildingGroups["bench"].Id.Value));
        Assert.Equal(
            nameof(BuildingSetDownEvent), Follow(island, () => ShowAsync(island, new QuestTask { Goal = goal })));
        // The event is the same in both cases, so the stock alone tells whether the bench came
        // from the shed or was newly built.
        Assert.Equal(left, island.Get<IPlayerInventoryService>().GetAmount(stored));
    }

    /// <summary>
    /// Asks again and again for a bakery while no islander is free. The hint should lead to a new
    /// house while there is room for one, and to the upgrade of a house once three stand.
    /// </summary>
    [Fact]
    public void Where_too_few_islanders_are_free_a_home_comes_first_or_grows()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(3);
        island.Give(("coins", 1000), ("flour", 5));

        // Three of them may stand at this level.
        for (var homes = Homes(); homes < 3; homes++)
        {
            // A house set down here and not the bakery: the next line counts the houses to prove
            // it, as the event would be the same for both.
            Assert.Equal(nameof(BuildingSetDownEvent), FollowToBakery());
            Assert.Equal(homes + 1, Homes());
            // The new house is finished before the next round, so that the hint does not find it
            // still under construction.
            island.Player.Sleep(TimeSpan.FromMinutes(1));
            island.Finish(island.Get<IBuildingService>().FinishBuildingAsync(island.Building("house-1")));
        }
        // With three houses the loop is over, and the same question now has to end in a dialog
        // instead of a building.
        Assert.Equal(nameof(UpgradeDialog), FollowToBakery());

        string FollowToBakery()
        {
            // Takes away as many as are free at this moment. It is read anew on each call, because
            // a finished house may have brought more.
            var free = island.Get<IPlayerInventoryService>().GetAmount(TestIsland.Design.Resources["population"].Item);
            island.Give(("population", -free));
            return Follow(island, () => ShowHowToBuildAsync(island, "bakery"));
        }

        // Counts by type name, so other buildings do not disturb the sum.
        int Homes() => island.Get<Engine.Entities.World>().With<Building>()
            .Count(building => building.Get<Building>().Type.Name == "house-1");
    }

    /// <summary>
    /// The bakery lacks flour, and the mill stands ready with wheat to make it. The hint for the
    /// bakery therefore has to end with work at the mill and not with a building set down.
    /// </summary>
    [Fact]
    public void What_a_building_still_lacks_comes_first()
    {
        using var island = new TestIsland().Enter();
        var mill = BeginMill(island);
        Unveil(island, mill);
        // Giving the negative of what is there brings flour to exactly zero, whatever the island
        // began with.
        island.Give(("wheat", 5), ("flour", -island.Amount("flour")));

        Assert.Equal(nameof(ProductionStartedEvent), Follow(island, () => ShowHowToBuildAsync(island, "bakery")));
        // The event does not say where work began, so the mill's own state is checked too.
        Assert.True(mill.IsIn(BuildingState.Production));
    }

    /// <summary>
    /// Without flour and wheat the way to the bakery stops at the mill. If that is ready, it lacks
    /// wheat, so wheat is named; if it is still being built, it cannot work yet, and the flour it
    /// will make is named.
    /// </summary>
    [Theory, InlineData(true, "First you need this: Wheat"), InlineData(false, "make this here soon: Flour")]
    public void A_single_text_says_which_good_is_missing_where_the_arrow_points(bool isMillReady, string words)
    {
        using var island = new TestIsland().Enter();
        var mill = BeginMill(island);
        if (isMillReady) Unveil(island, mill);
        island.Give(("wheat", -island.Amount("wheat")), ("flour", -island.Amount("flour")));

        // The hint is left waiting, as the good that it asks for does not come in this test.
        _ = ShowHowToBuildAsync(island, "bakery");
        island.Player.RunFor(1);

        // Single comes first: two texts at once would fail even if one of them had the right
        // words.
        Assert.Contains(words, Assert.Single(island.Player.Ui.All<FloatingText>()).Text.Text);
    }

    /// <summary>
    /// Follows one hint through a whole construction: the arrow stays at the sawmill's sign while
    /// it is being built, one press unveils it, and then the hint ends, since the building that was
    /// asked for stands.
    /// </summary>
    [Fact]
    public void A_building_that_is_coming_is_shown_until_it_is_unveiled_and_then_nothing()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(4);
        island.Give(("coins", 1000), ("bread", 1));
        var sawmill = island.Construct("sawmill-1", 27, 46);
        // Comes after the construction has begun. With nobody free, a hint that overlooked the
        // coming sawmill would have to lead to a home first.
        island.Give(("population", -island.Amount("population")));

        var hint = island.Start(async () =>
        {
            await ShowHowToBuildAsync(island, "sawmill");
            return true;
        });
        island.Player.RunFor(3);
        // The very same node and not just an equal one: the arrow must hang on the sign of this
        // sawmill.
        Assert.Same(sawmill.Get<WorldSign>().Node, island.Player.Find<UiFloatingArrowBehaviour>()?.Target);

        island.Await(sawmill, BuildingState.ConstructionFinished);
        island.Player.RunFor(2);
        // This one press has to unveil the building, as the test does not finish it in another
        // way.
        PressWhatIsShown(island);
        island.Player.RunFor(3);
        Assert.True(sawmill.IsIn(BuildingState.Idle));
        Assert.True(hint.IsCompleted);
        Assert.Empty(Pointers(island));
    }

    /// <summary>
    /// The workshop first stands in the way with something to be done: the sawmill waits to be
    /// unveiled for wood, the bakery to be emptied of bread for pretzels. After that the hint must
    /// go on to the recipe instead of ending.
    /// </summary>
    [Theory, InlineData("wood"), InlineData("pretzel")]
    public void Whoever_has_emptied_or_unveiled_a_workshop_is_led_on_to_the_recipe_and_the_amount(string good)
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(4);
        island.Give(("coins", 1000), ("population", 10), ("flour", 20), ("bread", 1), ("egg", 4), (good, 5));
        // The sawmill is left at ConstructionFinished on purpose. Unveiling it here would skip the
        // step that is under test.
        if (good == "wood") island.Await(island.Construct("sawmill-1", 27, 46), BuildingState.ConstructionFinished);
        else
        {
            var bakery = island.Build("bakery-1", 27, 46);
            island.Start(bakery, "bread");
            island.Await(bakery, BuildingState.ProductionFinished);
        }

        // Single demands that the recipe brings the good in exactly one entry of its reward;
        // otherwise the amounts below would mean nothing.
        var portion = Design.Recipes[good].Reward.Single(made => made.Item == Design.Resources[good].Item).Amount;
        var task = new QuestTask { Goal = new(CollectResource, (int)(3 * portion), Item: Design.Resources[good].Item) };
        // Three portions are wanted and one counts as done, so two are left, and that is the
        // StackSize expected below. The five already in stock must not lower it, as the task asks
        // for collecting.
        Assert.Equal(nameof(ProductionStartedEvent),
            Follow(island, () => ShowAsync(island, task, done: (int)portion)));
        Assert.Contains(island.Get<Engine.Entities.World>().With<ProductionData>(),
            building => building.Get<ProductionData>() is { StackSize: 2 } work
                && work.Recipe.Id == Design.Recipes[good].Id);
    }

    /// <summary>Two shirts are wanted. Each takes 3 cotton, and a portion of that brings 2.</summary>
    [Theory]
    [InlineData(0, "cotton", 3)]
    [InlineData(2, "cotton", 2)]
    [InlineData(3, "shirt", 1)]
    [InlineData(6, "shirt", 2)]
    public void What_a_recipe_takes_is_made_for_all_portions_and_those_are_made_that_it_is_enough_for(
        int cotton, string made, int portions)
    {
        // Two shirts take 6 cotton. With 0 there, 6 are missing, which is 3 portions of 2; with 2
        // there, 4 are missing, which is 2 portions. From 3 on it is enough for one shirt, so that
        // is made at once, and with 6 both are.
        using var island = new TestIsland(sample: 9).Enter();
        // Sets cotton to exactly the number of the case by giving the difference, which may be
        // negative. The wool keeps the shirt from lacking anything but cotton.
        island.Give(("cotton", cotton - island.Amount("cotton")), ("wool", 10));
        ProductionStartedEvent? started = null;
        island.Events.AddListener<ProductionStartedEvent>(production => started = production);

        var task = new QuestTask { Goal = new(CollectResource, 2, Item: Design.Resources["shirt"].Item) };
        Follow(island, () => ShowAsync(island, task));

        // The recipe comes from the event, but the number of portions from the building, where it
        // is kept as the size of the stack.
        Assert.Equal((made, portions), (started!.Recipe.Name, started.Building.Get<ProductionData>().StackSize));
    }

    /// <summary>
    /// The task names no dish. One that needs carrots cannot be cooked, so the hint has to choose
    /// another instead of sending the player off to grow some.
    /// </summary>
    [Fact]
    public void Where_any_dish_counts_one_is_cooked_that_lacks_nothing()
    {
        using var island = new TestIsland(sample: 17).Enter();
        island.Give(("carrot", -island.Amount("carrot")), ("bread", 2), ("cheese", 2), ("cabbage", 2));
        ProductionStartedEvent? started = null;
        island.Events.AddListener<ProductionStartedEvent>(production => started = production);

        Follow(island, "cookInKitchen");

        // Work begun anywhere but in a kitchen would mean that the hint went to fetch an
        // ingredient first.
        Assert.Equal("kitchen", Design.BuildingGroups[started!.Recipe.BuildingGroupId].Name);
    }

    /// <summary>
    /// Buildings that pay rent have production too, so a hint that looks for anything to collect
    /// could point at one of them by mistake.
    /// </summary>
    [Fact]
    public void Whoever_collects_goods_is_shown_no_rent()
    {
        using var island = new TestIsland(sample: 17).Enter();
        _ = ShowAsync(island, "collectAnything");
        island.Player.RunFor(3);

        var sign = island.Player.Find<UiFloatingArrowBehaviour>(arrow => arrow.Target is not QuestBookButton)!.Target;
        // Goes back from the arrow to its building through the sign they share. Single fails if
        // the arrow points at something that is not the sign of a building with production.
        var shown = island.Get<Engine.Entities.World>().With<ProductionData>().With<WorldSign>()
            .Single(building => building.Get<WorldSign>().Node == sign);
        Assert.Equal(InventoryGroupType.Goods, shown.Get<ProductionData>().Recipe.Reward[0].Item.Group);
    }

    /// <summary>The ship has no engine yet, and an empty hold.</summary>
    [Theory, InlineData("sellFish", TidewoodFlag.Fishing), InlineData("sellReefFish", TidewoodFlag.Boatyard)]
    public void Fish_to_sell_are_caught_first_with_a_ship_that_gets_there(string task, TidewoodFlag place)
    {
        // Fish from the harbour can be reached as the ship is, so that hint goes straight to
        // fishing. The reef is too far without an engine, so the other one leads to the boatyard
        // first.
        using var island = new TestIsland(sample: 9).Enter();
        _ = ShowAsync(island, task);
        // Stops pressing as soon as the place is reached, since one more press would already act
        // there.
        for (var presses = 0; presses < 3 && !island.Get<ITidewoodGlobalsService>().IsAnySet(place); presses++)
        {
            island.Player.RunFor(6);
            PressWhatIsShown(island);
        }
        island.Player.Until(() => island.Get<ITidewoodGlobalsService>().IsAnySet(place));
    }

    /// <summary>
    /// The player turns to something else while a hint points. Its arrows must go in both cases,
    /// but the hint for experience is then over, while the one for wheat waits on.
    /// </summary>
    [Theory, InlineData("experience", "basket", true), InlineData("wheat", "build", false)]
    public void No_arrow_leads_out_of_what_the_player_opens_after_it(string good, string button, bool isThere)
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(4);
        var hint = island.Start(async () =>
        {
            await ShowSourceAsync(island, good);
            return true;
        });
        island.Player.RunFor(3);
        // Without this, the check for no pointers below would also pass for a hint that had shown
        // nothing at all.
        Assert.NotEmpty(Pointers(island));

        island.Player.Click(island.Player.Wait<HudButton>(hud => hud.Find<IconView>()?.Icon == button));
        island.Player.RunFor(20);
        Assert.Empty(Pointers(island));
        Assert.Equal(isThere, hint.IsCompleted);
    }

    /// <summary>
    /// The book's own arrow calls first, is silent while a hint leads, and calls again after that.
    /// </summary>
    [Fact]
    public void The_quest_book_calls_only_while_nothing_else_leads()
    {
        using var island = new TestIsland(sample: 5).Enter();
        island.Player.Until(IsBookCalling);
        var hint = island.Start(async () =>
        {
            await ShowAsync(island, "upgrade");
            return true;
        });
        island.Player.RunFor(1);
        Assert.False(IsBookCalling());

        // Nothing is pressed here, so the hint has to come to its end by itself.
        island.Player.Until(() => hint.IsCompleted, 60);
        island.Player.Until(IsBookCalling);

        bool IsBookCalling() =>
            island.Player.Find<UiFloatingArrowBehaviour>(arrow => arrow.Target is QuestBookButton) is not null;
    }

    /// <summary>
    /// A hint may move the view to what it shows, but once the player has moved it back, it must
    /// not pull a second time.
    /// </summary>
    [Fact]
    public void Whoever_has_left_what_was_shown_keeps_their_view()
    {
        using var island = new TestIsland(sample: 24).Enter();
        var camera = island.Get<IGameCamera>();
        var home = camera.Position;
        var hint = island.Start(async () =>
        {
            await ShowAsync(island, "rune");
            return true;
        });
        island.Player.RunFor(5);
        // Proves that the hint did move the view, or else the check that it stays at home would be
        // worth nothing.
        Assert.True(Vector3.Distance(home, camera.Position) > 10);

        camera.Place(home, 40);
        island.Player.RunFor(10);
        Assert.False(hint.IsCompleted);
        // X and Z are enough to tell that the view stayed; its height is left open.
        Assert.Equal(home.X, camera.Position.X, .1);
        Assert.Equal(home.Z, camera.Position.Z, .1);
    }

    /// <summary>
    /// The hint is started once. What points after the return is therefore the same hint, which has
    /// gone quiet during the visit and not ended.
    /// </summary>
    [Fact]
    public void On_a_visit_nothing_is_pointed_at_until_the_player_is_home_again()
    {
        using var island = new TestIsland(sample: 9).Enter();
        _ = island.Start(async () =>
        {
            await ShowAsync(island, "upgrade");
            return true;
        });
        island.Player.Until(() => Pointers(island).Any());

        island.VisitNewcomer();
        island.Player.RunFor(2);
        Assert.Empty(Pointers(island));
        island.ReturnHome();
        island.Player.Until(() => Pointers(island).Any());
    }

    /// <summary>
    /// Closes the dialog and takes another building in hand while the hint runs, then puts it away.
    /// The hint has to find its way back from there.
    /// </summary>
    [Theory, InlineData("construct"), InlineData("playerName"), InlineData("rune")]
    public void Whoever_strays_for_a_moment_is_led_on(string task)
    {
        using var island = new TestIsland(sample: 24).Enter();
        var placement = island.Get<IBuildingPlacement>();
        var hint = island.Start(async () =>
        {
            await ShowAsync(island, task);
            return true;
        });
        island.Player.RunFor(3);
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        placement.CreatePreviewBuilding(
            Design.Buildings["flower-bed-1"], BuildingGroundType.Home, PlaceBuildingType.Construct);
        island.Player.RunFor(10);
        placement.ExitPlacementMode();
        island.Player.RunFor(2);

        Assert.False(hint.IsCompleted);
        // Either kind of arrow will do, as the tasks differ in where they lead. One on a disabled
        // control does not count, as it could not be pressed, nor does the quest book's own.
        Assert.True(island.Get<Engine.Entities.World>().With<TutorialArrowTag>().First is not null
            || island.Player.Find<UiFloatingArrowBehaviour>(arrow => arrow.Target is { IsEnabled: true }
                and not QuestBookButton) is not null);
    }

    /// <summary>
    /// Uses a hint made for this test that shows one fish and nothing else, so no step of a quest
    /// gets in between.
    /// </summary>
    [Fact]
    public void An_arrow_over_a_fish_stands_close_to_its_shadow_and_a_badge_leads_to_one_far_away()
    {
        using var trip = new FishingTrip();
        var hint = new Guidance("fish", guidance => guidance.ShowThingAsync(trip.Fish));
        _ = trip.Island.Start(async () =>
        {
            await trip.Island.Get<IGuidanceService>().ShowGuidanceAsync(hint);
            return true;
        });
        trip.Player.RunFor(1);

        var arrow = trip.World.With<TutorialArrowTag>().With<SpawnedView>().First!.Value;
        var tip = InWindow(arrow.Get<SpawnedView>().Link.Object.Find<ModelObject>()!.WorldPosition);
        var shadow = InWindow(trip.Fish.Get<WorldPosition>().Value);
        // Measured in the window, where the player sees it, and against its height, so the limit
        // fits windows of other sizes: at 800 high, the tip may be 50 away.
        Assert.InRange((tip - shadow).Length(), 0, trip.Player.Ui.WindowBounds.Size.Y / 16);

        // Sixty along X is out of view, so the same arrow has to hand over to its badge.
        trip.Fish.Set(new WorldPosition(FishingTrip.Ship + 60 * Vector3.UnitX));
        trip.Player.RunFor(1);
        Assert.True(arrow.Get<OffScreenIndicator>().IsShowing);

        Vector2 InWindow(Vector3 place) => trip.Island.Get<WorldCamera>().ToWindow(place).Point;
    }

    /// <summary>
    /// The fish lies one unit from the ship's middle, turned by a quarter. A click on the fish
    /// itself brings no line out, but one on the arrow has to, and the arrow must come back after
    /// the fight is lost.
    /// </summary>
    [Fact]
    public void The_arrow_brings_even_a_fish_from_under_the_hull_and_outlasts_a_failed_cast_and_a_lost_fight()
    {
        using var trip = new FishingTrip();
        trip.Fish.Set(new WorldPosition(FishingTrip.Ship + Vector3.UnitX))
            .Set(new WorldRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2)));
        _ = trip.Island.Start(async () =>
        {
            await ShowAsync(trip.Island, "catchFish");
            return true;
        });
        trip.Player.RunFor(2);
        trip.ClickOn(trip.Fish.Get<WorldPosition>().Value);
        trip.Player.RunFor(2);
        Assert.False(trip.IsLineOut);

        // Aims at the head of the arrow and not at the water, which is what makes the difference
        // to the failed click before.
        trip.ClickOn(MiddleOf(trip.World.With<TutorialArrowTag>().First!.Value));
        trip.WaitFor(FishState.Bite);
        trip.ClickOn(FishingTrip.Aim);
        Assert.Equal(TidewoodFlag.Reeling, trip.Mode);
        // Nobody clicks during the fight, so it ends without a catch.
        trip.Player.Until(() => trip.Mode != TidewoodFlag.Reeling, 30);
        trip.Player.Until(() => !trip.World.With<TutorialArrowTag>().IsEmpty);
    }

    /// <summary>
    /// Two fish are wanted and one is caught, so the hint has to go on after the first.
    /// </summary>
    [Fact]
    public void The_arrow_leads_on_until_as_many_fish_are_caught_as_are_wanted()
    {
        using var trip = new FishingTrip();
        var hint = trip.Island.Start(async () =>
        {
            await ShowAsync(trip.Island, new QuestTask { Goal = new(CatchFish, 2) });
            return true;
        });
        trip.Hook();
        Assert.True(trip.Reel(clicksPerSecond: 3));
        // Gives the arrow a second fish to point at once the first is out of the water.
        trip.AddFish(9, "harbourSmall", FishingTrip.Aim);
        while (trip.Player.Find<FishingCatchDialog>() is null)
        {
            // Looked at every .05 until the dialog of the catch is there, so that an arrow that
            // flashes up in between is noticed too.
            Assert.Null(trip.Player.Find<UiFloatingArrowBehaviour>());
            trip.Player.RunFor(.05);
        }
        trip.Player.RunFor(1);
        trip.Player.Click(trip.Player.Wait<FishingCatchDialog>().Keep);

        trip.Player.Until(() => !trip.World.With<TutorialArrowTag>().IsEmpty);
        Assert.False(hint.IsCompleted);
    }

    [Fact]
    public void Whoever_has_caught_what_is_to_be_sold_is_led_on_to_the_market_ship()
    {
        using var trip = new FishingTrip();
        // With an empty hold there is nothing to sell, so the hint must begin with the catch and
        // change over to the ship by itself.
        trip.Fishing.FishingInventory.SetFishingInventory([]);
        _ = trip.Island.Start(async () =>
        {
            await ShowAsync(trip.Island, new QuestTask { Goal = new(SellFishGroup, 1) });
            return true;
        });
        trip.Hook();
        Assert.True(trip.Reel(clicksPerSecond: 3));
        var keep = trip.Player.Wait<FishingCatchDialog>().Keep;
        trip.Player.RunFor(1);
        trip.Player.Click(keep);

        trip.Player.Click(trip.Player.Wait<UiFloatingArrowBehaviour>().Target!);
        // Goes by the thing that the arrow belongs to, as the arrow's own place would not tell
        // what it means.
        trip.Player.Until(() => trip.World.With<TutorialPointerTarget>().First is { } arrow
            && arrow.Get<TutorialPointerTarget>().Thing.Has<FishingMarketShipTag>());
    }

    /// <summary>
    /// Clicks on the arrow itself and not on the button it points at. Such a click must not fall
    /// through to the water and set a course.
    /// </summary>
    [Fact]
    public void A_click_on_the_arrow_beside_the_cast_button_sails_nowhere()
    {
        using var trip = new FishingTrip();
        trip.Fishing.StopCasting();
        trip.Fish.Set(new WorldPosition(FishingTrip.Aim));
        _ = trip.Island.Start(async () =>
        {
            await ShowAsync(trip.Island, "catchFish");
            return true;
        });
        var arrow = trip.Player.Wait<UiFloatingArrowBehaviour>(pointer => pointer.Opacity > 0);
        trip.Player.ClickAt(arrow.WindowBounds.Center);
        trip.Player.RunFor(2);
        Assert.Equal(FishingTrip.Ship, trip.World.FishingShip.Place);
    }

    /// <summary>
    /// Twelve units away the fish is still in view and has an arrow over it; at 60, to either side,
    /// a badge at the edge stands for it.
    /// </summary>
    [Theory, InlineData(12, false), InlineData(60, true), InlineData(-60, true)]
    public void A_click_on_the_arrow_or_the_badge_for_a_fish_sails_there(float away, bool isBadge)
    {
        using var trip = new FishingTrip();
        trip.Fishing.StopCasting();
        trip.Fish.Set(new WorldPosition(FishingTrip.Ship + away * Vector3.UnitX));
        _ = trip.Island.Start(async () =>
        {
            await ShowAsync(trip.Island, "catchFish");
            return true;
        });
        trip.Player.RunFor(8); // The view has shown it, and is back.

        var arrow = trip.World.With<TutorialArrowTag>().First!.Value;
        // The badge is part of the user interface and is hit by its place in the window, the arrow
        // stands in the world and is hit by its place there.
        if (isBadge) trip.Player.ClickAt(arrow.Get<OffScreenIndicator>().Button.WindowBounds.Center);
        else trip.ClickOn(MiddleOf(arrow));
        // Less than 9 is nearer than the closest case, which begins at 12, so the ship has to sail
        // in all three.
        trip.Player.Until(() => Vector3.Distance(trip.Fish.Get<WorldPosition>().Value, trip.World.FishingShip.Place) < 9);
    }

    /// <summary>
    /// Takes the presentation directly, without a hint, as just the place of the arrow matters.
    /// </summary>
    [Fact]
    public void An_arrow_at_the_tick_hides_no_other_button_of_the_building_in_hand()
    {
        using var island = new TestIsland(sample: 3).Enter();
        island.Get<IBuildingPlacement>().CreatePreviewBuilding(
            Design.Buildings["flower-bed-1"], BuildingGroundType.Home, PlaceBuildingType.Construct);
        var controls = island.Player.Wait<PlacementControls>();
        var tick = controls.Find<ConstructButton>()!;
        island.Get<ITutorialPresentation>().ShowUiFloatingPointer(tick);
        island.Player.RunFor(1);
        // Below the counters, there is no room above the tick.
        island.Get<IGameCamera>().Focus(TestIsland.Design.Archipelago.OpeningView.ToVector3() + new Vector3(5, 0, 5));
        island.Player.RunFor(2);

        var arrow = island.Player.Find<UiFloatingArrowBehaviour>(pointer => pointer.Target == tick)!;
        // WindowBounds are divided by the unit of the interface to compare them with Reach, which
        // is measured in those units.
        Assert.DoesNotContain(controls.All<Button>(), button => button != tick
            && (button.WindowBounds * (1 / island.Player.Ui.Unit)).Overlaps(arrow.Reach));
    }

    [Fact]
    public void An_arrow_at_the_start_of_work_hides_no_other_button_and_no_words()
    {
        using var island = new TestIsland(sample: 17).Enter();
        island.Give(("flour", 10));
        island.Get<IBuildingSelection>().Select(island.Building("bakery-1"));
        var panel = island.Player.Wait<ProductionItemContextMenu>();
        var start = panel.FindControl("start.bakery")!;
        island.Get<ITutorialPresentation>().ShowUiFloatingPointer(start);
        island.Player.RunFor(1);

        var arrow = island.Player.Find<UiFloatingArrowBehaviour>(pointer => pointer.Target == start)!;
        // Nodes out of sight are skipped, as they cannot be hidden; of the others, those that can
        // be pressed or read count.
        Assert.DoesNotContain(panel.All<UiNode>().Where(node => node.IsInSight), node => node != start
            && node is Pressable or Label && (node.WindowBounds * (1 / island.Player.Ui.Unit)).Overlaps(arrow.Reach));
    }

    [Fact]
    public void An_arrow_in_a_dialog_hides_no_words_also_while_that_opens()
    {
        using var island = new TestIsland(sample: 4).Enter();
        _ = island.Start(async () =>
        {
            await ShowAsync(island, "playerName");
            return true;
        });
        // Waits for the arrow inside the profile, as an earlier one may have pointed at the way to
        // it.
        var arrow = island.Player.Wait<UiFloatingArrowBehaviour>(pointer =>
            pointer.Opacity > 0 && pointer.Target?.FindAbove<PlayerProfileDialog>() is not null);
        // Thirty steps of .02 are .6 seconds, looked at one by one, because words and arrow may
        // both move while the dialog opens.
        for (var frame = 0; frame < 30; frame++)
        {
            Assert.DoesNotContain(island.Player.Find<PlayerProfileDialog>()!.All<Label>(),
                words => (words.WindowBounds * (1 / island.Player.Ui.Unit)).Overlaps(arrow.Reach));
            island.Player.RunFor(.02);
        }
    }

    /// <summary>
    /// The sphere is the head of the arrow, the part that takes clicks. It can be found once the
    /// view has been spawned.
    /// </summary>
    static Vector3 MiddleOf(Entity arrow) =>
        arrow.Get<SpawnedView>().Link.Object.Find<SphereCollider>()!.WorldBounds.Center;

    /// <summary>
    /// For the task "quest" the arrow at the quest book is the hint itself. For the others it is
    /// the book's own call and must not be pressed.
    /// </summary>
    static string Follow(TestIsland island, string task) =>
        Follow(island, () => ShowAsync(island, task), isInQuestBook: task == "quest");

    /// <summary>
    /// Answers the mill while it is still under construction; a test that needs it ready calls
    /// Unveil.
    /// </summary>
    static Entity BeginMill(TestIsland island)
    {
        island.GrowTo(3);
        island.Give(("coins", 1000), ("population", 20));
        return island.Construct("windmill-1", 27, 46);
    }

    /// <summary>
    /// Waiting alone leaves the building at ConstructionFinished, so it has to be finished as well
    /// before it can work.
    /// </summary>
    static void Unveil(TestIsland island, Entity building)
    {
        island.Await(building, BuildingState.ConstructionFinished);
        island.Finish(island.Get<IBuildingService>().FinishBuildingAsync(building));
    }

    /// <summary>Answers what has come of it: a dialog or an event.</summary>
    static string Follow(TestIsland island, Func<Task> showAsync, bool isInQuestBook = false)
    {
        var player = island.Player;
        var result = "";
        // Later events overwrite earlier ones, so the last step of the hint decides. If neither
        // comes and no dialog is open, the answer stays empty.
        island.Events.AddListener<ProductionStartedEvent>(started => result = started.GetType().Name);
        island.Events.AddListener<BuildingSetDownEvent>(built => result = built.GetType().Name);
        var hint = island.Start(async () =>
        {
            await showAsync();
            return true;
        });
        // Up to 12 presses with 2 seconds before each, so a hint has about 24 seconds. One that
        // still runs then fails below.
        for (var presses = 0; presses < 12 && !hint.IsCompleted; presses++)
        {
            player.RunFor(2);
            PressWhatIsShown(island, isInQuestBook);
        }
        player.RunFor(1);
        Assert.True(hint.IsCompleted);
        var views = island.Get<IUiStackingService>();
        // An open dialog goes before an event, even if work was begun or a building set down on
        // the way to it.
        return views.IsCategoryInUse(UiStackingCategory.Dialog) ? views.Views[^1].GetType().Name : result;
    }

    /// <summary>
    /// Presses the control under the newest arrow of the interface. If there is none, or it is at
    /// the quest book and that is not meant, the head of the arrow in the world is pressed; without
    /// that, nothing happens.
    /// </summary>
    static void PressWhatIsShown(TestIsland island, bool isInQuestBook = false)
    {
        var player = island.Player;
        var arrow = island.Get<Engine.Entities.World>().With<TutorialArrowTag>().With<SpawnedView>().First;
        if (player.Ui.All<UiFloatingArrowBehaviour>().LastOrDefault()?.Target is { } control
            && (control is not QuestBookButton || isInQuestBook))
            player.ClickAt(control.WindowBounds.Center);
        else if (arrow?.Get<SpawnedView>().Link.Object.Find<SphereCollider>() is { } head)
            player.ClickAt(island.Get<WorldCamera>().ToWindow(head.WorldBounds.Center).Point);
    }

    /// <summary>The quest book has one of its own while something in it is done.</summary>
    static IEnumerable<object> Pointers(TestIsland island) =>
    [
        .. island.Get<Engine.Entities.World>().With<TutorialArrowTag>(),
        .. island.Player.Ui.All<UiFloatingArrowBehaviour>().Where(pointer => pointer.Target is not QuestBookButton),
    ];

    /// <summary>
    /// The id of the group goes in as the id of the target, which is how this hint is told what to
    /// build.
    /// </summary>
    static Task ShowHowToBuildAsync(TestIsland island, string group, int count = 1) =>
        island.Get<IGuidanceService>().ShowGuidanceAsync(BuildingHints.Build, hint => hint.Add(new QuestGuidanceInput
        {
            TargetInventoryId = Design.BuildingGroups[group].Id.Value, TargetAmount = count,
        }));

    static Task ShowSourceAsync(TestIsland island, string good) =>
        island.Get<IGuidanceService>().ShowGuidanceAsync(ResourceHints.GetResource, hint => hint.Add(
            new QuestGuidanceInput
            {
                TargetInventoryId = Design.Resources[good].Item.Id,
                TargetInventoryGroupId = Design.Resources[good].Item.Group.Value,
            }));

    /// <summary>
    /// Where several quests have tasks that look alike, Tasks keeps the first, so story quests go
    /// before daily, festival and ship ones.
    /// </summary>
    static Task ShowAsync(TestIsland island, string name) => ShowAsync(island, Tasks[name].Task, Tasks[name].Quest);

    /// <summary>
    /// The task must have an entry in the design that says how it looks. Done is what has been
    /// achieved already: 1 of 3 leaves the hint 2 to lead to.
    /// </summary>
    static Task ShowAsync(TestIsland island, QuestTask task, int quest = 0, int done = 0) =>
        island.Get<IQuestTaskConfigUtils>()
            .PlayTaskGuidanceAsync(quest, task, Design.TryGetQuestTaskConfigData(task)!, done);

    /// <summary>
    /// Starts each hint twice: once to stop it right away, while it may still be setting up, and
    /// once to stop it after it has shown something. Faults are gathered, so one bad hint does not
    /// keep the others from being tested.
    /// </summary>
    static void Check(TestIsland island, IEnumerable<string> subjects, Func<string, Task> showAsync)
    {
        var player = island.Player;
        List<string> faults = [];
        foreach (var subject in subjects)
        {
            Begin();
            Stop();
            if (Pointers(island).Any()) faults.Add($"{subject}: stopped at once, its pointer stays");
            CloseAll();

            Begin();
            // Up to 40 steps of .1, so a hint has 4 seconds to show something, and a quick one
            // costs less.
            for (var waited = 0; waited < 40 && !IsAnythingShown(); waited++) player.RunFor(.1);
            // The hint for "quest" points at the quest book, which Pointers leaves out, so it
            // would seem to show nothing.
            if (!IsAnythingShown() && subject != "quest") faults.Add($"{subject}: shows nothing");
            Stop();
            if (Pointers(island).Any()) faults.Add($"{subject}: stopped halfway, its pointer stays");

            faults.AddRange(island.Errors.Select(error => $"{subject}: {error}"));
            // The list belongs to the island that all subjects share. Left as it is, these errors
            // would be blamed on the next one too.
            island.Errors.Clear();
            CloseAll();

            void Begin()
            {
                _ = island.Start(async () =>
                {
                    await showAsync(subject);
                    return true;
                });
                player.RunFor(.02);
            }
        }
        Assert.True(faults is [], string.Join('\n', faults));

        void Stop()
        {
            // Copied to a list first, since destroying a node changes the tree that is being
            // walked.
            foreach (var hint in player.Ui.Stage.Root.All<GuidanceController>().ToList()) hint.Destroy();
            player.RunFor(.1);
        }

        void CloseAll()
        {
            foreach (var text in player.Ui.All<FloatingText>().ToList()) text.Destroy();
            // Without an open dialog there is nothing to wait for, which spares half a second for
            // each such hint.
            if (!island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)) return;
            island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
            player.RunFor(.5);
        }

        // A hint may lead by words or open a dialog at once, so an arrow is not required.
        bool IsAnythingShown() => Pointers(island).Any() || player.Find<FloatingText>() is not null
            || island.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog);
    }
}
