using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>Calls when the pointer goes down on its object, and when it lets go.</summary>
public class PointerUpDownHandler : Component, IPressable
{
    Action? down, up;

    public void Setup(Action? onPointerDown, Action? onPointerUp) => (down, up) = (onPointerDown, onPointerUp);

    public void OnPress(PointerEvent pointer) => down?.Invoke();

    public void OnRelease(PointerEvent pointer) => up?.Invoke();

    protected override void OnCreated() => ((UiNode)Object).BlocksPointer = true;
}

/// <summary>Shows another object only while the pointer is held down on its own.</summary>
public sealed class EnableSceneObjectWhileHolding(SceneObject container) : PointerUpDownHandler
{
    protected override void OnEnabled()
    {
        container.Active = false;
        Setup(() => container.Active = true, () => container.Active = false);
    }
}

/// <summary>Plays a timeline while the pointer is held down on its object; the last frame stays.</summary>
public sealed class PointerDownTimelineHandler : PointerUpDownHandler
{
    public PointerDownTimelineHandler(TimelinePlayer player, Timeline timeline) => Setup(
        () =>
        {
            player.Timeline = timeline;
            player.Wrap = WrapMode.Hold;
            player.Play();
        },
        player.Stop);
}
