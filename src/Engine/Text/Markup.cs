/*
 * Turns marked-up text into a list of styled runs in one pass from left to right. Plain letters
 * gather in a buffer under the current style. A tag or placeholder that changes the style or puts
 * in runs first closes the buffered run, so letters keep the style they were read under. Opening
 * tags stack the style around them, and closing tags take it back.
 */
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// The markup of our own texts: <c>&lt;b&gt;bold&lt;/b&gt;</c>, <c>&lt;i&gt;italic&lt;/i&gt;</c>,
/// <c>&lt;color=#F0524A&gt;red&lt;/color&gt;</c>, <c>&lt;size=1.5&gt;large&lt;/size&gt;</c>, <c>&lt;br&gt;</c>,
/// <c>&lt;icon=coin&gt;</c>, and <c>{0}</c> or <c>{name}</c> for what is put in. <c>{{</c> and <c>}}</c> stand for
/// single braces. What isn't understood is shown as written.
/// </summary>
public static class Markup
{
    /// <summary>
    /// With two placeholders, {1} gives the second, while {2} or {name} gives null and so stays in
    /// the text as written.
    /// </summary>
    public static RichText Parse(string markup, params RichText[] placeholders) => Parse(markup, name =>
        int.TryParse(name, CultureInfo.InvariantCulture, out var index) && index >= 0 && index < placeholders.Length
            ? placeholders[index] : null);

    /// <summary>What <paramref name="placeholder"/> answers is put in as it is and not read again.</summary>
    public static RichText Parse(string markup, Func<string, RichText?> placeholder)
    {
        var reader = new Reader(placeholder);
        reader.Read(markup);
        return new(reader.Runs);
    }

    sealed class Reader(Func<string, RichText?> placeholder)
    {
        readonly Stack<(string Tag, SpanStyle Outer)> open = [];
        readonly StringBuilder letters = new();
        SpanStyle accent = SpanStyle.None;

        public List<TextRun> Runs { get; } = [];

        public void Read(string markup)
        {
            // LineBreaker ends lines only at \n, so other line endings become that first.
            markup = markup.ReplaceLineEndings("\n");
            for (var at = 0; at < markup.Length; at++)
            {
                // Checked before placeholders, or the second brace would start one: {{0}} comes
                // out as {0}.
                if (markup.AsSpan(at) is ['{', '{', ..] or ['}', '}', ..])
                {
                    letters.Append(markup[at++]);
                    continue;
                }
                var end = markup[at] switch
                {
                    '<' => markup.IndexOf('>', at),
                    '{' => markup.IndexOf('}', at),
                    _ => -1,
                };
                // When nothing is understood, only the bracket is kept as a letter and reading
                // goes on right behind it. In "<3 <b>x</b>" the first try is "3 <b", which fails,
                // yet the bold tag is still found.
                if (end > at && Understands(markup[at], markup[(at + 1)..end])) at = end;
                else letters.Append(markup[at]);
            }
            EndRun();
        }

        bool Understands(char bracket, string content) => bracket == '<' ? Tag(content) : Insert(placeholder(content));

        bool Insert(RichText? text)
        {
            if (text is null) return false;
            EndRun();
            foreach (var run in text.Runs) Runs.Add(run with { Accent = run.Accent.Within(accent) });
            return true;
        }

        bool Tag(string tag)
        {
            if (tag.StartsWith('/')) return Close(tag[1..]);
            // Splits at the first = only; a tag without one has an empty value.
            var (name, value) = tag.Split('=', 2) is [var before, var after] ? (before, after) : (tag, "");
            switch (name)
            {
                case "br": letters.Append('\n'); return true;
                case "b": return Open(name, new(Bold: true));
                case "i": return Open(name, new(Italic: true));
                case "icon" when value != "":
                    return Insert(new([new($"{RichText.IconMark}", new(Icon: value))]));
                case "color" when SKColor.TryParse(value, out var color):
                    return Open(name, new(Color: color));
                // The range also refuses NaN, which parses as a number.
                case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size)
                    && size is > 0 and < 10:
                    return Open(name, new(Size: size));
                default: return false;
            }
        }

        bool Open(string tag, SpanStyle inner)
        {
            EndRun();
            open.Push((tag, accent));
            accent = inner.Within(accent);
            return true;
        }

        bool Close(string tag)
        {
            // Only the innermost open tag can be closed: in "<b><i>x</b>" the closing tag is shown
            // as text and both styles stay on.
            if (!open.TryPeek(out var last) || last.Tag != tag) return false;
            EndRun();
            accent = open.Pop().Outer;
            return true;
        }

        void EndRun()
        {
            // Tags side by side leave no empty runs.
            if (letters.Length == 0) return;
            Runs.Add(new(letters.ToString(), accent));
            letters.Clear();
        }
    }
}
