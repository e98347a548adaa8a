using System.Numerics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>A line of a layout: which letters it shows, and where.</summary>
public readonly record struct TextLine(int Start, int End, Rect Bounds);

/// <summary>
/// A text with a position for every letter, in layout units. Capitals are centred in their line, so centring the lines
/// also centres the text visually.
/// </summary>
public sealed class TextLayout : IEquatable<TextLayout>
{
    /// <summary>Shares of the font size. The typefaces have capitals of nearly the same height.</summary>
    internal const float LineHeight = 1.25f, CapitalHeight = .7f, IconSize = 1.25f;

    readonly GlyphLine[] glyphLines;
    readonly TextLine[] lines;

    internal TextLayout(
        RichText text, TextStyle style, float scale, List<Glyph> glyphs, List<GlyphLine> glyphLines, bool isCut)
    {
        Text = text;
        Style = style;
        Scale = scale;
        Glyphs = glyphs;
        IsCut = isCut;
        this.glyphLines = [.. glyphLines];
        lines = new TextLine[glyphLines.Count];
        var width = glyphLines.Max(line => line.Width) * scale;
        var y = 0f;
        for (var i = 0; i < lines.Length; i++)
        {
            var line = glyphLines[i];
            var height = LineHeight * style.Size * scale * Largest(line);
            var free = width - line.Width * scale;
            var x = style.Align switch { TextAlign.Center => free / 2, TextAlign.Right => free, _ => 0 };
            // The dots of a cut text stand where the rest of it would begin.
            lines[i] = new(LetterOf(line.From), LetterOf(isCut && i == lines.Length - 1 ? line.To - 1 : line.To),
                new(x, y, line.Width * scale, height));
            y += height;
        }
        Size = new(width, y);
        if (glyphs.Exists(glyph => glyph.Direction != ReadingDirection.FromLeft)) Glyphs = Arrange(glyphs);
    }

    public RichText Text { get; }

    public TextStyle Style { get; }

    /// <summary>Below 1 if the text had to shrink.</summary>
    public float Scale { get; }

    /// <summary>Whether the end is missing and "…" stands in its place.</summary>
    public bool IsCut { get; }

    public Vector2 Size { get; }

    public IReadOnlyList<TextLine> Lines => lines;

    internal List<Glyph> Glyphs { get; }

    public bool Equals(TextLayout? other) =>
        ReferenceEquals(this, other) || other is not null && Scale == other.Scale && Size == other.Size
        && Text.Equals(other.Text) && Style == other.Style && lines.AsSpan().SequenceEqual(other.lines);

    public override bool Equals(object? other) => Equals(other as TextLayout);

    public override int GetHashCode() => HashCode.Combine(Text, Size, Scale);

    /// <summary>How many letters there are to type.</summary>
    public int LetterCount => lines.Select((_, line) => Letters(line).Count()).Sum();

    /// <summary>The upright stroke before the letter at <paramref name="index"/>, without width.</summary>
    public Rect CaretAt(int index)
    {
        var line = Math.Max(0, Array.FindLastIndex(lines, at => at.Start <= index));
        var bounds = lines[line].Bounds;
        var x = bounds.X;
        foreach (var letter in Letters(line))
        {
            if (letter.Index >= index) break;
            x = letter.Right;
        }
        return new(x, bounds.Y, 0, bounds.Height);
    }

    /// <summary>The place between two letters that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        var line = Array.FindIndex(lines, at => point.Y < at.Bounds.Bottom);
        if (line < 0) line = lines.Length - 1;
        var last = lines[line].Start;
        foreach (var letter in Letters(line))
        {
            if (point.X < (letter.Left + letter.Right) / 2) return letter.Index;
            last = letter.Index;
        }
        var isWrapped = line + 1 < lines.Length && lines[line + 1].Start == lines[line].End;
        return isWrapped ? last : lines[line].End;
    }

    /// <summary>
    /// What the letters from <paramref name="start"/> to <paramref name="end"/> cover: one rectangle a line.
    /// </summary>
    public IEnumerable<Rect> Cover(int start, int end)
    {
        for (var line = 0; line < lines.Length; line++)
        {
            var bounds = lines[line].Bounds;
            var (left, right) = (float.MaxValue, 0f);
            foreach (var letter in Letters(line))
            {
                if (letter.Index < start || letter.Index >= end) continue;
                left = MathF.Min(left, letter.Left);
                right = letter.Right;
            }
            if (right > left) yield return new(left, bounds.Y, right - left, bounds.Height);
        }
    }

    /// <summary>For a text that is being typed: what its first letters cover.</summary>
    public IEnumerable<Rect> FirstLetters(int count)
    {
        var next = lines.SelectMany((_, line) => Letters(line)).Skip(count)
            .Select(letter => (int?)letter.Index).FirstOrDefault();
        return Cover(0, next ?? int.MaxValue);
    }

    internal ReadOnlySpan<Glyph> GlyphsOf(int line) =>
        CollectionsMarshal.AsSpan(Glyphs)[glyphLines[line].From..glyphLines[line].To];

    /// <summary>Letters and their marks count as one, also where the font draws them with several glyphs.</summary>
    IEnumerable<(int Index, float Left, float Right)> Letters(int line)
    {
        var (from, to, _) = glyphLines[line];
        var x = lines[line].Bounds.X;
        for (var i = from; i < to;)
        {
            var index = Glyphs[i].Index;
            var left = x;
            for (; i < to && Glyphs[i].Index == index; i++) x += Glyphs[i].Advance * Scale;
            yield return (index, left, x);
        }
    }

    /// <summary>The others may still be broken into other lines. Spaces at the end of a line stay there.</summary>
    List<Glyph> Arrange(List<Glyph> read)
    {
        List<Glyph> arranged = [.. read];
        foreach (var (from, to, _) in glyphLines)
        {
            var end = to;
            while (end > from && LineBreaker.IsSpace(Text.Text[read[end - 1].Index])) end--;
            ReadingDirection.Arrange(arranged, from, end);
        }
        return arranged;
    }

    int LetterOf(int glyph) => glyph < Glyphs.Count ? Glyphs[glyph].Index : Text.Text.Length;

    float Largest(GlyphLine line)
    {
        var largest = line.To > line.From ? 0 : 1f;
        for (var i = line.From; i < line.To; i++) largest = MathF.Max(largest, Glyphs[i].Accent.Size);
        return largest;
    }
}
