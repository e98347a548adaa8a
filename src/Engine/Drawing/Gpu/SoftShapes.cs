using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws shadows and light that thin out towards their edges.</summary>
sealed class SoftShapes : IDisposable
{
    readonly TriangleBuffer triangles = new();
    readonly ShaderProgram program = new(
        """
        in vec3 vertexPosition;
        in vec4 vertexColor;
        uniform mat4 viewProjection;
        out vec4 color;
        void main() {
            color = vertexColor;
            gl_Position = viewProjection * vec4(vertexPosition, 1.0);
        }
        """,
        """
        in vec4 color;
        out vec4 result;
        void main() {
            // It thins out before the camera, too, where it would end at a hard edge.
            result = vec4(color.rgb, color.a * min(gl_FragCoord.z * 2.0, 1.0));
        }
        """);

    public void Draw(VertexList shapes, WorldCamera camera)
    {
        if (shapes.Count == 0) return;
        triangles.Upload(shapes.Vertices);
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
