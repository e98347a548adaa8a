namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Finds the largest size at which a text fits its room, and cuts it if none does.</summary>
sealed class TextFitter(RichText text, TextStyle style, List<Glyph> glyphs, Func<TextStyle, Accent, int, Glyph> ellipsis)
{
    const int Steps = 6;

    public TextLayout Fit(TextRoom room)
    {
        if (TryFit(room, 1) is { } whole) return whole;
        TextLayout? best = null;
        var (small, large) = (room.SmallestScale, 1f);
        for (var step = 0; step < Steps && small < large; step++)
        {
            var scale = step == 0 ? small : (small + large) / 2;
            if (TryFit(room, scale) is { } layout) (best, small) = (layout, scale);
            else if (step == 0) break;
            else large = scale;
        }
        return best ?? Cut(room, room.SmallestScale);
    }

    TextLayout? TryFit(TextRoom room, float scale)
    {
        var breaker = new LineBreaker(text.Text, glyphs, room.Width / scale);
        var layout = new TextLayout(text, style, scale, glyphs, breaker.Break(), isCut: false);
        var maySplit = scale <= room.SmallestScale;
        return layout.Lines.Count <= room.Lines && layout.Size.Y <= room.Height + .5f && (maySplit || !breaker.HasSplitWords)
            ? layout : null;
    }

    TextLayout Cut(TextRoom room, float scale)
    {
        var lines = new LineBreaker(text.Text, glyphs, room.Width / scale).Break();
        var count = Math.Clamp((int)((room.Height + .5f) / (TextLayout.LineHeight * style.Size * scale)), 1, Math.Min(room.Lines, lines.Count));
        var last = lines[count - 1];
        var (end, width) = (last.From, 0f);
        var dots = ellipsis(style, glyphs[end].Accent, glyphs[end].Index);
        while (end < glyphs.Count && text.Text[glyphs[end].Index] != '\n' && width + glyphs[end].Advance + dots.Advance <= room.Width / scale)
            width += glyphs[end++].Advance;
        while (end > last.From && char.IsWhiteSpace(text.Text[glyphs[end - 1].Index])) width -= glyphs[--end].Advance;
        dots.Index = end < glyphs.Count ? glyphs[end].Index : text.Text.Length;
        return new(text, style, scale, [.. glyphs[..end], dots],
            [.. lines[..(count - 1)], new(last.From, end + 1, width + dots.Advance)], isCut: true);
    }
}
