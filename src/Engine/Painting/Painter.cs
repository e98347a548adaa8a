using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Paints one picture: the few shapes that the whole interface is made of, measured in layout units.</summary>
public sealed class Painter(SKCanvas canvas, Images images, Picture picture)
{
    public SKCanvas Canvas => canvas;

    /// <summary>The whole picture, without its bleed.</summary>
    public SKRect Box { get; } = SKRect.Create(picture.Width / picture.Unit, picture.Height / picture.Unit);

    /// <summary>Something in it is still loading, so it must be painted again.</summary>
    internal bool IsWaiting { get; private set; }

    /// <summary>The nearest edge between two window pixels.</summary>
    public float Snap(float length) => MathF.Round(length * picture.Unit) / picture.Unit;

    public void Fill(SKRect box, float radius, Gradient colors)
    {
        using var paint = Brush(colors, box.Top, box.Bottom);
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

    /// <summary>False while it loads.</summary>
    public bool Icon(string name, SKRect box) => Image(Images.IconPath(name), box);

    /// <summary>An image in the middle of a box, as large as fits. False, and nothing yet, while it loads.</summary>
    public bool Image(string key, SKRect box)
    {
        var place = canvas.TotalMatrix.MapRect(box);
        var (width, height) = ((int)MathF.Round(place.Width), (int)MathF.Round(place.Height));
        if (width < 1 || height < 1) return true;
        if (images.Find(key, width, height) is not { } image)
        {
            IsWaiting = true;
            return false;
        }
        canvas.Save();
        canvas.ResetMatrix();
        var left = MathF.Round(place.MidX - image.Width / 2f);
        var top = MathF.Round(place.MidY - image.Height / 2f);
        canvas.DrawImage(image, left, top, SKSamplingOptions.Default);
        canvas.Restore();
        return true;
    }

    /// <summary>Paint whose colours run from one height to another.</summary>
    public static SKPaint Brush(Gradient colors, float top, float bottom)
    {
        using var shader = colors.Top == colors.Bottom ? null : SKShader.CreateLinearGradient(
            new(0, top), new(0, bottom), [colors.Top, colors.Bottom], SKShaderTileMode.Clamp);
        return new() { Color = colors.Top, Shader = shader, IsAntialias = true };
    }
}
