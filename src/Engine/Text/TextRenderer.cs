/*
 * Draws a layout by handing its glyphs, run by run, to a callback that differs between passes.
 * Write walks the lines and finds runs of equal face and accent, Run turns one into a text blob
 * and moves the x position on, and the callback draws it. Icons don't go into a blob, so Letters
 * draws them in a second walk. Callers ask for the shadow first and the letters last, as later
 * passes paint over earlier ones.
 */
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// Draws a finished layout in three passes (shadow, outline, letters), so that no glyph's outline covers its neighbour.
/// </summary>
sealed class TextRenderer(TextLayout layout, Painter painter)
{
    public void Shadow(float below)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, below * layout.Scale / 2);
        using var paint = new SKPaint { Color = Palette.Shade.WithAlpha(140), MaskFilter = blur, IsAntialias = true };
        // Saved and restored so that the shift doesn't reach the passes that follow.
        painter.Canvas.Save();
        painter.Canvas.Translate(0, below * layout.Scale);
        Write((run, _, _) => painter.Canvas.DrawText(run, 0, 0, paint));
        painter.Canvas.Restore();
    }

    public void Outline(float width, SKColor color)
    {
        // The factor 2 makes up for the half of the stroke that lies inside the glyph's edge: an
        // outline of 2 at full scale takes a stroke of 4.
        using var paint = new SKPaint
        {
            Color = color, IsAntialias = true,
            Style = SKPaintStyle.Stroke, StrokeWidth = 2 * width * layout.Scale, StrokeJoin = SKStrokeJoin.Round,
        };
        Write((run, _, _) => painter.Canvas.DrawText(run, 0, 0, paint));
    }

    public void Letters(Gradient colors)
    {
        Write((run, accent, capitals) =>
        {
            // Made for each run, as the accent may bring its own colour and the gradient spans the
            // capitals of that run's size.
            using var paint = Painter.Brush(accent.Color ?? colors, capitals.Top, capitals.Bottom);
            painter.Canvas.DrawText(run, 0, 0, paint);
        });
        Icons();
    }

    /// <summary>
    /// Hands over the glyphs in runs of one kind, with the heights between which their capitals stand.
    /// </summary>
    void Write(Action<SKTextBlob, SpanStyle, (float Top, float Bottom)> write)
    {
        for (var line = 0; line < layout.Lines.Count; line++)
        {
            var glyphs = layout.GlyphsOf(line);
            var bounds = layout.Lines[line].Bounds;
            // Not simply the left edge of the bounds: in a text read from the right, spaces at the
            // end of a line hang over it.
            var x = layout.StartOf(line);
            for (var (from, to) = (0, 0); from < glyphs.Length; from = to)
            {
                var face = glyphs[from].Face;
                var accent = glyphs[from].Accent;
                while (to < glyphs.Length && glyphs[to].Face == face && glyphs[to].Accent == accent) to++;
                var capitals = TextLayout.CapitalHeight * SizeOf(accent);
                var baseline = painter.Snap(bounds.Center.Y + capitals / 2);
                using var run = Run(glyphs[from..to], ref x, baseline);
                // The blob is disposed after this call, so the callback must not keep it.
                if (run is not null) write(run, accent, (baseline - capitals, baseline));
            }
        }
    }

    SKTextBlob? Run(ReadOnlySpan<Glyph> glyphs, ref float x, float baseline)
    {
        var ids = new ushort[glyphs.Length];
        var places = new SKPoint[glyphs.Length];
        for (var i = 0; i < glyphs.Length; i++)
        {
            ids[i] = glyphs[i].Id;
            places[i] = new(x + glyphs[i].Offset.X * layout.Scale, baseline + glyphs[i].Offset.Y * layout.Scale);
            x += glyphs[i].Advance * layout.Scale;
        }
        // Checked only after the loop, since x has to pass an icon even though it has no face and
        // gives no blob.
        if (glyphs[0].Face is not { } face) return null;
        using var font = face.At(SizeOf(glyphs[0].Accent), glyphs[0].Accent.Italic);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(ids, font, places);
        return builder.Build();
    }

    void Icons()
    {
        for (var line = 0; line < layout.Lines.Count; line++)
        {
            var bounds = layout.Lines[line].Bounds;
            var x = layout.StartOf(line);
            foreach (var glyph in layout.GlyphsOf(line))
            {
                // TextShaper makes an icon's advance the side of its square, so this is both width
                // and height: 25 at a font size of 20. For letters it only moves x on.
                var size = glyph.Advance * layout.Scale;
                if (glyph.Accent.Icon is { } icon)
                    painter.Icon(icon, SKRect.Create(x, bounds.Center.Y - size / 2, size, size));
                x += size;
            }
        }
    }

    float SizeOf(SpanStyle accent) => layout.Style.Size * accent.Size * layout.Scale;
}
