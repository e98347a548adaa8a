using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A dot for each page of something, and a larger one for the page that is seen.</summary>
public sealed class PageDots : Row
{
    const float Small = 18, Large = 27;

    public PageDots() => (Height, Spacing, AlignX) = (Large, 12, Align.Center);

    public int Count
    {
        get => Children.Count;
        set
        {
            while (Children.Count < value) Add(new Dot());
            while (Children.Count > value) Children[^1].Destroy();
            Show();
        }
    }

    /// <summary>From 0.</summary>
    public int Current
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Pages where something waits.</summary>
    public IReadOnlySet<int> Highlighted
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = new HashSet<int>();

    void Show()
    {
        for (var page = 0; page < Children.Count; page++)
            ((Dot)Children[page]).Show(page == Current, Highlighted.Contains(page));
    }

    sealed class Dot : UiNode
    {
        Gradient colors;

        public Dot() => Align = Align.Center;

        public void Show(bool isCurrent, bool isHighlighted)
        {
            Width = Height = isCurrent ? Large : Small;
            colors = isCurrent ? Palette.Orange : isHighlighted ? Palette.Red : Palette.Groove;
            Repaint();
        }

        protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Filling(colors));
    }
}
