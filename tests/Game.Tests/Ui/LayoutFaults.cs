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
        }
        var mustBeSeen = node is Pressable or Label or Card or DialogFrame && !IsScrolled(node);
        if (mustBeSeen && Overhang(node.WindowBounds, window) > 1) return "runs off the window";
        return OverhangOverParent(node) is > Tolerance and var units ? $"sticks out by {units:0}" : null;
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
