using System.Numerics;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>
/// The view point on the ground (x, z), with its momentum. It stays near its limits: a step that would lead farther out
/// isn't made at all.
/// </summary>
sealed class CameraMovementAspect(float damping)
{
    const float Epsilon = .01f, ConfinerReach = 1;

    bool wasSteered;

    /// <summary>The ground that it may look at; null for all.</summary>
    public (Vector2 Min, Vector2 Max)? Limits { get; set; }

    /// <summary>The middle of the ground that it may look at.</summary>
    public Vector2 Middle => Limits is var (min, max) ? (min + max) / 2 : Position;

    public Vector2 Position { get; private set; }

    public Vector2 Velocity { get; set; }

    /// <summary>A jump or a follow has moved it: a drag starts again from where the pointer is now.</summary>
    public bool LastMovementWasNotTouchControlled { get; set; }

    /// <summary>The ground that the drag keeps under the pointer.</summary>
    public Vector2 StartTouchInWorldSpace { get; private set; }

    public void StartTouch(Vector2 ground)
    {
        StartTouchInWorldSpace = ground;
        LastMovementWasNotTouchControlled = false;
        StopMovement();
    }

    public void StopMovement() => Velocity = Vector2.Zero;

    public void Place(Vector2 point)
    {
        Position = Clamp(point);
        StopMovement();
    }

    /// <summary>Answers the step that was made.</summary>
    public Vector2 Shift(Vector2 step)
    {
        var next = Position + step;
        if (Vector2.Distance(next, Clamp(next)) > ConfinerReach) return Vector2.Zero;
        Position = next;
        return step;
    }

    /// <summary>The same instead of this frame's glide.</summary>
    public Vector2 Steer(Vector2 step)
    {
        wasSteered = true;
        return Shift(step);
    }

    /// <summary>Covers a share of the way to a target. True once it is there.</summary>
    public bool Approach(Vector2 target, float rate, float threshold, float delta)
    {
        LastMovementWasNotTouchControlled = true;
        var way = Clamp(target) - Position;
        var hasArrived = way.Length() < threshold;
        Velocity = Steer(hasArrived ? Vector2.Zero : way * (1 - MathF.Exp(-rate * delta))) / delta;
        return hasArrived;
    }

    /// <summary>Glides on, equally far at any frame rate.</summary>
    public void Glide(float delta)
    {
        if (wasSteered)
        {
            wasSteered = false;
            return;
        }
        var left = MathF.Exp(-damping * delta);
        Shift(Velocity * ((1 - left) / damping));
        Velocity = Velocity.Length() * left < Epsilon ? Vector2.Zero : Velocity * left;
    }

    Vector2 Clamp(Vector2 point) => Limits is var (min, max) ? Vector2.Clamp(point, min, max) : point;
}
