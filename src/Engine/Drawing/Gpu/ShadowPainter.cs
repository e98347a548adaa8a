namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>
/// Keeps the shadows up to date. A whole map costs as much as a frame, so the next one is drawn in slices over several
/// frames while the last one still shows.
/// </summary>
sealed class ShadowPainter(Scenery scenery, WorldCamera camera, RegionBuffers regions) : IDisposable
{
    const int Slices = 5;

    /// <summary>
    /// While the last map covers the view, changes may start the next one anew for this many frames. Then it is
    /// finished as it is.
    /// </summary>
    const int LongestWait = 2 * Slices;

    /// <summary>After so many seconds without a frame, the last map is too old to show any longer.</summary>
    const float LongPause = .25f;

    readonly VertexList resting = new();
    readonly TriangleBuffer restingTriangles = new();

    /// <summary>What the newest map shows, finished or not.</summary>
    (int Version, bool WithDetails, bool WithMoving) drawn;

    int slicesLeft, framesWaited;
    float lastSeconds, lastReach;

    (int Version, bool WithDetails, bool WithMoving) Wanted =>
        (scenery.ShadowVersion, scenery.DetailHeight >= 1, !scenery.IsRearranging);

    /// <summary>Once a frame.</summary>
    /// <param name="movers">Its first <paramref name="moverCount"/> vertices cast shadows, too.</param>
    public void Update(SunLight light, TriangleBuffer movers, int moverCount, float seconds)
    {
        var hasPaused = seconds - lastSeconds > LongPause;
        lastSeconds = seconds;
        var reach = camera.GroundReach;
        // While the view widens, the next map has to cover what will be in sight once it is finished.
        var reachThen = reach + Slices * MathF.Max(0, reach - lastReach);
        lastReach = reach;
        var isCovered = light.Shadow.Covers(camera.Target, reach);
        if (slicesLeft == 0 && drawn == Wanted && isCovered) return;

        // What sets out all at once must not stand in its own old shadow.
        var isOutdated = drawn.WithMoving && !Wanted.WithMoving;
        if (isOutdated) light.Shadow.Forget();
        var isUrgent = hasPaused || !light.Shadow.NearlyCovers(camera.Target, reach);
        var next = light.NextShadow;
        if (slicesLeft == 0 || isUrgent || isOutdated || (drawn != Wanted && isCovered && framesWaited < LongestWait))
        {
            next.Aim(scenery.Sun, camera.Target, isUrgent ? reach : reachThen);
            drawn = Wanted;
            slicesLeft = Slices;
        }

        next.BeginDrawing();
        do
        {
            if (--slicesLeft > 0) DrawRegions(next, slicesLeft - 1);
            else if (drawn.WithMoving) DrawMoving(next, movers, moverCount);
        }
        while (isUrgent && slicesLeft > 0);
        next.EndDrawing();

        framesWaited = slicesLeft > 0 ? framesWaited + 1 : 0;
        if (slicesLeft == 0) light.SwapShadows();
    }

    public void Dispose() => restingTriangles.Dispose();

    void DrawRegions(ShadowMap map, int slice)
    {
        for (var i = slice; i < scenery.Regions.Count; i += Slices - 1)
        {
            var region = scenery.Regions[i];
            if (map.Contains(region.Bounds) && (!region.IsDetail || drawn.WithDetails)) regions.Of(region).Draw();
        }
    }

    /// <summary>The last slice, so that these shadows are fresh when the map shows.</summary>
    void DrawMoving(ShadowMap map, TriangleBuffer movers, int moverCount)
    {
        movers.Draw(0, moverCount);
        resting.Clear();
        scenery.AddResting(resting, camera, map.Contains);
        restingTriangles.Upload(resting.Vertices);
        restingTriangles.Draw();
    }
}
