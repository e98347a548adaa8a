using Kestrel.Tidewood.Engine.Core;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// Paints pictures when they are first asked for and keeps them until no frame has wanted them for a while.
/// </summary>
public sealed class PictureCache(ITextures textures, Images images) : IDisposable
{
    /// <summary>Frames that an unused picture is kept, and between two looks for such pictures.</summary>
    const int Kept = 600, Pause = 60;

    /// <summary>Anything larger gets a texture of its own.</summary>
    const int LargestShared = 1024;

    /// <summary>A transparent line around each picture, so that a turned one doesn't mix with a neighbour.</summary>
    internal const int Gap = 1;

    readonly Dictionary<Picture, PaintedPicture> known = [];
    readonly List<AtlasPage> pages = [];
    long frame;

    /// <summary>How many pictures have been painted so far.</summary>
    public int Painted { get; private set; }

    internal ITextures Textures => textures;

    /// <summary>Ask in every frame that draws it: that keeps it, and brings images that were still loading.</summary>
    public PaintedPicture Find(Picture picture)
    {
        if (!known.TryGetValue(picture, out var painted))
        {
            var narrow = picture.NarrowestWidth < picture.Width
                ? Find(picture with { Width = picture.NarrowestWidth })
                : null;
            known[picture] = painted = new(picture, narrow);
            if (narrow is null) Paint(picture, painted);
        }
        else if (painted.LackedImageAt is { } arrived && arrived != images.Arrived) Paint(picture, painted);
        painted.LastUsed = painted.Source.LastUsed = frame;
        return painted;
    }

    public void EndFrame()
    {
        if (++frame % Pause != 0) return;
        foreach (var (picture, painted) in known)
        {
            if (frame - painted.LastUsed <= Kept) continue;
            known.Remove(picture);
            Free(painted);
        }
        for (var i = pages.Count - 1; i > 0; i--)
        {
            if (pages[i].Pictures > 0) continue;
            pages[i].Dispose();
            pages.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var painted in known.Values) Free(painted);
        foreach (var page in pages) page.Dispose();
        known.Clear();
        pages.Clear();
    }

    /// <summary>A texture with a white point at <see cref="AtlasPage.White"/>: the one in use, if it has any.</summary>
    internal ITexture WhiteTexture(ITexture? inUse)
    {
        foreach (var page in pages)
            if (page.Texture == inUse) return inUse;
        if (pages.Count == 0) pages.Add(new(textures));
        return pages[0].Texture;
    }

    void Paint(Picture picture, PaintedPicture painted)
    {
        Painted++;
        var bleed = picture.Bleed;
        var (width, height) = (picture.Width + 2 * (bleed + Gap), picture.Height + 2 * (bleed + Gap));
        using var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Translate(bleed + Gap, bleed + Gap);
        canvas.Scale(picture.Unit);
        var painter = new Painter(canvas, images, picture);
        Guard.Run(picture, self => self.Paint(painter));
        painted.LackedImageAt = painter.IsWaiting ? images.Arrived : null;
        if (painted.Texture is null) FindRoom(picture, painted, width, height);
        painted.Texture!.Write(painted.Corner.X, painted.Corner.Y, width, height, pixels.GetPixelSpan());
    }

    void FindRoom(Picture picture, PaintedPicture painted, int width, int height)
    {
        if (picture.HasOwnTexture || width > LargestShared || height > LargestShared)
        {
            painted.Texture = textures.Create(width, height);
            return;
        }
        foreach (var page in pages)
            if (TryPage(page)) return;
        pages.Add(new(textures));
        TryPage(pages[^1]);

        bool TryPage(AtlasPage page)
        {
            if (page.Take(width, height) is not { } corner) return false;
            painted.Texture = page.Texture;
            painted.Page = page;
            painted.Corner = corner;
            return true;
        }
    }

    static void Free(PaintedPicture painted)
    {
        if (painted.Page is { } page) page.Return(painted.Corner, painted.Width + 2 * (painted.Bleed + Gap));
        else painted.Texture?.Dispose();
        painted.Texture = null;
        painted.Page = null;
    }
}
