using System.Globalization;
using System.Text;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>
/// A text with a caret, and a selection between the caret and its other end. A letter and the marks on it count as one.
/// </summary>
public sealed class TextEditor
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    public int OtherEnd { get; private set; }

    public int Start => Math.Min(Caret, OtherEnd);

    public int End => Math.Max(Caret, OtherEnd);

    public string Selected => Text[Start..End];

    /// <summary>The maximum length, in UTF-16 characters.</summary>
    public int Limit { get; set; } = int.MaxValue;

    public bool AllowsLines { get; set; }

    /// <summary>Replaces everything; the caret goes to the end.</summary>
    public void Set(string text)
    {
        Text = "";
        Caret = 0;
        OtherEnd = 0;
        Insert(text);
    }

    /// <summary>Puts as much as fits in the place of the selection.</summary>
    public void Insert(string typed)
    {
        var rest = Text.Remove(Start, End - Start);
        var added = new StringBuilder();
        foreach (var letter in Letters(typed.ReplaceLineEndings("\n")))
        {
            var clean = letter == "\n" && !AllowsLines || letter == "\t" ? " " : letter;
            if (clean != "\n" && char.IsControl(clean[0])) continue;
            if (rest.Length + added.Length + clean.Length > Limit) break;
            added.Append(clean);
        }
        var start = Start;
        Text = rest.Insert(start, added.ToString());
        MoveTo(start + added.Length);
    }

    /// <summary>Deletes the selection, or what lies between the caret and a place.</summary>
    public void DeleteTo(int place)
    {
        if (Start == End) OtherEnd = place;
        Insert("");
    }

    /// <param name="select">Leaves the other end of the selection where it is.</param>
    public void MoveTo(int place, bool select = false)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!select) OtherEnd = Caret;
    }

    public void Select(int start, int end) => (OtherEnd, Caret) = (start, end);

    public int Next(int from) => from + StringInfo.GetNextTextElementLength(Text, from);

    public int Previous(int from)
    {
        var before = 0;
        for (var at = 0; at < from; at = Next(at)) before = at;
        return before;
    }

    /// <summary>Behind the word that begins at or after a place.</summary>
    public int NextWord(int from)
    {
        while (from < Text.Length && !char.IsLetterOrDigit(Text[from])) from++;
        while (from < Text.Length && char.IsLetterOrDigit(Text[from])) from++;
        return from;
    }

    public int PreviousWord(int from)
    {
        while (from > 0 && !char.IsLetterOrDigit(Text[from - 1])) from--;
        while (from > 0 && char.IsLetterOrDigit(Text[from - 1])) from--;
        return from;
    }

    static IEnumerable<string> Letters(string text)
    {
        var letters = StringInfo.GetTextElementEnumerator(text);
        while (letters.MoveNext()) yield return letters.GetTextElement();
    }
}
