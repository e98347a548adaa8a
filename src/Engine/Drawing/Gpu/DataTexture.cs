using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>A grid of values that a shader samples with interpolation.</summary>
sealed class DataTexture : IDisposable
{
    readonly Texture2D texture;

    public unsafe DataTexture(float[] numbers, int width, int height, TextureWrap wrap)
    {
        texture = new() { Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR32 };
        fixed (float* data = numbers) texture.Id = Rlgl.LoadTexture(data, width, height, texture.Format, 1);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, wrap);
    }

    public uint Id => texture.Id;

    /// <summary>Smooth value noise on a 64 by 64 grid, for clouds and waves.</summary>
    public static DataTexture Hills()
    {
        const int hills = 64, detail = 4, size = hills * detail;
        var random = new Random(7);
        var heights = new float[hills * hills];
        for (var i = 0; i < heights.Length; i++) heights[i] = random.NextSingle();

        float Height(int x, int y) => heights[y % hills * hills + x % hills];
        float Share(int at) => (at % detail / (float)detail) is var part ? part * part * (3 - 2 * part) : 0;
        var numbers = new float[size * size];
        for (var i = 0; i < numbers.Length; i++)
        {
            int x = i % size / detail, y = i / size / detail;
            var upper = float.Lerp(Height(x, y), Height(x + 1, y), Share(i % size));
            var lower = float.Lerp(Height(x, y + 1), Height(x + 1, y + 1), Share(i % size));
            numbers[i] = float.Lerp(upper, lower, Share(i / size));
        }
        return new(numbers, size, size, TextureWrap.Repeat);
    }

    public void Dispose() => Raylib.UnloadTexture(texture);
}
