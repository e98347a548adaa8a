using System.Numerics;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>One large texture that many pictures share, so that they can be drawn in one go.</summary>
sealed class AtlasPage : IDisposable
{
    public const int Size = 2048;

    const int WhiteSize = 3;

    /// <summary>A white point, for plain rectangles.</summary>
    public static readonly Vector2 White = new(WhiteSize / 2f);

    readonly ShelfPacker shelves = new(Size, Size);

    public AtlasPage(ITextures textures)
    {
        Texture = textures.Create(Size, Size);
        shelves.Take(WhiteSize, WhiteSize);
        Span<byte> white = stackalloc byte[WhiteSize * WhiteSize * 4];
        white.Fill(255);
        Texture.Write(0, 0, WhiteSize, WhiteSize, white);
    }

    public ITexture Texture { get; }

    public int Pictures { get; private set; }

    public (int X, int Y)? Take(int width, int height)
    {
        if (shelves.Take(width, height) is not { } corner) return null;
        Pictures++;
        return corner;
    }

    public void Return((int X, int Y) corner, int width)
    {
        shelves.Return(corner.X, corner.Y, width);
        Pictures--;
    }

    public void Dispose() => Texture.Dispose();
}
