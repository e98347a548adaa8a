/*
 * Shapes the text once at full size, then looks for the scale at which its lines fit the room.
 * FindSize tries full size, then the smallest scale, then halves the range between them; Cut takes
 * over when even the smallest scale overflows. Balance may then narrow centred lines at the scale
 * already found. Both searches go through TryFit, which breaks the same glyphs anew.
 */
namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Finds the largest size at which a text fits its room, and cuts it if none does.</summary>
sealed class TextFitter(RichText text, TextStyle style, TextShaper shaper)
{
    /// <summary>
    /// Halvings in either search, which leave 1/64 of the starting range: between .5 and 1, the
    /// scale is found to within .008.
    /// </summary>
    const int Steps = 6;

    /// <summary>Layouts are rounded, so half a unit of overflow is tolerated.</summary>
    const float Tolerance = .5f;

    /// <summary>
    /// Measured at scale 1. Attempts divide the room's width by their scale instead of shaping
    /// again. Layouts may hold this very list, so it must not change.
    /// </summary>
    readonly List<Glyph> glyphs = shaper.Shape(text);

    public TextLayout Fit(TextConstraints room)
    {
        var layout = FindSize(room);
        var needsBalance = layout.Lines.Count > 1 && !layout.IsCut && style.Align == TextAlign.Center;
        return needsBalance ? Balance(layout, room) : layout;
    }

    TextLayout FindSize(TextConstraints room)
    {
        if (TryFit(room, 1) is { } whole) return whole;
        if (TryFit(room, room.SmallestScale) is not { } best) return Cut(room);
        var (small, large) = (room.SmallestScale, 1f);
        for (var step = 0; step < Steps; step++)
        {
            var scale = (small + large) / 2;
            if (TryFit(room, scale) is { } layout)
            {
                best = layout;
                small = scale;
            }
            else large = scale;
        }
        return best;
    }

    /// <summary>Centred lines of similar length look better than a long one with a single word below it.</summary>
    TextLayout Balance(TextLayout best, TextConstraints room)
    {
        var lines = best.Lines.Count;
        var (narrow, wide) = (best.Size.X / lines, best.Size.X);
        for (var step = 0; step < Steps; step++)
        {
            var width = (narrow + wide) / 2;
            // Without the check on the number of lines, narrowing could simply add one where the
            // room allows it.
            if (TryFit(room with { Width = width }, best.Scale) is { } layout && layout.Lines.Count == lines)
            {
                best = layout;
                wide = width;
            }
            else narrow = width;
        }
        return best;
    }

    /// <summary>Words are only split where the text can't shrink any further.</summary>
    TextLayout? TryFit(TextConstraints room, float scale)
    {
        var breaker = new LineBreaker(text.Text, glyphs, room.Width / scale);
        var layout = new TextLayout(text, style, scale, glyphs, breaker.Break(), isCut: false);
        return layout.Lines.Count <= room.Lines && layout.Size.Y <= room.Height + Tolerance
            && (scale <= room.SmallestScale || !breaker.HasSplitWords) ? layout : null;
    }

    TextLayout Cut(TextConstraints room)
    {
        var scale = room.SmallestScale;
        var width = room.Width / room.SmallestScale;
        var lines = new LineBreaker(text.Text, glyphs, width).Break();
        var whole = new TextLayout(text, style, scale, glyphs, lines, isCut: false);
        var fitting = whole.Lines.TakeWhile(line => line.Bounds.Bottom <= room.Height + Tolerance)
            .Take(room.Lines).Count();
        if (lines.Count == 1) return whole;

        // The last line that fits is rebuilt to end in dots: if three of five fit, two are kept
        // and the third is redone. If none fits, the first is still shown.
        var shown = lines[..Math.Max(0, fitting - 1)];
        var start = lines[shown.Count].From;
        var dots = shaper.Ellipsis(glyphs[start].Accent, glyphs[start].Index);
        var end = start;
        var x = 0f;
        while (text.Text[glyphs[end].Index] != '\n' && x + glyphs[end].Advance + dots.Advance <= width)
            x += glyphs[end++].Advance;
        while (end > start && char.IsWhiteSpace(text.Text[glyphs[end - 1].Index])) x -= glyphs[--end].Advance;
        // With the index of the first glyph left out, TextLayout ends the line's letters there.
        // The direction lets the dots be rearranged like the text they replace.
        dots = dots with { Index = glyphs[end].Index, Direction = glyphs[end].Direction };
        return new(text, style, scale, [.. glyphs[..end], dots],
            [.. shown, new(start, end + 1, x + dots.Advance)], isCut: true);
    }
}
