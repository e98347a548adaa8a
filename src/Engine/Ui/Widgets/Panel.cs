using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A plate that carries content and keeps the pointer from what is behind it.</summary>
public class Panel : UiNode
{
    public Panel() => BlocksPointer = true;

    public PlateStyle Style
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    } = new(Palette.Cream, 42);

    protected override Picture? Look(int width, int height) => new Plate(width, height, Style);
}
