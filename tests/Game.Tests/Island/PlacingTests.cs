/*
 * Drives the placing of buildings through simulated input on a sample island and checks what the
 * game's world holds afterwards. A test puts a building in the hand by a long press, by a call to
 * the placement service or by creating a preview, lets frames run, then uses the controls beside
 * it and looks at Held, Fits and the entity's components. GridTransform holds the position shown,
 * while BuildingParam.Grid holds the committed one, so comparing the two tells a move in progress
 * from a finished one. Because input and animation need frames, RunFor or Until stands between
 * most actions and their checks.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class PlacingTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test and each row of a theory, so no test
    /// sees buildings or amounts changed by another.
    /// </summary>
    readonly TestIsland island = new TestIsland().Enter();

    static Id<BuildingGroundType> Home => TestIsland.Design.BuildingGrounds["home"].Id;

    IBuildingPlacement Placement => island.Get<IBuildingPlacement>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_long_press_lifts_a_building_that_then_follows_the_pointer_until_it_is_set_down()
    {
        var house = island.Building("house-1");
        var home = house.Get<GridTransform>();
        // The ring is gone again by the time the drag returns, so it has to be caught in the
        // moment the long tap is performed. Looking for it afterwards could only prove its
        // absence.
        LongTapRing? ring = null;
        island.Get<IInputService>().InputPerformed.Add(
            IslandInput.BuildingLongTap, _ => ring = island.Player.Find<LongTapRing>());
        Drag(house, new(0, 0, -2));
        Assert.NotNull(ring); // It fills up until the building is lifted, and goes then.
        Assert.Null(island.Player.Find<LongTapRing>());
        // Two tiles along negative Z in the world are two less in the grid's Y. Only the shown
        // position has moved so far; the committed one on the next line changes once the third
        // control is clicked.
        Assert.Equal(home with { Y = home.Y - 2 }, house.Get<GridTransform>());
        Assert.Equal(home, house.Get<BuildingParam>().Grid.ToTransform());

        island.Player.Click(Controls[2]);
        island.Player.Until(() => Placement.Held.Current is null);
        Assert.Equal(home with { Y = home.Y - 2 }, house.Get<BuildingParam>().Grid.ToTransform());
    }

    [Fact]
    public void A_lifted_building_is_dragged_by_what_the_player_sees_of_it()
    {
        var field = island.Building("field-1");
        var home = field.Get<GridTransform>();
        Placement.StartMovementOfBuilding(field);
        island.Player.RunFor(1);

        var camera = island.Get<WorldCamera>();
        // The camera's view direction is flattened onto the ground, so this is a step of 1.3 tiles
        // away from the viewer. Raised by .9, the point is seen still higher in the window, so the
        // ground behind the pointer lies farther off than the point aimed at. A drag that looked
        // only at the ground tile under the pointer could miss the building here.
        var farEdge = Vector3.Normalize(camera.Forward with { Y = 0 }) * 1.3f;
        var body = camera.ToWindow(field.Get<WorldPosition>().Value + farEdge + new Vector3(0, .9f, 0)).Point;
        // No hold is needed, since the building is already in the hand.
        island.Player.Drag(body, body + new Vector2(200, 0));

        Assert.NotEqual(home, field.Get<GridTransform>());
    }

    [Fact]
    public void A_long_press_on_anything_else_is_a_usual_click()
    {
        // The monument is taken from another sample than the one the class enters, so this test
        // works on an island of its own and disposes of it itself.
        using var grown = new TestIsland(sample: 9).Enter();
        var monument = grown.Get<Engine.Entities.World>().With<AchievementEntityTag>().First!.Value;
        Entity? tapped = null;
        grown.Events.AddListener<InteractedWithObjectEvent>(tap => tapped = tap.Entity);
        grown.Get<IGameCamera>().Place(monument.Get<WorldPosition>().Value);
        grown.Player.RunFor(1);
        var place = monument.Get<WorldPosition>().Value + new Vector3(0, .4f, 0);
        // The same .6 lifts a building in Drag. Here it must end as a tap on the monument, with no
        // floating text in between.
        grown.Player.Hold(grown.Get<WorldCamera>().ToWindow(place).Point, .6);
        Assert.Null(grown.Player.Find<FloatingText>());
        grown.Player.RunFor(.1);
        Assert.Equal(monument, tapped);
    }

    [Fact]
    public void A_building_that_has_no_room_stays_in_the_hand_until_it_is_put_back()
    {
        var house = island.Building("house-1");
        var home = house.Get<GridTransform>();
        // Five tiles along X and one along Z bring the house to where it doesn't fit, so the
        // confirming click that follows has to leave it held.
        Drag(house, new(5, 0, 1));
        Assert.False(Placement.Fits.Current);
        island.Player.Click(Controls[2]);
        island.Player.RunFor(1);
        // Waiting a fixed time matters here: Until would have nothing to wait for when the
        // expected result is that nothing changes.
        Assert.Equal(house, Placement.Held.Current);

        island.Player.Click(Controls[0]);
        island.Player.Until(() => Placement.Held.Current is null);
        Assert.Equal(home, house.Get<GridTransform>());
    }

    [Fact]
    public void What_is_said_beside_the_controls_covers_none_of_them()
    {
        Placement.StartMovementOfBuilding(island.Building("house-1"));
        island.Player.RunFor(1);
        var cross = Controls[0].WindowBounds;
        // The text is asked for just one height of the cross below its centre, where it would
        // crowd the controls unless it were moved aside.
        island.Get<IFloatingTextService>().ShowText(
            cross.Center + new Vector2(0, cross.Height), LocalizerParams.CreateText("refusals.other"));

        // Long enough for the text to settle, yet short enough that it still exists; the lookup
        // below relies on that.
        island.Player.RunFor(1.2);
        var text = island.Player.Find<FloatingText>()!.WindowBounds;
        Assert.All(Controls, control => Assert.False(control.WindowBounds.Overlaps(text)));
    }

    [Fact]
    public void A_new_building_finds_room_by_itself_and_turns_when_asked()
    {
        var type = TestIsland.Design.Buildings["flower-bed-1"];
        Placement.CreatePreviewBuilding(type, Home, PlaceBuildingType.Construct);
        island.Player.RunFor(2);
        // Nobody has moved the preview, so the free place was found by the placement itself.
        Assert.True(Placement.Fits.Current);
        island.Player.Click(Controls[1]);
        island.Player.Click(Controls[2]);
        island.Player.Until(() => Placement.Held.Current is null);
        var placed = island.Building("flower-bed-1");
        island.Player.Until(() => placed.Has<BuildingView>());
        Assert.True(placed.Get<GridTransform>().IsRotated);
        // A negative determinant means the matrix flips handedness. A mere rotation would keep it
        // positive, so this tells mirroring from turning the model.
        Assert.True(placed.Get<BuildingView>().Model.WorldMatrix.GetDeterminant() < 0, "Its model isn't mirrored.");
    }

    [Fact]
    public void A_turned_building_comes_to_stand_across_the_tapped_tile()
    {
        var gate = Placement.CreatePreviewBuilding(
            TestIsland.Design.Buildings["moon-gate-1"], Home, PlaceBuildingType.Construct)!.Value;
        Placement.Rotate();
        island.Player.RunFor(2);
        // The point is the middle of tile (31, 48). Turned, the gate is 1 wide and 3 high, so its
        // footprint starts at (31, 47) and covers rows 47 to 49, with the tapped tile in the
        // middle.
        island.Player.ClickAt(island.Get<WorldCamera>().ToWindow(new(31.5f, 0, 48.5f)).Point);
        island.Player.RunFor(.5);
        Assert.Equal(new Footprint(31, 47, Width: 1, Height: 3), gate.Footprint);
    }

    [Fact]
    public void A_new_building_stays_in_the_hand_when_one_is_tapped_that_stands_on_no_tiles()
    {
        using var grown = new TestIsland(sample: 12).Enter();
        var placement = grown.Get<IBuildingPlacement>();
        var held = placement.CreatePreviewBuilding(
            TestIsland.Design.Buildings["flower-bed-1"], Home, PlaceBuildingType.Construct);
        grown.FlyToAndTap(grown.Building("library-1"));
        grown.Player.RunFor(.5);
        Assert.Equal(held, placement.Held.Current);
    }

    [Fact]
    public void A_premium_building_takes_a_second_press()
    {
        // The with expression makes a changed copy, so the shared design keeps its own flag for
        // other tests.
        var type = TestIsland.Design.Buildings["flower-bed-1"] with { IsPremium = true };
        var coins = island.Amount("coins");
        Placement.CreatePreviewBuilding(type, Home, PlaceBuildingType.Construct);
        island.Player.RunFor(2);
        // Enter counts as the first press and must cost nothing. The click on the confirming
        // control is the second, and only then do the coins go down.
        island.Player.Press(Key.Enter);
        island.Player.RunFor(1);
        Assert.Equal(coins, island.Amount("coins"));

        island.Player.Click(Controls[2]);
        island.Player.Until(() => island.Amount("coins") < coins);
    }

    [Fact]
    public void Before_edit_mode_is_unlocked_a_long_press_only_names_the_level()
    {
        // An empty list locks the features again that the sample island has unlocked, edit mode
        // among them.
        island.Get<FeatureUnlockService>().SetUnlockedFeatureIds([]);
        var place = island.Building("fountain-1").Get<WorldPosition>().Value;
        island.Player.Hold(island.Get<WorldCamera>().ToWindow(place).Point, .6);

        island.Player.Wait<Localizer>(label => label.Shows?.ToString().Contains("unlock.moveLocked") == true);
        // No flag is set, so the long press has shown its message without entering a mode.
        Assert.Equal(TidewoodFlag.None, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    /// <summary>
    /// The house fits at (31, 36), so tapping the storage commits it there. At (35, 42) it doesn't
    /// fit, so the same tap returns it to where it was lifted. Either way the storage ends up in
    /// the hand.
    /// </summary>
    [Theory]
    [InlineData(31, 36, true)]
    [InlineData(35, 42, false)]
    public void A_tap_on_another_building_commits_the_move_or_takes_it_back_and_goes_on_there(int x, int y, bool fits)
    {
        var (house, storage) = (island.Building("house-1"), island.Building("storage-1"));
        var home = house.Get<GridTransform>();
        Placement.StartMovementOfBuilding(house);
        island.Get<IGameCamera>().Place(new(31.5f, 0, 42));
        island.Player.RunFor(.5);
        island.Player.ClickAt(island.Get<WorldCamera>().ToWindow(new(31.5f, 0, 48.5f)).Point);
        island.Player.RunFor(.5);
        // The tap hit tile (31, 48), and the house's origin lies one tile before it on both axes.
        Assert.Equal(new(30, 47), house.Get<GridTransform>());
        island.Get<BuildingPlacement>().Move(new(x, y));
        island.Player.RunFor(.5);

        island.Tap(storage);
        island.Player.Until(() => Placement.Held.Current == storage);
        Assert.Equal(fits ? new(x, y) : home, house.Get<GridTransform>());
        // Shown and committed position must agree in both cases, or the house would be left
        // looking moved without being so.
        Assert.Equal(house.Get<GridTransform>(), house.Get<BuildingParam>().Grid.ToTransform());
    }

    [Fact]
    public void Place_requests_take_presents_one_after_the_other_and_take_the_tiles_of_a_preview()
    {
        var statue = TestIsland.Design.Buildings["statue-1"];
        // Two presents for the two requests below: the amount reaches zero only if both requests
        // are carried out.
        ItemTransaction[] presents = [new(statue.Item, 2)];
        island.Ask(new AddItemsCheatRequest { Item = { presents.ToRepeatedItemParams() } });
        var preview = Placement.CreatePreviewBuilding(statue, Home, PlaceBuildingType.Construct)!.Value;
        island.Player.RunFor(1);
        Assert.Equal(Rgb.White, preview.Get<BuildingView>().Find<Effects>()!.Appearance.Outline);
        var world = island.Get<Engine.Entities.World>();
        // Both requests exist before another frame runs, so the game meets them together and has
        // to work them off in turn.
        world.Create().Set(new PlaceRequest(statue.Id));
        world.Create().Set(new PlaceRequest(statue.Id));

        island.Player.Until(() => island.Get<IPlayerInventoryService>().GetAmount(statue.Item) == 0);
        island.Player.RunFor(.1);
        // The preview itself hasn't moved. It stops fitting because a placed statue now stands on
        // its tiles, and its outline leaves white to show it.
        Assert.False(Placement.Fits.Current);
        Assert.NotEqual(Rgb.White, preview.Get<BuildingView>().Find<Effects>()!.Appearance.Outline);
    }

    [Fact]
    public void A_replaced_session_puts_the_held_building_back()
    {
        var house = island.Building("house-1");
        var home = house.Get<GridTransform>();
        Drag(house, new(0, 0, -6));

        island.Events.SendEvent(new LoginDetectedEvent());
        // No frame runs after the event is sent, so the building must be put back and the mode
        // left while the event is being handled.
        Assert.Equal(home, house.Get<GridTransform>());
        Assert.Equal(TidewoodFlag.None, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    /// <summary>
    /// Looked up anew at each use, after waiting for the controls to appear. The tests rely on
    /// their order: the first puts the building back, the second turns it and the third confirms.
    /// </summary>
    SignButton[] Controls => [.. island.Player.Wait<PlacementControls>().All<SignButton>()];

    /// <summary>By so many tiles.</summary>
    void Drag(Entity building, Vector3 way)
    {
        // Both ends are converted to window points before the drag starts, so the camera should be
        // at rest. The hold of .6 is what makes the press long enough to lift the building.
        var camera = island.Get<WorldCamera>();
        var from = building.Get<WorldPosition>().Value;
        island.Player.Drag(camera.ToWindow(from).Point, camera.ToWindow(from + way).Point, hold: .6);
    }
}
