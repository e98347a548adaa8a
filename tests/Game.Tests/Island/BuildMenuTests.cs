/*
 * Plays the build menu as a player would, with key presses, clicks and simulated time on a test
 * island, and checks what is then built, held, selected or charged. SetDown chains the helpers:
 * FindCard opens the menu with B and turns to the right tab, the card is clicked, and Confirm
 * presses Enter. What IBuildingPlacement holds links the steps, because placing goes on after the
 * key press. Tests therefore wait for an empty hand before they look up a new building, and time
 * has to run between inputs for the interface to accept them.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class BuildMenuTests
{
    [Fact]
    public void A_cottage_is_chosen_set_down_and_unveiled()
    {
        using var island = new TestIsland().Enter();
        SetDown(island, "house-1");
        // SetDown returns right after Enter, while the house may still be in the hand.
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);

        // The island starts with a house-1 of its own, so the test relies on this lookup answering
        // with the one just set down. The Construction state confirms that it did.
        var house = island.Building("house-1");
        Assert.True(house.IsIn(BuildingState.Construction));
        island.Await(house, BuildingState.ConstructionFinished);
        // The tap unveils the finished house, which then starts to earn without any order from the
        // player.
        island.Tap(house);
        island.Await(house, BuildingState.Production);
    }

    [Fact]
    public void While_the_camera_flies_to_what_is_unveiled_clicks_mean_what_was_there_before()
    {
        using var island = new TestIsland().Enter();
        SetDown(island, "windmill-1");
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        var mill = island.Building("windmill-1");
        island.Await(mill, BuildingState.ConstructionFinished);
        // Starting six units beside the mill gives the camera a distance to fly when the mill is
        // unveiled. The second that follows lets the view settle before positions are measured.
        island.Get<IGameCamera>().Place(mill.Get<WorldPosition>().Value + new Vector3(-6, 0, 0));
        island.Player.RunFor(1);
        var house = island.Building("house-1");
        // Both window positions are taken before the flight, because the later click has to use
        // the old picture.
        var (sign, rent) = (SignOf(mill), SignOf(house));
        // Without rent to collect, the click on the old position could change nothing and the test
        // would prove nothing.
        Assert.True(house.IsIn(BuildingState.Collectable));

        island.Player.ClickAt(sign);
        island.Player.RunFor(.4);
        // The rent sign must have moved by more than 50 window units. Otherwise a click at its old
        // place would also hit it at its new one.
        Assert.True(Vector2.Distance(rent, SignOf(house)) > 50);
        island.Player.ClickAt(rent);
        island.Player.Until(() => !house.IsIn(BuildingState.Collectable));
        island.Await(mill, BuildingState.Idle);
        island.Player.RunFor(1);
        // Once the flight is over, a tap has to count for the current picture again, so it selects
        // the mill where it now stands.
        island.Tap(mill);

        island.Player.Until(() => island.Get<IBuildingSelection>().Selected.Current == mill);
    }

    [Fact]
    public void After_a_second_unveiling_clicks_mean_what_was_there_before_that_one()
    {
        using var island = new TestIsland(frame: 1 / 60d).Enter();
        ((NoScreen)island.Get<IScreen>()).Size = new(1920, 1080); // Both houses are in sight.
        // Fetched before the second house-1 is set down, since the same lookup answers with the
        // new house afterwards.
        var rented = island.Building("house-1");
        SetDown(island, "windmill-1");
        SetDown(island, "house-1");
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        var (mill, house) = (island.Building("windmill-1"), island.Building("house-1"));
        island.Await(mill, BuildingState.ConstructionFinished);
        island.Await(house, BuildingState.ConstructionFinished);
        island.Get<IGameCamera>().Place(mill.Get<WorldPosition>().Value + new Vector3(-6, 0, 0));
        island.Player.RunFor(1);

        island.Player.ClickAt(SignOf(mill));
        island.Player.RunFor(1.2);
        // Measured after the first flight and just before the second unveiling. A position kept
        // from before the first flight would belong to a picture that no longer counts.
        var rent = SignOf(rented);
        island.Player.ClickAt(SignOf(house));
        island.Player.RunFor(.4);
        Assert.True(Vector2.Distance(rent, SignOf(rented)) > 50);
        // The second flight has run for 0.4 seconds, so this hits the rented house only if clicks
        // are read against the view from before that flight.
        island.Player.ClickAt(rent);

        island.Player.Until(() => !rented.IsIn(BuildingState.Collectable));
    }

    [Fact]
    public void A_click_on_the_sign_for_news_goes_there()
    {
        using var island = new TestIsland().Enter();
        island.GrowTo(6);
        // Called for its side effect: it leaves the menu open on the tab of the flower bed. The
        // card itself is not needed.
        FindCard(island, "flower-bed-1");
        var row = island.Player.Wait<ConstructionBuildingScroller>();
        var news = island.Player.Wait<NewsAhead>();
        // The sign can be there before it has anything to press, so its press area is awaited
        // separately.
        island.Player.Until(() => news.Find<PressArea>() is not null, limit: 1);

        island.Player.Click(news.Find<PressArea>()!);

        // The first card starts at the row's beginning. A negative side means that the row has
        // scrolled past it.
        island.Player.Until(() => row.SideOf(0) < 0, limit: 1);
    }

    [Fact]
    public void What_cant_be_had_stays_in_the_menu()
    {
        using var island = new TestIsland().Enter();
        var manor = FindCard(island, "manor-1");
        Assert.False(manor.Item.IsPurchaseAllowed);
        island.Player.Click(manor);
        // A full second gives a wrongly accepted click time to disable the card or put the manor
        // into the hand.
        island.Player.RunFor(1);
        Assert.True(manor.IsEnabled);
        Assert.Null(island.Get<IBuildingPlacement>().Held.Current);
    }

    [Fact]
    public void With_all_builders_busy_the_chosen_building_waits_for_the_first_who_is_free()
    {
        using var island = new TestIsland().Enter();
        SetDown(island, "windmill-1");
        SetDown(island, "house-1");
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        island.Player.Click(FindCard(island, "field-1"));

        var busy = island.Player.Wait<ConstructionLimitReachedDialog>();
        // One progress view for each of the two sites, the windmill and the new house, which
        // together use up the builders.
        Assert.Equal(2, busy.All<ConstructionProgressView>().Count());
        Assert.Null(island.Get<IBuildingPlacement>().Held.Current);

        // No input follows the dialog. The controls appear only because a builder becomes free and
        // the field chosen earlier is then put into the hand.
        island.Player.Wait<PlacementControls>();
        Assert.True(island.Building("house-1").IsIn(BuildingState.ConstructionFinished));
    }

    [Fact]
    public void While_the_player_is_asked_for_gems_no_building_is_chosen_and_a_builder_who_is_free_by_then_costs_none()
    {
        using var island = new TestIsland().Enter();
        SetDown(island, "windmill-1");
        SetDown(island, "house-1");
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        island.Player.Click(FindCard(island, "field-1"));
        // This is the live balance, not a number, so reading Current again at the end shows
        // whether gems were spent.
        var gems = island.Get<IPlayerInventoryService>().Held(TestIsland.Design.Constants.HardCurrency);
        var before = gems.Current;
        island.Player.Click(island.Player.Wait<ConstructionLimitReachedDialog>().All<SkipButton>().Last());
        var question = island.Player.Wait<SkipTimerConfirmationDialog>();

        // The house is finished while the question is still open. The extra second shows that the
        // free builder alone does not put the field into the hand until the player has answered.
        island.Await(island.Building("house-1"), BuildingState.ConstructionFinished);
        island.Player.RunFor(1);
        Assert.Null(island.Get<IBuildingPlacement>().Held.Current);
        island.Player.Click(question.Find<SkipButton>()!);

        island.Player.Wait<PlacementControls>();
        Assert.Equal(before, gems.Current);
    }

    [Fact]
    public void Whoever_looks_at_a_site_that_keeps_a_builder_busy_has_put_the_preview_away()
    {
        using var island = new TestIsland().Enter();
        island.Player.Click(FindCard(island, "house-1"));
        island.Player.Wait<PlacementControls>();
        // Takes one build slot away after the card was accepted. The windmill site then occupies
        // the last builder, so the limit is met only when the preview is confirmed.
        island.Give(("buildSlots", -1));
        var site = island.Construct("windmill-1", 28, 49);
        Confirm(island);

        var busy = island.Player.Wait<ConstructionLimitReachedDialog>();
        island.Player.RunFor(.5);
        island.Player.Click(busy.FindControl("builders.show")!);

        island.Player.Until(() => island.Get<IBuildingSelection>().Selected.Current == site);
        Assert.Null(island.Get<IBuildingPlacement>().Held.Current);
        // Compares the whole flag value, so a placement mode left behind next to the selection
        // would fail here.
        Assert.Equal(TidewoodFlag.BuildingSelectedMode, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    [Fact]
    public void What_is_new_is_counted_until_it_was_seen_and_again_when_its_limit_grows()
    {
        using var island = new TestIsland().Enter();
        var seen = island.Get<IBuildingSeenStatusService>();
        bool IsNew(string name) => seen.ShouldBuildingBeMarkedAsUnseen(TestIsland.Design.Buildings[name]);
        Assert.Equal((true, false, false), (IsNew("windmill-1"), IsNew("house-1"), IsNew("bakery-1")));

        // Building the windmill ends its newness, while reaching level 2 makes the house and the
        // bakery count as new.
        island.Build("windmill-1", 28, 49);
        island.GrowTo(2);
        Assert.Equal((false, true, true), (IsNew("windmill-1"), IsNew("house-1"), IsNew("bakery-1")));

        var badge = island.Player.Wait<BuildButton>().All<CountBadge>().Single();
        var before = badge.Count;
        // Opening the menu at the house is what marks it as seen. This happens some time later,
        // hence the wait on the next line.
        FindCard(island, "house-1");
        island.Player.Until(() => !IsNew("house-1"));
        // The badge falls by exactly one, so seeing the house must not count off other news.
        Assert.Equal(before - 1, badge.Count);
    }

    [Fact]
    public void A_path_grows_stone_by_stone_the_way_it_began()
    {
        using var island = new TestIsland().Enter();
        island.Player.Click(FindCard(island, "path-1"));
        island.Player.Wait<PlacementControls>();
        island.Get<IBuildingPlacement>().Move(new(30, 50));
        // The tuple is evaluated from left to right, and each call sets down one stone and waits
        // for the next, so the three places are in building order.
        var (first, second, third) = (Next(island), Next(island), Next(island));
        // The step must repeat: stones at (30,50) and (31,50), for instance, would call for the
        // third at (32,50).
        Assert.Equal((second.X - first.X, second.Y - first.Y), (third.X - second.X, third.Y - second.Y));

        var before = Paths();
        island.Player.RunFor(.3);
        // Five quick presses without waiting for the next stone in between. Each must still lay
        // one, so the count has to rise by five.
        for (var i = 0; i < 5; i++)
        {
            island.Player.Press(Key.Enter);
            island.Player.RunFor(.05);
        }
        island.Player.Until(() => Paths() == before + 5);

        island.Player.Press(Key.Escape);
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        // A path needs no unveiling; it is Idle as soon as it lies there.
        Assert.Equal(BuildingState.Idle, island.Building("path-1").Get<BuildingState>());

        // The stone in the hand carries PreviewTag and is left out, otherwise the count would be
        // one too high while placing goes on.
        int Paths() => island.Get<BuildingRecords>().Own.Without<PreviewTag>()
            .Count(each => each.Get<Building>().Type.Name == "path-1");
    }

    [Fact]
    public void Each_island_opens_the_menu_where_the_player_has_left_it()
    {
        using var island = new TestIsland(sample: 12);
        // The first round finds both menus at tab 0 and leaves them at 3 and 1. The second must
        // read back 3 and 1, so neither island may overwrite the other's tab.
        Assert.Equal((0, 0), (Leave("house-1", at: 3), Leave("chocolate-kitchen-1", at: 1)));
        Assert.Equal((3, 1), (Leave("house-1", at: 0), Leave("chocolate-kitchen-1", at: 0)));

        int Leave(string building, int at)
        {
            // Selecting a building takes the player to its island. It is unselected again before B
            // is pressed, so that the key opens the menu there.
            island.Get<IBuildingSelection>().Select(island.Building(building));
            island.Player.RunFor(3);
            island.Get<IBuildingSelection>().UnselectBuildings();
            island.Player.RunFor(1);
            island.Player.Press(Key.B);
            var tabs = island.Player.Wait<ConstructionDialogLayout>().Tabs;
            // Read before the tab is changed, because the answer is where the menu opened and not
            // where it is left.
            var before = tabs.Open;
            tabs.Open = at;
            island.Player.Press(Key.Escape);
            island.Player.Until(() => island.Player.Find<ConstructionDialogLayout>() is null);
            return before;
        }
    }

    static Vector2 SignOf(Entity building) => building.Get<WorldSign>().Node.WindowBounds.Center;

    /// <summary>Sets down the stone in the hand, once it is there. Answers where.</summary>
    static GridTransform Next(TestIsland island)
    {
        var held = island.Get<IBuildingPlacement>().Held;
        var stone = held.Current!.Value;
        var place = stone.Get<GridTransform>();
        Confirm(island);
        // Waiting for any stone would end at once, as the old one can still be in the hand. Only a
        // different entity shows that the next has come.
        island.Player.Until(() => held.Current is { } next && next != stone);
        return place;
    }

    /// <summary>
    /// Waits for an empty hand first, so calls can follow one another. It does not wait for its own
    /// placement to end; callers do that when they need the building.
    /// </summary>
    static void SetDown(TestIsland island, string building)
    {
        island.Player.Until(() => island.Get<IBuildingPlacement>().Held.Current is null);
        island.Player.Click(FindCard(island, building));
        Confirm(island);
    }

    /// <summary>The controls are deaf for a frame after the hand has changed, whenever an answer caused that.</summary>
    static void Confirm(TestIsland island)
    {
        island.Player.Wait<PlacementControls>();
        island.Player.RunFor(.3);
        island.Player.Press(Key.Enter);
    }

    /// <summary>
    /// Expects the menu to be closed, as B is pressed to open it. The card's tab is the numeric
    /// value of its building group's category.
    /// </summary>
    static ConstructionBuildingItemView FindCard(TestIsland island, string building)
    {
        island.Player.RunFor(.5); // After a placement, the build button is deaf until it is back.
        island.Player.Press(Key.B);
        var group = TestIsland.Design.BuildingGroups[TestIsland.Design.Buildings[building].BuildingGroupId];
        island.Player.Wait<ConstructionDialogLayout>().Tabs.Open = (int)group.Category;
        island.Player.Wait<ConstructionBuildingItemView>(IsWanted);
        return island.Player.Ui.All<ConstructionBuildingItemView>().First(IsWanted);

        // A card without an item yet compares null with the name and is passed over.
        bool IsWanted(ConstructionBuildingItemView card) => card.Item?.Building.Name == building;
    }
}
