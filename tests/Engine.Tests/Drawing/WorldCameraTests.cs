using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Tests.Drawing;

public sealed class WorldCameraTests
{
    readonly WorldCamera camera = new() { Target = new(7, 0, -3), Distance = 60, WindowSize = new(1600, 900) };

    [Theory]
    [InlineData(800, 450, 0)]
    [InlineData(1, 1, 0)]
    [InlineData(1599, 20, 2.5f)]
    [InlineData(300, 880, -1)]
    public void A_window_point_leads_to_the_ground_and_back(float x, float y, float height)
    {
        var ground = camera.GroundAt(new(x, y), height)!.Value;
        var (point, isBehind) = camera.ToWindow(ground);

        Assert.Equal(height, ground.Y, 1e-3f);
        Assert.False(isBehind);
        Assert.Equal(0, Vector2.Distance(new(x, y), point), 0.1f);
        Assert.True(camera.Sees(new(ground, ground)));
    }

    [Fact]
    public void The_middle_of_the_window_is_the_target() =>
        Assert.Equal(0, Vector3.Distance(camera.Target, camera.GroundAt(new(800, 450))!.Value), 1e-2f);

    [Fact]
    public void Above_the_horizon_there_is_no_ground()
    {
        camera.Rotation = WorldCamera.Facing(yaw: 1, pitch: 0);

        Assert.Null(camera.GroundAt(new(800, 100), height: -5));
        Assert.NotNull(camera.GroundAt(new(800, 800), height: -5));
    }

    [Fact]
    public void What_lies_behind_is_told_apart_and_not_seen()
    {
        var behind = camera.Position - camera.Forward * 10;

        Assert.True(camera.ToWindow(behind).IsBehind);
        Assert.False(camera.Sees(new(behind, behind)));
    }
}
