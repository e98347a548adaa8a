using System.Globalization;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Turns letters into glyphs of the right typeface and size, in the order in which they are read.</summary>
sealed class TextShaper(Fonts fonts, TextStyle style)
{
    public List<Glyph> Shape(RichText text)
    {
        var glyphs = new List<Glyph>(text.Text.Length);
        var directions = ReadingDirection.Of(text.Text);
        var start = 0;
        foreach (var run in text.Runs)
        {
            var end = start + run.Text.Length;
            while (start < end)
            {
                var next = start + 1;
                if (directions is null) next = end;
                else while (next < end && directions[next] == directions[start]) next++;
                Shape(text.Text, start, next, run.Accent, directions?[start] ?? ReadingDirection.FromLeft, glyphs);
                start = next;
            }
        }
        return glyphs;
    }

    /// <summary>The dots that stand for what is missing from <paramref name="index"/> on.</summary>
    public Glyph Ellipsis(SpanStyle accent, int index)
    {
        var glyphs = new List<Glyph>();
        Shape("…", 0, 1, accent with { Icon = null }, ReadingDirection.FromLeft, glyphs);
        return glyphs[0] with { Index = index };
    }

    void Shape(string text, int start, int end, SpanStyle accent, byte direction, List<Glyph> glyphs)
    {
        var size = style.Size * accent.Size;
        if (accent.Icon is not null)
        {
            glyphs.Add(new()
            {
                Index = start, Accent = accent, Direction = direction, Advance = size * TextLayout.IconSize,
            });
            return;
        }
        var first = glyphs.Count;
        ShapeWords(text, start, end, accent.Bold, direction == ReadingDirection.FromRight, glyphs);
        for (var i = first; i < glyphs.Count; i++)
        {
            var glyph = glyphs[i];
            glyphs[i] = text[glyph.Index] == '\n'
                ? new() { Index = glyph.Index, Accent = accent, Direction = direction }
                : glyph with
                {
                    Accent = accent, Direction = direction,
                    Offset = glyph.Offset * size, Advance = glyph.Advance * size + style.LetterSpacing,
                };
        }
    }

    /// <summary>
    /// What the same font file can write stays together, so that it can space it well. A word keeps one face where it
    /// can: a single foreign letter in its middle would look like a mistake.
    /// </summary>
    void ShapeWords(string text, int start, int end, bool bold, bool isReadFromRight, List<Glyph> glyphs)
    {
        FontFace? face = null;
        for (var at = start; at < end;)
        {
            var wordEnd = NextWord(text, at, end);
            if (fonts.FaceFor(text.AsSpan(at, wordEnd - at), style.Weight, bold) is { } fitting)
            {
                SwitchTo(fitting, at);
                at = wordEnd;
            }
            while (at < wordEnd)
            {
                var length = StringInfo.GetNextTextElementLength(text.AsSpan(at, wordEnd - at));
                SwitchTo(fonts.FaceForLetter(text.AsSpan(at, length), style.Weight, bold), at);
                if (face is null) AddQuestionMark(at, bold, glyphs);
                at += length;
            }
        }
        SwitchTo(null, end);

        void SwitchTo(FontFace? next, int at)
        {
            if (next == face) return;
            face?.Shape(text, start, at, style.EvenDigits, isReadFromRight, glyphs);
            face = next;
            start = at;
        }
    }

    /// <summary>Stands for what no typeface knows, such as an unassigned code.</summary>
    void AddQuestionMark(int index, bool bold, List<Glyph> glyphs)
    {
        fonts.MainFace(style.Weight, bold).Shape("?", 0, 1, evenDigits: false, isReadFromRight: false, glyphs);
        glyphs[^1] = glyphs[^1] with { Index = index };
    }

    static int NextWord(string text, int from, int end)
    {
        while (from < end && !char.IsWhiteSpace(text[from])) from++;
        while (from < end && char.IsWhiteSpace(text[from])) from++;
        return from;
    }
}
