using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// A texture on the graphics card: one of its own, or one that was made elsewhere, such as a model's portrait.
/// </summary>
public sealed unsafe class GpuTexture : ITexture
{
    readonly bool isOwn;

    public GpuTexture(int width, int height)
    {
        Width = width;
        Height = height;
        isOwn = true;
        fixed (byte* blank = new byte[width * height * 4])
            Id = Rlgl.LoadTexture(blank, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    /// <summary>Wraps a texture that its creator owns and frees.</summary>
    public GpuTexture(Texture2D borrowed)
    {
        Id = borrowed.Id;
        Width = borrowed.Width;
        Height = borrowed.Height;
    }

    public uint Id { get; }

    public int Width { get; }

    public int Height { get; }

    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* first = pixels)
            Rlgl.UpdateTexture(Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, first);
    }

    public void Dispose()
    {
        if (isOwn) Rlgl.UnloadTexture(Id);
    }
}
