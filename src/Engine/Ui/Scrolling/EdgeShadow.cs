/*
 * Draws a soft shadow along one edge of a scroll view, at its start or end. Direction decides
 * which edge that is and which way the node stretches, while Show turns the amount of hidden
 * content into opacity: 15 hidden units give 0.5, and 30 or more give 1. The picture holds only
 * the blurred rim of a rectangle that lies outside it.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>A soft shadow at an edge of a scroll view that has more content beyond it.</summary>
sealed class EdgeShadow : UiNode
{
    const float Depth = 30;

    readonly bool atEnd;

    public EdgeShadow(bool atEnd)
    {
        this.atEnd = atEnd;
        IgnoresLayout = true;
        // Unseen until Show is told of hidden content.
        Opacity = 0;
    }

    /// <summary>The scroll direction.</summary>
    public Axis Direction
    {
        get;
        set
        {
            // Size and alignment are set only here, so Direction must be assigned even for its
            // default value. The null side is left to Stretch.
            field = value;
            var side = atEnd ? Align.End : Align.Start;
            if (value == Axis.Horizontal)
            {
                Width = Depth;
                Height = null;
                AlignX = side;
                AlignY = Align.Stretch;
            }
            else
            {
                Width = null;
                Height = Depth;
                AlignX = Align.Stretch;
                AlignY = side;
            }
        }
    }

    /// <summary>Fades in over the first hidden units.</summary>
    public void Show(float hidden) => Opacity = Math.Clamp(hidden / Depth, 0, 1);

    protected override Picture Look(int width, int height) => new ShadowGradient(width, height, Direction, atEnd);

    /// <summary>The gradient of the shadow.</summary>
    sealed record ShadowGradient(int Width, int Height, Axis Direction, bool AtEnd) : Picture(Width, Height)
    {
        public override void Paint(Painter painter)
        {
            var box = painter.Box;
            // Moves the rectangle out by its full size, so only its blur reaches in: at the top, 0
            // to 30 becomes −30 to 0.
            var way = AtEnd ? 1 : -1;
            if (Direction == Axis.Horizontal)
            {
                box.Offset(way * box.Width, 0);
                // Shortened by 30 at both ends, so the shadow fades towards the corners.
                box.Inflate(0, -Depth);
            }
            else
            {
                box.Offset(0, way * box.Height);
                box.Inflate(-Depth, 0);
            }
            // Sigma is 30 / 2.5 = 12, so the blur has almost vanished at the picture's inner side.
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Depth / 2.5f);
            using var paint = new SKPaint { Color = Palette.Shade.WithAlpha(130), MaskFilter = blur };
            painter.Canvas.DrawRect(box, paint);
        }
    }
}
