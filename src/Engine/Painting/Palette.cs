using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Every colour of the interface. Nothing else names one.</summary>
public static class Palette
{
    public static readonly SKColor
        Ink = 0xFF5A3E2B, InkSoft = 0xFF9A7B5E, White = 0xFFFFFFFF, Shade = 0xFF3A2412, Alert = 0xFFF0524A,
        Lacking = 0xFFD92B25, Glow = 0xFFFFFCE8, Dim = 0x9612304A;

    /// <summary>
    /// Cream carries content, blue leads somewhere, orange is the main thing or the open tab, green pays, violet pays
    /// with the precious currency, red closes or warns, grey is locked.
    /// </summary>
    public static readonly Gradient
        Cream = new(0xFFFFF8E7, 0xFFF6E3BF),
        Blue = new(0xFF6FC9F2, 0xFF3A9BDC),
        Orange = new(0xFFFFC857, 0xFFF2953A),
        Green = new(0xFFA5DD62, 0xFF5FB63C),
        Violet = new(0xFFC9A0F8, 0xFF9A66DF),
        Red = new(0xFFFF5E55, 0xFFF0524A),
        Grey = new(0xFFE6DFD3, 0xFFC9BFAF),
        Sky = new(0xFF9FDDF0, 0xFFE4F6E6),
        Sea = new(0xFF9FDDF0, 0xFF2F86C6),
        Wood = new(0xFFD9A566, 0xFFB57B4A),
        Slate = new(0xFF8793A8, 0xFF5B6680),
        Groove = new(0xFFDFC79C, 0xFFDFC79C);

    /// <summary>The same colour, darker (below 1) or lighter (above 1).</summary>
    public static SKColor Shaded(this SKColor color, float factor)
    {
        byte Channel(byte value) => (byte)Math.Clamp(value * factor, 0, 255);
        return new(Channel(color.Red), Channel(color.Green), Channel(color.Blue), color.Alpha);
    }
}

/// <summary>Two colours that run into each other from top to bottom. One colour serves, too.</summary>
public readonly record struct Gradient(SKColor Top, SKColor Bottom)
{
    public static implicit operator Gradient(SKColor color) => new(color, color);

    public Gradient Shaded(float factor) => new(Top.Shaded(factor), Bottom.Shaded(factor));

    public Gradient WithAlpha(byte alpha) => new(Top.WithAlpha(alpha), Bottom.WithAlpha(alpha));
}
