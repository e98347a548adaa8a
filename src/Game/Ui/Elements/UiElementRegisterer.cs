using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Ui.Elements;

/// <summary>Makes the control it sits on known by its kind, for as long as the control exists.</summary>
public sealed class UiElementRegisterer(UiElementType type) : Component
{
    UiElementRegistryEntryData? entry;
    TimelinePlayer? highlight;

    public UiElementType Type => type;

    /// <summary>For cells of lists: an empty one waits out of sight, and isn't found.</summary>
    public bool NeedsData { get; init; }

    /// <summary>What the control shows. A recycled cell sets it anew, and is then found under that alone.</summary>
    public object? Data
    {
        get;
        set
        {
            field = value;
            // A recycled cell doesn't go on drawing the eye to what it showed before.
            if (NeedsData && highlight is { IsPlaying: true }) highlight.Reset();
            if (entry is not null) Register();
        }
    }

    protected override void OnCreated()
    {
        highlight = Object.Add(new TimelinePlayer { Timeline = Pulse(Object), Wrap = WrapMode.Loop });
        Register();
    }

    protected override void OnDestroyed() => Get<IUiElementRegistryService>().UnRegisterUiElement(entry!);

    void Register()
    {
        var registry = Get<IUiElementRegistryService>();
        var next = new UiElementRegistryEntryData((UiNode)Object, type, Data, highlight);
        if (entry is not null && entry != next) registry.UnRegisterUiElement(entry);
        entry = next;
        if (!NeedsData || Data is not null) registry.RegisterUiElement(next);
    }

    static Timeline Pulse(SceneObject control) => new(.9f)
    {
        Tracks =
        [
            Track.Keys(control, ObjectProperties.Scale,
                new(0, Vector3.One), new(.45f, new(1.08f)), new(.9f, Vector3.One)),
        ],
    };
}
