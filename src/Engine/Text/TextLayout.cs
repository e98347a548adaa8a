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
        if (glyphs.TrueForAll(glyph => glyph.Direction == ReadingDirection.FromLeft)) return;
        IsReadFromRight = glyphs.TrueForAll(glyph => glyph.Direction != ReadingDirection.FromLeft);
        Glyphs = Arrange(glyphs);
    }

    public RichText Text { get; }

    public TextStyle Style { get; }

    /// <summary>Below 1 if the text had to shrink.</summary>
    public float Scale { get; }

    /// <summary>Whether the end is missing and "…" stands in its place.</summary>
    public bool IsCut { get; }

    public Vector2 Size { get; }

    /// <summary>All of it, as a text in Hebrew or Arabic is.</summary>
    public bool IsReadFromRight { get; }

    public IReadOnlyList<TextLine> Lines => lines;

    internal List<Glyph> Glyphs { get; }

    public bool Equals(TextLayout? other) =>
        ReferenceEquals(this, other) || other is not null && Scale == other.Scale && Size == other.Size
        && Text.Equals(other.Text) && Style == other.Style && lines.AsSpan().SequenceEqual(other.lines);

    public override bool Equals(object? other) => Equals(other as TextLayout);

    public override int GetHashCode() => HashCode.Combine(Text, Size, Scale);

    /// <summary>
    /// The upright stroke before the letter at <paramref name="index"/>, without width. It stays with the letter that was
    /// read before: where two directions meet, that is what the player has just typed.
    /// </summary>
    public Rect CaretAt(int index)
    {
        var line = Math.Max(0, Array.FindLastIndex(lines, at => at.Start <= index));
        var bounds = lines[line].Bounds;
        var (before, x) = (-1, bounds.X);
        foreach (var letter in Letters(line))
        {
            if (letter.Index < index && letter.Index > before) (before, x) = (letter.Index, letter.End);
            else if (letter.Index == lines[line].Start && before < 0) x = letter.Start;
        }
        return new(x, bounds.Y, 0, bounds.Height);
    }

    /// <summary>The place between two letters that is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        var line = Array.FindIndex(lines, at => point.Y < at.Bounds.Bottom);
        if (line < 0) line = lines.Length - 1;
        var letters = Letters(line).ToList();
        if (letters.Count == 0) return lines[line].Start;
        var nearest = letters.FirstOrDefault(letter => point.X < letter.Right, letters[^1]);
        if (MathF.Abs(point.X - nearest.Start) < MathF.Abs(point.X - nearest.End)) return nearest.Index;
        var next = letters.Select(letter => letter.Index).Where(index => index > nearest.Index);
        var isWrapped = line + 1 < lines.Length && lines[line + 1].Start == lines[line].End;
        return next.DefaultIfEmpty(isWrapped ? nearest.Index : lines[line].End).Min();
    }

    /// <summary>
    /// What the letters from <paramref name="start"/> to <paramref name="end"/> cover: one rectangle a line, or several
    /// where two directions meet.
    /// </summary>
    public IEnumerable<Rect> Cover(int start, int end)
    {
        for (var line = 0; line < lines.Length; line++)
        {
            var bounds = lines[line].Bounds;
            var (left, right) = (0f, 0f);
            foreach (var letter in Letters(line))
            {
                if (letter.Index < start || letter.Index >= end) continue;
                if (letter.Left != right)
                {
                    if (right > left) yield return new(left, bounds.Y, right - left, bounds.Height);
                    left = letter.Left;
                }
                right = letter.Right;
            }
            if (right > left) yield return new(left, bounds.Y, right - left, bounds.Height);
        }
    }

    /// <summary>For a text that is being typed: what its first letters cover.</summary>
    public IEnumerable<Rect> FirstLetters(int count)
    {
        var next = lines.SelectMany((_, line) => Letters(line)).Select(letter => (int?)letter.Index)
            .Order().Skip(count).FirstOrDefault();
        return Cover(0, next ?? int.MaxValue);
    }

    internal ReadOnlySpan<Glyph> GlyphsOf(int line) =>
        CollectionsMarshal.AsSpan(Glyphs)[glyphLines[line].From..glyphLines[line].To];

    /// <summary>
    /// Where the first glyph of a line stands. Spaces at its end hang over the edge, which is the left one for a text that
    /// is read from the right.
    /// </summary>
    internal float StartOf(int line)
    {
        var bounds = lines[line].Bounds;
        if (!IsReadFromRight) return bounds.X;
        var x = bounds.Right;
        foreach (var glyph in GlyphsOf(line)) x -= glyph.Advance * Scale;
        return x;
    }

    /// <summary>
    /// As they stand from left to right. Letters and their marks count as one, also where the font draws them with several
    /// glyphs.
    /// </summary>
    IEnumerable<Letter> Letters(int line)
    {
        var (from, to, _) = glyphLines[line];
        var x = StartOf(line);
        for (var i = from; i < to;)
        {
            var (first, left) = (Glyphs[i], x);
            for (; i < to && Glyphs[i].Index == first.Index; i++) x += Glyphs[i].Advance * Scale;
            yield return new(first.Index, left, x, first.Direction == ReadingDirection.FromRight);
        }
    }

    /// <summary>The others may still be broken into other lines.</summary>
    List<Glyph> Arrange(List<Glyph> read)
    {
        List<Glyph> arranged = [.. read];
        foreach (var (from, to, _) in glyphLines)
        {
            var end = to;
            while (!IsReadFromRight && end > from && LineBreaker.IsSpace(Text.Text[read[end - 1].Index])) end--;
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

    readonly record struct Letter(int Index, float Left, float Right, bool IsReadFromRight)
    {
        /// <summary>Where the letter read before it ends.</summary>
        public float Start => IsReadFromRight ? Right : Left;

        public float End => IsReadFromRight ? Left : Right;
    }
}
