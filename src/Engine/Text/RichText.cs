using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>The style of a span of text, relative to the text around it.</summary>
/// <param name="Size">Times the size of the whole text.</param>
/// <param name="Icon">Shows this icon instead of letters.</param>
public readonly record struct SpanStyle(
    bool Bold = false, bool Italic = false, SKColor? Color = null, float Size = 1, string? Icon = null)
{
    public static readonly SpanStyle None = new(Size: 1);

    /// <summary>Combines a nested style with the one around it.</summary>
    public SpanStyle Within(SpanStyle outer) => new(
        Bold || outer.Bold, Italic || outer.Italic, Color ?? outer.Color, Size * outer.Size, Icon ?? outer.Icon);
}

public readonly record struct TextRun(string Text, SpanStyle Accent);

/// <summary>
/// Styled text, compared by value. A string converts literally: only <see cref="Markup.Parse(string, RichText[])"/>
/// reads markup, so players' names and messages are never interpreted. However long what others have sent is, no more
/// than <see cref="MaxLength"/> letters of it are laid out.
/// </summary>
public sealed class RichText : IEquatable<RichText>
{
    /// <summary>Stands for an icon in <see cref="Text"/>.</summary>
    public const char IconMark = '\uFFFC';

    /// <summary>Far more than anybody writes on purpose.</summary>
    public const int MaxLength = 4000;

    public static readonly RichText Empty = new([]);

    readonly int hash;

    public RichText(IReadOnlyList<TextRun> runs)
    {
        Runs = runs = Cut(runs);
        Text = runs.Count == 1 ? runs[0].Text : string.Concat(runs.Select(run => run.Text));
        hash = HashCode.Combine(Text, runs.Count);
    }

    public IReadOnlyList<TextRun> Runs { get; }

    /// <summary>The letters alone. Line breaks are '\n'.</summary>
    public string Text { get; }

    public static implicit operator RichText(string plain) =>
        plain == "" ? Empty : new([new(plain.ReplaceLineEndings("\n").Replace('\t', ' '), SpanStyle.None)]);

    public bool Equals(RichText? other) =>
        ReferenceEquals(this, other) || other is not null && hash == other.hash && Runs.SequenceEqual(other.Runs);

    public override bool Equals(object? other) => Equals(other as RichText);

    public override int GetHashCode() => hash;

    public override string ToString() => Text;

    static IReadOnlyList<TextRun> Cut(IReadOnlyList<TextRun> runs)
    {
        if (runs.Sum(run => (long)run.Text.Length) <= MaxLength) return runs;
        var left = MaxLength;
        var kept = new List<TextRun>();
        foreach (var run in runs)
        {
            if (left == 0) break;
            kept.Add(run with { Text = run.Text[..Math.Min(left, run.Text.Length)] });
            left -= kept[^1].Text.Length;
        }
        return kept;
    }
}
