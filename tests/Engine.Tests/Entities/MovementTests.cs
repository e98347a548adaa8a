using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Scene;
using static Kestrel.Tidewood.Engine.Tests.Entities.EntityGame;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class MovementTests : IDisposable
{
    readonly EntityGame game = new();

    public MovementTests()
    {
        game.Stage.Tools.AddTool(new Colliders());
        game.Systems.Add<SteeringSystem>();
        game.Systems.Add<MovementDestinationReachedSystem>();
        game.Systems.Add<VelocityBasedMovementSystem>();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Movers_turn_towards_their_destination_no_faster_than_they_can()
    {
        var boat = Mover().Set<WorldRotation>().Set(new MovementConfigData(1, 180, 0))
            .Set(new MovementDestination(new(-8, 0, 0)));

        game.Frames();
        Near(Vector3.Normalize(new(-1, 0, 1)), Forward());
        Assert.Equal(new(-8, 0, 0), boat.Get<DesiredMovementVector>().Value);

        game.Frames(2);
        Near(-Vector3.UnitX, Forward());

        boat.Set(new MovementDestination(new(0, 3, 4)));
        game.Frames(3);
        Near(new(0, .6f, .8f), Forward());

        Vector3 Forward() => Vector3.Transform(Vector3.UnitZ, boat.Get<WorldRotation>().Value);
    }

    [Fact]
    public void Arrival_is_marked_for_one_frame()
    {
        var boat = Mover().Set(new MovementDestination(new(1, 0, 0)));
        var far = Mover().Set(new MovementDestination(new(1.001f, 0, 0)));
        var marked = new List<bool>();
        game.Systems.Add(new Each(() => marked.Add(boat.Has<MovementDestinationReachedTag>())));
        game.Frames(3);

        Assert.Equal([false, true, false], marked);
        Assert.False(boat.Has<MovementDestination>());
        Assert.Equal(Vector3.Zero, boat.Get<DesiredMovementVector>().Value);
        Assert.True(far.Has<MovementDestination>());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_new_destination_outlives_the_arrival_at_the_old_one(int framesLater)
    {
        var boat = Mover().Set(new MovementDestination(Vector3.Zero));
        var frame = 0;
        game.Systems.Add(new Each(() =>
        {
            if (++frame == framesLater) boat.Set(new MovementDestination(new(50, 0, 0)));
        }));
        game.Frames(4);

        Assert.Equal(50, boat.Get<MovementDestination>().Value.X);
        Assert.Equal(50, boat.Get<DesiredMovementVector>().Value.X);
        Assert.False(boat.Has<MovementDestinationReachedTag>());
    }

    [Fact]
    public void Velocity_moves_and_fades()
    {
        var boat = Mover().Set(new Velocity(new(4, 0, 0))).Set(new VelocityDamping(2));
        var free = Mover().Set(new Velocity(new(4, 0, 0)));
        game.Frames(2);
        Assert.Equal(1.5f, boat.Get<WorldPosition>().Value.X);
        Assert.Equal(2, free.Get<WorldPosition>().Value.X);

        boat.Set(new VelocityDamping(100));
        game.Frames();
        Assert.Equal(Vector3.Zero, boat.Get<Velocity>().Value);
    }

    [Theory]
    [InlineData(0, 0, 8, 0, 0, 2)] // free
    [InlineData(8, 0, 0, 0, 0, 0)] // head-on
    [InlineData(8, 0, 8, 0, 0, 1)] // half a step along the wall
    public void Obstacles_let_movers_slide(float x, float y, float z, float endX, float endY, float endZ)
    {
        Place("rocks", new(2, 0, 0), new(2, 10, 100));
        var boat = Mover().Set(new Velocity(new(x, y, z))).Set(new CheckAgainstCollider("rocks"));
        game.Frames();

        Near(new(endX, endY, endZ), boat.Get<WorldPosition>().Value);
    }

    [Fact]
    public void A_step_out_of_the_confines_is_refused()
    {
        Place("limits", Vector3.Zero, new(4, 1, 4));
        var camera = Mover().Set(new Velocity(new(10, 0, 0))).Set(new CheckAgainstConfiner("limits"));
        game.Frames();
        Assert.Equal(2.5f, camera.Get<WorldPosition>().Value.X);
        game.Frames();
        Assert.Equal(2.5f, camera.Get<WorldPosition>().Value.X);
    }

    sealed class Each(Action action) : GameSystem
    {
        protected override void Update(float delta) => action();
    }

    Entity Mover() => game.World.Create().Set<WorldPosition>().Set<DesiredMovementVector>();

    void Place(string layer, Vector3 position, Vector3 size)
    {
        var box = new BoxCollider { Layer = layer, Size = size };
        game.Stage.Root.Add(new SceneObject { Position = position, Components = [box] });
    }
}
