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
    public void Add(Model model, in Matrix4x4 place) => Add(model.Vertices, place);

    /// <summary>Adds the moving parts that are of one of these kinds.</summary>
    public void AddParts(Model model, in Matrix4x4 place, float seconds, PartKind kinds)
    {
        for (var i = 0; i < model.Parts.Count; i++)
        {
            var part = model.Parts[i];
            if ((part.Kind & kinds) == 0) continue;
            var partPlace = part.At(seconds) * place;
            Add(part.Model, partPlace);
            AddParts(part.Model, partPlace, seconds, kinds);
        }
    }

    void Add(ReadOnlySpan<Vertex> added, in Matrix4x4 place)
    {
        var target = Grow(added.Length);
        if (place.IsIdentity)
        {
            added.CopyTo(target);
            return;
        }
        if (!Matrix4x4.Invert(place, out var inverse)) // without extent in one direction there is nothing to see
        {
            Count -= added.Length;
            return;
        }
        var turn = Matrix4x4.Transpose(inverse);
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
