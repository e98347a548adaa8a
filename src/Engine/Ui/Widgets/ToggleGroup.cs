namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// Toggles of which one at a time is on. The old one is switched off before the new one is switched on.
/// </summary>
public sealed class ToggleGroup
{
    readonly List<Toggle> toggles = [];

    /// <summary>Whether a press may switch off the one that is on.</summary>
    public bool AllowsNone { get; init; }

    public Toggle? On => toggles.Find(toggle => toggle.IsOn);

    internal void Add(Toggle toggle) => toggles.Add(toggle);

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal void TurnOthersOff(Toggle on)
    {
        foreach (var other in toggles.ToArray())
            if (other != on) other.IsOn = false;
    }
}
