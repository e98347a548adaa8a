/*
 * Fulfils the texture contract without pixels: a texture keeps only the size it was created with,
 * and writing, drawing and disposing do nothing.
 */
namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Draws nothing: for games without a window.</summary>
public sealed class NoTextures : ITextures
{
    public ITexture Create(int width, int height) => new EmptyTexture(width, height);

    public void Draw(ITexture texture, ReadOnlySpan<QuadVertex> corners) { }

    sealed record EmptyTexture(int Width, int Height) : ITexture
    {
        public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) { }

        public void Dispose() { }
    }
}
