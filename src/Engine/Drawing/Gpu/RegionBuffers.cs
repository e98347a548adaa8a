namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>The regions on the graphics card, each at the levels of detail at which it was needed.</summary>
sealed class RegionBuffers(WorldCamera camera) : IDisposable
{
    /// <summary>Vertices merged in one frame, at most. Regions beyond that put off their change for a frame.</summary>
    const int FrameBudget = 30_000;

    readonly Dictionary<Region, Buffer?[]> regions = [];
    readonly VertexList merged = new();
    int spent;

    public void BeginFrame() => spent = 0;

    /// <summary>The region, merged and uploaded if need be.</summary>
    /// <param name="mayBeOld">Whether a change may show some frames later when many come at once.</param>
    public TriangleBuffer Of(Region region, bool mayBeOld = false)
    {
        if (!regions.TryGetValue(region, out var levels)) regions[region] = levels = new Buffer[LevelOfDetail.Count];
        var detail = LevelOfDetail.At(region.Bounds.Center, camera);
        var wanted = levels[detail.Level] ??= new();
        if (wanted.Version == region.Version && wanted.Detail == detail) return wanted.Triangles;
        if (spent > 0 && FindStandIn(levels, detail.Level, mayBeOld ? 0 : region.Version) is { Triangles: var standIn }
            && spent + standIn.Count > FrameBudget) return standIn;

        merged.Clear();
        region.MergeInto(merged, detail);
        wanted.Triangles.Upload(merged.Vertices);
        wanted.Version = region.Version;
        wanted.Detail = detail;
        spent += merged.Count;
        return wanted.Triangles;
    }

    /// <summary>The newest with about that much detail, if it has at least this version.</summary>
    static Buffer? FindStandIn(Buffer?[] levels, int level, int version)
    {
        Buffer? newest = null;
        for (var near = Math.Max(level - 1, 0); near <= Math.Min(level + 1, levels.Length - 1); near++)
            if (levels[near] is { } buffer && buffer.Version >= version) (newest, version) = (buffer, buffer.Version);
        return newest;
    }

    public void Dispose()
    {
        foreach (var buffer in regions.Values.SelectMany(levels => levels)) buffer?.Triangles.Dispose();
    }

    sealed class Buffer
    {
        public TriangleBuffer Triangles { get; } = new();

        public int Version { get; set; } = -1;

        /// <summary>It changes with the window's shape.</summary>
        public LevelOfDetail Detail { get; set; }
    }
}
