using System.Numerics;
using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>A corner of a triangle, as the graphics card reads it.</summary>
/// <param name="Sway">How far the wind moves it: 0 stands firm, 255 gives way by a quarter of a unit.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Rgb Color, byte Sway);

/// <summary>An immutable shape of flat-shaded, coloured triangles, with parts that move by the clock alone.</summary>
public sealed class Model
{
    const float FinestCellSize = .05f;

    /// <summary>Up to this many vertices, all shapes are made at once: puffs and sparks pass every size.</summary>
    const int Small = 256;

    readonly Vertex[] vertices;

    /// <summary>Made when first needed; each has cells twice as large as the one before.</summary>
    readonly Vertex[]?[] simplified = new Vertex[6][];

    public Model(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ModelPart> parts = default)
    {
        this.vertices = vertices.ToArray();
        Parts = parts.ToArray();
        Bounds = Bounds.Nothing;
        foreach (var vertex in vertices) Bounds = Bounds.With(vertex.Position);
        foreach (var part in parts) Bounds = Bounds.With(part.Model.Bounds.Transformed(part.At(0)));
    }

    /// <summary>Three for each triangle, counter-clockwise seen from outside.</summary>
    public ReadOnlySpan<Vertex> Vertices => vertices;

    public IReadOnlyList<ModelPart> Parts { get; }

    /// <summary>The room it takes, its parts at rest.</summary>
    public Bounds Bounds { get; }

    /// <summary>The shape without what is smaller than about <paramref name="cellSize"/>.</summary>
    public ReadOnlySpan<Vertex> Simplified(float cellSize)
    {
        var step = (int)Math.Clamp(MathF.Round(MathF.Log2(cellSize / FinestCellSize)), 0, simplified.Length - 1);
        if (simplified[step] is { } known) return known;
        for (var i = 0; i < simplified.Length; i++)
            if (i == step || vertices.Length <= Small)
                simplified[i] = MeshSimplifier.Simplify(vertices, FinestCellSize * (1 << i));
        return simplified[step];
    }

    /// <summary>Whether a ray meets one of its triangles, its solid parts at rest.</summary>
    public bool IsHitBy(Ray ray, in Matrix4x4 place)
    {
        if (!Matrix4x4.Invert(place, out var inverse)) return false;
        var origin = Vector3.Transform(ray.Origin, inverse);
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        for (var i = 0; i < vertices.Length; i += 3)
            if (Meets(origin, direction, vertices[i].Position, vertices[i + 1].Position, vertices[i + 2].Position))
                return true;
        for (var i = 0; i < Parts.Count; i++)
            if (Parts[i] is { Kind: PartKind.Solid } part && part.Model.IsHitBy(ray, part.At(0) * place)) return true;
        return false;
    }

    public static Model Build(Action<MeshBuilder> shape)
    {
        var builder = new MeshBuilder();
        shape(builder);
        return builder.ToModel();
    }

    /// <summary>
    /// Solves for the point where the line crosses the triangle's plane, in shares of two of its sides.
    /// </summary>
    static bool Meets(Vector3 origin, Vector3 direction, Vector3 corner, Vector3 second, Vector3 third)
    {
        var (side, other) = (second - corner, third - corner);
        var across = Vector3.Cross(direction, other);
        var scale = Vector3.Dot(side, across);
        if (scale == 0) return false;
        var toOrigin = origin - corner;
        var share = Vector3.Dot(toOrigin, across) / scale;
        if (share is < 0 or > 1) return false;
        var turned = Vector3.Cross(toOrigin, side);
        var otherShare = Vector3.Dot(direction, turned) / scale;
        return otherShare >= 0 && share + otherShare <= 1 && Vector3.Dot(other, turned) / scale > 0;
    }
}
