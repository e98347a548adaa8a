using System.Numerics;

namespace Kestrel.Tidewood.Engine.Painting;

public static class Intersections
{
    /// <summary>Where two closed segments cross; nothing if they don't, or are parallel.</summary>
    public static Vector2? GetIntersection(Vector2 start, Vector2 end, Vector2 otherStart, Vector2 otherEnd)
    {
        Vector2 way = end - start, otherWay = otherEnd - otherStart, gap = otherStart - start;
        var along = Cross(gap, otherWay) / Cross(way, otherWay);
        var alongOther = Cross(gap, way) / Cross(way, otherWay);
        return along is >= 0 and <= 1 && alongOther is >= 0 and <= 1 ? start + way * along : null;
    }

    /// <summary>
    /// Where a segment crosses the outline of a rectangle. Of two crossings the first in this order counts, not the
    /// nearer: greatest x, least x, greatest y, least y.
    /// </summary>
    public static Vector2? LineRectIntersection(Vector2 start, Vector2 end, Rect rect) =>
        GetIntersection(start, end, new(rect.Right, rect.Y), new(rect.Right, rect.Bottom))
        ?? GetIntersection(start, end, new(rect.X, rect.Y), new(rect.X, rect.Bottom))
        ?? GetIntersection(start, end, new(rect.X, rect.Bottom), new(rect.Right, rect.Bottom))
        ?? GetIntersection(start, end, new(rect.X, rect.Y), new(rect.Right, rect.Y));

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
