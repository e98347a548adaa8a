using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>An arrow at the edge of a scrolling area that says: something to collect waits that way.</summary>
public sealed class RewardCollectableInScrollRectIndicator : UiNode, IUpdated
{
    const float Diameter = 60;

    /// <summary>How far it reaches out of the area, so that it covers little of what is in there.</summary>
    const float Beyond = 27;

    readonly ScrollView area;
    readonly SignButton arrow;
    readonly IconView icon = new("gift", 39) { Align = Align.Start, Margin = new(39, -12, -18, 0) };
    UiNode? target;
    bool shouldShow;

    /// <summary>Lay it over <paramref name="area"/>: it goes to the middle of the edge.</summary>
    public RewardCollectableInScrollRectIndicator(ScrollView area, bool atEnd)
    {
        this.area = area;
        var isUpright = area.Direction == Axis.Vertical;
        var edge = atEnd ? Align.End : Align.Start;
        (AlignX, AlignY) = isUpright ? (Align.Center, edge) : (edge, Align.Center);
        Margin = -Beyond;
        var shape = isUpright ? atEnd ? SignShape.Down : SignShape.Up : atEnd ? SignShape.Right : SignShape.Left;
        arrow = Add(new SignButton(shape, Palette.Orange, Diameter) { Active = false });
        arrow.Add(icon);
    }

    /// <summary>What waits there.</summary>
    public string Icon { get => icon.Icon; set => icon.Icon = value; }

    public bool IsShown => arrow.Active;

    public void ShouldShowIndicator(bool show)
    {
        shouldShow = show;
        UpdateIndicatorVisibility();
    }

    /// <summary>The arrow hides while all of this is in sight. Without a target it is shown whenever asked.</summary>
    public void SetTarget(UiNode? reward) => target = reward;

    public void SetClickCallback(Func<Task> callback) => arrow.ActionAsync = callback;

    public void UpdateIndicatorVisibility() => arrow.Active = shouldShow && !IsTargetInSight();

    public void Update(float delta) => UpdateIndicatorVisibility();

    bool IsTargetInSight() =>
        target is { IsEnabled: true } && area.WindowBounds.Grown(1).Contains(target.WindowBounds);
}
