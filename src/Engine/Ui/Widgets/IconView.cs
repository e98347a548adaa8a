using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>One of the game's icons, as large as fits.</summary>
public class IconView : UiNode
{
    public IconView(string icon = "", float size = 48)
    {
        Icon = icon;
        Width = size;
        Height = size;
        Align = Layout.Align.Center;
    }

    /// <summary>Empty for none.</summary>
    public string Icon
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    /// <summary>
    /// Seen while the icon loads, so that a picture that changes doesn't blink. Set it before the icon.
    /// </summary>
    public string Before { get; set; } = "";

    protected override Picture? Look(int width, int height) =>
        Icon == "" ? null : new Icon(Icon, Math.Min(width, height)) { Before = Before };
}
