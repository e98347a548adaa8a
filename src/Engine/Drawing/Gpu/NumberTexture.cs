using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Numbers on a grid that a shader reads, with soft steps between them.</summary>
sealed class NumberTexture : IDisposable
{
    readonly Texture2D texture;

    public unsafe NumberTexture(float[] numbers, int width, int height, TextureWrap wrap)
    {
        texture = new() { Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR32 };
        fixed (float* data = numbers) texture.Id = Rlgl.LoadTexture(data, width, height, texture.Format, 1);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, wrap);
    }

    public uint Id => texture.Id;

    public void Dispose() => Raylib.UnloadTexture(texture);
}
