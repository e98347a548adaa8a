using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>The bare edge of the screen and the HUD's panels. For the space, see <see cref="EdgeSegment"/>.</summary>
sealed class EdgeMapBasic(Vector2 screenSize, IEnumerable<Rect> edgeRects)
{
    readonly Rect screen = new(-screenSize / 2, screenSize);
    readonly EdgeSegment[] panelSides = [.. edgeRects.SelectMany(EdgeSegment.InnerSidesOf)];

    /// <summary>Where the way from a point on the screen to another first crosses the edge, if it does.</summary>
    public Vector2? GetEdgePoint(Vector2 from, Vector2 to)
    {
        var nearest = Intersections.LineRectIntersection(from, to, screen);
        foreach (var side in panelSides)
            nearest = Intersections.GetIntersection(from, nearest ?? to, side.V1, side.V2) ?? nearest;
        return nearest;
    }
}
