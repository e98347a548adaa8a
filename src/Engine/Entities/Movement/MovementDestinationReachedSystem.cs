using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>
/// Stops entities that are close enough to their destination. They carry the
/// <see cref="MovementDestinationReachedTag"/> for the next frame; then tag and destination are removed. A destination
/// that was set meanwhile is kept.
/// </summary>
[RunsIn(SystemGroup.Simulation, Place.Last)]
public sealed class MovementDestinationReachedSystem : GameSystem
{
    const float CloseEnoughDistance = 1;

    Query Underway =>
        World.With<MovementDestination>().With<WorldPosition>().Without<MovementDestinationReachedTag>();

    protected override void OnCreated() => Require(Underway);

    protected override void Update(float delta)
    {
        foreach (var mover in Underway)
        {
            var destination = mover.Get<MovementDestination>();
            if (Vector3.Distance(destination.Value, mover.Get<WorldPosition>().Value) <= CloseEnoughDistance)
                Stop(mover, destination);
        }
    }

    /// <summary>Apart from the loop, which would else allocate the closure for everybody in every frame.</summary>
    void Stop(Entity mover, MovementDestination destination)
    {
        if (mover.Has<DesiredMovementVector>()) mover.Set(new DesiredMovementVector());
        World.BeginSimulation.Do(() => Arrive(mover, destination));
    }

    void Arrive(Entity mover, MovementDestination destination)
    {
        if (!IsStillGoingTo(destination)) return;
        mover.Set<MovementDestinationReachedTag>();
        World.EndSimulation.Do(() =>
        {
            mover.Remove<MovementDestinationReachedTag>();
            if (IsStillGoingTo(destination)) mover.Remove<MovementDestination>();
        });

        bool IsStillGoingTo(MovementDestination reached) =>
            mover.TryGet<MovementDestination>(out var now) && now == reached;
    }
}
