using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class CameraTests : IDisposable
{
    static readonly Vector2 Left = new(500, 400), Right = new(700, 330);

    readonly GameHost host;
    readonly IGameCamera camera;
    readonly WorldCamera eye;

    public CameraTests()
    {
        host = new(new NoScreen(), new NoTextures(), new FolderAssets("assets"));
        var setup = new GameSetup(host.Stage, options: null!);
        new WorldFeature().AddTo(setup);
        setup.Complete();
        (camera, eye) = (host.Stage.Tools.Get<IGameCamera>(), host.Camera);
        camera.SetLimits(new(0, 0), new(100, 100));
        camera.Place(new(50, 0, 50), 40);
        Pass(.1);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_grabbed_ground_stays_under_the_pointer()
    {
        var grabbed = Ground(Left + new Vector2(30, 0));
        Drag(Left, Right, rest: .5);
        Assert.True(Vector3.Distance(grabbed, Ground(Right)) < 1, $"{grabbed} is now at {Ground(Right)}");
        var before = camera.Position;
        Release();
        Pass(1);
        Assert.True(Vector3.Distance(before, camera.Position) < .1, "It rested before it was let go: no glide.");
    }

    [Fact]
    public void Throwing_zooming_and_keys_feel_alike_at_any_frame_rate()
    {
        var (slow, fast) = (PlayAt(30), PlayAt(144));
        Assert.True(Vector3.Distance(slow, fast) < .5, $"{slow} at 30 frames a second, {fast} at 144");
    }

    Vector3 PlayAt(int frameRate)
    {
        camera.Place(new(50, 0, 50), 40);
        Drag(Left, Right, frameRate: frameRate);
        Release();
        Pass(2, frameRate);
        Step(1d / frameRate, input => input.Scroll(new(0, 3)));
        Pass(1, frameRate);
        Step(1d / frameRate, input => input.Press(Key.D));
        Pass(.5, frameRate);
        Step(1d / frameRate, input => input.Release(Key.D));
        Pass(1, frameRate);
        return camera.Position;
    }

    [Fact]
    public void The_wheel_zooms_towards_the_pointer()
    {
        var under = Ground(Right);
        Step(1 / 60d, input => (input.Pointer, _) = (Right, 0));
        Step(1 / 60d, input => input.Scroll(new(0, 4)));
        Pass(1);
        Assert.True(camera.Zoom < 30);
        Assert.True(Vector3.Distance(under, Ground(Right)) < .2f);
    }

    [Fact]
    public void Neither_a_drag_nor_a_flight_leaves_the_land()
    {
        var arrivals = 0;
        host.Stage.Events.AddListener<CameraReachedTargetEvent>(_ => arrivals++);
        var flight = camera.FocusAsync(new(300, 0, 50));
        Pass(3);
        Assert.True(flight.IsCompleted && arrivals == 1);
        Assert.InRange(camera.Position.X, 99, 100.1f);

        Drag(Right, Left, frameRate: 60);
        Drag(Right, Left, frameRate: 60);
        Release();
        Pass(2);
        Assert.InRange(camera.Position.X, 0, 100.1f);
        Assert.InRange(camera.Position.Z, 0, 100.1f);
    }

    Vector3 Ground(Vector2 pixel) => eye.GroundAt(pixel)!.Value;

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
