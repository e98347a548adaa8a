namespace Kestrel.Tidewood.Engine.Drawing.Gpu;

/// <summary>The regions on the graphics card, each at the levels of detail at which it was needed.</summary>
sealed class RegionBuffers(WorldCamera camera) : IDisposable
{
    /// <summary>Vertices merged in one frame before regions put off a mere change of their details.</summary>
    const int FrameBudget = 30_000;

    readonly Dictionary<Region, Buffer?[]> regions = [];
    readonly VertexList merged = new();
    int spent;

    public void BeginFrame() => spent = 0;

    /// <summary>The region, merged and uploaded if need be.</summary>
    public TriangleBuffer Of(Region region)
    {
        if (!regions.TryGetValue(region, out var levels)) regions[region] = levels = new Buffer[LevelOfDetail.Count];
        var detail = LevelOfDetail.At(region.Bounds.Center, camera);
        var wanted = levels[detail.Level] ??= new();
        if (wanted.Version == region.Version && wanted.Detail == detail) return wanted.Triangles;
        if (spent > 0 && FindStandIn(levels, detail.Level, region.Version) is { Triangles: var standIn }
            && spent + standIn.Count > FrameBudget) return standIn;

        merged.Clear();
        region.MergeInto(merged, detail);
        wanted.Triangles.Upload(merged.Vertices);
        wanted.Version = region.Version;
        wanted.Detail = detail;
        spent += merged.Count;
        return wanted.Triangles;
    }

    /// <summary>The same with about that much detail. An older one would show houses twice, or not at all.</summary>
    static Buffer? FindStandIn(Buffer?[] levels, int level, int version)
    {
        for (var near = Math.Max(level - 1, 0); near <= Math.Min(level + 1, levels.Length - 1); near++)
            if (levels[near] is { } buffer && buffer.Version == version) return buffer;
        return null;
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
