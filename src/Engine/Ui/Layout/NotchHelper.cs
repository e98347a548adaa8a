using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>A rectangle, and the window edges whose insets apply to it.</summary>
public sealed record NotchUiRect(
    UiNode UiRect, bool Left = true, bool Right = true, bool Top = true, bool Bottom = true)
{
    /// <summary>Takes the edges that the rectangle is aligned to or stretched towards.</summary>
    public NotchUiRect UpdateAnchors() => new(
        UiRect,
        Left: UiRect.AlignX is Align.Start or Align.Stretch,
        Right: UiRect.AlignX is Align.End or Align.Stretch,
        Top: UiRect.AlignY is Align.Start or Align.Stretch,
        Bottom: UiRect.AlignY is Align.End or Align.Stretch);
}

/// <summary>Keeps rectangles clear of <see cref="UiRoot.SafeAreaInsets"/> by widening their margins.</summary>
public sealed class NotchHelper(params NotchUiRect[] rects) : Component, IUpdated
{
    UiRoot? canvas;
    Edges[] originalMargins = [];
    Edges applied;

    public void Update(float delta) => CheckForNotchAdjustments();

    /// <summary>Call it before reading the rectangles in a frame in which the insets may have changed.</summary>
    public void CheckForNotchAdjustments()
    {
        if (canvas is null && !InitializeOnce()) return;
        var pixels = canvas!.SafeAreaInsets;
        var unit = canvas.Unit;
        var insets = new Edges(pixels.Left / unit, pixels.Top / unit, pixels.Right / unit, pixels.Bottom / unit);
        if (insets == applied) return;
        applied = insets;
        foreach (var (rect, margin) in rects.Zip(originalMargins))
            rect.UiRect.Margin = new(
                margin.Left + (rect.Left ? insets.Left : 0),
                margin.Top + (rect.Top ? insets.Top : 0),
                margin.Right + (rect.Right ? insets.Right : 0),
                margin.Bottom + (rect.Bottom ? insets.Bottom : 0));
    }

    bool InitializeOnce()
    {
        if (!IsEnabled) return false;
        canvas = Object.FindAbove<UiRoot>() ?? Object.Find<UiRoot>(inactiveToo: true);
        if (canvas is not null) originalMargins = [.. rects.Select(rect => rect.UiRect.Margin)];
        return canvas is not null;
    }
}
