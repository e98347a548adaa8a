using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A dot for each page of something. Pages are numbered from 1.</summary>
public sealed class PageDisplayWidget : Row
{
    readonly List<PageDisplay> dots = [];

    public PageDisplayWidget()
    {
        Height = PageDisplay.Large;
        Spacing = 12;
        AlignX = Align.Center;
    }

    /// <param name="highlighted">Pages where something waits for the player.</param>
    public void Setup(int selectedPage, int totalPageCount, IReadOnlySet<int>? highlighted = null)
    {
        while (dots.Count < totalPageCount) dots.Add(Add(new PageDisplay()));
        for (var page = 1; page <= dots.Count; page++)
        {
            dots[page - 1].Active = page <= totalPageCount;
            UpdatePageHighlight(page, highlighted?.Contains(page) == true);
        }
        SetSelectedPage(selectedPage);
    }

    public void SetSelectedPage(int page)
    {
        for (var i = 0; i < dots.Count; i++) dots[i].IsSelected = i + 1 == page;
    }

    public void UpdatePageHighlight(int page, bool isHighlighted)
    {
        if (dots.ElementAtOrDefault(page - 1) is { } dot) dot.IsHighlighted = isHighlighted;
    }
}

/// <summary>The dot of one page: larger while it is selected, red while it is highlighted.</summary>
public sealed class PageDisplay : UiNode
{
    internal const float Small = 18, Large = 27;

    internal PageDisplay() => Align = Align.Center;

    public bool IsSelected
    {
        get;
        internal set
        {
            field = value;
            Width = Height = value ? Large : Small;
            Repaint();
        }
    }

    public bool IsHighlighted
    {
        get;
        internal set
        {
            field = value;
            Repaint();
        }
    }

    protected override Picture? Look(int width, int height) => new Plate(
        width, height, Plates.Filling(IsHighlighted ? Palette.Red : IsSelected ? Palette.Orange : Palette.Groove));
}
