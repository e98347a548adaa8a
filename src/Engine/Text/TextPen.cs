/*
 * Draws the lines of a layout onto the painter's canvas, one pass for each public method. Later
 * passes paint over earlier ones, so the caller decides what lies on top. They share one Write,
 * which splits a line into runs of equal face and accent and carries the x position from run to
 * run. A null colour marks a pass that uses its paint as it is and leaves out icons.
 */
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Writes a finished layout: the whole text once for each of shadow, outline and letters, so that none covers a neighbour.</summary>
readonly ref struct TextPen(TextLayout layout, Painter painter)
{
    public void Shadow(float below)
    {
        // Blur and offset shrink with the text; the blur's sigma is half the offset.
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, below * layout.Scale / 2);
        using var paint = new SKPaint { Color = Palette.Shade.WithAlpha(140), MaskFilter = blur, IsAntialias = true };
        painter.Canvas.Save();
        painter.Canvas.Translate(0, below * layout.Scale);
        Write(paint, null);
        painter.Canvas.Restore();
    }

    public void Outline(float width, SKColor color)
    {
        // A stroke is centred on the glyph's edge, so only half of it shows outside: a width of 3
        // at scale .5 takes a stroke of 3, of which 1.5 shows.
        using var paint = new SKPaint
        {
            Color = color, IsAntialias = true,
            Style = SKPaintStyle.Stroke, StrokeWidth = 2 * width * layout.Scale, StrokeJoin = SKStrokeJoin.Round,
        };
        Write(paint, null);
    }

    public void Letters(Gradient color)
    {
        using var paint = new SKPaint { IsAntialias = true };
        Write(paint, color);
    }

    void Write(SKPaint paint, Gradient? color)
    {
        for (var line = 0; line < layout.Lines.Count; line++)
        {
            var glyphs = layout.GlyphsOf(line);
            var bounds = layout.Lines[line].Bounds;
            var (x, middle) = (bounds.X, bounds.Y + bounds.Height / 2);
            for (var from = 0; from < glyphs.Length;)
            {
                // A run is drawn with one font and one colour, so it ends where either may change.
                var to = from + 1;
                while (to < glyphs.Length && glyphs[to].Face == glyphs[from].Face && glyphs[to].Accent == glyphs[from].Accent) to++;
                x = Write(glyphs[from..to], x, middle, paint, color);
                from = to;
            }
        }
    }

    /// <summary>Glyphs of one kind, with their capitals around <paramref name="middle"/>. Answers where the next ones begin.</summary>
    float Write(ReadOnlySpan<Glyph> glyphs, float x, float middle, SKPaint paint, Gradient? color)
    {
        var (face, accent) = (glyphs[0].Face, glyphs[0].Accent);
        var size = layout.Style.Size * accent.Size * layout.Scale;
        var capitals = TextLayout.CapitalHeight * size;
        // At size 20 the capitals are 14 high; around a middle of 50, the baseline is at 57 before
        // snapping.
        var baseline = painter.Snap(middle + capitals / 2);
        Span<ushort> ids = stackalloc ushort[glyphs.Length];
        Span<SKPoint> places = stackalloc SKPoint[glyphs.Length];
        for (var i = 0; i < glyphs.Length; i++)
        {
            if (accent.Icon is { } icon && color is not null)
                painter.Icon(icon, SKRect.Create(x, middle - size * TextLayout.IconSize / 2, size * TextLayout.IconSize, size * TextLayout.IconSize));
            ids[i] = glyphs[i].Id;
            places[i] = new(x + glyphs[i].Offset.X * layout.Scale, baseline + glyphs[i].Offset.Y * layout.Scale);
            x += glyphs[i].Advance * layout.Scale;
        }
        // Icons and line breaks have no face. Leaving only after the loop lets the advance of an
        // icon still move what follows.
        if (face is null) return x;

        using var font = face.At(size, accent.Italic);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(ids, font, places);
        using var blob = builder.Build();
        if (color is { } colors) painter.Dip(paint, accent.Color ?? colors, baseline - capitals, baseline);
        painter.Canvas.DrawText(blob, 0, 0, paint);
        return x;
    }
}
