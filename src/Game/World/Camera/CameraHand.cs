using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The player's hand on the ground: the grabbed point stays under the pointer, and a throw glides on.</summary>
sealed class CameraHand
{
    /// <summary>Window pixels before a press becomes a drag, as for taps.</summary>
    const float DeadZone = 20;

    /// <summary>How quickly the measured speed follows the hand: a moment's rest before letting go ends the glide.</summary>
    const float SpeedMemory = 18;

    const float KeySpeed = .62f, KeyResponse = 12, EdgeBand = .09f, EdgeSpeed = .9f;

    readonly IInputService input;
    readonly WorldCamera camera;
    readonly ViewPoint point;
    Vector2? pressedAt;
    Vector3? grabbed;
    Vector2 speed, keys;

    public CameraHand(IInputService input, WorldCamera camera, ViewPoint point)
    {
        (this.input, this.camera, this.point) = (input, camera, point);
        input.InputStarted.Add(IslandInput.MoveCameraByTouch, press =>
        {
            (pressedAt, grabbed) = (press.Value, null);
            point.Velocity = Vector2.Zero;
        });
        input.InputCanceled.Add(IslandInput.MoveCameraByTouch, _ => LetGo());
        input.InputPerformed.Add(IslandInput.MoveCamera, move => keys = move.Value);
        input.InputCanceled.Add(IslandInput.MoveCamera, _ => keys = Vector2.Zero);
    }

    /// <summary>Whether the player has the ground in hand.</summary>
    public bool IsDragging => grabbed is not null;

    public bool PressesKeys => keys != Vector2.Zero;

    public void Drag(float seconds)
    {
        if (pressedAt is not { } start) return;
        if (grabbed is null && Vector2.Distance(start, input.PointerPosition) < DeadZone) return;
        grabbed ??= camera.GroundAt(input.PointerPosition);
        if (grabbed is not { } ground || camera.GroundAt(input.PointerPosition) is not { } under) return;
        var step = new Vector2(ground.X - under.X, ground.Z - under.Z) - point.HeldBack;
        point.Move(step);
        speed = Vector2.Lerp(step / seconds, speed, MathF.Exp(-SpeedMemory * seconds));
    }

    public void PressKeys(float seconds, float zoom)
    {
        if (keys == Vector2.Zero) return;
        var wanted = Turned(keys) * zoom * KeySpeed;
        point.Velocity = Vector2.Lerp(wanted, point.Velocity, MathF.Exp(-KeyResponse * seconds));
    }

    /// <summary>The deeper the pointer is in the band along the window's edge, the faster.</summary>
    public void PanAtEdge(float zoom)
    {
        var place = input.PointerPosition / camera.WindowSize;
        var depth = Vector2.Clamp(place, new(EdgeBand), new(1 - EdgeBand)) - place;
        if (depth != Vector2.Zero) point.Velocity = Turned(new Vector2(-depth.X, depth.Y) / EdgeBand) * zoom * EdgeSpeed;
    }

    public void LetGo()
    {
        if (IsDragging) point.Velocity = speed;
        (pressedAt, grabbed, speed) = (null, null, Vector2.Zero);
    }

    /// <summary>From right and up in the window to the ground.</summary>
    Vector2 Turned(Vector2 direction)
    {
        var forward = Vector2.Normalize(new(camera.Forward.X, camera.Forward.Z));
        return forward * direction.Y + new Vector2(-forward.Y, forward.X) * direction.X;
    }
}
