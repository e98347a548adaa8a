/*
 * Draws a clock face as a ring and two strokes in one colour, with sizes taken from the shorter
 * side of its box. Look hands the current Color to a new Dial, which does the painting, so a
 * change of Color shows only through the repaint that its setter asks for.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>A ring with two hands. Unlike the painted icons, it is still a clock in a single colour.</summary>
sealed class ClockOutline : UiNode
{
    public SKColor Color
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    protected override Picture Look(int width, int height) => new Dial(width, height, Color);

    sealed record Dial(int Width, int Height, SKColor Color) : Picture(Width, Height)
    {
        public override void Paint(Painter painter)
        {
            var box = painter.Box;
            // With the pen's width the ring reaches .42 × 1.135 of the shorter side: in a 100 wide
            // box 47.7 from the middle, just inside the edge at 50.
            var radius = MathF.Min(box.Width, box.Height) * .42f;
            using var pen = new SKPaint
            {
                Color = Color, IsAntialias = true, IsStroke = true, StrokeWidth = radius * .27f,
                StrokeCap = SKStrokeCap.Round,
            };
            painter.Canvas.DrawCircle(box.MidX, box.MidY, radius, pen);
            painter.Canvas.DrawLine(box.MidX, box.MidY, box.MidX, box.MidY - radius * .52f, pen);
            painter.Canvas.DrawLine(box.MidX, box.MidY, box.MidX + radius * .4f, box.MidY + radius * .22f, pen);
        }
    }
}
