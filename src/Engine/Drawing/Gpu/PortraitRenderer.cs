using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Paints single models on a clear background, in the light of the world and filling the picture.</summary>
public sealed class PortraitRenderer : IDisposable
{
    readonly SunLight light = new(new(ShadowSize: 512, SoftShadows: true, AnimatedWater: false));
    readonly TriangleBuffer triangles = new();
    readonly VertexList merged = new();

    /// <param name="size">Of the square picture, in pixels.</param>
    public SKImage Paint(Model model, int size)
    {
        var target = Raylib.LoadRenderTexture(size, size);
        merged.Clear();
        merged.Add(model, Matrix4x4.Identity);
        merged.AddParts(model, Matrix4x4.Identity, 0, PartKind.Solid);
        triangles.Upload(merged.Vertices);

        var camera = new WorldCamera { WindowSize = new(size), FieldOfView = .16f };
        Fit(camera, merged.Vertices);
        light.Shadow.Redraw(Sun.Afternoon, model.Bounds.Center, model.Bounds.Size.Length() / 2 + 1, triangles.Draw);

        Raylib.BeginTextureMode(target);
        Raylib.ClearBackground(Color.Blank);
        Rlgl.EnableDepthTest();
        light.UsePlain(new(), camera, 0);
        triangles.Draw();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Raylib.EndTextureMode();
        var picture = Read(target.Texture);
        Raylib.UnloadRenderTexture(target);
        return picture;
    }

    /// <summary>Aims at the middle of what can be seen and stands just far enough away.</summary>
    static void Fit(WorldCamera camera, ReadOnlySpan<Vertex> vertices)
    {
        var seen = Bounds.Nothing;
        var toWorld = camera.Rotation;
        var toCamera = Quaternion.Conjugate(toWorld);
        foreach (var vertex in vertices) seen = seen.With(Vector3.Transform(vertex.Position, toCamera));
        camera.Target = Vector3.Transform(seen.Center, toWorld);
        camera.Distance = Math.Max(seen.Size.X, seen.Size.Y) / 2 / MathF.Tan(camera.FieldOfView / 2) + seen.Size.Z / 2;
    }

    static unsafe SKImage Read(Texture2D texture)
    {
        var image = Raylib.LoadImageFromTexture(texture);
        Raylib.ImageFlipVertical(ref image); // OpenGL's first row is the lowest
        var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var picture = SKImage.FromPixelCopy(info, (IntPtr)image.Data);
        Raylib.UnloadImage(image);
        return picture;
    }

    public void Dispose()
    {
        light.Dispose();
        triangles.Dispose();
    }
}
