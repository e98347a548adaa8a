using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Keeps a component on during its clips, and off between them and once the timeline stops.</summary>
public sealed class TimelineBehaviourActivationGroupTrack(Component? component, params Clip[] clips)
    : ClipTrack<Clip>(clips)
{
    internal override void Show(float time) => Switch(IsInAnyClip(time));

    internal override void Stop() => Switch(false);

    void Switch(bool isOn)
    {
        if (component is { IsDestroyed: false }) component.IsOn = isOn;
    }
}
