using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The camera has arrived. A follow that rests on its target says so in every frame.</summary>
/// <param name="Entity">The followed entity; after a jump, <see cref="IGameCamera.ViewPoint"/>.</param>
public sealed record CameraReachedTargetEvent(Entity Entity) : IGameEvent;

/// <summary>
/// How other features steer the camera. No input of the player breaks a jump or a follow. Both may be on at once: the
/// jump wins until it has arrived. A target beyond the limits is reached at the limit.
/// </summary>
public interface IGameCamera
{
    /// <summary>The entity that carries the camera's state: zoom, settings, follow and jump.</summary>
    Entity ViewPoint { get; }

    /// <summary>The point of the ground in the middle of the window.</summary>
    Vector3 Position { get; }

    /// <summary>The distance to that point, in tiles.</summary>
    float Zoom { get; }

    /// <summary>The zoom that the player last settled on while no mode was on.</summary>
    float PreferredZoomLevel { get; }

    bool IsFollowing { get; }

    /// <summary>Flies to a place, instead of any jump under way.</summary>
    void Focus(CameraJumpMode jump);

    /// <summary>The same; no <paramref name="zoom"/> means the default follow zoom.</summary>
    void Focus(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null);

    /// <summary>Flies there, and waits for the arrival. False if another jump or a placing took over.</summary>
    Task<bool> FocusAsync(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null);

    /// <summary>Flies to an entity, with its <see cref="OverriddenZoomTarget"/> and its focus offset.</summary>
    void FocusOverriddenZoomTarget(Entity entity);

    /// <summary>Flies to the character that gives a quest. False if none stands on the island.</summary>
    bool FocusOnQuestGiver(int questId, out Vector3 focusPosition);

    /// <summary>Goes after an entity until it is gone or <see cref="StopFollowing()"/> is called.</summary>
    void Follow(CameraFollowMode follow);

    /// <summary>The same, with the offset of the entity's <see cref="FocusSettings"/>.</summary>
    void Follow(Entity target, ZoomMode mode = ZoomMode.ZoomInOnly, float? zoom = null, bool stopWhenReached = false);

    /// <summary>Ends any follow and stops at once.</summary>
    void StopFollowing();

    /// <summary>Ends the follow if it is after this entity; the camera glides out.</summary>
    void StopFollowing(Entity target);

    void SetZoom(float zoom, ZoomMode mode = ZoomMode.ZoomInAndOut);

    void SetZoomToDefault(ZoomMode mode = ZoomMode.ZoomInAndOut);

    /// <summary>Puts the camera somewhere without a flight, and ends jump and follow.</summary>
    void Place(Vector3 worldPosition, float? zoom = null);

    /// <summary>The ground (x, z) that the camera may look at.</summary>
    void SetLimits(Vector2 min, Vector2 max);

    /// <summary>Until disposed, the player drags a building: the camera pans only near the window's edge.</summary>
    IDisposable HoldStill();
}
