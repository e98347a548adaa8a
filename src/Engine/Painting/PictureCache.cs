using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Paints pictures when they are first needed and keeps them for as long as frames ask for them.</summary>
public sealed class PictureCache(ITextures textures, Images images)
{
    readonly Dictionary<Picture, PaintedPicture> known = [];
    long frame;

    internal ITextures Textures => textures;

    public PaintedPicture Find(Picture picture)
    {
        if (!known.TryGetValue(picture, out var painted)) known[picture] = painted = Paint(picture);
        painted.LastUsed = frame;
        return painted;
    }

    public void EndFrame() => frame++;

    PaintedPicture Paint(Picture picture)
    {
        var painted = new PaintedPicture(picture);
        var bleed = picture.Bleed;
        var (width, height) = (picture.Width + 2 * bleed, picture.Height + 2 * bleed);
        using var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Translate(bleed, bleed);
        canvas.Scale(picture.Unit);
        picture.Paint(new(canvas, images, picture));
        painted.Texture = textures.Create(width, height);
        painted.Texture.Write(0, 0, width, height, pixels.GetPixelSpan());
        return painted;
    }
}
