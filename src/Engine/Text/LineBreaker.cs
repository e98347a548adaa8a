namespace Kestrel.Tidewood.Engine.Text;

/// <summary>Glyphs from..to share a line. The width leaves out spaces at its end.</summary>
readonly record struct GlyphLine(int From, int To, float Width);

/// <summary>Fills lines word by word; a word that is longer than a line goes on in the next one.</summary>
sealed class LineBreaker(string text, IReadOnlyList<Glyph> glyphs, float width)
{
    /// <summary>A text fits into the width that was measured for it.</summary>
    const float Tolerance = .05f;

    readonly List<GlyphLine> lines = [];
    int from, nextWord;
    float x, inked, xAtWord, inkedAtWord;

    public bool HasSplitWords { get; private set; }

    public List<GlyphLine> Break()
    {
        for (var i = 0; i < glyphs.Count; i++)
        {
            var letter = text[glyphs[i].Index];
            if (letter == '\n')
            {
                EndLine(i, i + 1, inked, x);
                continue;
            }
            var isSpace = IsSpace(letter);
            while (!isSpace && i > from && x + glyphs[i].Advance > width + Tolerance) Wrap(i);
            x += glyphs[i].Advance;
            if (!isSpace) inked = x;
            if (isSpace || MayBreakAfter(i))
            {
                nextWord = i + 1;
                xAtWord = x;
                inkedAtWord = inked;
            }
        }
        lines.Add(new(from, glyphs.Count, inked));
        return lines;
    }

    /// <summary>Numbers are grouped with spaces that hold them together.</summary>
    public static bool IsSpace(char letter) =>
        char.IsWhiteSpace(letter) && letter is not ('\u00A0' or '\u2007' or '\u202F');

    void Wrap(int at)
    {
        if (nextWord > from)
        {
            EndLine(nextWord, nextWord, inkedAtWord, xAtWord);
            return;
        }
        HasSplitWords = true;
        EndLine(at, at, inked, x);
    }

    void EndLine(int to, int next, float lineWidth, float start)
    {
        lines.Add(new(from, to, lineWidth));
        from = next;
        nextWord = next;
        x -= start;
        inked = x;
    }

    bool MayBreakAfter(int i)
    {
        if (i + 1 >= glyphs.Count) return false;
        var letter = text[glyphs[i].Index];
        var next = text[glyphs[i + 1].Index];
        return letter == '-' && char.IsLetter(next) && !FollowsSingleLetter(i)
            || IsIdeograph(letter) && char.IsLetter(next) || IsIdeograph(next);
    }

    /// <summary>As in "e-mail", which stays together.</summary>
    bool FollowsSingleLetter(int i) => i < 2 || !char.IsLetterOrDigit(text[glyphs[i - 2].Index]);

    static bool IsIdeograph(char letter) => letter is >= '\u2E80' and < '\uA000' or >= '\uAC00' and < '\uD7B0';
}
