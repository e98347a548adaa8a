using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A few letters on a small dark plate, such as "2/4" on a card. It goes to the upper right corner.</summary>
public sealed class Badge : UiNode
{
    public Badge(Label label)
    {
        Height = 36;
        MinWidth = 66;
        AlignX = Align.End;
        AlignY = Align.Start;
        Padding = new(12, 0);
        TextStyle = new(23, Palette.White) { Align = TextAlign.Center };
        Children = [label];
    }

    public PlateStyle Style
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    } = Plates.Badge;

    protected override Picture? Look(int width, int height) => new Plate(width, height, Style);
}

/// <summary>A red notification disc at the corner of an object. Hidden while it has no number to show.</summary>
public sealed class CountBadge : UiNode
{
    /// <summary>How far it reaches beyond the corner.</summary>
    const float Beyond = 15;

    readonly Label number = new();

    public CountBadge()
    {
        Height = 42;
        MinWidth = 42;
        AlignX = Align.End;
        AlignY = Align.Start;
        Active = false;
        Padding = new(9, 0);
        TextStyle = new(24, Palette.White) { Align = TextAlign.Center };
        Children = [number];
    }

    public int Count
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            number.Text = value > 99 ? "99+" : $"{value}";
            Active = value > 0;
            if (IsEnabled) Tween.PunchScale(this, new(.3f), .4f);
        }
    }

    /// <summary>It sits on the very corner, ignoring its parent's padding.</summary>
    protected override void OnCreated()
    {
        var padding = (Parent as UiNode)?.Padding ?? default;
        Margin = new(0, -Beyond - padding.Top, -Beyond - padding.Right, 0);
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Alert);
}
