using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Where the corners of a rectangle lie in the window. Right and lower borders count as outside.</summary>
public static class UiRectExtensions
{
    const int Corners = 4;

    /// <param name="bounds">In window pixels.</param>
    public static int CountVisibleCornersInRect(this UiNode rect, Rect bounds)
    {
        var count = 0;
        for (var i = 0; i < Corners; i++)
            if (bounds.Contains(Corner(rect, i))) count++;
        return count;
    }

    public static int CountVisibleCornersOnScreen(this UiNode rect) => rect.CountVisibleCornersInRect(Window(rect));

    public static bool IsFullyInsideScreen(this UiNode rect) => rect.CountVisibleCornersOnScreen() == Corners;

    public static bool IsPartiallyVisible(this UiNode rect) => rect.CountVisibleCornersOnScreen() > 0;

    public static bool IsFullyInsideUiRect(this UiNode rect, UiNode other)
    {
        var inside = new Rect(Vector2.Zero, other.Size);
        for (var i = 0; i < Corners; i++)
            if (!inside.Contains(other.FromWindow(Corner(rect, i)))) return false;
        return true;
    }

    /// <summary>Empty for a rectangle that isn't part of an interface.</summary>
    internal static Rect Window(UiNode rect)
    {
        while (rect.Parent is UiNode parent) rect = parent;
        return rect is UiRoot ? rect.WindowBounds : default;
    }

    static Vector2 Corner(UiNode rect, int index) =>
        Vector2.Transform(rect.Size * new Vector2(index % 2, index / 2), rect.ToWindow);
}

public static class PanelPositioningHelper
{
    /// <summary>
    /// Where a context panel goes, in window pixels: below a target in the upper half, above one in the lower half.
    /// </summary>
    public static Vector2 GetContextPanelPositionForUiRect(
        UiNode target, UiNode bottomAnchor, UiNode topAnchor, out bool showFromBottom)
    {
        var window = UiRectExtensions.Window(target);
        showFromBottom = window.IsEmpty || GetScreenPoint(target).Y <= window.Center.Y;
        return GetScreenPoint(showFromBottom ? bottomAnchor : topAnchor);
    }

    public static Vector2 GetScreenPoint(UiNode rect) => Vector2.Transform(rect.Size * rect.Pivot, rect.ToWindow);
}
