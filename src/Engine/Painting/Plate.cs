using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>How a plate looks; all lengths are in layout units.</summary>
/// <param name="Radius">Rounds the corners, by half the height at most.</param>
public sealed record PlateStyle(Gradient Colors, float Radius)
{
    public float Outline { get; init; } = 3.75f;

    public SKColor OutlineColor { get; init; } = Palette.White;

    /// <summary>How far the shadow falls; 0 for none.</summary>
    public float Shadow { get; init; } = 6;

    /// <summary>Height of the darker lower edge that asks to be pressed.</summary>
    public float Edge { get; init; }

    /// <summary>Share of the height that shines.</summary>
    public float Shine { get; init; }
}

/// <summary>A rounded plate: what panels, cards, buttons, bars and badges are made of.</summary>
public sealed record Plate(int Width, int Height, PlateStyle Style) : Picture(Width, Height)
{
    public override int Bleed => (int)MathF.Ceiling(3 * Style.Shadow * Unit);

    /// <summary>Its shadow needs some way behind the round corners until it is even.</summary>
    public override int NarrowestWidth => 2 * (int)MathF.Ceiling(EndWidth * Unit) + 1;

    /// <summary>In layout units: how far the corners and their shadow reach in from each side.</summary>
    float EndWidth => MathF.Min(Style.Radius, Height / Unit / 2) + 3 * Style.Shadow + Style.Outline;

    public override void Paint(Painter painter)
    {
        var box = painter.Box;
        var radius = MathF.Min(Style.Radius, MathF.Min(box.Width, box.Height) / 2);
        if (Style.Shadow > 0) painter.Shadow(box, radius, Style.Shadow);
        if (Style.Outline > 0) painter.Fill(box, radius, Style.OutlineColor);

        box.Inflate(-Style.Outline, -Style.Outline);
        radius -= Style.Outline;
        if (Style.Edge > 0) painter.Fill(box, radius, Style.Colors.Bottom.Shaded(.82f));
        box.Bottom -= Style.Edge;
        painter.Fill(box, radius, Style.Colors);

        if (Style.Shine == 0) return;
        var inset = MathF.Min(6, box.Height / 6);
        var shine = SKRect.Create(
            box.Left + inset, box.Top + inset * .75f, box.Width - 2 * inset, box.Height * Style.Shine);
        painter.Fill(shine, MathF.Min(radius - inset, shine.Height / 2), Palette.White.WithAlpha(60));
    }
}
