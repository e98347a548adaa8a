using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Tests.Ui;

/// <summary>Finds what a player would see as broken in a piece of the interface.</summary>
static class LayoutFaults
{
    /// <summary>Layout units that something may stick out, and the height of the smallest text in pixels.</summary>
    const float Tolerance = 6, SmallestText = 10.5f;

    /// <summary>Layout units between a text and the side of its button.</summary>
    const float LeastAir = 8;

    public static IEnumerable<string> In(UiNode root, Rect window) =>
        from node in root.All<UiNode>()
        let fault = FaultOf(node, window)
        where fault is not null
        select $"{Describe(node)} {fault}";

    public static string Describe(UiNode node) => node.All<Label>().FirstOrDefault() is { } label
        ? $"{node.GetType().Name} \"{label.Text.Text}\""
        : $"{node.GetType().Name} in {node.Parent?.GetType().Name}";

    static string? FaultOf(UiNode node, Rect window)
    {
        if (node is SunRays or Label { Text.Text: "" }) return null;
        if (node is Label label)
        {
            if (label.Layout.IsCut) return "is cut";
            var pixels = label.Layout.Style.Size * label.Layout.Scale * label.WindowBounds.Height / label.Size.Y;
            if (pixels < SmallestText) return $"is only {pixels:0.#} pixels high";
            if (TouchesButton(label)) return "touches the edge of its button";
        }
        var mustBeSeen = node is Pressable or Label or Card or DialogFrame && !IsScrolled(node);
        if (mustBeSeen && Overhang(node.WindowBounds, window) > 1) return "runs off the window";
        return OverhangOverParent(node) is > Tolerance and var units ? $"sticks out by {units:0}" : null;
    }

    /// <summary>Whether a text has too little air on either side of the button that it names.</summary>
    static bool TouchesButton(Label label)
    {
        var around = label.Parent;
        while (around is not (null or Button or Panel or Badge or CountBadge)) around = around.Parent;
        if (around is not Button button) return false;
        var unit = label.WindowBounds.Width / label.Size.X;
        var left = label.WindowBounds.X + label.TextCorner.X * unit - button.WindowBounds.X;
        var right = button.WindowBounds.Width - left - label.Layout.Size.X * unit;
        return Math.Min(left, right) < LeastAir * unit;
    }

    static bool IsScrolled(UiNode node) => node.Parent is UiNode parent && (parent.Clips || IsScrolled(parent));

    /// <summary>A negative margin sticks out on purpose, and so does what scrolls or is drawn smaller.</summary>
    static float OverhangOverParent(UiNode node)
    {
        if (node.IgnoresLayout || node.Parent is not UiNode { Clips: false } parent || node.Zoom < 1) return 0;
        var margin = node.Margin;
        var intended = -Math.Min(0, new[] { margin.Left, margin.Top, margin.Right, margin.Bottom }.Min());
        return Overhang(node.Bounds, new(default, parent.Size)) - intended;
    }

    static float Overhang(Rect inner, Rect outer) =>
        new[] { outer.X - inner.X, outer.Y - inner.Y, inner.Right - outer.Right, inner.Bottom - outer.Bottom }.Max();
}
