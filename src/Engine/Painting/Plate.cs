using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>How a plate looks, in layout units.</summary>
/// <param name="Radius">Rounds the corners; half the height at most.</param>
public sealed record PlateStyle(Gradient Colors, float Radius)
{
    public float Outline { get; init; } = 3.75f;

    public SKColor OutlineColor { get; init; } = Palette.White;

    /// <summary>How far the shadow falls; 0 for none.</summary>
    public float Shadow { get; init; } = 6;
}

/// <summary>A rounded plate: what panels, cards, buttons, bars and badges are made of.</summary>
public sealed record Plate(int Width, int Height, PlateStyle Style) : Picture(Width, Height)
{
    public override int Bleed => (int)MathF.Ceiling(Style.Shadow * 4 * Unit);

    public override void Paint(Painter painter)
    {
        var box = painter.Box;
        var radius = MathF.Min(Style.Radius, MathF.Min(box.Width, box.Height) / 2);
        if (Style.Shadow > 0) painter.Shadow(box, radius, Style.Shadow);
        if (Style.Outline > 0) painter.Fill(box, radius, Style.OutlineColor);
        box.Inflate(-Style.Outline, -Style.Outline);
        painter.Fill(box, radius - Style.Outline, Style.Colors);
    }
}
