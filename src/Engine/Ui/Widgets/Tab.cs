using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>One of several tabs. The open one is orange.</summary>
public class Tab : Toggle
{
    static readonly PlateStyle Open = Plates.Button(Palette.Orange, 33);

    readonly Caption caption = new() { IconSize = 54 };

    public Tab(string icon, Label label)
    {
        caption.Icon = icon;
        caption.Label = label;
        Sound = "tab";
        Height = 81;
        MinWidth = 231;
        Padding = new(24, 6, 30, 10);
        Children = [caption];
        ChangedAsync = isOn =>
        {
            if (isOn) Opened(this);
            return Task.CompletedTask;
        };
        ShowState();
    }

    public string Icon { get => caption.Icon; set => caption.Icon = value; }

    public Label Label { get => caption.Label; set => caption.Label = value; }

    /// <summary>
    /// What it opens, built when it is first shown. Tabs without pages only tell that they are chosen.
    /// </summary>
    public Func<UiNode>? Page { get; init; }

    internal Action<Tab> Opened { get; set; } = _ => { };

    /// <summary>Tells its tabs that it has been hidden or shown.</summary>
    internal Action VisibilityChanged { get; set; } = () => { };

    /// <summary>Opens it, also if it was hidden.</summary>
    public void SelectTab()
    {
        IsOn = true;
        UpdateTabVisibility(true);
    }

    /// <summary>The page of a hidden tab is hidden with it.</summary>
    public void UpdateTabVisibility(bool isVisible)
    {
        Active = isVisible;
        VisibilityChanged();
    }

    protected override void ShowState() =>
        TextStyle = IsOn ? TextStyles.On(Palette.Orange, 30) : TextStyles.Soft with { Size = 30 };

    protected override Picture? Look(int width, int height) => new Plate(width, height, IsOn ? Open : Plates.Tab);
}
