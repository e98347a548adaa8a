using System.Numerics;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>Draws the scenery as the camera sees it. Needs an open window.</summary>
public sealed class WorldPainter(Scenery scenery, WorldCamera camera) : IDisposable
{
    readonly RegionBuffers regions = new(camera);
    readonly List<(float Depth, Region Region)> seen = [];
    readonly LivelyModels lively = new();
    readonly VertexList resting = new();
    readonly TriangleBuffer livelyTriangles = new(), restingTriangles = new();
    readonly Shades shades = new();
    readonly SpecialModels specials = new();
    readonly SeaSurface sea = new();
    SunLight light = new(Quality.Medium);
    int shadowVersion = -1;
    bool detailsCastShadows;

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

    bool AreShadowsCurrent => shadowVersion == scenery.ShadowVersion && detailsCastShadows == AreDetailsWhole
        && light.Shadow.Covers(camera.Target, camera.GroundReach);

    bool AreDetailsWhole => scenery.DetailHeight >= 1;

    public void Draw(float seconds)
    {
        scenery.Update();
        regions.BeginFrame();
        scenery.AddLively(lively, camera, seconds);
        livelyTriangles.Upload(lively.Triangles.Vertices);
        if (!AreShadowsCurrent) RedrawShadows();

        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthTest();
        DrawRegions(seconds);
        shades.Draw(lively.Shades, camera);
        light.UsePlain(scenery, camera, seconds);
        livelyTriangles.Draw(0, lively.PlainCount);
        if (scenery.Sea is { } water) sea.Draw(water, camera, light, Quality, seconds);
        specials.Draw(livelyTriangles, lively.Specials, light, scenery, camera, seconds);
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
    }

    /// <summary>The nearest first: what they hide needn't be lit.</summary>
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

    void RedrawShadows()
    {
        shadowVersion = scenery.ShadowVersion;
        detailsCastShadows = AreDetailsWhole;
        var shadow = light.Shadow;
        shadow.Redraw(scenery.Sun, camera.Target, camera.GroundReach, () =>
        {
            foreach (var region in scenery.Regions)
                if (shadow.Contains(region.Bounds) && (!region.IsDetail || detailsCastShadows))
                    regions.Of(region).Draw();
            livelyTriangles.Draw(0, lively.CasterCount);
            resting.Clear();
            scenery.AddResting(resting, camera, shadow.Contains);
            restingTriangles.Upload(resting.Vertices);
            restingTriangles.Draw();
        });
    }

    public void Dispose()
    {
        regions.Dispose();
        livelyTriangles.Dispose();
        restingTriangles.Dispose();
        shades.Dispose();
        specials.Dispose();
        sea.Dispose();
        light.Dispose();
    }
}
