using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>On the view point in the frames in which the player moves it.</summary>
/// <param name="KeyInput">Right and forward.</param>
/// <param name="TouchPosition">The pointer, while a press that began on the world lasts.</param>
/// <param name="IsNewTouch">A press has begun, on the world or on the interface.</param>
readonly record struct CameraInputMovement(
    Vector2 KeyInput, Vector2? TouchPosition, bool IsNewTouch, bool IsInDeadZone);

/// <summary>Collects keys and drags. A press that has become a drag neither taps nor lifts a building.</summary>
[RunsIn(SystemGroup.Input)]
sealed class InputCameraMovementSystem : CameraSystem
{
    Vector2 keys;
    Vector2? touchStart;
    bool isNewTouch, wasPressed;
    bool isInDeadZone = true;

    protected override void OnCreated()
    {
        Input.InputPerformed.Add(IslandInput.MoveCamera, OnKeys);
        Input.InputCanceled.Add(IslandInput.MoveCamera, OnKeys);
        Input.InputStarted.Add(IslandInput.MoveCameraByTouch, OnTouchStarted);
        Input.InputPerformed.Add(IslandInput.MoveCameraByTouch, OnPointerMoved);
        Input.InputCanceled.Add(IslandInput.MoveCameraByTouch, OnTouchCanceled);
        Input.InputStarted.Add(IslandInput.PinchZooming, OnPinchZoomingStarted);
    }

    protected override void OnDestroyed()
    {
        OnTouchCanceled(default);
        Input.InputPerformed.Remove(IslandInput.MoveCamera, OnKeys);
        Input.InputCanceled.Remove(IslandInput.MoveCamera, OnKeys);
        Input.InputStarted.Remove(IslandInput.MoveCameraByTouch, OnTouchStarted);
        Input.InputPerformed.Remove(IslandInput.MoveCameraByTouch, OnPointerMoved);
        Input.InputCanceled.Remove(IslandInput.MoveCameraByTouch, OnTouchCanceled);
        Input.InputStarted.Remove(IslandInput.PinchZooming, OnPinchZoomingStarted);
    }

    protected override void Update(float delta)
    {
        isNewTouch |= Input.IsPointerPressed && !wasPressed;
        wasPressed = Input.IsPointerPressed;
        Vector2? touch = touchStart is null
            ? null
            : Vector2.Clamp(Input.PointerPosition, Vector2.Zero, RenderCamera.WindowSize);
        if (keys == Vector2.Zero && touch is null && !isNewTouch) ViewPoint.Remove<CameraInputMovement>();
        else ViewPoint.Set(new CameraInputMovement(keys, touch, isNewTouch, isInDeadZone));
        isNewTouch = false;
    }

    void OnKeys(InputEvent input) => keys = input.Value;

    void OnTouchStarted(InputEvent press)
    {
        touchStart = press.Value;
        isNewTouch = true;
    }

    void OnPointerMoved(InputEvent move)
    {
        if (!isInDeadZone || touchStart is not { } start) return;
        var way = Vector2.Distance(move.Value, start);
        // In a small window, it may still be a tap or a long tap when it has left the zone.
        if (way <= PressGesture.Drift) return;
        if (way < MovementSettings.DragDeadZoneRadiusInScreenSpace * RenderCamera.WindowSize.X) return;
        isInDeadZone = false;
        BlockOtherInput();
    }

    /// <summary>The drag is over; the next one begins with a new press.</summary>
    void OnPinchZoomingStarted(InputEvent pinch) => touchStart = null;

    void OnTouchCanceled(InputEvent release)
    {
        touchStart = null;
        isInDeadZone = true;
        UnblockOtherInput();
    }
}
