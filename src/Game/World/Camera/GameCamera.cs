/*
 * Turns requests for jumps, follows, zooms and placements into components on one view point
 * entity, which the camera systems read in their own updates. Momentum, limits and position live
 * in a movement object that this service shares with those systems. A caller may await a jump: it
 * gets true when the arrival event names the view point, and false when another jump or a
 * placement comes first. Initialize must run before anything else here, as it creates the entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>Owns the view point and writes requests onto it; the camera's systems carry them out.</summary>
sealed class GameCamera : GameService, IGameCamera
{
    const float StartZoom = 46;

    /// <summary>
    /// The same instance is set on the entity, so what the systems move shows in Position at once.
    /// </summary>
    readonly CameraMovementAspect movement = new(GameCameraProfile.Default.MovementSettings.VelocityDamping);
    TaskCompletionSource<bool>? jumpEnded;

    public Entity ViewPoint { get; private set; }

    public Vector3 Position => new(movement.Position.X, 0, movement.Position.Y);

    public float Zoom => Zooming.Value;

    public float PreferredZoomLevel => ViewPoint.Get<CameraPreferredZoomLevel>().PreferredZoomLevel;

    public bool IsFollowing => ViewPoint.Has<CameraFollowMode>();

    CameraZoomAspect Zooming => new(ViewPoint);

    public void Focus(CameraJumpMode jump)
    {
        EndJump(hasArrived: false);
        ViewPoint.Set(jump);
    }

    public void Focus(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null) =>
        Focus(new CameraJumpMode(worldPosition, mode, zoom));

    public Task<bool> FocusAsync(Vector3 worldPosition, ZoomMode mode = ZoomMode.ZoomInAndOut, float? zoom = null)
    {
        // This comes before the new source is made, because it ends the pending one with false.
        Focus(worldPosition, mode, zoom);
        return (jumpEnded ??= new()).Task;
    }

    public void FocusOverriddenZoomTarget(Entity entity) =>
        Follow(entity, ZoomMode.ZoomInAndOut, stopWhenReached: true);

    public bool FocusOnQuestGiver(int questId, out Vector3 focusPosition)
    {
        // The first giver with this quest wins, and without one the position stays zero. The
        // position handed out is the giver's own, without its focus offset.
        focusPosition = Vector3.Zero;
        foreach (var giver in ViewPoint.World.With<QuestGiverCharacter>().With<WorldPosition>())
        {
            if (giver.Get<QuestGiverCharacter>().QuestId != questId) continue;
            focusPosition = giver.Get<WorldPosition>().Value;
            FocusOverriddenZoomTarget(giver);
            return true;
        }
        return false;
    }

    public void Follow(CameraFollowMode follow) => ViewPoint.Set(follow);

    /// <summary>
    /// The focus offset is read once, here; changing it on the target later doesn't alter this
    /// follow.
    /// </summary>
    public void Follow(
        Entity target, ZoomMode mode = ZoomMode.ZoomInOnly, float? zoom = null, bool stopWhenReached = false) =>
        Follow(new CameraFollowMode(target, mode)
        {
            OverwrittenTargetZoomLevel = zoom,
            ShouldStopWhenTargetReached = stopWhenReached,
            CameraFocusPositionOffset = FocusSettings.OffsetOf(target),
        });

    public void StopFollowing()
    {
        ViewPoint.Remove<CameraFollowMode>();
        movement.StopMovement();
    }

    public void StopFollowing(Entity target)
    {
        // A caller that stops late can't end the follow of another target. Unlike the overload
        // above, this one leaves the momentum.
        if (ViewPoint.TryGet<CameraFollowMode>(out var follow) && follow.FollowTarget == target)
            ViewPoint.Remove<CameraFollowMode>();
    }

    /// <summary>
    /// The mode compares with the zoom target, not with the zoom reached so far. Without a pivot,
    /// the coming zoom doesn't shift the view towards an old pointer position.
    /// </summary>
    public void SetZoom(float zoom, ZoomMode mode = ZoomMode.ZoomInAndOut) => ViewPoint
        .Set(new ZoomTarget(mode.GetNewZoomValueBasedOnZoomMode(zoom, Zooming.Target.Value)))
        .Remove<CameraZoomPivot>();

    public void SetZoomToDefault(ZoomMode mode = ZoomMode.ZoomInAndOut) =>
        SetZoom(Zooming.Settings.DefaultFollowZoomTarget, mode);

    public void Place(Vector3 worldPosition, float? zoom = null)
    {
        var distance = Zooming.Settings.ZoomMinMax.Clamp(zoom ?? Zoom);
        // Zoom and its target get the same value, so nothing is left to ease. A jump or follow
        // left on would pull the view away again.
        ViewPoint.Remove<CameraJumpMode>().Remove<CameraFollowMode>().Set(new Zoom(distance));
        SetZoom(distance);
        movement.Place(new(worldPosition.X, worldPosition.Z));
        EndJump(hasArrived: false);
    }

    public void SetLimits(Vector2 min, Vector2 max)
    {
        if (!GameCameraProfile.Default.ShouldBeRestrictedToConfinerVolumes) return;
        movement.Limits = (min, max);
        // From outside, no step would lead back.
        movement.Place(movement.Position);
    }

    public IDisposable HoldStill()
    {
        // Each hold has its own entity, so of two overlapping holds the second still counts after
        // the first is disposed.
        var hold = ViewPoint.World.Create().Set<CameraHeldStillTag>();
        movement.StopMovement();
        return new DisposeAction(() =>
        {
            hold.Destroy();
            // The ground that was pressed has moved on meanwhile.
            movement.LastMovementWasNotTouchControlled = true;
        });
    }

    protected override void Initialize()
    {
        ViewPoint = Get<Engine.Entities.World>().Create()
            .Set<FreeCameraViewPointTag>()
            .Set(movement)
            .Set(new Zoom(StartZoom))
            .Set(new ZoomTarget(StartZoom))
            .Set(new CameraPreferredZoomLevel(StartZoom));
        GameCameraProfile.Default.ApplyTo(ViewPoint);
        Events.AddListener<CameraReachedTargetEvent>(reached =>
        {
            if (reached.Entity == ViewPoint) EndJump(hasArrived: true);
        });
    }

    void EndJump(bool hasArrived)
    {
        var ended = jumpEnded;
        // Cleared first, since SetResult may run the waiting code at once, and that may ask for a
        // new jump with a source of its own.
        jumpEnded = null;
        ended?.SetResult(hasArrived);
    }
}
