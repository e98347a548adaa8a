using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class ViewportTests : IDisposable
{
    readonly EntityGame game = new();
    readonly WorldCamera camera = new();
    readonly Scenery scenery = new();

    public ViewportTests()
    {
        game.Stage.Tools.Add(camera);
        game.Stage.Tools.Add(scenery);
        game.Systems.AddShared();
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(100, 0, false)]
    [InlineData(100, 2, false)]
    [InlineData(0, 500, true)] // covers the window, though all its corners lie outside
    public void The_target_follows_whether_the_entity_is_in_the_window(float x, float boxSize, bool isSeen)
    {
        var target = game.Stage.Root.Add(new SceneObject { Active = !isSeen });
        var viewport = game.Stage.Root.Add(new ViewportBasedStartAndDestroyAuthoring(target)
        {
            BoxExpansions = new(boxSize),
            Visible = ActionOnEvent.Enable, PartiallyVisible = ActionOnEvent.Enable, Invisible = ActionOnEvent.Disable,
        });
        viewport.SetLookupEntity(game.World.Create().Set(new WorldPosition(new(x, 0, 0))));
        game.Frames();
        Assert.Equal(isSeen, target.Active);

        target.Active = !isSeen;
        game.Frames();
        Assert.Equal(!isSeen, target.Active);
    }

    [Fact]
    public void A_circle_moves_with_its_entity_and_faces_the_camera()
    {
        var line = game.Stage.Root.Add(new LineRenderer());
        var ship = game.World.Create().Set(new DrawCircleData(2)).Set(new LineRendererComponent(line))
            .Set<WorldPosition>();
        game.Frames();
        ship.Set(new WorldPosition(new(1, 0, 3)));
        game.Frames();

        Assert.Equal(101, line.PositionCount);
        EntityGame.Near(new(1, 0, 5), line.GetPosition(0));
        EntityGame.Near(new(3, 0, 3), line.GetPosition(25));
        var drawn = new LivelyModels();
        scenery.Update();
        scenery.AddLively(drawn, camera, 0);
        var corners = drawn.Triangles.Vertices;
        var front = Vector3.Cross(corners[1].Position - corners[0].Position, corners[2].Position - corners[0].Position);
        Assert.True(Vector3.Dot(front, camera.Forward) < 0);
    }
}
