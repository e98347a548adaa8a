using System.Numerics;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The point that the camera looks at, with momentum. At the edge of the land it gives way a little and comes back.</summary>
sealed class ViewPoint
{
    const float Damping = 5, SpringBack = 9, Give = .35f, Rest = .01f;

    Vector2 min = new(float.NegativeInfinity), max = new(float.PositiveInfinity);

    /// <summary>As if there were no limits; <see cref="Position"/> follows it.</summary>
    Vector2 free;

    public Vector2 Velocity { get; set; }

    /// <summary>Where it is seen, on the ground.</summary>
    public Vector2 Position => Clamp(free) + (free - Clamp(free)) * Give;

    /// <summary>What the limits keep of the way that it was moved.</summary>
    public Vector2 HeldBack => free - Position;

    public void SetLimits(Vector2 newMin, Vector2 newMax) => (min, max) = (newMin, newMax);

    public Vector2 Clamp(Vector2 point) => Vector2.Clamp(point, min, max);

    public void Place(Vector2 point) => (free, Velocity) = (Clamp(point), Vector2.Zero);

    public void Move(Vector2 by) => free += by;

    /// <summary>Glides on and springs back, equally far at any frame rate.</summary>
    public void Glide(float seconds)
    {
        var left = MathF.Exp(-Damping * seconds);
        free += Velocity * ((1 - left) / Damping);
        Velocity = Velocity.Length() * left < Rest ? Vector2.Zero : Velocity * left;
        var beyond = free - Clamp(free);
        if (beyond == Vector2.Zero) return;
        free -= beyond.Length() < Rest ? beyond : beyond * (1 - MathF.Exp(-SpringBack * seconds));
        Velocity *= MathF.Exp(-SpringBack * seconds);
    }
}
