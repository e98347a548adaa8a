using System.Numerics;
using Kestrel.Tidewood.Engine.Window;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws the scenery as the camera sees it. Needs an open window.</summary>
public sealed class WorldPainter : IDisposable
{
    readonly Scenery scenery;
    readonly WorldCamera camera;
    readonly RegionBuffers regions;
    readonly ShadowPainter shadows;
    readonly List<(float Depth, Region Region)> seen = [];
    readonly DynamicModels dynamicModels = new();
    readonly TriangleBuffer dynamicTriangles = new();
    readonly SoftShapes softShapes = new();
    readonly AppearancePass specials = new();
    readonly SeaSurface sea = new();
    readonly MultisampleTarget smoothing = new();
    SunLight light;

    public WorldPainter(Scenery scenery, WorldCamera camera)
    {
        this.scenery = scenery;
        this.camera = camera;
        light = new(Quality);
        regions = new(camera);
        shadows = new(scenery, camera, regions);
    }

    /// <summary>At first the best that this machine is likely to keep up with.</summary>
    public Quality Quality
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            light.Dispose();
            light = new(value);
            smoothing.Dispose();
        }
    } = GraphicsCard.IsMissing ? Quality.Medium : Quality.High;

    public void Draw(float seconds)
    {
        scenery.Update();
        regions.BeginFrame();
        scenery.AddDynamic(dynamicModels, camera, seconds);
        dynamicTriangles.Upload(dynamicModels.Triangles.Vertices);
        shadows.Update(light, dynamicTriangles, dynamicModels.CasterCount, seconds);

        Rlgl.DrawRenderBatchActive();
        var isSmoothed = Quality.SmoothEdges && smoothing.Begin();
        Rlgl.EnableDepthTest();
        DrawRegions(seconds);
        softShapes.Draw(dynamicModels.BlobShadows, camera);
        light.UsePlain(scenery, camera, seconds);
        dynamicTriangles.Draw(0, dynamicModels.PlainCount);
        if (scenery.Sea is { } water) sea.Draw(water, camera, light, Quality, seconds);
        specials.Draw(dynamicTriangles, dynamicModels.Specials, light, scenery, camera, seconds);
        softShapes.Draw(dynamicModels.Light, camera);
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        if (isSmoothed) smoothing.End();
    }

    /// <summary>Front to back, so that hidden pixels aren't shaded.</summary>
    void DrawRegions(float seconds)
    {
        seen.Clear();
        var forward = camera.Forward;
        for (var i = 0; i < scenery.Regions.Count; i++)
            if (scenery.Regions[i] is var region && camera.Sees(region.Bounds))
                seen.Add((Vector3.Dot(region.Bounds.Center, forward), region));
        seen.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));

        light.UsePlain(scenery, camera, seconds);
        foreach (var (_, region) in seen)
            if (!region.IsDetail) regions.Of(region).Draw();
        if (scenery.DetailHeight <= 0) return;
        light.UseDetail(scenery, camera, seconds);
        foreach (var (_, region) in seen)
            if (region.IsDetail) regions.Of(region).Draw();
    }

    public void Dispose()
    {
        regions.Dispose();
        dynamicTriangles.Dispose();
        shadows.Dispose();
        softShapes.Dispose();
        specials.Dispose();
        sea.Dispose();
        smoothing.Dispose();
        light.Dispose();
    }
}
