using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// Vertex clustering: all corners within one cell of a grid become one, and triangles that collapse are dropped. The
/// corner of the largest triangle stands for its cell, so that walls, roofs and ground stay where they are.
/// </summary>
static class MeshSimplifier
{
    public static Vertex[] Simplify(ReadOnlySpan<Vertex> vertices, float cellSize)
    {
        var clusterOf = new int[vertices.Length];
        var clusters = Cluster(vertices, cellSize, clusterOf);
        var largest = new Dictionary<(int, int, int), int>();
        for (var first = 0; first < vertices.Length; first += 3)
        {
            var (a, b, c) = (clusterOf[first], clusterOf[first + 1], clusterOf[first + 2]);
            if (a == b || b == c || c == a) continue;
            var corners = a < b && a < c ? (a, b, c) : b < c ? (b, c, a) : (c, a, b);
            if (!largest.TryGetValue(corners, out var other) || Area(vertices, other) < Area(vertices, first))
                largest[corners] = first;
        }

        var result = new Vertex[largest.Count * 3];
        var count = 0;
        foreach (var first in largest.Values)
            for (var i = first; i < first + 3; i++)
            {
                var standIn = vertices[clusters[clusterOf[i]].Vertex];
                result[count++] = vertices[i] with { Position = standIn.Position, Sway = standIn.Sway };
            }
        return result;
    }

    static List<(int Vertex, float Area)> Cluster(ReadOnlySpan<Vertex> vertices, float cellSize, int[] clusterOf)
    {
        var clusters = new List<(int Vertex, float Area)>();
        var clusterInCell = new Dictionary<(int, int, int), int>();
        for (var i = 0; i < vertices.Length; i++)
        {
            var area = Area(vertices, i - i % 3);
            var cell = Vector3.Round(vertices[i].Position / cellSize, MidpointRounding.ToNegativeInfinity);
            ref var cluster = ref CollectionsMarshal.GetValueRefOrAddDefault(
                clusterInCell, ((int)cell.X, (int)cell.Y, (int)cell.Z), out var isKnown);
            if (!isKnown)
            {
                cluster = clusters.Count;
                clusters.Add((i, area));
            }
            else if (area > clusters[cluster].Area) clusters[cluster] = (i, area);
            clusterOf[i] = cluster;
        }
        return clusters;
    }

    /// <summary>Only good for comparing: four times the square of the area.</summary>
    static float Area(ReadOnlySpan<Vertex> vertices, int first)
    {
        var corner = vertices[first].Position;
        return Vector3.Cross(vertices[first + 1].Position - corner, vertices[first + 2].Position - corner)
            .LengthSquared();
    }
}
