using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>A bold arrow that points to the right. It stands on no plate, so nobody takes it for a button.</summary>
public sealed record Arrow(int Size, Gradient Colors) : Picture(Size, Size)
{
    /// <summary>How thick the lines are that round its shape: white ones below, and its own on top.</summary>
    public const float Rim = .17f, Rounding = .07f;

    /// <summary>As all here, in shares of its size. The fourth is its tip.</summary>
    public static readonly IReadOnlyList<Vector2> Corners =
    [
        new(.1f, .39f), new(.52f, .39f), new(.52f, .18f), new(.9f, .5f), new(.52f, .82f), new(.52f, .61f),
        new(.1f, .61f),
    ];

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
