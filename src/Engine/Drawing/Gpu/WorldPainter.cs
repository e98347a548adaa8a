using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws the scenery as the camera sees it. Needs an open window.</summary>
public sealed class WorldPainter(Scenery scenery, WorldCamera camera) : IDisposable
{
    readonly Dictionary<Region, (TriangleBuffer Triangles, int Version)> regions = [];
    readonly List<(float Depth, TriangleBuffer Triangles)> seen = [];
    readonly LivelyModels lively = new();
    readonly VertexList merged = new();
    readonly TriangleBuffer livelyTriangles = new(), restingTriangles = new();
    readonly Shades shades = new();
    readonly SpecialModels specials = new();
    readonly SeaSurface sea = new();
    SunLight light = new(Quality.Medium);
    int shadowVersion = -1;

    public Quality Quality
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            light.Dispose();
            light = new(value);
            shadowVersion = -1;
        }
    } = Quality.Medium;

    public void Draw(float seconds)
    {
        scenery.Update();
        UploadChangedRegions();
        RedrawShadows();
        scenery.AddLively(lively, camera, seconds);
        livelyTriangles.Upload(lively.Triangles.Vertices);

        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
        light.UsePlain(scenery, camera, seconds);
        DrawRegions();
        shades.Draw(lively.Shades, camera);
        light.UsePlain(scenery, camera, seconds);
        livelyTriangles.Draw(0, lively.PlainCount);
        if (scenery.Sea is { } water) sea.Draw(water, camera, light, Quality, seconds);
        specials.Draw(livelyTriangles, lively.Specials, light, scenery, camera, seconds);
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
    }

    /// <summary>The nearest first: what they hide needn't be lit.</summary>
    void DrawRegions()
    {
        seen.Clear();
        foreach (var (region, (triangles, _)) in regions)
            if (camera.Sees(region.Bounds)) seen.Add((Vector3.Dot(region.Bounds.Center, camera.Forward), triangles));
        seen.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        foreach (var (_, triangles) in seen) triangles.Draw();
    }

    void UploadChangedRegions()
    {
        for (var i = 0; i < scenery.Regions.Count; i++)
        {
            var region = scenery.Regions[i];
            var known = regions.TryGetValue(region, out var current);
            if (known && current.Version == region.Version) continue;
            merged.Clear();
            region.MergeInto(merged);
            var triangles = known ? current.Triangles : new();
            triangles.Upload(merged.Vertices);
            regions[region] = (triangles, region.Version);
        }
    }

    void RedrawShadows()
    {
        var reach = camera.GroundReach;
        if (shadowVersion == scenery.ShadowVersion && light.Shadow.Covers(camera.Target, reach)) return;
        shadowVersion = scenery.ShadowVersion;
        merged.Clear();
        scenery.AddResting(merged);
        restingTriangles.Upload(merged.Vertices);
        light.Shadow.Redraw(scenery.Sun, camera.Target, reach, () =>
        {
            foreach (var (triangles, _) in regions.Values) triangles.Draw();
            restingTriangles.Draw();
        });
    }

    public void Dispose()
    {
        foreach (var (triangles, _) in regions.Values) triangles.Dispose();
        livelyTriangles.Dispose();
        restingTriangles.Dispose();
        shades.Dispose();
        specials.Dispose();
        sea.Dispose();
        light.Dispose();
    }
}
