/*
 * Paints a progress ring in layers, each over the one before: a filled disc, a full groove, then
 * an arc whose sweep follows Share.
 */
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>A cream disc whose rim fills clockwise from the top.</summary>
/// <param name="Share">From 0 to 1.</param>
public sealed record Ring(int Size, float Share) : Picture(Size, Size)
{
    const float Thickness = 12, Rim = 5;

    public override void Paint(Painter painter)
    {
        painter.Fill(painter.Box, painter.Box.Width / 2, Palette.Cream);
        // A stroke is centred on its path: 5 + 12 / 2 = 11 inwards leaves a margin of 5 outside
        // it.
        var track = SKRect.Inflate(painter.Box, -Rim - Thickness / 2, -Rim - Thickness / 2);
        using var paint = new SKPaint
        {
            Color = Palette.Groove.Top, IsAntialias = true, Style = SKPaintStyle.Stroke,
            StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round,
        };
        painter.Canvas.DrawOval(track, paint);
        paint.Color = Palette.Orange.Bottom;
        // Degrees run clockwise from the right, so -90 is the top.
        painter.Canvas.DrawArc(track, -90, 360 * Share, useCenter: false, paint);
    }
}
