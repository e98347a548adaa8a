/*
 * Draws the backdrop of a spoken line as a picture built from the node's size and properties. Look
 * packs them into a Balloon record, whose Paint builds one outline from body and tail and uses it
 * three times: for the shadow, the rim and the fill. Around supplies points and outward directions
 * along a rounded edge, from which AddJags and AddCloud make their shapes. The tail is laid out on
 * the left, and mirroring the canvas moves it to the right.
 */
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>The background of what somebody says: round, jagged for a shout, a cloud for a thought.</summary>
public sealed class SpeechBalloon : UiNode
{
    public static readonly TextStyle Speech = new(41, Palette.Ink) { Align = TextAlign.Left };

    /// <summary>The room above the balloon into which its tail reaches.</summary>
    public const float TailHeight = 39;

    public SpeechBubbleStyle Style { get; set => SetLook(ref field, value); }
    public bool HasTail { get; set => SetLook(ref field, value); } = true;

    /// <summary>The tail leans to the right, and is on that side.</summary>
    public bool IsMirrored { get; set => SetLook(ref field, value); }

    /// <summary>How far the tail is on its side of the middle.</summary>
    public float TailFromMiddle { get; set => SetLook(ref field, value); }

    /// <summary>
    /// Whatever alters the drawing has to be handed over here, because the record paints from its
    /// own values and does not look back at the node.
    /// </summary>
    protected override Picture Look(int width, int height) =>
        new Balloon(width, height, Style, HasTail, IsMirrored, TailFromMiddle);

    sealed record Balloon(
        int Width, int Height, SpeechBubbleStyle Style, bool HasTail, bool IsMirrored, float TailFromMiddle)
        : Picture(Width, Height)
    {
        const float Radius = 60, Outline = 6, Shadow = 7, BumpDistance = 66;

        /// <summary>
        /// For a round balloon the shadow sits 13 lower and a blur of sigma 7 fades out after about
        /// 21, so it reaches some 34 past the edge. The 42 units here cover that.
        /// </summary>
        public override int Bleed => (int)MathF.Ceiling(6 * Shadow * Unit);

        public override bool HasOwnTexture => true;

        public override void Paint(Painter painter)
        {
            // The body gives up the top 39 units to the tail: a height of 270 leaves 231 for the
            // balloon itself.
            var box = painter.Box with { Top = TailHeight };
            // Flipping about the middle leaves the body in place and carries the tail across, so
            // Shape needs no right-hand case.
            if (IsMirrored) painter.Canvas.Scale(-1, 1, box.MidX, 0);
            using var shape = Shape(box);
            PaintShadow(painter.Canvas, shape);
            using var rim = new SKPaint
            {
                Color = Style == SpeechBubbleStyle.Shouting ? Palette.Orange.Bottom : Palette.White,
                IsAntialias = true,
                Style = SKPaintStyle.Stroke, StrokeWidth = 2 * Outline, StrokeJoin = SKStrokeJoin.Round,
            };
            using var fill = Painter.Brush(Palette.Cream, box.Top, box.Bottom);
            // The stroke is 12 wide and centred on the edge. The fill, drawn after it, hides the
            // inner half and the seams where tail or bumps overlap the body, which leaves a rim of
            // 6.
            painter.Canvas.DrawPath(shape, rim);
            painter.Canvas.DrawPath(shape, fill);
        }

        static void PaintShadow(SKCanvas canvas, SKPath shape)
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Shadow);
            using var paint = new SKPaint { Color = Palette.Shade.WithAlpha(110), MaskFilter = blur };
            canvas.Save();
            canvas.Translate(0, Shadow + Outline);
            canvas.DrawPath(shape, paint);
            canvas.Restore();
        }

        /// <summary>
        /// The caller owns the path and disposes it. The contours overlap and run clockwise, so
        /// Skia's winding fill joins them instead of cutting holes.
        /// </summary>
        SKPath Shape(SKRect box)
        {
            using var shape = new SKPathBuilder();
            var tail = box.MidX - TailFromMiddle;
            if (Style == SpeechBubbleStyle.Shouting) AddJags(shape, box);
            else if (Style == SpeechBubbleStyle.Thinking) AddCloud(shape, SKRect.Inflate(box, -24, -24));
            else shape.AddRoundRect(box, Radius, Radius);

            // A thought gets a loose puff: it ends at 15, while the cloud's bumps start at about
            // 31.
            if (HasTail && Style == SpeechBubbleStyle.Thinking) shape.AddCircle(tail, 0, 15);
            else if (HasTail)
            {
                // Both ends of the tail lie 60 below the body's top edge, so its base is hidden
                // inside the body. The tip is at height 0, 24 left of where the tail starts.
                shape.MoveTo(tail, box.Top + Radius);
                shape.QuadTo(tail + 15, box.Top, tail - 24, 0);
                shape.QuadTo(tail + 60, 6, tail + 96, box.Top + Radius);
                shape.Close();
            }

            return shape.Detach();
        }

        static void AddJags(SKPathBuilder shape, SKRect box)
        {
            foreach (var (index, (point, outwards)) in Around(SKRect.Inflate(box, -9, -9), BumpDistance / 2).Index())
            {
                // Even points stick out and odd ones cut in. With the box drawn in by 9, tips end
                // 12 outside the real box and notches 12 inside it.
                var reach = index % 2 == 0 ? 21 : -3;
                var corner = point + new SKPoint(outwards.X * reach, outwards.Y * reach);
                if (index == 0) shape.MoveTo(corner);
                else shape.LineTo(corner);
            }

            shape.Close();
        }

        static void AddCloud(SKPathBuilder shape, SKRect box)
        {
            shape.AddRoundRect(box, Radius, Radius);
            // Circles of radius about 44 at steps of 66 or a little more overlap their neighbours,
            // so the cloud's edge has no gaps.
            foreach (var (point, outwards) in Around(box, BumpDistance))
                shape.AddCircle(point.X - outwards.X * 12, point.Y - outwards.Y * 12, BumpDistance * .66f);
        }

        /// <summary>An even number of points at about this distance, clockwise along the rounded edge.</summary>
        static List<(SKPoint Point, SKPoint Outwards)> Around(SKRect box, float distance)
        {
            using var builder = new SKPathBuilder();
            builder.AddRoundRect(box, Radius, Radius);
            using var edge = builder.Detach();
            using var measure = new SKPathMeasure(edge);
            // Halving, cutting off and doubling keeps the count even, so a tip meets a notch where
            // the jagged outline closes. A length of 1000 at distance 33 gives 15 pairs, or 30
            // points about 33.3 apart. There are at least 4.
            var count = 2 * Math.Max(2, (int)(measure.Length / distance / 2));
            // The list is filled before the method returns, because the measure it reads from is
            // disposed on the way out.
            return [.. Enumerable.Range(0, count).Select(index =>
            {
                measure.GetPositionAndTangent(measure.Length * index / count, out var point, out var along);
                // Turns the clockwise direction a quarter to the outside: along the top edge (1,
                // 0) becomes (0, -1), which is up.
                return (point, new SKPoint(along.Y, -along.X));
            })];
        }
    }
}
