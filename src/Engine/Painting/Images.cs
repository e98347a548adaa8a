using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Loads images in the background and shrinks each once per size.</summary>
public sealed class Images(IAssets assets, GameLoop loop)
{
    const int MostKept = 1000;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Dictionary<string, SKImage> made = [];
    readonly Dictionary<string, Func<SKImage>> makers = [];
    readonly Dictionary<(string Key, int Width, int Height), SKImage?> shrunk = [];
    readonly HashSet<string> missing = [];
    long lastMadeInFrame = -1;

    /// <summary>Grows whenever an image has arrived.</summary>
    public int Arrived { get; private set; }

    public static string IconPath(string name) => $"icons/{name}.webp";

    /// <summary>
    /// For images that the game makes itself, such as portraits of its models. What changes needs a new key.
    /// </summary>
    public void Add(string key, SKImage image) => made[key] = image;

    /// <summary>An image that is made when it is first asked for, on the game's thread.</summary>
    public void AddLazily(string key, Func<SKImage> make) => makers.Add(key, make);

    /// <summary>The image as large as it fits into a box of window pixels, or nothing while it loads.</summary>
    public SKImage? Find(string key, int width, int height)
    {
        if (shrunk.TryGetValue((key, width, height), out var known)) return known;
        if (shrunk.Count >= MostKept) shrunk.Clear();
        shrunk[(key, width, height)] = null;
        Guard.InBackground(() => LoadAsync(key, width, height));
        return shrunk[(key, width, height)]; // work that was done at once is there already
    }

    async Task LoadAsync(string key, int width, int height)
    {
        // Painting one takes about half a frame, and a page of the shop shows six.
        while (makers.ContainsKey(key) && lastMadeInFrame == loop.FrameNumber) await loop.NextFrame();
        if (makers.Remove(key, out var make))
        {
            lastMadeInFrame = loop.FrameNumber;
            made[key] = make();
        }
        var own = made.GetValueOrDefault(key);
        var reading = Task.Run(() => own is null ? Read(key, width, height) : Shrink(own, width, height));
        var image = await loop.Outside(reading);
        if (image is null && missing.Add(key)) Log.Warning<Images>($"{key} is missing or damaged.");
        shrunk[(key, width, height)] = image ?? Placeholder(width, height);
        Arrived++;
    }

    SKImage? Read(string path, int width, int height)
    {
        using var file = assets.Open(path);
        using var image = file is null ? null : SKImage.FromEncodedData(file);
        return image is null ? null : Shrink(image, width, height);
    }

    static SKImage Shrink(SKImage image, int width, int height)
    {
        var scale = MathF.Min((float)width / image.Width, (float)height / image.Height);
        var size = new SKSizeI(
            Math.Max(1, (int)MathF.Round(image.Width * scale)), Math.Max(1, (int)MathF.Round(image.Height * scale)));
        var format = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(format);
        surface.Canvas.DrawImage(image, SKRect.Create(size.Width, size.Height), Smooth);
        return surface.Snapshot();
    }

    static SKImage Placeholder(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { Color = Palette.InkSoft.WithAlpha(90), IsAntialias = true };
        surface.Canvas.DrawRoundRect(SKRect.Create(width, height), width / 4f, height / 4f, paint);
        return surface.Snapshot();
    }
}
