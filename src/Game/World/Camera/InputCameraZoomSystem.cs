using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The two fingers of a pinch, in window pixels.</summary>
readonly record struct Touches(Vector2 TouchPosition, Vector2 Touch2Position);

/// <summary>On the view point in the frames in which the wheel turns, or a pinch lasts or has just ended.</summary>
/// <param name="ScrollValue">1 out, -1 in, or 0; null if the wheel hasn't turned.</param>
/// <param name="Pinch">The fingers in this frame and in the one before.</param>
readonly record struct CameraInputZoom(
    float? ScrollValue, (Touches Now, Touches Previous)? Pinch, bool InputStoppedThisIsALastTransmission);

/// <summary>Collects the wheel, at most one step a frame, and pinches, during which nothing is tapped.</summary>
[RunsIn(SystemGroup.Input)]
sealed class InputCameraZoomSystem : CameraSystem
{
    const float SmallestReading = .1f;

    CameraInputZoom pending;

    protected override void OnCreated()
    {
        Input.InputPerformed.Add(IslandInput.Scroll, OnScroll);
        Input.InputStarted.Add(IslandInput.PinchZooming, StartZoom);
        Input.InputCanceled.Add(IslandInput.PinchZooming, StopZoom);
    }

    protected override void OnDestroyed()
    {
        StopZoom(default);
        Input.InputPerformed.Remove(IslandInput.Scroll, OnScroll);
        Input.InputStarted.Remove(IslandInput.PinchZooming, StartZoom);
        Input.InputCanceled.Remove(IslandInput.PinchZooming, StopZoom);
    }

    protected override void Update(float delta)
    {
        if (pending is { ScrollValue: null, Pinch: null, InputStoppedThisIsALastTransmission: false })
        {
            ViewPoint.Remove<CameraInputZoom>();
            return;
        }
        ViewPoint.Set(pending);
        pending = new() { Pinch = pending.Pinch is var (now, _) ? (now, now) : null };
    }

    /// <summary>Up, away from the player, comes nearer.</summary>
    void OnScroll(InputEvent wheel) => pending = pending with
    {
        ScrollValue = MathF.Abs(wheel.Value.Y) > SmallestReading ? -MathF.Sign(wheel.Value.Y) : 0,
    };

    void StartZoom(InputEvent secondFinger)
    {
        var fingers = new Touches(Input.PointerPosition, secondFinger.Value);
        pending = pending with { Pinch = (fingers, fingers) };
        Input.InputPerformed.Add(IslandInput.MoveCameraByTouch, OnFingerMoved);
        Input.InputPerformed.Add(IslandInput.Pointer2Move, OnFingerMoved);
        BlockOtherInput();
    }

    void OnFingerMoved(InputEvent move)
    {
        if (pending.Pinch is not var (now, previous)) return;
        var second = move.Action == IslandInput.Pointer2Move ? move.Value : now.Touch2Position;
        pending = pending with { Pinch = (new(Input.PointerPosition, second), previous) };
    }

    void StopZoom(InputEvent release)
    {
        if (pending.Pinch is null) return;
        pending = pending with { Pinch = null, InputStoppedThisIsALastTransmission = true };
        Input.InputPerformed.Remove(IslandInput.MoveCameraByTouch, OnFingerMoved);
        Input.InputPerformed.Remove(IslandInput.Pointer2Move, OnFingerMoved);
        UnblockOtherInput();
    }
}
