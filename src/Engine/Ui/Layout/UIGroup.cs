using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

public enum UIGroupMode { Horizontal, Vertical }

/// <summary>
/// A centred row or column on a plate that fits around it. Hidden children and empty texts take no room and no gap.
/// </summary>
public sealed class UIGroup : Line
{
    /// <param name="spacing">Between the children, and before the first and after the last.</param>
    /// <param name="minSize">The least length without the padding.</param>
    /// <param name="padding">Added to the length, half at each end.</param>
    public UIGroup(UIGroupMode mode, float spacing = 0, float minSize = 0, float padding = 0) : base(AxisOf(mode))
    {
        Spacing = spacing;
        Gather = Align.Center;
        Align = Align.Center;
        var ends = AxisOf(mode).Vector(spacing + padding / 2, 0);
        Padding = new(ends.X, ends.Y);
        if (mode == UIGroupMode.Horizontal) MinWidth = minSize + padding;
        else MinHeight = minSize + padding;
    }

    public PlateStyle? Background { get; init; }

    protected override Picture? Look(int width, int height) =>
        Background is null ? null : new Plate(width, height, Background);

    static Axis AxisOf(UIGroupMode mode) => mode switch
    {
        UIGroupMode.Horizontal => Axis.Horizontal,
        UIGroupMode.Vertical => Axis.Vertical,
        _ => throw new ArgumentOutOfRangeException(nameof(mode)),
    };
}
