using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws models that have an <see cref="Appearance"/> override, after everything else.</summary>
sealed class AppearancePass : IDisposable
{
    /// <summary>In pixels.</summary>
    const float OutlineWidth = 2.5f;

    /// <summary>Bring a model in front of everything, and its outline right behind it.</summary>
    static readonly Matrix4x4 InFront = Shallow(.25f, -.75f), BehindThat = Shallow(.25f, -.7f);

    readonly ShaderProgram silhouette = new(
        Lighting.Wind + """
        in vec3 vertexPosition;
        in vec4 vertexColor;
        uniform mat4 viewProjection;
        uniform vec2 shift;
        void main() {
            gl_Position = viewProjection * vec4(swayed(vertexPosition, vertexColor.a), 1.0);
            gl_Position.xy += shift * gl_Position.w;
        }
        """,
        """
        uniform vec4 color;
        out vec4 result;
        void main() { result = color; }
        """);

    public void Draw(TriangleBuffer triangles, IReadOnlyList<AppearanceBatch> specials, SunLight light, Scenery scenery,
                     WorldCamera camera, float seconds)
    {
        for (var i = 0; i < specials.Count; i++)
        {
            var special = specials[i];
            if (special.Appearance.IsOnTop) continue;
            DrawOutline(triangles, special, camera, camera.ViewProjection, seconds);
            light.UseSpecial(special.Appearance, scenery, camera.ViewProjection, seconds);
            if (special.Appearance.Opacity < 1) DrawDepth(triangles, special);
            triangles.Draw(special.First, special.Count);
        }
        for (var i = 0; i < specials.Count; i++)
            if (specials[i].Appearance.SeenThrough > 0)
                DrawThrough(triangles, specials[i], light, scenery, camera, seconds);
        for (var i = 0; i < specials.Count; i++)
            if (specials[i].Appearance.IsOnTop) DrawOnTop(triangles, specials[i], light, scenery, camera, seconds);
    }

    static void DrawOnTop(TriangleBuffer triangles, AppearanceBatch special, SunLight light, Scenery scenery,
                          WorldCamera camera, float seconds)
    {
        light.UseSpecial(special.Appearance, scenery, camera.ViewProjection, seconds);
        Rlgl.DisableDepthTest();
        triangles.Draw(special.First, special.Count);
        Rlgl.EnableDepthTest();
    }

    /// <summary>Once more, faintly, over everything. Where the model is in sight, that changes nothing.</summary>
    void DrawThrough(TriangleBuffer triangles, AppearanceBatch special, SunLight light, Scenery scenery,
                     WorldCamera camera, float seconds)
    {
        var faint = special.Appearance with { Opacity = special.Appearance.Opacity * special.Appearance.SeenThrough };
        light.UseSpecial(faint, scenery, camera.ViewProjection * InFront, seconds);
        DrawDepth(triangles, special);
        DrawOutline(triangles, special, camera, camera.ViewProjection * BehindThat, seconds);
        light.UseSpecial(faint, scenery, camera.ViewProjection * InFront, seconds);
        triangles.Draw(special.First, special.Count);
    }

    /// <summary>The silhouette, shifted in eight directions; the model itself covers its inside.</summary>
    void DrawOutline(TriangleBuffer triangles, AppearanceBatch special, WorldCamera camera, Matrix4x4 viewProjection,
                     float seconds)
    {
        if (special.Appearance.Outline is not { } color) return;
        silhouette.Use();
        silhouette.Set("viewProjection", viewProjection);
        silhouette.Set("time", seconds);
        silhouette.Set("color", new Vector4(color.ToVector(), special.Appearance.Opacity));
        Rlgl.DisableDepthMask();
        for (var i = 0; i < 8; i++)
        {
            var (y, x) = MathF.SinCos(i * MathF.Tau / 8);
            silhouette.Set("shift", new Vector2(x, y) * OutlineWidth * 2 / camera.WindowSize);
            triangles.Draw(special.First, special.Count);
        }
        Rlgl.EnableDepthMask();
    }

    /// <summary>Depth comes first, so that only the front of a fading model shows.</summary>
    static void DrawDepth(TriangleBuffer triangles, AppearanceBatch special)
    {
        Rlgl.ColorMask(false, false, false, false);
        triangles.Draw(special.First, special.Count);
        Rlgl.ColorMask(true, true, true, true);
    }

    static Matrix4x4 Shallow(float scale, float shift) => Matrix4x4.Identity with { M33 = scale, M43 = shift };

    public void Dispose() => silhouette.Dispose();
}
