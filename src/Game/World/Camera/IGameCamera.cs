using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>A flight or a pursuit has arrived; a pursuit names whom it follows.</summary>
public sealed record CameraReachedTargetEvent(Entity? Target) : IGameEvent;

/// <summary>How other features steer the camera. It never leaves the land: a flight beyond it ends at the limit.</summary>
public interface IGameCamera
{
    /// <summary>The point of the ground in the middle of the window.</summary>
    Vector3 Position { get; }

    /// <summary>The distance to that point, in tiles.</summary>
    float Zoom { get; }

    /// <summary>Flies to a place. Nothing for <paramref name="zoom"/> means the usual distance.</summary>
    void Focus(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null);

    /// <summary>The same, and waits for the arrival, or for the next flight or drag to take over.</summary>
    Task FocusAsync(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null);

    /// <summary>Goes after an entity until it is gone or <see cref="StopFollowing"/> is called.</summary>
    void Follow(Entity target, ZoomMode mode = ZoomMode.ZoomInOnly, float? zoom = null, bool stopWhenReached = false);

    /// <summary>Only if it follows this one; anybody if none is named.</summary>
    void StopFollowing(Entity? target = null);

    void SetZoom(float zoom, ZoomMode mode = ZoomMode.ZoomInAndOut);

    /// <summary>Puts the camera somewhere without a flight.</summary>
    void Place(Vector3 worldPosition, float? zoom = null);

    /// <summary>The land that the camera may look at.</summary>
    void SetLimits(Vector2 min, Vector2 max);

    /// <summary>Until disposed, the player drags something: the camera stays, and moves only near the window's edge.</summary>
    IDisposable HoldStill();
}
