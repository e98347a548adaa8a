/*
 * Holds one node on the moving strip and lays it out at its full length along the scroll
 * direction, from which the base view works out how far it can scroll.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>Scrolls content that is longer than the room for it, such as a long text. Lists have their own.</summary>
public sealed class ScrollArea : ScrollView
{
    public UiNode? Content
    {
        get;
        set
        {
            field?.Destroy();
            if ((field = value) is not null) Strip.Add(field);
            Relayout();
        }
    }

    protected override Vector2 MeasureContent(Vector2 available) =>
        Content is null ? Vector2.Zero : Vector2.Min(available, MeasureEndless(available));

    protected override void ArrangeContent(Rect content)
    {
        var room = Direction.Along(content.Size);
        // Content shorter than the room still gets all of it.
        var length = Content is null ? room : MathF.Max(room, Direction.Along(MeasureEndless(content.Size)));
        Content?.ArrangeWithMargin(new(content.Position, Direction.Vector(length, Direction.Across(content.Size))));
        // The base subtracts its whole size, padding included, so the padding is added here:
        // content 500 and padding 20 in a window of 300 give an overflow of 220.
        SetLength(length + Direction.Along(Padding.Size));
        ShowScrolled();
    }

    Vector2 MeasureEndless(Vector2 room) =>
        Content!.MeasureWithMargin(Direction.Vector(float.PositiveInfinity, Direction.Across(room)));
}
