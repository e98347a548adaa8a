using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>A part of a figure.</summary>
/// <param name="Area">What the picture shows of the model's projection.</param>
sealed record FigurePicture(Model Model, Quaternion Turn, Rect Area, int Width, int Height) : Picture(Width, Height)
{
    /// <summary>In layout units. A faint dark rim keeps light hair and beards visible on cream.</summary>
    const float Rim = 1.6f;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>The colours of a disc behind it, at whose edge it is cut off.</summary>
    public Gradient? Disc { get; init; }

    public override int Bleed => (int)MathF.Ceiling(4 * Rim * Unit);

    public override void Paint(Painter painter)
    {
        if (Disc is { } colors) PaintDisc(painter, colors);

        // Shrinking a larger image makes the edges smooth.
        var detail = Math.Max(Width, Height) < 160 ? 4 : 2;
        using var image = ModelRasterizer.Paint(Model, Turn, Area, Width * detail, Height * detail);
        using var rim = SKImageFilter.CreateDropShadow(0, Rim / 2, Rim, Rim, Palette.Shade.WithAlpha(150));
        using var paint = new SKPaint { ImageFilter = rim };
        painter.Canvas.SaveLayer(paint);
        painter.Canvas.DrawImage(image, painter.Box, Smooth);
        painter.Canvas.Restore();
    }

    static void PaintDisc(Painter painter, Gradient colors)
    {
        var box = painter.Box;
        var inner = SKRect.Inflate(box, -box.Width * .035f, -box.Width * .035f);
        painter.Fill(box, box.Width / 2, Palette.White);
        painter.Fill(inner, inner.Width / 2, colors);
        painter.Fill(inner, inner.Width / 2, Palette.White.WithAlpha(120));
        using var edge = new SKRoundRect(inner, inner.Width / 2);
        painter.Canvas.ClipRoundRect(edge, antialias: true);
    }
}
