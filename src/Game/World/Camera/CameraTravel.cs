using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>A flight to a place, or the pursuit of somebody.</summary>
/// <param name="whereTo">The point to look at now; nothing once it is gone.</param>
sealed class CameraTravel(Func<Entity, Vector3?> whereTo, Entity? target, bool stopsWhenReached)
{
    const float Rate = 6, Near = .05f;

    readonly TaskCompletionSource ended = new();
    bool hasArrived;

    public Entity? Target => target;

    public Task Ended => ended.Task;

    public void End() => ended.TrySetResult();

    /// <summary>True in the frame of its arrival.</summary>
    public bool Move(ViewPoint point, float seconds, Vector3 forward)
    {
        if (whereTo(target ?? default) is not { } place)
        {
            End();
            return false;
        }
        // What stands above the ground is seen in the middle when the camera looks at the ground behind it.
        var ground = place - forward * (place.Y / forward.Y);
        var way = point.Clamp(new(ground.X, ground.Z)) - point.Position;
        point.Velocity = Vector2.Zero;
        point.Move(way * (1 - MathF.Exp(-Rate * seconds)));
        if (way.Length() > Near) return hasArrived = false;
        if (hasArrived) return false;
        hasArrived = true;
        if (stopsWhenReached) End();
        return true;
    }
}
