using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// What a dialog stands on: a cream panel with the title across its upper edge and a button at the corner that closes
/// the view. What the dialog shows goes below the title, from top to bottom.
/// </summary>
public class DialogFrame : Column
{
    /// <summary>How far title and button reach beyond the panel.</summary>
    const float TitleAbove = 45, CloseBeyond = 15, CloseAbove = 30;

    /// <summary>The least that is seen of the panel's upper edge at either end of the title.</summary>
    const float Shoulder = 24;

    readonly TitlePlate title = new() { IgnoresLayout = true, Active = false };
    readonly SignButton close;

    public DialogFrame()
    {
        close = new(SignShape.Cross, Palette.Red, 84) { IgnoresLayout = true, Action = Close };
        BlocksPointer = true;
        Align = Align.Center;
        Margin = new(45, 60);
        Spacing = 21;
        Padding = new(36, 78, 36, 39);
        Children = [title, close];
    }

    public string Icon { get => title.Caption.Icon; set => title.Caption.Icon = value; }

    public Label Title
    {
        get => title.Caption.Label;
        init
        {
            title.Caption.Label = value;
            title.Active = true;
        }
    }

    public Button CloseButton => close;

    /// <summary>Whether the player may leave without an answer.</summary>
    public bool CanClose { get => close.Active; set => close.Active = value; }

    /// <summary>The panel reaches beyond its title on both sides.</summary>
    protected override Vector2 MeasureContent(Vector2 available)
    {
        var size = base.MeasureContent(available);
        if (!title.Active) return size;
        var shoulders = 2 * (CloseSide + Shoulder) - Padding.Size.X;
        return size with { X = MathF.Max(size.X, MathF.Min(title.Measure(available).X + shoulders, available.X)) };
    }

    protected override void ArrangeContent(Rect content)
    {
        base.ArrangeContent(content);
        title.Arrange(new(CloseSide, -TitleAbove, Size.X - 2 * CloseSide, TitlePlate.Thickness));
        close.Arrange(new(new Vector2(Size.X + CloseBeyond - close.Width!.Value, -CloseAbove), new(close.Width.Value)));
    }

    float CloseSide => CanClose ? close.Width!.Value - CloseBeyond : 0;

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Dialog);

    void Close() => FindAbove<View>()?.CompleteWithDefault();
}
