using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>A costly picture that is painted at once, on any thread, so that a frame only has to copy it.</summary>
public sealed record PreparedPicture : Picture
{
    readonly SKImage image;

    /// <param name="picture">Its painting may use neither images nor anything else of the game's thread.</param>
    public PreparedPicture(Picture picture) : base(picture.Width, picture.Height)
    {
        Unit = picture.Unit;
        Bleed = picture.Bleed;
        image = Render(picture);
    }

    public override int Bleed { get; }

    public override bool HasOwnTexture => true;

    public override void Paint(Painter painter)
    {
        painter.Canvas.Scale(1 / Unit);
        painter.Canvas.DrawImage(image, -Bleed, -Bleed, SKSamplingOptions.Default);
    }

    static SKImage Render(Picture picture)
    {
        var bleed = picture.Bleed;
        using var surface = SKSurface.Create(new SKImageInfo(
            picture.Width + 2 * bleed, picture.Height + 2 * bleed, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Translate(bleed, bleed);
        surface.Canvas.Scale(picture.Unit);
        picture.Paint(new(surface.Canvas, images: null!, picture));
        return surface.Snapshot();
    }
}
