/*
 * Drives the game's camera through simulated frames and checks where it ends up. The constructor
 * builds a host with the world and camera features, sets limits of 0 to 100 and places the camera
 * in their middle at zoom 40; xUnit makes a new instance for each test, so tests share no camera.
 * Step is the one place where time advances: it hands the host a player action and runs one frame,
 * and Pass, Drag and Release are built on it. Ground turns a pixel into the world point it shows
 * at that moment, which lets tests compare what lies under the pointer before and after a
 * movement.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class CameraTests : IDisposable
{
    static readonly Vector2 Left = new(500, 400), Right = new(700, 330);

    readonly NoScreen screen = new();
    readonly GameHost host;
    readonly IGameCamera camera;
    readonly WorldCamera eye;

    /// <summary>
    /// The features must be added before Complete, and the camera tool is fetched only after it.
    /// Limits come before the placement, and six frames then let the start settle before a test
    /// reads anything.
    /// </summary>
    public CameraTests()
    {
        host = new(screen, new NoTextures(), new FolderAssets("assets"));
        var setup = new GameSetup(host.Stage, options: null!);
        new WorldFeature().AddTo(setup);
        new CameraFeature().AddTo(setup);
        setup.Complete();
        camera = host.Stage.Tools.Get<IGameCamera>();
        eye = host.Camera;
        camera.SetLimits(new(0, 0), new(100, 100));
        camera.Place(new(50, 0, 50), 40);
        Pass(.1);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_grabbed_ground_stays_under_the_pointer()
    {
        var grabbed = Ground(Left);
        // The pointer rests for half a second, 30 frames, with the button still down, so no speed
        // is left when it is let go.
        Drag(Left, Right, rest: .5);
        Assert.True(Vector3.Distance(grabbed, Ground(Right)) < .05, $"{grabbed} is now at {Ground(Right)}");
        var before = camera.Position;
        Release();
        Pass(1);
        Assert.True(Vector3.Distance(before, camera.Position) < .1, "It rested before it was let go: no glide.");
    }

    [Fact]
    public void Throwing_zooming_and_keys_feel_alike_at_any_frame_rate()
    {
        var slow = PlayAt(30);
        var fast = PlayAt(144);
        Assert.True(Vector3.Distance(slow, fast) < .5, $"{slow} at 30 frames a second, {fast} at 144");
    }

    /// <summary>
    /// Plays the same script at a given frame rate and returns where the camera ends. It places the
    /// camera anew first, because both runs use the same host.
    /// </summary>
    Vector3 PlayAt(int frameRate)
    {
        camera.Place(new(50, 0, 50), 40);
        Drag(Left, Right, frameRate: frameRate);
        Release();
        Pass(2, frameRate);
        Step(1d / frameRate, input => input.Scroll(new(0, 3)));
        Pass(1, frameRate);
        Step(1d / frameRate, input => input.Press(Key.D));
        // The step that presses the key is the first frame of the hold, so counting starts at 1:
        // at 30 frames a second that is 1 + 14 = 15 frames, at 144 it is 1 + 71 = 72, half a
        // second in both.
        for (var held = 1; held < frameRate / 2; held++) Step(1d / frameRate, _ => { });
        Step(1d / frameRate, input => input.Release(Key.D));
        Pass(1, frameRate);
        return camera.Position;
    }

    [Fact]
    public void The_wheel_comes_nearer_at_the_pointer_and_goes_out_from_the_middle()
    {
        var under = Ground(Right);
        Step(1 / 60d, input => input.Pointer = Right);
        Step(1 / 60d, input => input.Scroll(new(0, 1)));
        Pass(1);
        Assert.InRange(camera.Zoom, 30, 31);
        // Coming nearer keeps the ground below the pointer in place, so the camera itself has to
        // move. Going out again must leave its position exactly as it was, which the last
        // assertion checks without tolerance.
        Assert.True(Vector3.Distance(under, Ground(Right)) < .2f);

        var middle = camera.Position;
        Step(1 / 60d, input => input.Scroll(new(0, -1)));
        Pass(1);
        Assert.InRange(camera.Zoom, 35, 45);
        Assert.Equal(middle, camera.Position);
    }

    [Fact]
    public void A_pinch_zooms_at_once_about_its_middle_and_neither_drags_nor_taps()
    {
        var taps = 0;
        host.Stage.Tools.Get<IInputService>().InputPerformed.Add(IslandInput.SelectGridObject, _ => taps++);
        var under = Ground(Right);
        Step(1 / 60d, input => input.Pointer = Right - new Vector2(10, 0));
        Step(1 / 60d, input => input.Press(Key.MouseLeft));
        Step(1 / 60d, input => input.SecondPointer = Right + new Vector2(10, 0));
        // The fingers start 20 pixels apart and end 32 apart with Right as their middle
        // throughout, so the zoom becomes 40 * 20 / 32 = 25 in this very frame, with no time to
        // glide.
        Step(1 / 60d, input =>
        {
            input.Pointer = Right - new Vector2(16, 0);
            input.SecondPointer = Right + new Vector2(16, 0);
        });
        Assert.Equal(25, camera.Zoom, .1);

        // Once the second finger is lifted, the first one travels far while still down. The ground
        // at Right must stay where it was, so what remains of a pinch does not turn into a drag.
        Step(1 / 60d, input => input.SecondPointer = null);
        Step(1 / 60d, input => input.Pointer = Left);
        Step(1 / 60d, input => input.Pointer = Right - new Vector2(10, 20));
        Pass(.1);
        Assert.True(Vector3.Distance(under, Ground(Right)) < .05f, $"{under} is now at {Ground(Right)}");
        Release();
        Assert.Equal(0, taps);
    }

    [Fact]
    public void Neither_a_drag_nor_a_flight_leaves_the_land()
    {
        var arrivals = 0;
        host.Stage.Events.AddListener<CameraReachedTargetEvent>(_ => arrivals++);
        // The target lies at X = 300, far beyond the limit of 100. The flight still has to
        // complete and report one arrival, at the limit, rather than wait for a point it cannot
        // reach.
        var flight = camera.FocusAsync(new(300, 0, 50));
        Pass(3);
        Assert.True(flight.IsCompleted && arrivals == 1);
        Assert.InRange(camera.Position.X, 99, 100);

        Drag(Right, Left, frameRate: 60);
        Drag(Right, Left, frameRate: 60);
        Release();
        Pass(2);
        Assert.InRange(camera.Position.X, -1, 101);
        Assert.InRange(camera.Position.Z, -1, 101);
    }

    [Fact]
    public void A_drag_that_returns_to_its_start_is_no_tap()
    {
        var taps = 0;
        host.Stage.Tools.Get<IInputService>().InputPerformed.Add(IslandInput.SelectGridObject, _ => taps++);
        // The pointer strays 24 pixels and comes back before the release, so comparing only the
        // press and release points would count a tap. The second drag ends 19 pixels away, which
        // is still near enough for one.
        Drag(Left, Left + new Vector2(24, 0));
        Step(1 / 60d, input => input.Pointer = Left);
        Release();
        Assert.Equal(0, taps);

        Drag(Left, Left + new Vector2(19, 0));
        Release();
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Released_keys_stop_the_camera()
    {
        Step(1 / 60d, input => input.Press(Key.W));
        Pass(.3);
        Step(1 / 60d, input => input.Release(Key.W));
        // Taken right after the frame of the release: the later comparison is exact, so no glide
        // may follow a key.
        var stopped = camera.Position;
        Pass(1);
        Assert.NotEqual(new(50, 0, 50), stopped);
        Assert.Equal(stopped, camera.Position);
    }

    [Fact]
    public void A_follow_outlasts_input_and_a_jump_and_takes_the_offset_and_zoom_of_its_target()
    {
        var ship = host.Stage.Tools.Get<Engine.Entities.World>().Create().Set(new WorldPosition(new(20, 0, 20)))
            .Set(new FocusSettings(new(3, 0))).Set(new OverriddenZoomTarget(28));
        camera.Follow(ship);
        // The jump is started after the follow and leads away from the ship. It has to complete
        // without ending the follow, and so does the drag after it.
        var jump = camera.FocusAsync(new(80, 0, 80), ZoomMode.ZoomUnchanged);
        Drag(Left, Right);
        Release();
        Pass(3);
        Assert.True(jump.IsCompleted && camera.IsFollowing);
        // The ship stands at X = 20 and its focus offset adds 3, hence 23. The zoom of 28 comes
        // from the ship too, not from the jump.
        Assert.True(Vector3.Distance(new(23, 0, 20), camera.Position) < .2f, $"{camera.Position}");
        Assert.Equal(28, camera.Zoom, .1);

        ship.Destroy();
        Pass(.1);
        Assert.False(camera.IsFollowing);
    }

    [Fact]
    public void The_rates_of_a_jump_can_be_overridden()
    {
        camera.Focus(new CameraJumpMode(new(90, 0, 50), ZoomTarget: 60)
        {
            OverwrittenMovementLerpValue = 50,
            OverwrittenZoomLerpValue = 1,
        });
        // If the rest of the way shrinks by exp(-rate * time), a rate of 50 leaves practically
        // nothing of the way to X = 90 after a quarter of a second, while a rate of 1 brings the
        // zoom from 40 to 60 - 20 * exp(-.25), about 44.4.
        Pass(.25);
        Assert.Equal(90, camera.Position.X, .2);
        Assert.InRange(camera.Zoom, 42, 47);
    }

    [Fact]
    public void A_zoom_pulled_beyond_its_range_springs_back_at_its_own_rate()
    {
        var settings = camera.ViewPoint.Get<CameraZoomSettings>();
        for (var i = 0; i < 60; i++) Step(1 / 60d, input => input.Scroll(new(0, 1)));
        Pass(.4);
        var pulled = settings.ZoomMinMax.Min - camera.Zoom;
        Pass(.25);
        // The overshoot has to be sizeable, since the ratio below divides by it. That ratio
        // compares the overshoot at two moments .25 seconds apart, so how far the wheel pulled
        // does not matter.
        Assert.True(pulled > .5);
        Assert.Equal(MathF.Exp(-settings.AutoZoomLerp * .25f), (settings.ZoomMinMax.Min - camera.Zoom) / pulled, .02);
    }

    [Fact]
    public void A_window_that_changes_its_size_shows_the_whole_map_again_unless_the_player_came_nearer()
    {
        using var map = host.Stage.Tools.Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.SeamlessZoomMode);
        var farthest = camera.ViewPoint.Get<CameraZoomSettings>().ZoomMinMax.Max;
        // The screen keeps its size from one round to the next, so the two sizes alternate and
        // each later round really changes it. The farthest zoom must return to the middle of the
        // limits, (50, 0, 50); at .8 of it the player's own place stays.
        foreach (var (zoom, isFitted) in new[] { (farthest, true), (farthest * .8f, false) })
            foreach (var size in new Vector2[] { new(1600, 720), new(1280, 720) })
            {
                camera.Place(new(20, 0, 70), zoom);
                Pass(.1);
                screen.Size = size;
                Pass(2);
                var expected = isFitted ? new Vector3(50, 0, 50) : new(20, 0, 70);
                Assert.True(Vector3.Distance(expected, camera.Position) < .2f, $"{camera.Position} at {size}");
                Assert.Equal(zoom, camera.Zoom, .1);
            }
    }

    [Fact]
    public void The_preferred_zoom_is_the_one_that_rests_while_no_mode_is_on()
    {
        camera.SetZoom(60);
        Pass(2);
        // The mode is entered only after the zoom of 60 has come to rest, and it stays on until
        // the test ends. Where the zoom rests from then on must not replace the preferred level.
        using var selected = host.Stage.Tools.Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.BuildingSelectedMode);
        camera.SetZoomToDefault();
        Pass(2);
        Assert.Equal(60, camera.PreferredZoomLevel);
    }

    [Fact]
    public void A_drag_stops_at_the_limit_without_sliding_along_it_and_finds_its_ground_again()
    {
        camera.Place(new(99, 0, 50), 40);
        Pass(.1);
        var grabbed = Ground(Left);
        // Bringing the grabbed ground to this pixel would move the camera by 8 in X and 5 in Z,
        // from (99, 50) to (107, 55). On that line it meets X = 100 at Z of about 50.6; sliding on
        // along the limit would reach Z = 55, which the range below rules out.
        var beyond = eye.ToWindow(grabbed - new Vector3(8, 0, 5)).Point;
        Drag(Left, beyond, rest: .2);
        Assert.InRange(camera.Position.X, 99, 101);
        Assert.InRange(camera.Position.Z, 50, 52);

        // Measured with the camera at its limit: the pixel lies 4 units inwards, so the camera can
        // follow to about X = 96 and the grabbed point has to be under the pointer again.
        var back = eye.ToWindow(grabbed + new Vector3(4, 0, 0)).Point;
        Step(1 / 60d, input => input.Pointer = back);
        Pass(.2);
        Assert.True(Vector3.Distance(grabbed, Ground(back)) < .05, $"{grabbed} is now at {Ground(back)}");
        Release();
    }

    /// <summary>
    /// Uses the camera as it stands now, so take a point before moving if it is to be compared
    /// later. A pixel that shows no ground makes this throw.
    /// </summary>
    Vector3 Ground(Vector2 pixel) => eye.GroundAt(pixel)!.Value;

    /// <summary>
    /// Moves to the start, presses, then crosses to the end in a third of a second at any rate
    /// given here: 10 frames at 30, 20 at 60, 48 at 144. The button stays down; the caller ends the
    /// drag with Release.
    /// </summary>
    void Drag(Vector2 from, Vector2 to, double rest = 0, int frameRate = 60)
    {
        Step(1d / frameRate, input => input.Pointer = from);
        Step(1d / frameRate, input => input.Press(Key.MouseLeft));
        var frames = frameRate / 3;
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / frames);
            Step(1d / frameRate, input => input.Pointer = at);
        }
        Pass(rest, frameRate);
    }

    void Release() => Step(1 / 60d, input => input.Release(Key.MouseLeft));

    /// <summary>
    /// Runs idle frames, rounding a broken count up; zero seconds run none. Keys and buttons that
    /// are down stay down meanwhile.
    /// </summary>
    void Pass(double seconds, int framesPerSecond = 60)
    {
        for (var i = 0; i < seconds * framesPerSecond; i++) Step(1d / framesPerSecond, _ => { });
    }

    void Step(double seconds, Action<InputState> player)
    {
        host.Player = player;
        host.Frame(seconds);
    }
}
