using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>
/// The path on which badges sit: a margin inside the screen's border, and around the HUD's panels. For the space, see
/// <see cref="EdgeSegment"/>.
/// </summary>
sealed class EdgeMap
{
    /// <summary>Corners that lie nearer to each other than this many degrees count as one.</summary>
    const float SmallestAngle = 1;

    /// <summary>The share of the screen's longer side that the path keeps from the middle in any window.</summary>
    const float SmallestExtent = .02f;

    /// <summary>Counter-clockwise, each with the angle at which it starts. Neighbours need not touch.</summary>
    readonly (float Angle, EdgeSegment Piece)[] pieces;

    /// <param name="minOffset">The least margin around panels.</param>
    /// <param name="maxOffset">The margin inside the border, and the greatest around panels.</param>
    public EdgeMap(Vector2 screenSize, IEnumerable<Rect> edgeRects, float minOffset, float maxOffset)
    {
        var smallest = MathF.Max(1, MathF.Max(screenSize.X, screenSize.Y) * SmallestExtent);
        var extent = Vector2.Max(screenSize / 2 - new Vector2(maxOffset), new(smallest));
        pieces = Trace(
        [
            .. EdgeSegment.OutlineOf(new(-extent, extent * 2)),
            .. edgeRects.Select(WithMargin).SelectMany(EdgeSegment.InnerSidesOf),
        ]);

        Rect WithMargin(Rect panel)
        {
            Vector2 min = panel.Position, max = panel.Position + panel.Size;
            Vector2 nearMin = Margin(min), nearMax = Margin(max);
            min -= new Vector2(min.X > 0 ? nearMin.X : 0, min.Y > 0 ? nearMin.Y : 0);
            max += new Vector2(max.X < 0 ? nearMax.X : 0, max.Y < 0 ? nearMax.Y : 0);
            min = Vector2.Clamp(min, -extent, extent);
            return new(min, Vector2.Clamp(max, -extent, extent) - min);
        }

        Vector2 Margin(Vector2 corner) =>
            Vector2.Max(Vector2.Abs(Vector2.Normalize(corner)) * maxOffset, new(minOffset));
    }

    /// <summary>Where the ray from the middle meets the path.</summary>
    public Vector2 GetEdgePoint(float angle) => pieces[IndexAt(angle)].Piece.PointAt(angle);

    /// <summary>The way along the path between two directions, without the jumps from piece to piece.</summary>
    public float GetEdgeDelta(float angle1, float angle2)
    {
        var (from, to) = (MathF.Min(angle1, angle2), MathF.Max(angle1, angle2));
        if (from < 90 && to > 270) (from, to) = (to, from);
        var (first, last) = (IndexAt(from), IndexAt(to));
        var (start, end) = (GetEdgePoint(from), GetEdgePoint(to));
        if (first == last) return Vector2.Distance(start, end);

        var way = Vector2.Distance(start, pieces[first].Piece.V2) + Vector2.Distance(pieces[last].Piece.V1, end);
        for (var i = Wrap(first + 1); i != last; i = Wrap(i + 1)) way += pieces[i].Piece.Length;
        return way;
    }

    /// <summary>Where a walk along the path ends: counter-clockwise if positive, and one lap at most.</summary>
    public Vector2 GetOffsetPoint(float angle, float offset)
    {
        var index = IndexAt(angle);
        var point = GetEdgePoint(angle);
        var left = MathF.Abs(offset);
        for (var walked = 0; walked <= pieces.Length && left > 0; walked++)
        {
            var end = offset > 0 ? pieces[index].Piece.V2 : pieces[index].Piece.V1;
            var room = Vector2.Distance(point, end);
            if (left <= room) return Vector2.Lerp(point, end, left / room);
            left -= room;
            index = Wrap(index + MathF.Sign(offset));
            point = offset > 0 ? pieces[index].Piece.V1 : pieces[index].Piece.V2;
        }
        return point;
    }

    int IndexAt(float angle)
    {
        var index = pieces.Length - 1;
        for (var i = 0; i < pieces.Length && pieces[i].Angle <= angle; i++) index = i;
        return index;
    }

    int Wrap(int index) => (index + pieces.Length) % pieces.Length;

    /// <summary>What is seen of the segments from the middle.</summary>
    static (float, EdgeSegment)[] Trace(EdgeSegment[] segments)
    {
        var corners = segments.SelectMany(segment => (Vector2[])[segment.V1, segment.V2])
            .Select(EdgeSegment.AngleOf).Order().ToList();
        for (var i = corners.Count - 1; i > 0; i--)
            if (corners[i] - corners[i - 1] < SmallestAngle) corners.RemoveAt(i - 1);

        var nearest = corners.Select((angle, i) =>
        {
            var middle = (angle + (i + 1 < corners.Count ? corners[i + 1] : corners[0] + 360)) / 2 % 360;
            return segments.Where(segment => segment.Spans(middle)).MinBy(segment => segment.PointAt(middle).Length());
        }).ToArray();
        var starts = Enumerable.Range(0, corners.Count)
            .Where(i => nearest[i] != nearest[(i + corners.Count - 1) % corners.Count]).ToArray();
        return [.. starts.Select((start, i) =>
        {
            var segment = nearest[start];
            var from = corners[start];
            var to = corners[starts[(i + 1) % starts.Length]];
            return (from, segment with { V1 = segment.PointAt(from), V2 = segment.PointAt(to) });
        })];
    }
}
