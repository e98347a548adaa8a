using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Lays soft shadows on the ground under what walks about.</summary>
sealed class BlobShadows : IDisposable
{
    readonly TriangleBuffer triangles = new();
    readonly ShaderProgram program = new(
        """
        in vec3 vertexPosition;
        in vec4 vertexColor;
        uniform mat4 viewProjection;
        out float darkness;
        void main() {
            darkness = vertexColor.a;
            gl_Position = viewProjection * vec4(vertexPosition, 1.0);
        }
        """,
        """
        in float darkness;
        out vec4 result;
        void main() { result = vec4(0.1, 0.2, 0.15, darkness * 0.55); }
        """);

    public void Draw(VertexList shades, WorldCamera camera)
    {
        if (shades.Count == 0) return;
        triangles.Upload(shades.Vertices);
        program.Use();
        program.Set("viewProjection", camera.ViewProjection);
        Rlgl.DisableDepthMask();
        triangles.Draw();
        Rlgl.EnableDepthMask();
    }

    public void Dispose()
    {
        triangles.Dispose();
        program.Dispose();
    }
}
