namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// Puts Hebrew, Arabic and their like in order. A text without any other letters is read from the right as a whole. All
/// others run from left to right, as the game's own sentences do: what is read from the right goes from the first such
/// letter to the last, until another script ends it.
/// </summary>
static class ReadingDirection
{
    /// <summary>Of each letter. Numbers within what is read from the right keep their own order.</summary>
    public const byte FromLeft = 0, FromRight = 1, NumberWithin = 2;

    /// <summary>Null if all of it is read from the left.</summary>
    public static byte[]? Of(string text)
    {
        byte[]? levels = null;
        var hasOtherLetters = false;
        for (var (i, next) = (0, -1); i < text.Length; i++)
        {
            if (char.IsDigit(text[i])) continue;
            if (IsReadFromRight(text[i]))
            {
                levels ??= new byte[text.Length];
                ReadFromRight(levels, text, next < 0 ? i : next, i + 1);
                next = i + 1;
            }
            else if (char.IsLetter(text[i]))
            {
                hasOtherLetters = true;
                next = -1;
            }
            else if (text[i] == '\n') next = -1;
        }
        if (levels is not null && !hasOtherLetters) ReadFromRight(levels, text, 0, text.Length);
        return levels;
    }

    /// <summary>From the order in which a line is read to the order in which it stands.</summary>
    public static void Arrange(List<Glyph> glyphs, int from, int to)
    {
        for (var level = NumberWithin; level > FromLeft; level--)
            for (var i = from; i < to; i++)
            {
                var start = i;
                while (i < to && glyphs[i].Direction >= level) i++;
                glyphs.Reverse(start, i - start);
            }
    }

    static void ReadFromRight(byte[] levels, string text, int from, int to)
    {
        for (var i = from; i < to; i++) levels[i] = IsInNumber(text, i) ? NumberWithin : FromRight;
    }

    static bool IsReadFromRight(char letter) =>
        letter is >= '\u0590' and < '\u0900' or >= '\uFB1D' and < '\uFE00' or >= '\uFE70' and < '\uFEFF';

    /// <summary>A digit, or what joins two of them, as in "12:30".</summary>
    static bool IsInNumber(string text, int index) => char.IsDigit(text[index])
        || index > 0 && index + 1 < text.Length && text[index] is '.' or ',' or ':' or '/'
        && char.IsDigit(text[index - 1]) && char.IsDigit(text[index + 1]);
}
