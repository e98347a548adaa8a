/*
 * Checks what depends on the camera's window: switching objects by the visibility of an entity,
 * measuring the bounds of its view, and drawing circles. The camera and scenery are added as stage
 * tools before the shared systems. Visibility tests tie a ViewportBasedStartAndDestroyAuthoring to
 * an entity, run a frame and read whether the target object is active. The circle test goes on to
 * the triangles that the scenery produces from the line.
 */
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
        game.Stage.Tools.AddTool(camera);
        game.Stage.Tools.AddTool(scenery);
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
        // Starts in the state opposite to the expected one, so the test passes only if the action
        // was really carried out.
        var target = game.Stage.Root.Add(new SceneObject { Active = !isSeen });
        var viewport = game.Stage.Root.Add(new ViewportBasedStartAndDestroyAuthoring(target)
        {
            BoxExpansions = new(boxSize),
            Visible = ActionOnEvent.Enable, PartiallyVisible = ActionOnEvent.Enable, Invisible = ActionOnEvent.Disable,
        });
        viewport.SetLookupEntity(game.World.Create().Set(new WorldPosition(new(x, 0, 0))));
        game.Frames();
        Assert.Equal(isSeen, target.Active);

        // Turned round by hand while the visibility stays the same. The next frame must leave it
        // alone, because actions follow a change of visibility and are not repeated every frame.
        target.Active = !isSeen;
        game.Frames();
        Assert.Equal(!isSeen, target.Active);
    }

    [Theory]
    [InlineData(CheckMethod.RenderBounds)]
    [InlineData(CheckMethod.Collider)]
    public void Measured_bounds_move_and_scale_with_the_entity(CheckMethod method)
    {
        game.Stage.Tools.AddTool(new Colliders());
        var link = new SceneObjectEntityLink();
        // The view stands far outside, but its scale of 2 carries the arm to 100 - 2 * 50 = 0, the
        // middle of the window. At a scale of .1 the arm stands at 100 - 5 = 95, which is outside.
        var view = game.Stage.Root.Add(new SceneObject { Position = new(100, 0, 0), Scale = new(2) });
        view.Add(link);
        var arm = view.Add(new ModelObject { Position = new(-50, 0, 0) });
        // One triangle gives the arm bounds for RenderBounds; the sphere below does the same for
        // Collider. Both cases share this setup.
        arm.Model = new([new(Vector3.One, default, Rgb.White, 0), default, default]);
        arm.Add(new SphereCollider { Layer = "test" });
        // Position and scale are repeated on the entity, as the measured bounds are moved and
        // scaled by its components.
        var crane = game.World.Create().Set(new WorldPosition(view.Position)).Set(new WorldScale(view.Scale))
            .Set(new SpawnedView(link, ""));
        var target = game.Stage.Root.Add(new SceneObject { Active = false });
        game.Stage.Root.Add(new ViewportBasedStartAndDestroyAuthoring(target)
        {
            HowToCheck = method, Visible = ActionOnEvent.Enable, Invisible = ActionOnEvent.Disable,
        }).SetLookupEntity(crane);
        game.Frames();
        Assert.True(target.Active, "The arm reaches into the window from far outside.");

        crane.Set(new WorldScale(new(.1f)));
        game.Frames();
        Assert.False(target.Active);
    }

    [Fact]
    public void A_circle_moves_with_its_entity_and_faces_the_camera()
    {
        var line = game.Stage.Root.Add(new LineRenderer());
        var ship = game.World.Create().Set(new DrawCircleData(2)).Set(new LineRendererComponent(line))
            .Set<WorldPosition>();
        game.Frames();
        // Changed after a first frame, so the circle has to be redrawn at the new place and with
        // the new material.
        ship.Set(new WorldPosition(new(1, 0, 3))).Set(new DrawCircleMaterial(new() { Opacity = .5f }));
        game.Frames();

        Assert.Equal(101, line.PositionCount);
        // The circle starts at +Z from its centre: (1, 0, 3) plus a radius of 2 gives z = 5. Of
        // the 100 steps between 101 points, 25 are a quarter turn, which leads to +X and x = 3.
        EntityGame.Near(new(1, 0, 5), line.GetPosition(0));
        EntityGame.Near(new(3, 0, 3), line.GetPosition(25));
        var drawn = new DynamicModels();
        scenery.Update();
        scenery.AddDynamic(drawn, camera, 0);
        Assert.Equal(.5f, Assert.Single(drawn.Specials).Appearance.Opacity);
        var corners = drawn.Triangles.Vertices;
        // The order of the corners decides which side is the front. The cross product gives its
        // normal, which must point against the camera's view.
        var front = Vector3.Cross(corners[1].Position - corners[0].Position, corners[2].Position - corners[0].Position);
        Assert.True(Vector3.Dot(front, camera.Forward) < 0);
    }
}
