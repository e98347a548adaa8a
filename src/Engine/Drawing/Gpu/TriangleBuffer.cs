using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Triangles on the graphics card.</summary>
sealed unsafe class TriangleBuffer : IDisposable
{
    const int Float = 0x1406, Byte = 0x1401;

    uint array, buffer;
    int capacity;

    public int Count { get; private set; }

    public void Upload(ReadOnlySpan<Vertex> vertices)
    {
        Count = vertices.Length;
        if (Count == 0) return;
        if (Count > capacity) Reserve(capacity == 0 ? Count : Count * 5 / 4);
        fixed (Vertex* data = vertices) Rlgl.UpdateVertexBuffer(buffer, data, Count * sizeof(Vertex), 0);
    }

    public void Draw() => Draw(0, Count);

    public void Draw(int first, int count)
    {
        if (count == 0) return;
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArray(first, count);
        Rlgl.DisableVertexArray();
    }

    /// <summary>The numbers are those of raylib's inputs vertexPosition, vertexNormal and vertexColor.</summary>
    void Reserve(int vertices)
    {
        Dispose();
        capacity = vertices;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, capacity * sizeof(Vertex), true);
        SetAttribute(0, 3, Float, false, 0);
        SetAttribute(2, 3, Float, false, 12);
        SetAttribute(3, 4, Byte, true, 24);
        Rlgl.DisableVertexArray();
    }

    static void SetAttribute(uint input, int numbers, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(input, numbers, type, isShare, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(input);
    }

    public void Dispose()
    {
        if (capacity == 0) return;
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
        capacity = 0;
    }
}
