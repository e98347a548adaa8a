/*
 * Draws textured quads through one vertex buffer that is filled in turns. The constructor
 * describes the vertex layout and fills an index buffer that stays the same from then on. Draw
 * sets the graphics state, cuts the quads into portions of at most MostQuads and puts the state
 * back; DrawSome uploads and draws one portion. The field next, the first free quad slot, carries
 * over from one Draw to the following one.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>
/// Draws the interface with the graphics card, over whatever the window shows already. What it keeps there goes with
/// the window.
/// </summary>
public sealed unsafe class GpuTextures : ITextures
{
    /// <summary>
    /// 8192 quads have 32768 corners, so the highest index, 32767, fits the ushort indices.
    /// </summary>
    const int MostQuads = 8192, CornersPerQuad = 4, IndicesPerQuad = 6;

    /// <summary>
    /// Colours are premultiplied by alpha, which the blend mode in Draw relies on. That is why a
    /// full flash mixes towards painted.a, which is white at that opacity, and not towards 1.
    /// </summary>
    readonly ShaderProgram program = new("""
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 texel;
        layout(location = 2) in vec4 tint;
        layout(location = 3) in vec2 greyAndFlash;
        uniform mat4 toScreen;
        uniform vec2 size;
        out vec2 point;
        out vec4 color;
        out vec2 effects;
        void main()
        {
            point = texel / size;
            color = vec4(tint.bgr * tint.a, tint.a);
            effects = greyAndFlash;
            gl_Position = toScreen * vec4(position, 0, 1);
        }
        """, """
        in vec2 point;
        in vec4 color;
        in vec2 effects;
        uniform sampler2D picture;
        out vec4 pixel;
        void main()
        {
            vec4 painted = texture(picture, point);
            vec3 warmGrey = dot(painted.rgb, vec3(.2, .4, .1)) + painted.a * vec3(.25, .23, .2);
            vec3 greyed = mix(painted.rgb, warmGrey, effects.x);
            pixel = vec4(mix(greyed, vec3(painted.a), effects.y), painted.a) * color;
        }
        """);

    readonly uint shape, corners;
    int next;

    public GpuTextures()
    {
        shape = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(shape);
        corners = Rlgl.LoadVertexBuffer(null, MostQuads * CornersPerQuad * sizeof(QuadVertex), true);
        // The numbers match the locations in the shader, and the offsets the layout of QuadVertex:
        // two floats, two floats, four bytes, two floats.
        SetAttribute(0, 2, Rlgl.FLOAT, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, 8);
        SetAttribute(2, 4, Rlgl.UNSIGNED_BYTE, 16);
        SetAttribute(3, 2, Rlgl.FLOAT, 20);
        var order = new ushort[MostQuads * IndicesPerQuad];
        ReadOnlySpan<int> twoTriangles = [0, 1, 2, 0, 2, 3];
        // The second quad gets 4, 5, 6, 4, 6, 7: its first corner, 1 * 4, plus the pattern.
        for (var i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / IndicesPerQuad * CornersPerQuad + twoTriangles[i % IndicesPerQuad]);
        // The vertex array is still enabled and remembers this index buffer, so its id needn't be
        // kept.
        fixed (ushort* first = order) _ = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public ITexture Create(int width, int height) => new GpuTexture(width, height);

    public void Draw(ITexture texture, ReadOnlySpan<QuadVertex> quads)
    {
        // Whatever Raylib has batched must go out first, or it would be drawn later, on top of
        // these quads.
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        program.Use();
        program.Set("toScreen",
            Matrix4x4.Transpose(Rlgl.GetMatrixModelview()) * Matrix4x4.Transpose(Rlgl.GetMatrixProjection()));
        program.Set("size", new Vector2(texture.Width, texture.Height));
        // Only a GpuTexture works here; another kind of ITexture makes the cast throw.
        program.SetTexture("picture", 0, ((GpuTexture)texture).Id);
        Rlgl.EnableVertexArray(shape);
        for (var start = 0; start < quads.Length; start += MostQuads * CornersPerQuad)
            DrawSome(quads[start..Math.Min(quads.Length, start + MostQuads * CornersPerQuad)]);
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Each call writes behind the last one, so that the card needn't finish reading first.</summary>
    void DrawSome(ReadOnlySpan<QuadVertex> quads)
    {
        var count = quads.Length / CornersPerQuad;
        // A portion is never split at the buffer's end: with next at 8000 and 300 quads to come,
        // it starts again at 0.
        if (next + count > MostQuads) next = 0;
        fixed (QuadVertex* first = quads)
            Rlgl.UpdateVertexBuffer(
                corners, first, quads.Length * sizeof(QuadVertex), next * CornersPerQuad * sizeof(QuadVertex));
        // Slot 100 begins at index 600, which refers to corner 400, just where the upload above
        // put its first corner.
        Rlgl.DrawVertexArrayElements(next * IndicesPerQuad, count * IndicesPerQuad, null);
        next += count;
    }

    /// <summary>Bytes are shares of 255.</summary>
    static void SetAttribute(uint index, int count, int type, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, type == Rlgl.UNSIGNED_BYTE, sizeof(QuadVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
