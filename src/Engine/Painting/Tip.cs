using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// The tip of a speech bubble, pointing down. Laid <see cref="Overlap"/> over the edge of a plate it continues the
/// plate's outline; turned, it serves for the other sides.
/// </summary>
public sealed record Tip(int Width, int Height, SKColor Color) : Picture(Width, Height)
{
    /// <summary>In layout units: as wide as the outline.</summary>
    public const float Overlap = 3.75f;

    public override void Paint(Painter painter)
    {
        Triangle(painter, painter.Box, Palette.White);
        var inner = painter.Box;
        inner.Inflate(-Overlap * 1.3f, 0);
        inner.Bottom -= Overlap * 1.6f;
        Triangle(painter, inner, Color);
    }

    static void Triangle(Painter painter, SKRect box, SKColor color)
    {
        const float Roundness = 4;
        using var shape = new SKPathBuilder();
        shape.MoveTo(box.Left, box.Top);
        shape.LineTo(box.Right, box.Top);
        shape.ArcTo(new(box.MidX, box.Bottom), new(box.Left, box.Top), Roundness);
        shape.Close();
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        using var path = shape.Detach();
        painter.Canvas.DrawPath(path, paint);
    }
}
