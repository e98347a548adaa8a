namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>The regions on the graphics card, each at the levels of detail at which it was needed.</summary>
sealed class RegionBuffers(WorldCamera camera) : IDisposable
{
    /// <summary>Vertices merged in one frame before further regions put off their change of level.</summary>
    const int FrameBudget = 30_000;

    readonly Dictionary<Region, Buffer?[]> regions = [];
    readonly VertexList merged = new();
    int spent;

    public void BeginFrame() => spent = 0;

    /// <summary>The region as it is now, merged and uploaded if need be.</summary>
    public TriangleBuffer Of(Region region)
    {
        if (!regions.TryGetValue(region, out var levels)) regions[region] = levels = new Buffer[LevelOfDetail.Count];
        var detail = LevelOfDetail.At(region.Bounds.Center, camera);
        var wanted = levels[detail.Level] ??= new();
        if (wanted.Version == region.Version && wanted.Detail == detail) return wanted.Triangles;
        if (spent > FrameBudget)
            for (var level = detail.Level - 1; level <= detail.Level + 1; level += 2)
                if (level is >= 0 and < LevelOfDetail.Count && levels[level]?.Version == region.Version)
                    return levels[level]!.Triangles;

        merged.Clear();
        region.MergeInto(merged, detail);
        wanted.Triangles.Upload(merged.Vertices);
        wanted.Version = region.Version;
        wanted.Detail = detail;
        spent += merged.Count;
        return wanted.Triangles;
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
