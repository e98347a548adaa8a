/*
 * Merges the triangles of the regions the camera sees once, in the constructor, and draws that
 * fixed set again with each Frame. A later move of the camera therefore adds or drops no
 * triangles. The scenery and the camera stay the caller's; Dispose frees only the light, the sea
 * and the buffer made here.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>
/// The triangles that the camera sees, in one piece and in the same light: no scene, no rules, no interface.
/// </summary>
sealed class BareDrawing : IDisposable
{
    readonly Scenery scenery;
    readonly WorldCamera camera;
    readonly SunLight light = new(Quality.Medium);
    readonly SeaSurface sea = new();
    readonly TriangleBuffer triangles = new();

    public BareDrawing(Scenery scenery, WorldCamera camera)
    {
        this.scenery = scenery;
        this.camera = camera;
        var all = new VertexList();
        var dynamicModels = new DynamicModels();
        foreach (var region in scenery.Regions)
            if (camera.Sees(region.Bounds)) region.MergeInto(all, LevelOfDetail.At(region.Bounds.Center, camera));
        scenery.AddDynamic(dynamicModels, camera, 0);
        foreach (var vertex in dynamicModels.Triangles.Vertices) all.Add(vertex);
        triangles.Upload(all.Vertices);
        // The shadow is drawn from the triangle buffer, so the upload has to come first.
        light.Shadow.Redraw(scenery.Sun, camera.Target, camera.GroundReach, triangles.Draw);
    }

    public void Frame()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        Rlgl.EnableDepthTest();
        light.UsePlain(scenery, camera, 0);
        triangles.Draw();
        // The scenery must have a sea here, as the null check is waived.
        sea.Draw(scenery.Sea!, camera, light, Quality.Medium, 0);
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Raylib.EndDrawing();
    }

    public void Dispose()
    {
        light.Dispose();
        sea.Dispose();
        triangles.Dispose();
    }
}
