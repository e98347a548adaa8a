using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>
/// Light suits long texts, normal everything else. What is bold in markup is one step heavier than its text.
/// </summary>
public enum Weight { Light, Normal, Bold }

/// <summary>The lines of a text among themselves.</summary>
public enum TextAlign { Left, Center, Right }

/// <summary>How a text looks. All lengths are in layout units.</summary>
public sealed record TextStyle(float Size, Gradient Color)
{
    public Weight Weight { get; init; } = Weight.Normal;

    /// <summary>Width of the rim that makes a text readable on any colour; 0 for none.</summary>
    public float Outline { get; init; }

    public SKColor OutlineColor { get; init; } = Palette.Ink;

    /// <summary>How far a soft shadow falls; 0 for none.</summary>
    public float Shadow { get; init; }

    public float LetterSpacing { get; init; }

    public TextAlign Align { get; init; }

    /// <summary>All digits are equally wide, so that a running number stands still.</summary>
    public bool EvenDigits { get; init; }
}

/// <summary>
/// What a text may take up, in layout units. What doesn't fit shrinks as far as allowed, then ends in "…".
/// </summary>
public readonly record struct TextConstraints(float Width, float Height = float.PositiveInfinity)
{
    public static readonly TextConstraints Endless = new(float.PositiveInfinity);

    public int Lines { get; init; } = int.MaxValue;

    /// <summary>Share of its size that the text may shrink to before it is cut.</summary>
    public float SmallestScale { get; init; } = 1;
}
