using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Draws its content smaller where that is wider than its room, instead of squeezing its parts.</summary>
public class ShrinkToFit : UiNode
{
    /// <summary>Below 1, the content is drawn smaller even where it fits.</summary>
    public float LargestShare { get; init; } = 1;

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var wanted = base.MeasureContent(UiRoot.Reference);
        return wanted * ShareOf(wanted, available.X);
    }

    protected override void ArrangeContent(Rect content)
    {
        var share = ShareOf(base.MeasureContent(UiRoot.Reference), content.Width);
        var room = content.Size / share;
        foreach (var child in Placed)
        {
            child.ArrangeWithMargin(new(content.Center - room / 2, room));
            child.Zoom = share;
            if (share == 1) continue;

            // It shrinks around its own centre, so one that keeps to an edge must move inwards, too.
            var inwards = (content.Center - child.Bounds.Center) * (1 - share);
            child.ArrangeWithMargin(new(content.Center - room / 2 + inwards, room));
        }
    }

    float ShareOf(Vector2 wanted, float width) =>
        wanted.X * LargestShare > width && width > 0 ? width / wanted.X : LargestShare;
}
