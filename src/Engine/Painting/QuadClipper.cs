using System.Numerics;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// Cuts quads to an upright rectangle. The graphics card needs no other state for it, so clipped lists stay in one draw
/// call.
/// </summary>
sealed class QuadClipper
{
    /// <summary>Four cuts make eight corners of four, which need three quads.</summary>
    public const int MostCorners = 12;

    readonly QuadVertex[] before = new QuadVertex[8], after = new QuadVertex[8];

    /// <summary>
    /// Clips the quad at the start of <paramref name="corners"/> in place; answers how many corners it has now.
    /// </summary>
    public int Clip(Span<QuadVertex> corners, Rect clip)
    {
        var (least, most) = (corners[0].Position, corners[0].Position);
        foreach (var corner in corners[1..4])
            (least, most) = (Vector2.Min(least, corner.Position), Vector2.Max(most, corner.Position));
        if (least.X >= clip.X && least.Y >= clip.Y && most.X <= clip.Right && most.Y <= clip.Bottom) return 4;
        if (least.X >= clip.Right || least.Y >= clip.Bottom || most.X <= clip.X || most.Y <= clip.Y) return 0;

        corners[..4].CopyTo(before);
        var count = Cut(before, 4, after, Vector2.UnitX, clip.X);
        count = Cut(after, count, before, -Vector2.UnitX, -clip.Right);
        count = Cut(before, count, after, Vector2.UnitY, clip.Y);
        count = Cut(after, count, before, -Vector2.UnitY, -clip.Bottom);
        return Quads(before, count, corners);
    }

    /// <summary>Keeps what lies at <paramref name="limit"/> or further along <paramref name="direction"/>.</summary>
    static int Cut(QuadVertex[] from, int count, QuadVertex[] to, Vector2 direction, float limit)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var (start, end) = (from[i], from[(i + 1) % count]);
            var (a, b) = (Vector2.Dot(start.Position, direction) - limit, Vector2.Dot(end.Position, direction) - limit);
            if (a >= 0) to[kept++] = start;
            if (a < 0 != b < 0) to[kept++] = start with
            {
                Position = Vector2.Lerp(start.Position, end.Position, a / (a - b)),
                Texel = Vector2.Lerp(start.Texel, end.Texel, a / (a - b)),
            };
        }
        return kept;
    }

    static int Quads(QuadVertex[] polygon, int count, Span<QuadVertex> quads)
    {
        var written = 0;
        for (var i = 1; i + 1 < count; i += 2)
        {
            quads[written++] = polygon[0];
            quads[written++] = polygon[i];
            quads[written++] = polygon[i + 1];
            quads[written++] = polygon[Math.Min(i + 2, count - 1)];
        }
        return written;
    }
}
