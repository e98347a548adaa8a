/*
 * Implements ITextures in memory with Skia, so that tests can read back what a canvas has drawn.
 * Create hands out bitmaps that Write fills, Draw puts quads of four corners each onto one
 * surface, and Snapshot returns that surface as an image. Greyness and flash become a colour
 * filter of the whole paint, so Draw cuts the corners into runs that agree in both and draws each
 * run on its own.
 */
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Tests.Painting;

/// <summary>Draws the interface alone into a picture.</summary>
sealed class SkiaTextures(int width, int height) : ITextures, IDisposable
{
    readonly SKSurface surface =
        SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public SKCanvas Canvas => surface.Canvas;

    public ITexture Create(int textureWidth, int textureHeight) => new Texture(textureWidth, textureHeight);

    public void Draw(ITexture texture, ReadOnlySpan<QuadVertex> corners)
    {
        using var image = ((Texture)texture).Snapshot();
        using var shader = image.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
        // Steps from run to run, reading only the first corner of each quad, so all four must
        // agree. Three quads with greyness 0, 0 and 1 give one draw of 8 corners and one of 4.
        for (var start = 0; start < corners.Length;)
        {
            var greyness = corners[start].Greyness;
            var flash = corners[start].Flash;
            var end = start + 4;
            while (end < corners.Length && corners[end].Greyness == greyness && corners[end].Flash == flash) end += 4;
            Draw(corners[start..end], shader, greyness, flash);
            start = end;
        }
    }

    public SKImage Snapshot() => surface.Snapshot();

    public void Dispose() => surface.Dispose();

    void Draw(ReadOnlySpan<QuadVertex> corners, SKShader shader, float greyness, float flash)
    {
        // Two triangles for each quad, 0 1 2 and 0 2 3, and for the next one 4 5 6 and 4 6 7. An
        // index of 16 bits reaches 65,535, which allows 16,384 quads in a run.
        var indices = new ushort[corners.Length / 4 * 6];
        for (var (i, corner) = (0, 0); i < indices.Length; corner += 4)
            foreach (var step in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) indices[i++] = (ushort)(corner + step);
        var places = new SKPoint[corners.Length];
        var texels = new SKPoint[corners.Length];
        var colors = new SKColor[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            places[i] = new(corners[i].Position.X, corners[i].Position.Y);
            // The shader has no matrix of its own, so texels count in pixels of the texture, not
            // from 0 to 1.
            texels[i] = new(corners[i].Texel.X, corners[i].Texel.Y);
            colors[i] = corners[i].Color;
        }
        // Without greyness and flash the plain shader is used. Grey comes first, so the flash
        // whitens the greyed colour.
        using var filter = greyness > 0 || flash > 0
            ? SKColorFilter.CreateColorMatrix(Brightened(Grey(greyness), flash))
            : null;
        using var filtered = filter is null ? null : shader.WithColorFilter(filter);
        using var paint = new SKPaint { Shader = filtered ?? shader };
        // Modulate multiplies each texel by the colour of the corners, which is how tints and
        // fading get in.
        surface.Canvas.DrawVertices(
            SKVertexMode.Triangles, places, texels, colors, SKBlendMode.Modulate, indices, paint);
    }

    /// <summary>Red, green, blue and alpha of the result, each from red, green, blue, alpha and 1.</summary>
    static float[] Grey(float share)
    {
        // A share of 0 leaves the identity matrix, and 1 leaves only the grey weights and the
        // offsets in the last column.
        var kept = 1 - share;
        return
        [
            kept + .2f * share, .4f * share, .1f * share, 0, .25f * share,
            .2f * share, kept + .4f * share, .1f * share, 0, .23f * share,
            .2f * share, .4f * share, kept + .1f * share, 0, .2f * share,
            0, 0, 0, 1, 0,
        ];
    }

    /// <summary>Mixes white into the three colour rows of a matrix.</summary>
    static float[] Brightened(float[] matrix, float flash)
    {
        // Changes the given array in place. The 15 values are three rows of five, and every fifth
        // is an offset: a flash of .25 turns 1, 0, 0, 0, 0 into .75, 0, 0, 0, .25. The alpha row
        // stays as it is.
        for (var i = 0; i < 15; i++) matrix[i] = matrix[i] * (1 - flash) + (i % 5 == 4 ? flash : 0);
        return matrix;
    }

    sealed class Texture(int width, int height) : ITexture
    {
        readonly SKBitmap pixels = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

        public int Width => width;

        public int Height => height;

        /// <summary>
        /// Wraps the bitmap's memory instead of copying it, so the image must be gone before the
        /// texture is disposed.
        /// </summary>
        public SKImage Snapshot() => SKImage.FromPixels(pixels.PeekPixels());

        public void Write(int x, int y, int partWidth, int partHeight, ReadOnlySpan<byte> part)
        {
            // Goes row by row because the part's rows are shorter than the bitmap's. In a texture
            // 100 wide, a part at 5,2 starts at byte (2 * 100 + 5) * 4 = 820.
            for (var row = 0; row < partHeight; row++)
                part.Slice(row * partWidth * 4, partWidth * 4)
                    .CopyTo(pixels.GetPixelSpan()[(((y + row) * width + x) * 4)..]);
        }

        public void Dispose() => pixels.Dispose();
    }
}
