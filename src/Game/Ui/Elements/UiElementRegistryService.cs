using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Elements;

/// <param name="Data">What the control shows, where there are several of its kind.</param>
/// <param name="UiTimelinePlayer">Draws the eye to the control.</param>
public sealed record UiElementRegistryEntryData(
    UiNode UiRect, UiElementType UiElementType, object? Data = null, TimelinePlayer? UiTimelinePlayer = null);

public sealed record UiElementRegisteredEvent(UiElementRegistryEntryData NewUiElement) : IGameEvent;

/// <summary>The controls that exist right now, by kind.</summary>
public interface IUiElementRegistryService
{
    void RegisterUiElement(UiElementRegistryEntryData entry);

    void UnRegisterUiElement(UiElementRegistryEntryData entry);

    /// <param name="entries">A copy, in order of registration.</param>
    bool TryGetRegisteredUiElementsByUiElementType(UiElementType type, out UiElementRegistryEntryData[] entries);
}

sealed class UiElementRegistryService : GameService, IUiElementRegistryService
{
    readonly List<UiElementRegistryEntryData> registered = [];

    public void RegisterUiElement(UiElementRegistryEntryData entry)
    {
        if (registered.Contains(entry)) return;
        registered.Add(entry);
        Events.SendEvent(new UiElementRegisteredEvent(entry));
    }

    public void UnRegisterUiElement(UiElementRegistryEntryData entry) => registered.Remove(entry);

    public bool TryGetRegisteredUiElementsByUiElementType(UiElementType type, out UiElementRegistryEntryData[] entries)
    {
        entries = [.. registered.Where(entry => entry.UiElementType == type)];
        return entries.Length > 0;
    }
}
