namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Turns letters into glyphs of the right typeface and size.</summary>
sealed class TextShaper(Fonts fonts, TextStyle style)
{
    public List<Glyph> Shape(RichText text)
    {
        var glyphs = new List<Glyph>(text.Text.Length);
        var start = 0;
        foreach (var run in text.Runs)
        {
            Shape(text.Text, start, start + run.Text.Length, run.Accent, glyphs);
            start += run.Text.Length;
        }
        return glyphs;
    }

    /// <summary>The dots that stand for what is missing from <paramref name="index"/> on.</summary>
    public Glyph Ellipsis(SpanStyle accent, int index)
    {
        var glyphs = new List<Glyph>();
        Shape("…", 0, 1, accent with { Icon = null }, glyphs);
        return glyphs[0] with { Index = index };
    }

    void Shape(string text, int start, int end, SpanStyle accent, List<Glyph> glyphs)
    {
        var size = style.Size * accent.Size;
        if (accent.Icon is not null)
        {
            glyphs.Add(new() { Index = start, Accent = accent, Advance = size * TextLayout.IconSize });
            return;
        }
        var first = glyphs.Count;
        ShapeWords(text, start, end, accent.Bold, glyphs);
        for (var i = first; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            glyphs[i] = text[glyph.Index] == '\n'
                ? new() { Index = glyph.Index, Accent = accent }
                : glyph with
                {
                    Accent = accent, Offset = glyph.Offset * size, Advance = glyph.Advance * size + style.LetterSpacing,
                };
        }
    }

    /// <summary>Words that the same font file can write stay together, so that it can space them well.</summary>
    void ShapeWords(string text, int start, int end, bool bold, List<Glyph> glyphs)
    {
        FontFace? face = null;
        for (var word = start; word < end;)
        {
            var next = NextWord(text, word, end);
            var fitting = fonts.FaceFor(text.AsSpan(word, next - word), style.Weight, bold);
            if (fitting != face)
            {
                face?.Shape(text, start, word, style.EvenDigits, glyphs);
                face = fitting;
                start = word;
            }
            word = next;
        }
        face?.Shape(text, start, end, style.EvenDigits, glyphs);
    }

    static int NextWord(string text, int from, int end)
    {
        while (from < end && !char.IsWhiteSpace(text[from])) from++;
        while (from < end && char.IsWhiteSpace(text[from])) from++;
        return from;
    }
}
