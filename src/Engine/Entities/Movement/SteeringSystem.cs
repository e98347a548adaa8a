/*
 * Turns a destination into a desired direction, and that direction into a limited turn of the
 * entity's rotation. The first loop runs before the second, so a turn already follows this frame's
 * direction. Entities without a destination can still be turned by a direction set elsewhere.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>Points entities to their destination and turns them towards where they want to go.</summary>
[RunsIn(SystemGroup.Simulation)]
public sealed class SteeringSystem : GameSystem
{
    /// <summary>
    /// Without the tag's exclusion, the direction that was zeroed on arrival would be set again
    /// while the destination is still there.
    /// </summary>
    Query Underway => World.With<MovementDestination>().With<DesiredMovementVector>().With<WorldPosition>()
        .Without<MovementDestinationReachedTag>();

    Query Turning => World.With<DesiredMovementVector>().With<MovementConfigData>().With<WorldRotation>();

    protected override void OnCreated() => Require<DesiredMovementVector>();

    protected override void Update(float delta)
    {
        foreach (var mover in Underway)
        {
            var way = mover.Get<MovementDestination>().Value - mover.Get<WorldPosition>().Value;
            mover.Set(new DesiredMovementVector(way));
        }
        foreach (var mover in Turning)
        {
            var desired = mover.Get<DesiredMovementVector>().Value;
            // Zero has no direction: Facing would divide by its length and yield NaN.
            if (desired == Vector3.Zero) continue;
            var rotation = mover.Get<WorldRotation>();
            var most = mover.Get<MovementConfigData>().TurningSpeed * delta;
            mover.Set(rotation with { Value = Turned(rotation.Value, Facing(desired), most) });
        }
    }

    /// <summary>Looks along a direction, upright.</summary>
    public static Quaternion Facing(Vector3 direction)
    {
        // A positive pitch tilts +z downwards, hence the minus: (0, 1, 1) gives -45 degrees. The
        // clamp keeps rounding errors from making Asin return NaN.
        var pitch = -MathF.Asin(Math.Clamp(direction.Y / direction.Length(), -1, 1));
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z), pitch, 0);
    }

    public static Quaternion Turned(Quaternion from, Quaternion to, float mostDegrees)
    {
        // A quaternion and its negative are the same rotation, so the sign of the dot product is
        // dropped.
        var likeness = Math.Min(MathF.Abs(Quaternion.Dot(from, to)), 1);
        var angle = likeness > .999999f ? 0 : float.RadiansToDegrees(2 * MathF.Acos(likeness));
        // With 90 degrees to go and 30 allowed, it goes a third of the way. An angle of 0 returns
        // before the division.
        return angle <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / angle);
    }
}
