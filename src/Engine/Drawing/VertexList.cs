using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>Many models in one list of triangles, ready to upload. It keeps its memory when cleared.</summary>
public sealed class VertexList
{
    Vertex[] vertices = [];

    public int Count { get; private set; }

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, Count);

    public void Clear() => Count = 0;

    public void Add(in Vertex vertex) => Grow(1)[0] = vertex;

    /// <summary>Adds the model at rest, without its moving parts.</summary>
    public void Add(Model model, in Matrix4x4 place, LevelOfDetail detail = default)
    {
        if (detail == default) Add(model.Vertices, place);
        else if (detail.Level == 0) AddFacing(model.Vertices, place, detail);
        else AddFacing(model.Simplified(detail.CellSize / ScaleOf(place)), place, detail);
    }

    /// <summary>Adds the moving parts that are of one of these kinds.</summary>
    public void AddParts(Model model, in Matrix4x4 place, float seconds, PartKind kinds, LevelOfDetail detail = default)
    {
        for (var i = 0; i < model.Parts.Count; i++)
        {
            var part = model.Parts[i];
            if ((part.Kind & kinds) == 0) continue;
            var partPlace = part.At(seconds) * place;
            Add(part.Model, partPlace, detail);
            AddParts(part.Model, partPlace, seconds, kinds, detail);
        }
    }

    void Add(ReadOnlySpan<Vertex> added, in Matrix4x4 place)
    {
        if (place.IsIdentity)
        {
            added.CopyTo(Grow(added.Length));
            return;
        }
        if (!TryGetNormalMatrix(place, out var turn)) return;
        var target = Grow(added.Length);
        for (var i = 0; i < added.Length; i++)
        {
            var vertex = added[i];
            target[i] = vertex with
            {
                Position = Vector3.Transform(vertex.Position, place),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, turn)),
            };
        }
        if (place.GetDeterminant() < 0) TurnRightSideOut(target);
    }

    /// <summary>Leaves out the faces that no part of the window can show.</summary>
    void AddFacing(ReadOnlySpan<Vertex> added, in Matrix4x4 place, LevelOfDetail detail)
    {
        if (added.IsEmpty || !TryGetNormalMatrix(place, out var turn)) return;
        var target = Grow(added.Length);
        var kept = 0;
        for (var first = 0; first < added.Length; first += 3)
        {
            var normal = Vector3.Normalize(Vector3.TransformNormal(added[first].Normal, turn));
            if (Vector3.Dot(normal, detail.ViewDirection) > detail.SideSine) continue;
            foreach (ref readonly var vertex in added.Slice(first, 3))
                target[kept++] = new(Vector3.Transform(vertex.Position, place), normal, vertex.Color, vertex.Sway);
        }
        Count -= added.Length - kept;
        if (place.GetDeterminant() < 0) TurnRightSideOut(target[..kept]);
    }

    /// <summary>False without extent in one direction: then there is nothing to see.</summary>
    static bool TryGetNormalMatrix(in Matrix4x4 place, out Matrix4x4 turn)
    {
        var hasExtent = Matrix4x4.Invert(place, out var inverse);
        turn = Matrix4x4.Transpose(inverse);
        return hasExtent;
    }

    static float ScaleOf(in Matrix4x4 place) => new Vector3(place.M11, place.M12, place.M13).Length();

    /// <summary>Mirroring turns every triangle around; swapping two corners turns it back.</summary>
    static void TurnRightSideOut(Span<Vertex> triangles)
    {
        for (var i = 0; i < triangles.Length; i += 3)
            (triangles[i], triangles[i + 1]) = (triangles[i + 1], triangles[i]);
    }

    Span<Vertex> Grow(int added)
    {
        var first = Count;
        Count += added;
        if (Count > vertices.Length) Array.Resize(ref vertices, Math.Max(Count, vertices.Length * 2));
        return vertices.AsSpan(first, added);
    }
}
