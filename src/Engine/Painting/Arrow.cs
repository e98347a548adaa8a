using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>A bold arrow that points to the right. It stands on no plate, so nobody takes it for a button.</summary>
public sealed record Arrow(int Size, Gradient Colors) : Picture(Size, Size)
{
    /// <summary>Shares of its size.</summary>
    const float Rim = .17f, Rounding = .07f;

    static readonly (float X, float Y)[] Corners =
        [(.1f, .39f), (.52f, .39f), (.52f, .18f), (.9f, .5f), (.52f, .82f), (.52f, .61f), (.1f, .61f)];

    public override void Paint(Painter painter)
    {
        var size = painter.Box.Width;
        using var shape = new SKPathBuilder();
        shape.AddPoly([.. Corners.Select(corner => new SKPoint(corner.X * size, corner.Y * size))]);
        using var path = shape.Detach();
        using var paint = new SKPaint
        {
            Color = Palette.White, IsAntialias = true, Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = Rim * size, StrokeJoin = SKStrokeJoin.Round,
        };
        painter.Canvas.DrawPath(path, paint);
        using var shading = SKShader.CreateLinearGradient(
            new(0, 0), new(0, size), [Colors.Top, Colors.Bottom], SKShaderTileMode.Clamp);
        paint.Shader = shading;
        paint.StrokeWidth = Rounding * size;
        painter.Canvas.DrawPath(path, paint);
    }
}
