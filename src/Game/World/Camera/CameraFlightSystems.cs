/*
 * Moves the view point to a followed entity or a fixed place, as long as it carries the matching
 * mode component. In each update both systems first hand the wanted zoom to Zooming, then call
 * Approach, and announce the arrival once that returns true. A jump goes before a follow.
 */
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraFollowSystem : CameraSystem
{
    /// <summary>Kept, because a resting follow sends it in every frame.</summary>
    CameraReachedTargetEvent? reached;

    /// <summary>
    /// A follow pauses during a jump and goes on once CameraJumpSystem has removed the jump mode.
    /// </summary>
    protected override void OnCreated() => Require(World.With<CameraFollowMode>().Without<CameraJumpMode>());

    protected override void Update(float delta)
    {
        var follow = ViewPoint.Get<CameraFollowMode>();
        var target = follow.FollowTarget;
        // A target without a position ends the follow, and no arrival is announced.
        if (!target.TryGet<WorldPosition>(out var position))
        {
            ViewPoint.Remove<CameraFollowMode>();
            return;
        }
        var zoom = follow.OverwrittenTargetZoomLevel ?? ZoomOf(target);
        Zooming.HandleFlight(zoom, follow.ZoomMode, follow.OverwrittenZoomLerpValue, Now);
        if (!Approach(position.Value + follow.CameraFocusPositionOffset, follow.OverwrittenMovementLerpValue, delta))
            return;
        if (follow.ShouldStopWhenTargetReached) ViewPoint.Remove<CameraFollowMode>();
        // A new event is made only when the target changes. Without ShouldStopWhenTargetReached
        // the same one is sent in each frame that Approach returns true.
        if (reached?.Entity != target) reached = new(target);
        Stage.Events.SendEvent(reached);
    }

    /// <summary>
    /// An own zoom of 0 or less counts as none, and the default applies.
    /// </summary>
    float ZoomOf(Entity target) => target.TryGet<OverriddenZoomTarget>(out var own) && own.Value > 0
        ? own.Value
        : Zooming.Settings.DefaultFollowZoomTarget;
}

[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraJumpSystem : CameraSystem
{
    protected override void OnCreated() => Require<CameraJumpMode>();

    protected override void Update(float delta)
    {
        var jump = ViewPoint.Get<CameraJumpMode>();
        var zoom = jump.ZoomTarget ?? Zooming.Settings.DefaultFollowZoomTarget;
        Zooming.HandleFlight(zoom, jump.ZoomMode, jump.OverwrittenZoomLerpValue, Now);
        if (!Approach(jump.WorldPosition, jump.OverwrittenMovementLerpValue, delta)) return;
        ViewPoint.Remove<CameraJumpMode>();
        // A jump has no target entity, so the event carries the view point itself.
        Stage.Events.SendEvent(new CameraReachedTargetEvent(ViewPoint));
    }
}
