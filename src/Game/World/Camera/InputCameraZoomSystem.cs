using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>On the view point in the frames in which the wheel turns.</summary>
/// <param name="ScrollValue">1 out, -1 in, or 0.</param>
readonly record struct CameraInputZoom(float ScrollValue);

/// <summary>Collects the wheel: at most one step a frame.</summary>
[RunsIn(SystemGroup.Input)]
sealed class InputCameraZoomSystem : CameraSystem
{
    const float SmallestReading = .1f;

    CameraInputZoom? pending;

    protected override void OnCreated() => Get<IInputService>().InputPerformed.Add(IslandInput.Scroll, OnScroll);

    protected override void OnDestroyed() => Get<IInputService>().InputPerformed.Remove(IslandInput.Scroll, OnScroll);

    protected override void Update(float delta)
    {
        if (pending is { } input) ViewPoint.Set(input);
        else ViewPoint.Remove<CameraInputZoom>();
        pending = null;
    }

    /// <summary>Up, away from the player, comes nearer.</summary>
    void OnScroll(InputEvent wheel) =>
        pending = new(MathF.Abs(wheel.Value.Y) > SmallestReading ? -MathF.Sign(wheel.Value.Y) : 0);
}
