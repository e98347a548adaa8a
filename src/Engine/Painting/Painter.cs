using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Paints one picture: the few shapes that the whole interface is made of, measured in layout units.</summary>
public sealed class Painter(SKCanvas canvas, Picture picture)
{
    public SKCanvas Canvas => canvas;

    public float Unit => picture.Unit;

    /// <summary>The whole picture, without its bleed.</summary>
    public SKRect Box { get; } = SKRect.Create(picture.Width / picture.Unit, picture.Height / picture.Unit);

    public void Fill(SKRect box, float radius, Gradient colors)
    {
        using var shader = colors.Top == colors.Bottom ? null : SKShader.CreateLinearGradient(
            new(0, box.Top), new(0, box.Bottom), [colors.Top, colors.Bottom], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Color = colors.Top, Shader = shader, IsAntialias = true };
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    /// <summary>A soft shadow, <paramref name="below"/> units lower than what casts it.</summary>
    public void Shadow(SKRect box, float radius, float below)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, below);
        using var paint = new SKPaint { Color = Palette.Shade.WithAlpha(110), MaskFilter = blur, IsAntialias = true };
        box.Offset(0, below);
        canvas.DrawRoundRect(box, radius, radius, paint);
    }
}
