using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>On one entity for each grid object that the player is dragging.</summary>
readonly record struct CameraHeldStillTag;

/// <summary>Moves the view point by drag, keys and edge pan. The grabbed ground stays under the pointer.</summary>
[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraPlayerControlledSystem : CameraSystem
{
    /// <summary>How quickly a throw's speed follows the pointer: resting before the release ends the glide.</summary>
    const float ThrowSmoothing = 18;

    protected override void OnCreated() => Require<CameraInputMovement>();

    protected override void Update(float delta)
    {
        var isPinned = MovementSettings.IsPanEnabled && !World.With<CameraHeldStillTag>().IsEmpty;
        if (!isPinned && !MovementSettings.IsDragEnabled) return;
        if (ViewPoint.Has<CameraJumpMode>() || ViewPoint.Has<CameraFollowMode>()) return;

        var input = ViewPoint.Get<CameraInputMovement>();
        if (input.IsNewTouch) Movement.StopMovement();
        if (input.TouchPosition is { } pointer && GroundAt(pointer) is { } ground)
        {
            if (input.IsNewTouch || Movement.LastMovementWasNotTouchControlled) Movement.StartTouch(ground);
            else if (!input.IsInDeadZone && isPinned) PanAreaMove(pointer);
            else if (!input.IsInDeadZone) Drag(ground, delta);
        }
        if (input.KeyInput != Vector2.Zero) MoveByKeys(input.KeyInput, delta);
    }

    void Drag(Vector2 ground, float delta)
    {
        var step = Movement.Steer(Movement.StartTouchInWorldSpace - ground);
        Movement.Velocity = Vector2.Lerp(step / delta, Movement.Velocity, MathF.Exp(-ThrowSmoothing * delta));
    }

    /// <summary>The deeper the pointer is in the band along the window's edge, the faster.</summary>
    void PanAreaMove(Vector2 pointer)
    {
        var band = MovementSettings.PanEdgeRelativeSize / 2 * RenderCamera.WindowSize;
        var depth = pointer - Vector2.Clamp(pointer, band, RenderCamera.WindowSize - band);
        if (depth == Vector2.Zero) return;
        Movement.Velocity = ToGround(new(depth.X, -depth.Y)) * MovementSettings.PanSpeed;
    }

    /// <summary>Keys leave no momentum: the camera stops when they are released.</summary>
    void MoveByKeys(Vector2 keys, float delta)
    {
        Movement.Shift(ToGround(keys) * MovementSettings.KeyboardMoveSensitivity * delta);
        Movement.StopMovement();
        Movement.LastMovementWasNotTouchControlled = true;
    }

    /// <summary>From right and up in the window to the ground.</summary>
    Vector2 ToGround(Vector2 direction)
    {
        var forward = Vector2.Normalize(new(RenderCamera.Forward.X, RenderCamera.Forward.Z));
        return forward * direction.Y + new Vector2(-forward.Y, forward.X) * direction.X;
    }
}
