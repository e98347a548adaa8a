/*
 * Plays through selecting buildings on a test island: clicks go in through the simulated player,
 * and the tests read back the selection, the camera lock and the HUD. xUnit makes a new instance
 * of the class for each case, so each starts on an island of its own that Dispose ends. Time
 * passes only when a test asks for it with RunFor, Wait and the like, so the order and length of
 * these calls are part of what is tested. Tap and DoubleClick include a pause afterwards; tests
 * about exact timing drive the player directly instead.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Conditions;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class SelectionTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();

    /// <summary>
    /// Read anew on each use, so an assertion sees the selection as it is after the latest click.
    /// </summary>
    Entity? Selected => island.Get<IBuildingSelection>().Selected.Current;

    /// <summary>
    /// The camera counts as free when the scroll action is not blocked in the input service.
    /// </summary>
    bool CanScroll => !island.Get<IInputService>().IsInputActionBlocked(IslandInput.Scroll);

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_tap_on_another_building_only_deselects_and_frees_the_camera()
    {
        var (tree, pine) = (island.Building("cherry-tree-1"), island.Building("pine-1"));
        var isSelected = island.Get<BuildingConditions>().IsSelectedBuildingDestructibleCondition();
        Tap(tree);
        Assert.Equal(tree, Selected);
        Assert.True(isSelected.Current);
        Assert.False(CanScroll);

        // This tap is used up by ending the selection of the tree. The pine is selected only by
        // the next tap, when nothing is selected any more.
        Tap(pine);
        Assert.Null(Selected);
        Assert.False(isSelected.Current);
        Assert.True(CanScroll);
        Assert.False(island.Get<IGameCamera>().IsFollowing);

        Tap(pine);
        Assert.Equal(pine, Selected);
    }

    [Theory]
    [InlineData(TidewoodFlag.None)]
    [InlineData(TidewoodFlag.Visiting)]
    public void A_double_click_selects_and_moves_an_earlier_selection(TidewoodFlag mode)
    {
        var (tree, pine) = (island.Building("cherry-tree-1"), island.Building("pine-1"));
        // On a visit both buildings must carry the tag of another player's property, so they are
        // marked before the mode is switched on.
        foreach (var building in (Entity[])[tree, pine])
            if (mode == TidewoodFlag.Visiting) building.Set<OtherPlayerOwnedTag>();
        island.Get<ITidewoodGlobalsService>().Add(mode);
        DoubleClick(tree);
        Assert.Equal(tree, Selected);
        // Unlike a single tap, a double click gets past the earlier selection: its two clicks end
        // with the pine selected.
        DoubleClick(pine);
        Assert.Equal(pine, Selected);
    }

    [Fact]
    public void A_click_that_ends_a_selection_does_nothing_else_and_a_second_one_collects()
    {
        var (tree, field, house) =
            (island.Building("cherry-tree-1"), island.Building("field-1"), island.Building("house-1"));
        // Both must have something to collect at the start, or the later checks that it is gone
        // would pass without any click.
        Assert.True(field.IsIn(BuildingState.Collectable) && house.IsIn(BuildingState.Collectable));
        Tap(tree);
        Tap(house);
        Assert.Null(Selected);
        Assert.True(house.IsIn(BuildingState.Collectable));
        Tap(house);
        Assert.False(house.IsIn(BuildingState.Collectable));

        // The first click of the pair ends the selection of the tree and the second collects from
        // the field. The field itself is not selected by that.
        Tap(tree);
        DoubleClick(field);
        Assert.False(field.IsIn(BuildingState.Collectable));
        Assert.Null(Selected);
    }

    [Fact]
    public void A_click_that_is_too_early_for_a_button_of_the_selected_building_keeps_it_selected()
    {
        var tree = island.Building("cherry-tree-1");
        island.Get<IBuildingSelection>().Select(tree);
        // After .2 the HUD is there to be found, but its buttons do not act on a click yet. A
        // longer wait here would test an ordinary button click instead.
        island.Player.RunFor(.2);
        island.Player.PointAt(island.Player.Find<BuildingHud>()!.Find<HudButton>()!.WindowBounds.Center);
        island.Player.Press(Key.MouseLeft);
        island.Player.RunFor(.1);
        Assert.Equal(tree, Selected);
    }

    [Fact]
    public void A_click_ends_a_selection_although_something_else_has_just_come_up_there()
    {
        var tree = island.Building("cherry-tree-1");
        Tap(tree);
        // Pointing, adding the panel and pressing follow each other with no time between them. The
        // Tap helper would not do, as the panel has to come up after the pointer is in place and
        // before the press.
        island.Player.PointAt(island.Get<WorldCamera>().ToWindow(tree.Get<WorldPosition>().Value).Point);
        island.Get<UiRoot>()[UiStackingCategory.InGameNotification].Add(new Panel());
        island.Player.Press(Key.MouseLeft);
        island.Player.RunFor(.1);
        Assert.Null(Selected);
    }

    [Fact]
    public void A_forwarded_tap_selects_its_target()
    {
        var (tree, pine) = (island.Building("cherry-tree-1"), island.Building("pine-1"));
        // The tap lands where the tree stands, yet the selection has to be the pine that the
        // forward names.
        Tap(tree.Set(new InteractionForward(pine)));
        Assert.Equal(pine, Selected);
    }

    [Fact]
    public void The_widest_hud_fits_a_small_window_with_large_text()
    {
        var window = new Rect(0, 0, 800, 600);
        // This test needs a larger sample world with a bakery in it, so it enters a second island
        // beside the one of the class.
        using var grown = new TestIsland(sample: 8).Enter();
        ((NoScreen)grown.Get<IScreen>()).Size = new(800, 600);
        grown.Get<UiRoot>().PlayersFactor = 1.5f;
        grown.Get<IBuildingSelection>().Select(grown.Get<BuildingRecords>().Own
            .First(building => building.Get<Building>().Type.Name.StartsWith("bakery")));
        grown.Player.RunFor(1);

        var buttons = grown.Player.Wait<BuildingHud>().All<HudButton>().Select(button => button.WindowBounds).ToList();
        Assert.NotEmpty(buttons);
        // A button lies wholly in the window when Within has nothing to change about its bounds.
        Assert.All(buttons, bounds => Assert.Equal(bounds, bounds.Within(window)));
    }

    [Fact]
    public void What_was_just_collected_is_counted_beside_the_buttons_of_a_selected_building()
    {
        // This calls the island's own Tap, not the helper below, so no 1.5 seconds go by and the
        // counter of the collected goods is still up when the house is selected.
        island.Tap(island.Building("field-1"));
        island.Get<IBuildingSelection>().Select(island.Building("house-1"));
        var counter = island.Player.Wait<ItemStorageDisplay>();
        island.Player.RunFor(.5);
        Assert.True(counter.IsEnabled);
        Assert.DoesNotContain(island.Player.Wait<BuildingHud>().All<HudButton>(),
            button => button.WindowBounds.Overlaps(counter.WindowBounds));
    }

    [Fact]
    public void What_somebody_hands_over_is_counted_above_the_speech_bubble_also_in_a_small_window()
    {
        ((NoScreen)island.Get<IScreen>()).Size = new(800, 600);
        // The conversation stays open while the test goes on, so its task is not awaited.
        _ = island.Start(() => island.Get<IConversationService>().ShowConversationAsync("teaBreak"));
        var bubble = island.Player.Wait<SpeechBalloon>();
        ItemTransaction wheat = new(TestIsland.Design.Resources["wheat"].Item, 1);
        island.Loop.Post(() => island.Get<IFlyingRewardPelletService>().DropPellets([wheat], default));
        var counter = island.Player.Wait<ItemStorageDisplay>();
        island.Player.RunFor(.5);
        Assert.True(counter.IsEnabled);
        Assert.False(bubble.WindowBounds.Overlaps(counter.WindowBounds));
    }

    [Fact]
    public void A_visited_building_offers_nothing_and_leaves_the_own_of_that_id_alone()
    {
        var own = island.Building("fountain-1");
        // The grid position is changed on a clone, so the player's own fountain keeps its record.
        // The two then share an id but stand in different places.
        var record = own.Get<BuildingParam>().Clone();
        record.Grid = new GridTransform(28, 49).ToParam();
        island.Get<IBuildingService>().SetData([record], isPlayerData: false, isComplete: true);
        // The same name now finds the visited fountain, which the next line makes sure of.
        var visited = island.Building("fountain-1");
        Assert.NotEqual(own, visited);

        island.Get<IBuildingSelection>().Select(visited);
        Assert.Empty(island.Player.Wait<BuildingHud>().All<Button>());
        Assert.False(island.Get<IBuildingPlacement>().StartMovementOfBuilding(visited));

        // An empty but complete list of visited buildings removes the visited fountain and with it
        // the selection, while the own one with the same id must survive.
        island.Get<IBuildingService>().SetData([], isPlayerData: false, isComplete: true);
        Assert.True(own.Exists);
        Assert.Null(Selected);
    }

    void DoubleClick(Entity building)
    {
        island.Player.DoubleClickAt(island.Get<WorldCamera>().ToWindow(building.Get<WorldPosition>().Value).Point);
        island.Player.RunFor(1);
    }

    /// <summary>
    /// The 1.5 seconds let the tap take effect and keep two calls in a row apart as separate taps.
    /// </summary>
    void Tap(Entity building)
    {
        island.Tap(building);
        island.Player.RunFor(1.5);
    }
}
