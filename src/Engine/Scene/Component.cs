namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>A behaviour that sits on a scene object and can be switched off alone.</summary>
public abstract class Component : Behaviour
{
    bool isOn = true;

    public SceneObject Object { get; internal set; } = null!;

    public sealed override Stage Stage => Object.Stage;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            if (!value) Disable();
            else if (Object.IsEnabled) Enable();
        }
    }
}
