using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Depth seen from the sun, over a round piece of the world.</summary>
sealed class ShadowMap : IDisposable
{
    readonly int size;
    readonly uint target;
    readonly ShaderProgram depthOnly = new(
        """
        in vec3 vertexPosition;
        uniform mat4 sunMatrix;
        void main() { gl_Position = sunMatrix * vec4(vertexPosition, 1.0); }
        """,
        "void main() { }");

    Vector3 center;
    float radius;
    bool isStale;

    public ShadowMap(int size)
    {
        this.size = size;
        target = Rlgl.LoadFramebuffer();
        Depth = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.FramebufferAttach(target, Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    public uint Depth { get; }

    /// <summary>What one pixel of the depth map covers, in world units.</summary>
    public float Grain => 2 * radius / size;

    /// <summary>Turns a place in the world into one in the depth map, each axis from -1 to 1.</summary>
    public Matrix4x4 SunMatrix { get; private set; }

    public bool Covers(Vector3 center, float radius) =>
        Vector3.Distance(center, this.center) + radius <= this.radius && radius > this.radius * .4f;

    /// <summary>Whether it will do for a few frames, with at most the window's corners left without shadows.</summary>
    public bool NearlyCovers(Vector3 center, float radius) =>
        Vector3.Distance(center, this.center) + radius <= this.radius * 1.4f;

    /// <summary>Whether any of it lies in the depth map.</summary>
    public bool Contains(Bounds bounds) =>
        bounds.Transformed(SunMatrix) is { Min.X: < 1, Min.Y: < 1, Max.X: > -1, Max.Y: > -1 };

    /// <summary>The whole map at once.</summary>
    public void Redraw(Sun sun, Vector3 newCenter, float reach, Action drawCasters)
    {
        Aim(sun, newCenter, reach);
        BeginDrawing();
        drawCasters();
        EndDrawing();
    }

    /// <summary>Starts anew. Covers a little more than asked for, in steps, so that places keep their pixels.</summary>
    public void Aim(Sun sun, Vector3 newCenter, float reach)
    {
        const float step = 1.25f;
        center = newCenter;
        radius = MathF.Pow(step, MathF.Ceiling(MathF.Log(reach * 1.1f, step)));
        var view = Matrix4x4.CreateLookTo(Vector3.Zero, sun.Direction, Vector3.UnitZ);
        var middle = Vector3.Transform(center, view);
        var snapped = new Vector3(Snap(middle.X), Snap(middle.Y), middle.Z);
        SunMatrix = view * Matrix4x4.CreateTranslation(-snapped) * Cube(radius, radius * 1.5f + 10);
        isStale = true;
    }

    /// <summary>Until it starts anew, the sun reaches everything: all places count as the nearest to it.</summary>
    public void Forget() => SunMatrix = Matrix4x4.CreateScale(0) * Matrix4x4.CreateTranslation(0, 0, -1);

    /// <summary>What is drawn until <see cref="EndDrawing"/> is added to the map.</summary>
    public void BeginDrawing()
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(target);
        Rlgl.Viewport(0, 0, size, size);
        if (isStale) Rlgl.ClearScreenBuffers();
        isStale = false;
        Rlgl.EnableDepthTest();
        depthOnly.Use();
        depthOnly.Set("sunMatrix", SunMatrix);
    }

    public void EndDrawing()
    {
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    float Snap(float place) => MathF.Floor(place / Grain) * Grain;

    /// <summary>Maps a box around the origin, seen along -z, to one that reaches from -1 to 1.</summary>
    static Matrix4x4 Cube(float halfWidth, float halfDepth) =>
        Matrix4x4.CreateScale(1 / halfWidth, 1 / halfWidth, -1 / halfDepth);

    public void Dispose()
    {
        depthOnly.Dispose();
        Rlgl.UnloadFramebuffer(target);
        Rlgl.UnloadTexture(Depth);
    }
}
