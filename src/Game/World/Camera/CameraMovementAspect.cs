using System.Numerics;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>
/// The view point on the ground (x, z), with its momentum. At the limits it gives way a little and comes back.
/// </summary>
sealed class CameraMovementAspect(float damping)
{
    const float SpringBackRate = 9, Elasticity = .35f, Epsilon = .01f;

    /// <summary>Where it would be without limits.</summary>
    Vector2 unlimited;

    bool wasSteered;

    public CameraLimits Limits { get; } = new();

    public Vector2 Velocity { get; set; }

    public Vector2 Position => Vector2.Lerp(Limits.Clamp(unlimited), unlimited, Elasticity);

    /// <summary>How much of the way that it was moved the limits hold back.</summary>
    public Vector2 Overshoot => unlimited - Position;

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
        unlimited = Limits.Clamp(point);
        StopMovement();
    }

    /// <summary>Moves it without pulling at the limits.</summary>
    public void Shift(Vector2 step) => unlimited += Limits.Clamp(unlimited + step) - Limits.Clamp(unlimited);

    /// <summary>Moves it instead of this frame's glide. Once nobody steers, it glides on with this velocity.</summary>
    public void Steer(Vector2 step, Vector2 velocity)
    {
        unlimited += step;
        Velocity = velocity;
        wasSteered = true;
    }

    /// <summary>Covers a share of the way to a target. True once it is there.</summary>
    public bool Approach(Vector2 target, float rate, float threshold, float delta)
    {
        LastMovementWasNotTouchControlled = true;
        var way = Limits.Clamp(target) - unlimited;
        var hasArrived = way.Length() < threshold;
        var step = hasArrived ? Vector2.Zero : way * (1 - MathF.Exp(-rate * delta));
        Steer(step, step / delta);
        return hasArrived;
    }

    /// <summary>Glides on and springs back, equally far at any frame rate.</summary>
    public void Glide(float delta)
    {
        if (wasSteered)
        {
            wasSteered = false;
            return;
        }
        var left = MathF.Exp(-damping * delta);
        unlimited += Velocity * ((1 - left) / damping);
        Velocity = Velocity.Length() * left < Epsilon ? Vector2.Zero : Velocity * left;

        var beyond = unlimited - Limits.Clamp(unlimited);
        if (beyond == Vector2.Zero) return;
        var kept = beyond.Length() < Epsilon ? 0 : MathF.Exp(-SpringBackRate * delta);
        unlimited = Limits.Clamp(unlimited) + beyond * kept;
        Velocity *= kept;
    }
}
