using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>One of the game's icons.</summary>
public sealed record Icon(string Name, int Size) : Picture(Size, Size)
{
    /// <summary>In layout units. A faint dark rim keeps white and glassy things visible on sky and cream.</summary>
    const float Rim = 1.2f;

    /// <summary>The icon that is seen while this one loads; empty for none.</summary>
    public string Before { get; init; } = "";

    public override int Bleed => (int)MathF.Ceiling(4 * Rim * Unit);

    public override void Paint(Painter painter)
    {
        using var rim = SKImageFilter.CreateDropShadow(0, Rim, Rim, Rim, Palette.Shade.WithAlpha(150));
        using var layer = new SKPaint { ImageFilter = rim };
        painter.Canvas.SaveLayer(layer);
        if (!painter.Icon(Name, painter.Box) && Before != "") painter.Icon(Before, painter.Box);
        painter.Canvas.Restore();
    }
}

/// <summary>
/// An image of any shape, as large as fits: a file, or one that the game made and gave to <see cref="Images.Add"/>.
/// </summary>
public sealed record Photo(string Key, int Width, int Height) : Picture(Width, Height)
{
    /// <summary>Cuts off the corners; in layout units.</summary>
    public float Radius { get; init; }

    public override void Paint(Painter painter)
    {
        var radius = MathF.Min(Radius, MathF.Min(painter.Box.Width, painter.Box.Height) / 2);
        using var shape = new SKRoundRect(painter.Box, radius);
        if (radius > 0) painter.Canvas.ClipRoundRect(shape, antialias: true);
        painter.Image(Key, painter.Box);
    }
}
