/*
 * Checks the zoomed-out map of all islands and what lies over the world near the window's edges:
 * signs, timers, off-screen badges and counters. The tests steer the camera, let time run and then
 * compare window positions, entity transforms and the active mode. ZoomTo and MoveUp bring the
 * camera to where a test needs it, and BoundsOf tells whether a whole island is in view. Time has
 * to run after each camera move, because modes, signs and flights only follow as the game
 * advances.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Data.HappinessBonuses;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class OverviewTests : IDisposable
{
    /// <summary>
    /// Created for each test and disposed of after it, so camera and mode start out the same every
    /// time.
    /// </summary>
    readonly TestIsland island = new TestIsland().Enter();

    IGameCamera Camera => island.Get<IGameCamera>();

    WorldCamera Eye => island.Get<WorldCamera>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void On_the_map_houses_grow_and_benches_and_signs_give_way_and_a_tap_brings_everything_back()
    {
        var (house, bench) = (island.Building("house-1"), island.Building("bench-1"));
        // The true place, read before the map opens, because the map gives buildings another
        // position and scale. The last checks compare with it.
        var home = house.Get<WorldPosition>();
        Camera.Place(new(42, 0, 36)); // The middle of the map.
        ZoomTo(float.MaxValue);
        Assert.Equal(new(new(2)), house.Get<WorldScale>());
        Assert.False(bench.Get<SpawnedView>().Link.Object.Active);
        Assert.False(house.Get<WorldSign>().Node.Active);
        // The name is passed along so that a failure tells which island sticks out of the window.
        Assert.All(TestIsland.Design.BuildingGrounds,
            ground => Assert.True(Eye.SeesAllOf(BoundsOf(ground)), ground.Name));

        // Shifts the spot the camera flies to by 1 in x and 2 in z. The distance check below
        // expects exactly this offset from the house.
        house.Set(new FocusSettings(new(1, 2)));
        // The position is read again, as the house has moved for the map. The aim is one unit
        // above its foot, to hit the body.
        island.Player.ClickAt(Eye.ToWindow(house.Get<WorldPosition>().Value + Vector3.UnitY).Point);
        island.Player.RunFor(3);
        Assert.Equal(TidewoodFlag.None, island.Get<ITidewoodGlobalsService>().ActiveFlags);
        Assert.True(house.IsIn(BuildingState.Collectable), "A tap on the map only flies.");
        Assert.Equal((home, new WorldScale()), (house.Get<WorldPosition>(), house.Get<WorldScale>()));
        Assert.True(Vector3.Distance(home.Value + new Vector3(1, 0, 2), Camera.Position) < .2f);
        Assert.True(bench.Get<SpawnedView>().Link.Object.Active && house.Get<WorldSign>().Node.Active);
    }

    [Theory]
    [InlineData("button")]
    [InlineData("wheel")]
    public void The_map_shows_all_islands_from_anywhere_and_back_leads_to_where_one_was(string way)
    {
        // A spot away from the islands' middle, so that the way back can be told from a plain
        // return to the centre.
        var far = new Vector3(100, 0, 80);
        Camera.Place(far);
        island.Player.RunFor(1);
        if (way == "button") island.Player.Click(island.Player.Wait<MapHudButton>());
        // Runs for the wheel alone: up to 20 notches outwards at the window's middle, with a pause
        // after each so that the zoom can follow.
        for (var steps = 0; way == "wheel" && steps < 20; steps++)
        {
            island.Player.Scroll(Eye.WindowSize / 2, -1);
            island.Player.RunFor(.1);
        }

        island.Player.RunFor(4);
        Assert.All(TestIsland.Design.BuildingGrounds,
            ground => Assert.True(Eye.SeesAllOf(BoundsOf(ground)), ground.Name));

        // Both ways in share this way out. Escape must lead back to the spot where the map was
        // opened, give or take one unit.
        island.Player.Press(Key.Escape);
        island.Player.RunFor(4);
        Assert.InRange(Vector3.Distance(far, Camera.Position), 0, 1);
    }

    [Fact]
    public void A_click_on_a_locked_island_of_the_map_leads_nowhere()
    {
        ZoomTo(float.MaxValue);
        var locked = TestIsland.Design.BuildingGrounds["parrotKey"].Layout.GetCenterPosition();
        island.Player.ClickAt(Eye.ToWindow(locked).Point);
        island.Player.RunFor(3);
        // The map is still active after three seconds, so the click has started no flight.
        Assert.Equal(TidewoodFlag.SeamlessZoomMode, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    [Fact]
    public void A_sign_that_is_carried_past_the_bottom_buttons_never_lies_below_them()
    {
        var house = island.Building("house-1");
        var sign = house.Get<WorldSign>().Node;
        var button = island.Player.Wait<StorageButton>().WindowBounds;
        // The camera's view direction laid flat on the ground, a quarter of a unit long. The
        // vector below is the same step turned a quarter to the left.
        var ahead = Vector3.Normalize(Eye.Forward with { Y = 0 }) * .25f;
        var left = new Vector3(ahead.Z, 0, -ahead.X);
        Camera.Place(house.Get<WorldPosition>().Value, 30);
        var lowest = 0f;

        for (var steps = 0; steps < 200; steps++)
        {
            island.Player.RunFor(.05);
            var foot = Eye.ToWindow(house.Get<WorldPosition>().Value).Point;
            // Keeps the house above the button while it sinks. When the camera goes left, things
            // in the window go right, so a house left of the button calls for a step to the left.
            // Once it is in line, steps ahead carry it down.
            var step = foot.X < button.X ? left : foot.X > button.Right ? -left : ahead;
            Camera.Place(Camera.Position + step, 30);
            if (!sign.Active) break;
            Assert.False(sign.WindowBounds.Overlaps(button));
            // Bottom grows downwards, so the maximum is the lowest point the sign reached while it
            // was visible.
            lowest = MathF.Max(lowest, sign.WindowBounds.Bottom);
        }

        // Shows that the sign really came close before it vanished; otherwise one that hid early
        // would pass. With a button top at 1000 and a height of 80, the lowest point must lie from
        // 960 to 1000.
        Assert.InRange(lowest, button.Y - button.Height / 2, button.Y);
    }

    [Fact]
    public void A_house_just_below_the_counters_keeps_a_small_sign_that_collects_its_rent()
    {
        var house = island.Building("house-1");
        var (place, sign) = (house.Get<WorldPosition>().Value, house.Get<WorldSign>().Node);
        Camera.Place(place, 30);
        island.Player.RunFor(.1);
        // The width with plenty of room, read before the house goes up to the counters. There the
        // sign must shrink by more than a fifth.
        var usual = sign.WindowBounds.Width;
        MoveUp(place, 140, zoom: 30);

        Assert.True(sign.Active);
        // Divided by Unit, the sign's upper edge is in interface units, like the 140 for the
        // house, and so doesn't depend on the window's size.
        Assert.InRange(sign.WindowBounds.Y / island.Get<UiRoot>().Unit, 100, 110);
        Assert.True(sign.WindowBounds.Width < usual * .8f);
        // Even the small sign has to catch a click: the rent is collected once the house is no
        // longer Collectable.
        island.Player.ClickAt(sign.WindowBounds.Center);
        island.Player.Until(() => !house.IsIn(BuildingState.Collectable));
    }

    [Fact]
    public void The_timers_of_neighbouring_sites_make_way_for_each_other()
    {
        // Three signs one unit apart, close enough to cover each other unless they are moved.
        var timers = Enumerable.Range(0, 3).Select(tiles =>
        {
            var timer = new TimeSign(default);
            island.Get<Engine.Entities.World>().Create()
                .Set(new WorldPosition(Camera.Position + Vector3.UnitX * tiles)).HangSign(timer, isInFront: true);
            return timer;
        }).ToList();
        island.Player.RunFor(.1);

        // Sorted from top to bottom, as it doesn't matter which timer gives way. Each must end
        // where the next begins, to within one pixel, which rules out both overlaps and gaps.
        var places = timers.Select(timer => timer.WindowBounds).OrderBy(place => place.Y).ToList();
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.Equal(pair.First.Bottom, pair.Second.Y, tolerance: 1));
    }

    [Fact]
    public void Escape_leads_from_the_map_back_to_where_the_player_was()
    {
        var home = island.Building("house-1").Get<WorldPosition>().Value;
        Camera.Place(home, 30);
        ZoomTo(float.MaxValue);

        island.Player.Press(Key.Escape);
        island.Player.RunFor(3);
        Assert.Equal(TidewoodFlag.None, island.Get<ITidewoodGlobalsService>().ActiveFlags);
        Assert.InRange(Vector3.Distance(home, Camera.Position), 0, 2);
    }

    [Fact]
    public void What_comes_or_is_moved_while_the_map_shows_takes_its_place_on_it_at_once()
    {
        ZoomTo(float.MaxValue);
        var house = island.Building("house-1");
        var onMap = house.Get<WorldPosition>();
        // Puts the house back on its original position, as a move in the world would. Within a
        // tenth of a second the open map must take it to its place on the map again.
        house.Set(new WorldPosition(house.Get<SeamlessZoomInput>().OriginalPosition));
        // The tower, the marker and the flag are made while the map is already open. They missed
        // the zoom itself and must still take on its final state: scale 3, disabled and scale 4.
        var tower = Camera.ViewPoint.World.Create().Set<WorldScale>().Set(SeamlessZoomInput.InPlace(default, 3));
        var marker = Camera.ViewPoint.World.Create().Set<DisableOnZoomTag>();
        var flag = island.Player.Ui.Stage.Root.Add(new SceneObject());
        flag.Add(new ObjectSeamlessZoomBehaviour { FinalZoomScale = 4 });
        island.Player.RunFor(.1);
        Assert.Equal(onMap, house.Get<WorldPosition>());
        Assert.Equal((new Vector3(3), new Vector3(4)), (tower.Get<WorldScale>().Value, flag.Scale));
        Assert.NotEqual(DisabledType.None, marker.Get<DisabledByType>().Value);

        // Leaving the map must undo it as well: the flag is back at scale 1 and the marker is
        // enabled.
        ZoomTo(50);
        Assert.Equal((Vector3.One, DisabledType.None), (flag.Scale, marker.Get<DisabledByType>().Value));
    }

    [Fact]
    public void Ripe_wheat_outside_the_window_shows_at_the_edge_and_its_badge_leads_there()
    {
        var field = island.Building("field-1");
        Camera.Place(field.Get<WorldPosition>().Value);
        island.Player.RunFor(.5);
        // The indicator exists even while the field is in sight, with its button switched off. The
        // same badge can therefore be followed through the whole test.
        var badge = island.Player.Wait<OffScreenIndicator>(ShowsWheat).Button;
        Assert.False(badge.IsEnabled);

        // Moves the camera so far that the field leaves the window on the left. The badge's centre
        // must then lie between 2 and 15 percent of the width: at the edge, but not cut off.
        Camera.Place(field.Get<WorldPosition>().Value + new Vector3(35, 0, -25), 30);
        island.Player.RunFor(.5);
        Assert.InRange(badge.WindowBounds.Center.X / Eye.WindowSize.X, .02f, .15f);

        island.Player.Click(badge);
        island.Player.RunFor(3);
        Assert.True(Eye.SeesPoint(field.Get<WorldPosition>().Value) && !badge.IsEnabled);

        island.Tap(field);
        // Harvesting takes the field back to Idle. After that the wheat indicator must be gone
        // altogether, not just switched off as it is when the field is in view.
        island.Await(field, BuildingState.Idle);
        island.Player.RunFor(.1);
        Assert.Null(island.Player.Find<OffScreenIndicator>(ShowsWheat));
    }

    [Fact]
    public void Over_open_water_a_single_badge_shows_the_way_home()
    {
        Camera.Place(new(130, 0, 110));
        island.Player.RunFor(1);
        // So far out, the badge for the wheat gives way, and the one still enabled is the way
        // home.
        Assert.Null(island.Player.Find<OffScreenIndicator>(ShowsWheat));
        island.Player.Click(island.Player.Wait<OffScreenIndicator>(indicator => indicator.Button.IsEnabled).Button);
        island.Player.RunFor(3);
        // An id other than 0 means that the camera is over an island again.
        Assert.NotEqual(0, island.Get<ITidewoodGlobalsService>().ActiveIslandViewId);
    }

    [Fact]
    public void Over_a_locked_island_the_happiness_counter_stays_with_the_own_one()
    {
        var counter = island.Player.Wait<HappinessHudButton>().Find<Label>()!;
        island.Player.RunFor(3); // It counts up after the login.
        var happiness = counter.Text.Text;
        var parrotKey = new Vector3(100, 0, -10);
        // Focus flies there instead of jumping. The distance is checked afterwards, so the counter
        // is sure to be compared over the locked island.
        Camera.Focus(parrotKey);
        island.Player.RunFor(3);
        Assert.True(Vector3.Distance(parrotKey, Camera.Position) < 1);
        Assert.Equal(happiness, counter.Text.Text);
    }

    [Fact]
    public void Over_one_island_nothing_points_to_what_waits_on_another()
    {
        using var grown = new TestIsland(sample: 12).Enter();
        // Sample 12 has a second island open, and the camera looks at its cocoa grove. Whatever
        // waits at home must not bring up an enabled badge here.
        grown.Get<IGameCamera>().Place(grown.Building("cocoa-grove-1").Get<WorldPosition>().Value, 58);
        grown.Player.RunFor(1);
        Assert.DoesNotContain(grown.Player.Ui.All<OffScreenIndicator>(), badge => badge.Button.IsEnabled);
    }

    [Theory]
    [InlineData(800, 600)]
    [InlineData(1080, 2400)]
    public void The_map_fits_a_window_that_changes_its_size(int width, int height)
    {
        Camera.Place(new(42, 0, 36));
        // The map has to be open before the window changes, so that it is the new size alone that
        // makes it fit again.
        ZoomTo(float.MaxValue);
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        island.Player.RunFor(3);
        Assert.All(TestIsland.Design.BuildingGrounds,
            ground => Assert.True(Eye.SeesAllOf(BoundsOf(ground)), ground.Name));
    }

    [Theory]
    [InlineData("name")]
    [InlineData("board")]
    [InlineData("grass")]
    [InlineData("shore")]
    public void A_click_on_an_island_of_the_map_frames_it_wherever_it_lands(string what)
    {
        Camera.Place(new(42, 0, 36));
        ZoomTo(float.MaxValue);
        var name = island.Player.Wait<IslandNameSignText>();
        var board = island.Get<Engine.Entities.World>().With<IslandNameSignTag>().First!.Value.Get<WorldPosition>();
        var middle = TestIsland.Design.BuildingGrounds[BuildingGroundType.Home].Layout.GetCenterPosition();
        // Walks from the middle towards smaller z, one unit at a time, while DistanceToShore is
        // below -1. It ends just inside the edge of the land, where a click is most likely to miss
        // the island.
        var shore = middle;
        while (island.Get<ISeaService>().DistanceToShore(shore) < -1) shore.Z--;
        island.Player.ClickAt(what switch
        {
            "name" => name.WindowBounds.Center,
            "board" => Eye.ToWindow(board.Value).Point,
            "grass" => Eye.ToWindow(new(50, 0, 30)).Point,
            _ => Eye.ToWindow(shore).Point,
        });
        island.Player.RunFor(3);
        // Whichever part was hit, the camera ends at the middle of the ground and not at the point
        // clicked.
        Assert.InRange(Vector3.Distance(middle, Camera.Position), 0, 1);
    }

    [Fact]
    public void A_sign_kept_clear_of_the_counters_never_slides_onto_what_stands_in_front()
    {
        var house = island.Building("house-1");
        var (place, sign) = (house.Get<WorldPosition>().Value, house.Get<WorldSign>().Node);
        Camera.Place(place, 58);
        island.Player.RunFor(.1);
        Assert.True(sign.Active);
        // The check runs after every step and not only at the end, since the sign could slide down
        // too far on the way.
        MoveUp(place, 95, zoom: 58, () =>
        {
            // The window height of a point two tiles nearer in both directions, where the next
            // thing in front may stand. Larger values lie lower, so a sign whose bottom exceeds it
            // would cover that.
            var front = Eye.ToWindow(place + new Vector3(2, 0, 2)).Point.Y;
            Assert.False(sign.Active && sign.WindowBounds.Bottom > front);
        });
        // At the end there is no room left between the counters and what stands in front, so the
        // sign hides.
        Assert.False(sign.Active);
    }

    [Fact]
    public void An_island_with_levels_shows_its_own_once_it_is_open()
    {
        var center = TestIsland.Design.BuildingGrounds["parrotKey"].Layout.GetCenterPosition();
        Camera.Place(center);
        island.Player.RunFor(1);
        Assert.Null(island.Player.Find<IslandLevelDisplay>());

        using var grown = new TestIsland(design: TestIsland.Design.StartingAt(12)).Enter();
        // Home shows no level display even on the grown island; it appears only once the camera is
        // over the other one.
        Assert.Null(grown.Player.Find<IslandLevelDisplay>());
        grown.Get<IGameCamera>().Place(center);
        var shown = grown.Player.Wait<IslandLevelDisplay>(display => ShowsLevel(display, 1));

        // What has brought the next level still flies there: the bar is empty, and doesn't run full once more.
        var renown = TestIsland.Design.Resources["parrotRenown"].Item;
        // Must be held back before the gift, or the amount would count as arrived at once. The
        // hold lasts until the end of the test.
        using var flying = grown.Get<IPlayerInventoryService>().HoldBack(new(renown, 60));
        grown.Give(("parrotRenown", 60));
        grown.Player.Until(() => ShowsLevel(shown, 2), what: "the next level");
        grown.Player.RunFor(.3);
        Assert.Equal(0, shown.Find<ProgressBar>()!.ShownShare);

        // Compares the label's whole text, so that a 12 isn't taken for a 2.
        static bool ShowsLevel(IslandLevelDisplay display, int level) =>
            display.All<Label>().Any(label => label.Text.Text == $"{level}");
    }

    /// <summary>Takes the camera back until a place is that far below the window's upper edge.</summary>
    void MoveUp(Vector3 place, float top, float zoom, Action? onStep = null)
    {
        // The flattened view direction turned round: as the camera backs away, the place rises in
        // the window. There are at most 200 steps of a quarter unit, 50 units in all. The limit is
        // in interface units, so a top of 140 at a Unit of 2 means 280 pixels.
        var back = Vector3.Normalize(Eye.Forward with { Y = 0 }) * -.25f;
        for (var steps = 0; steps < 200 && Eye.ToWindow(place).Point.Y > top * island.Get<UiRoot>().Unit; steps++)
        {
            Camera.Place(Camera.Position + back, zoom);
            island.Player.RunFor(.05);
            onStep?.Invoke();
        }
    }

    /// <summary>
    /// Three seconds let the zoom and the change of mode come to an end. With float.MaxValue the
    /// camera goes out as far as it can, which opens the map.
    /// </summary>
    void ZoomTo(float zoom)
    {
        Camera.SetZoom(zoom);
        island.Player.RunFor(3);
    }

    /// <summary>
    /// Counts icons in inactive nodes too, as the badge is also looked for while it isn't showing;
    /// an indicator that is itself disabled doesn't count.
    /// </summary>
    static bool ShowsWheat(OffScreenIndicator indicator) =>
        !indicator.IsDisabled && indicator.All<IconView>(inactiveToo: true).Any(icon => icon.Icon == "wheat");

    static Bounds BoundsOf(BuildingGroundType ground)
    {
        var corner = ground.Layout.OriginPosition.ToVector3();
        // A flat box at ground level: the layout's width runs along x and its height along z.
        return new(corner, corner + new Vector3(ground.Layout.WidthInTiles, 0, ground.Layout.HeightInTiles));
    }
}
