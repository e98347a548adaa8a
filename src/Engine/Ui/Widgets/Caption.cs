using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>An icon and a text beside it. Either may be missing.</summary>
public sealed class Caption : Row
{
    readonly IconView icon = new() { Active = false };
    Label label = new();

    public Caption()
    {
        Spacing = 12;
        Gather = Align.Center;
        Children = [icon, label];
    }

    public string Icon
    {
        get => icon.Icon;
        set
        {
            icon.Icon = value;
            icon.Active = value != "";
        }
    }

    public float IconSize
    {
        get => icon.Width!.Value;
        set => (icon.Width, icon.Height) = (value, value);
    }

    /// <summary>Takes a plain text or any label, such as a localized one.</summary>
    public Label Label
    {
        get => label;
        set
        {
            label.Destroy();
            label = Add(value);
        }
    }
}
