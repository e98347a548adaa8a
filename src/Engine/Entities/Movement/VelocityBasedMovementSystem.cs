/*
 * Carries out the movement that Velocity asks for, early in the Movement group. Each step is first
 * shortened or bent by obstacles, then accepted or dropped by the confiner, and only then written
 * to WorldPosition. Damping follows even if the step was blocked.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>
/// Moves entities by their velocity, as far as confines and obstacles allow, and then slows them down.
/// </summary>
[RunsIn(SystemGroup.Movement, Place.First)]
public sealed class VelocityBasedMovementSystem : GameSystem
{
    const float ConfinerReach = 1, Still = 1e-5f;

    readonly List<Hit> hits = [];

    Query Moving => World.With<Velocity>().With<WorldPosition>();

    protected override void OnCreated() => Require(Moving);

    protected override void Update(float delta)
    {
        foreach (var mover in Moving)
        {
            var velocity = mover.Get<Velocity>().Value;
            if (velocity == Vector3.Zero) continue;
            Move(mover, velocity * delta);
            if (mover.TryGet<VelocityDamping>(out var damping))
                mover.Set(new Velocity(Damped(velocity, damping.Value * delta)));
        }
    }

    void Move(Entity mover, Vector3 step)
    {
        var from = mover.Get<WorldPosition>().Value;
        // Obstacles come first, so that the confiner is asked about the place where the entity
        // would really end up.
        if (mover.TryGet<CheckAgainstCollider>(out var obstacles)) step = Free(from, step, obstacles.Layer);
        if (mover.TryGet<CheckAgainstConfiner>(out var confiner) && !IsWithin(from + step, confiner.Layer)) return;
        mover.Set(new WorldPosition(from + step));
    }

    /// <summary>
    /// The whole step; at an obstacle half of it, along the surface; nothing if that is blocked as well.
    /// </summary>
    Vector3 Free(Vector3 from, Vector3 step, string layer)
    {
        if (Blocker(from, step, layer) is not { } hit) return step;
        var half = step / 2;
        // Takes out the part that points into the surface: a half step of (1, 0, 1) against the
        // normal (-1, 0, 0) leaves (0, 0, 1).
        var slide = half - hit.Normal * Vector3.Dot(half, hit.Normal);
        // Head on, almost nothing is left to slide. The length is tested first because Blocker
        // normalizes the step, and a zero vector would become NaN.
        return slide.Length() < Still || Blocker(from, slide, layer) is not null ? Vector3.Zero : slide;
    }

    Hit? Blocker(Vector3 from, Vector3 step, string layer)
    {
        Get<Colliders>().Pick(new(from, Vector3.Normalize(step)), layer, hits);
        // The ray has no end of its own, so a hit beyond the step doesn't count.
        return hits is [var nearest, ..] && nearest.Distance <= step.Length() ? nearest : null;
    }

    bool IsWithin(Vector3 point, string layer) => Get<Colliders>().Around(point, ConfinerReach, layer).Any();

    /// <summary>
    /// A damping of 5 over .02 seconds takes away a tenth. The limit of 1 keeps a long frame from
    /// reversing the velocity, and tiny rests become exactly zero, which Update then skips.
    /// </summary>
    static Vector3 Damped(Vector3 velocity, float share) =>
        velocity.Length() < Still ? Vector3.Zero : velocity * (1 - Math.Min(share, 1));
}
