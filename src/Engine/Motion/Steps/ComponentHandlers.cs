/*
 * Sets IsOn of the given components to one fixed value, passing over destroyed ones, and returns a
 * short delay as its task; the two sealed classes only choose the value.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>Switches components, then gives them about two frames to show it.</summary>
public abstract class SwitchComponentSceneAsyncHandler(bool isOn, Component[] components) : ASceneAsyncHandler
{
    /// <summary>
    /// Two frames at 60 per second take 2 / 60 = .0333 seconds.
    /// </summary>
    const double Seconds = .033;

    public override Task ExecuteAsync()
    {
        foreach (var component in components)
            if (!component.IsDestroyed) component.IsOn = isOn;
        return Stage.Loop.Delay(Seconds);
    }
}

public sealed class EnableComponentSceneAsyncHandler(params Component[] components)
    : SwitchComponentSceneAsyncHandler(true, components);

public sealed class DisableComponentSceneAsyncHandler(params Component[] components)
    : SwitchComponentSceneAsyncHandler(false, components);
