using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// Keeps painted pixels and puts them on the screen: with the graphics card, with Skia, or not at all.
/// </summary>
public interface ITextures
{
    /// <summary>Transparent at first.</summary>
    ITexture Create(int width, int height);

    /// <summary>Draws quads, four corners each, over what is there.</summary>
    void Draw(ITexture texture, ReadOnlySpan<QuadVertex> corners);
}

public interface ITexture : IDisposable
{
    int Width { get; }

    int Height { get; }

    /// <summary>
    /// Replaces a rectangle. The pixels are RGBA, multiplied by their alpha, without gaps between the rows.
    /// </summary>
    void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels);
}

/// <summary>A corner of a quad: its place in the window, the point of the texture there, and its tint.</summary>
public readonly record struct QuadVertex(Vector2 Position, Vector2 Texel, SKColor Color, float Greyness, float Flash);
