using System.Numerics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Painting;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// Paints a model without the graphics card, without perspective and in soft light from the front: for faces, which
/// the island's sun would put in the shade of their hats.
/// </summary>
public static class ModelRasterizer
{
    static readonly Vector3 ToLight = Vector3.Normalize(new(-.36f, .42f, .83f));

    /// <summary>What colours are multiplied by where the light doesn't reach, and where it falls straight on.</summary>
    static readonly Vector3 Shade = new(.8f, .68f, .68f), Lit = new(1.06f, 1.05f, 1.03f);

    /// <summary>Where a point of the turned model is seen: x to the right, y down, in the model's units.</summary>
    public static Vector2 Project(Vector3 point, Quaternion turn)
    {
        var turned = Vector3.Transform(point, turn);
        return new(turned.X, -turned.Y);
    }

    /// <summary>What encloses the projected model.</summary>
    public static Rect Outline(Model model, Quaternion turn)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var vertex in model.Vertices)
        {
            var point = Project(vertex.Position, turn);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }

        return new(min, max - min);
    }

    /// <param name="area">The part of the projection that fills the image.</param>
    public static SKImage Paint(Model model, Quaternion turn, Rect area, int width, int height)
    {
        var pixels = new uint[width * height];
        var depths = new float[pixels.Length];
        Array.Fill(depths, float.MinValue);
        var scale = new Vector2(width, height) / area.Size;
        var vertices = model.Vertices;
        for (var i = 0; i < vertices.Length; i += 3)
        {
            var normal = Vector3.Transform(vertices[i].Normal, turn);
            if (normal.Z > 0)
                Fill([InImage(vertices[i]), InImage(vertices[i + 1]), InImage(vertices[i + 2])],
                    Color(vertices[i].Color, normal), pixels, depths, width);
        }

        var format = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        return SKImage.FromPixelCopy(format, MemoryMarshal.AsBytes(pixels.AsSpan()));

        Vector3 InImage(Vertex vertex) => new(
            (Project(vertex.Position, turn) - area.Position) * scale, Vector3.Transform(vertex.Position, turn).Z);
    }

    static uint Color(Rgb color, Vector3 normal)
    {
        var light = Math.Clamp(Vector3.Dot(normal, ToLight) * .75f + .25f, 0, 1);
        var lit = Vector3.Min(color.ToVector() * Vector3.Lerp(Shade, Lit, light), Vector3.One) * 255;
        return 0xFF000000 | (uint)lit.Z << 16 | (uint)lit.Y << 8 | (uint)lit.X;
    }

    /// <summary>Row by row, wherever the triangle is nearer than what is there.</summary>
    static void Fill(Span<Vector3> corners, uint color, uint[] pixels, float[] depths, int width)
    {
        corners.Sort(static (one, other) => one.Y.CompareTo(other.Y));
        var (top, middle, bottom) = (corners[0], corners[1], corners[2]);
        var lastRow = Math.Min(pixels.Length / width, FirstPixel(bottom.Y));
        for (var row = FirstPixel(top.Y); row < lastRow; row++)
        {
            var y = row + .5f;
            var left = Along(top, bottom, y);
            var right = y < middle.Y ? Along(top, middle, y) : Along(middle, bottom, y);
            if (left.X > right.X) (left, right) = (right, left);

            var slope = (right.Z - left.Z) / (right.X - left.X);
            var first = FirstPixel(left.X);
            var depth = left.Z + (first + .5f - left.X) * slope;
            var end = row * width + Math.Min(width, FirstPixel(right.X));
            for (var at = row * width + first; at < end; at++, depth += slope)
            {
                if (depth <= depths[at]) continue;
                depths[at] = depth;
                pixels[at] = color;
            }
        }
    }

    /// <summary>The first whose middle lies at or behind an edge.</summary>
    static int FirstPixel(float edge) => Math.Max(0, (int)MathF.Ceiling(edge - .5f));

    static Vector3 Along(Vector3 from, Vector3 to, float y) => Vector3.Lerp(from, to, (y - from.Y) / (to.Y - from.Y));
}
