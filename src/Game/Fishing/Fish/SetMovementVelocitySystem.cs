using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>
/// Fish and ship travel the way they face, the faster the better that agrees with where they want to go. Without a
/// wish they glide.
/// </summary>
[RunsAfter<SteeringSystem>]
sealed class SetMovementVelocitySystem : GameSystem
{
    Query Movers => World.With<DesiredMovementVector>().With<MovementConfigData>().With<CurrentMovementSpeed>()
        .With<WorldRotation>().With<Velocity>();

    protected override void OnCreated() => Require(Movers);

    protected override void Update(float delta)
    {
        foreach (var mover in Movers)
        {
            var desired = mover.Get<DesiredMovementVector>().Value;
            if (desired == Vector3.Zero) continue;

            var alignment = Vector3.Dot(mover.Forward, FishMath.Direction(Vector3.Zero, desired));
            var factor = Math.Max(mover.Get<MovementConfigData>().MinimumSpeedFactor, alignment);
            mover.Set(new Velocity(mover.Forward * mover.Get<CurrentMovementSpeed>().Value * factor));
        }
    }
}
