using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>
/// A level or upright piece of the screen's edge. Points count from the middle of the screen with y up; angles are
/// degrees counter-clockwise from +x, from 0 to 360.
/// </summary>
readonly record struct EdgeSegment(Vector2 V1, Vector2 V2, bool IsVertical)
{
    public float Length => Vector2.Distance(V1, V2);

    public static float AngleOf(Vector2 point) =>
        float.RadiansToDegrees(MathF.Atan2(point.Y, point.X)) is var angle && angle < 0 ? angle + 360 : angle;

    /// <summary>The sides of a panel that face the middle. One that crosses a centre line has none along it.</summary>
    public static IEnumerable<EdgeSegment> InnerSidesOf(Rect panel)
    {
        if (MathF.Sign(panel.X) == MathF.Sign(panel.Right))
            yield return Vertical(panel.X > 0 ? panel.X : panel.Right, panel);
        if (MathF.Sign(panel.Y) == MathF.Sign(panel.Bottom))
            yield return Horizontal(panel.Y > 0 ? panel.Y : panel.Bottom, panel);
    }

    public static EdgeSegment[] OutlineOf(Rect rect) =>
        [Vertical(rect.X, rect), Vertical(rect.Right, rect), Horizontal(rect.Y, rect), Horizontal(rect.Bottom, rect)];

    /// <summary>Where the ray from the middle meets its line.</summary>
    public Vector2 PointAt(float angle)
    {
        var slope = MathF.Tan(float.DegreesToRadians(angle));
        return IsVertical ? new(V1.X, V1.X * slope) : new(V1.Y / slope, V1.Y);
    }

    public bool Spans(float angle)
    {
        var (low, high) = (MathF.Min(AngleOf(V1), AngleOf(V2)), MathF.Max(AngleOf(V1), AngleOf(V2)));
        return high - low > 180 ? angle <= low || angle >= high : angle >= low && angle <= high;
    }

    static EdgeSegment Vertical(float x, Rect rect) => new(new(x, rect.Y), new(x, rect.Bottom), IsVertical: true);

    static EdgeSegment Horizontal(float y, Rect rect) => new(new(rect.X, y), new(rect.Right, y), IsVertical: false);
}
