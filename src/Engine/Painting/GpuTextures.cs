using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Draws the interface with the graphics card, over whatever the window shows already.</summary>
public sealed unsafe class GpuTextures : ITextures, IDisposable
{
    const int MostQuads = 8192, CornersPerQuad = 4, IndicesPerQuad = 6;

    const string VertexCode = """
        #version 330
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 texel;
        layout(location = 2) in vec4 blueGreenRed;
        layout(location = 3) in float greyness;
        uniform mat4 toScreen;
        uniform vec2 size;
        out vec2 point;
        out vec4 color;
        out float grey;
        void main()
        {
            point = texel / size;
            color = vec4(blueGreenRed.bgr * blueGreenRed.a, blueGreenRed.a);
            grey = greyness;
            gl_Position = toScreen * vec4(position, 0, 1);
        }
        """;

    const string PixelCode = """
        #version 330
        in vec2 point;
        in vec4 color;
        in float grey;
        uniform sampler2D picture;
        out vec4 pixel;
        void main()
        {
            vec4 painted = texture(picture, point);
            vec3 warmGrey = dot(painted.rgb, vec3(.2, .4, .1)) + painted.a * vec3(.25, .23, .2);
            pixel = vec4(mix(painted.rgb, warmGrey, grey), painted.a) * color;
        }
        """;

    readonly uint shader, shape, corners, indices;
    readonly int toScreen, size;
    int next;

    public GpuTextures()
    {
        using (var vertexCode = VertexCode.ToUtf8Buffer())
        using (var pixelCode = PixelCode.ToUtf8Buffer())
            shader = Rlgl.LoadShaderCode(vertexCode.AsPointer(), pixelCode.AsPointer());
        toScreen = Location("toScreen");
        size = Location("size");

        shape = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(shape);
        corners = Rlgl.LoadVertexBuffer(null, MostQuads * CornersPerQuad * sizeof(Corner), true);
        Attribute(0, 2, Rlgl.FLOAT, false, 0);
        Attribute(1, 2, Rlgl.FLOAT, false, 8);
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, true, 16);
        Attribute(3, 1, Rlgl.FLOAT, false, 20);
        var order = new ushort[MostQuads * IndicesPerQuad];
        for (var (i, corner) = (0, 0); i < order.Length; i += IndicesPerQuad, corner += CornersPerQuad)
            (order[i], order[i + 1], order[i + 2], order[i + 3], order[i + 4], order[i + 5]) =
                ((ushort)corner, (ushort)(corner + 1), (ushort)(corner + 2), (ushort)corner, (ushort)(corner + 2), (ushort)(corner + 3));
        fixed (ushort* first = order) indices = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public ITexture Create(int width, int height) => new GpuTexture(width, height);

    public void Draw(ITexture texture, ReadOnlySpan<Corner> quads)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableShader(shader);
        // The library keeps matrices the other way round: what comes first stands right.
        Rlgl.SetUniformMatrix(toScreen, Rlgl.GetMatrixProjection() * Rlgl.GetMatrixModelview());
        var textureSize = new System.Numerics.Vector2(texture.Width, texture.Height);
        Rlgl.SetUniform(size, &textureSize, (int)ShaderUniformDataType.Vec2, 1);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(((GpuTexture)texture).Id);
        Rlgl.EnableVertexArray(shape);
        while (quads.Length > 0)
        {
            var some = quads[..Math.Min(quads.Length, MostQuads * CornersPerQuad)];
            DrawSome(some);
            quads = quads[some.Length..];
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(shape);
        Rlgl.UnloadVertexBuffer(corners);
        Rlgl.UnloadVertexBuffer(indices);
        Rlgl.UnloadShaderProgram(shader);
    }

    /// <summary>Each call writes behind the last one, so that the card needn't finish reading first.</summary>
    void DrawSome(ReadOnlySpan<Corner> quads)
    {
        var count = quads.Length / CornersPerQuad;
        if (next + count > MostQuads) next = 0;
        fixed (Corner* first = quads)
            Rlgl.UpdateVertexBuffer(corners, first, quads.Length * sizeof(Corner), next * CornersPerQuad * sizeof(Corner));
        Rlgl.DrawVertexArrayElements(next * IndicesPerQuad, count * IndicesPerQuad, null);
        next += count;
    }

    static void Attribute(uint index, int count, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, isShare, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    int Location(string name)
    {
        using var text = name.ToUtf8Buffer();
        return Rlgl.GetLocationUniform(shader, text.AsPointer());
    }
}

/// <summary>A texture on the graphics card: one of its own, or one that was made elsewhere, such as a model's portrait.</summary>
public sealed unsafe class GpuTexture : ITexture
{
    readonly bool isOwn;

    public GpuTexture(int width, int height)
    {
        (Width, Height, isOwn) = (width, height, true);
        fixed (byte* blank = new byte[width * height * 4])
            Id = Rlgl.LoadTexture(blank, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }

    /// <summary>Its maker keeps and frees it.</summary>
    public GpuTexture(Texture2D borrowed) => (Id, Width, Height) = (borrowed.Id, borrowed.Width, borrowed.Height);

    public uint Id { get; }

    public int Width { get; }

    public int Height { get; }

    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* first = pixels)
            Rlgl.UpdateTexture(Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, first);
    }

    public void Dispose()
    {
        if (isOwn) Rlgl.UnloadTexture(Id);
    }
}
