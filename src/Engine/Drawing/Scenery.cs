namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// All models that the world shows now. Still ones are sorted into regions, of which only those with a change are
/// merged again; the others are merged anew each frame.
/// </summary>
public sealed class Scenery
{
    const float RegionSize = 9;

    readonly Dictionary<(int Column, int Row), Region> regionsByPlace = [];
    readonly List<Region> regions = [];
    readonly HashSet<ModelObject> changed = [], lively = [], restless = [];
    int arrivals, updates;

    public IReadOnlyList<Region> Regions => regions;

    /// <summary>
    /// Grows when shadows need to be drawn again. That waits until what only bounces has come to rest.
    /// </summary>
    public int ShadowVersion { get; private set; }

    public Sun Sun { get; set; } = Sun.Afternoon;

    public Sea? Sea { get; set; }

    /// <summary>Takes in what has changed since the last call.</summary>
    public void Update()
    {
        updates++;
        changed.UnionWith(restless);
        restless.Clear();
        foreach (var model in changed) Place(model);
        changed.Clear();
    }

    /// <summary>Adds what moves or has an appearance of its own, as far as the camera sees it.</summary>
    public void AddLively(LivelyModels drawn, WorldCamera camera, float seconds)
    {
        drawn.Clear();
        foreach (var model in lively)
            if (model.Placement.Appearance.IsPlain && camera.Sees(model.Placement.Bounds)) drawn.Add(model, seconds);
        foreach (var model in lively)
            if (!model.Placement.Appearance.IsPlain && camera.Sees(model.Placement.Bounds)) drawn.Add(model, seconds);
    }

    /// <summary>Adds the moving parts of still models at rest, for the shadows they cast.</summary>
    public void AddResting(VertexList triangles)
    {
        foreach (var model in lively)
            if (model.Placement.Region is not null)
                triangles.AddParts(model.Model!, model.WorldMatrix, 0, PartKind.Solid);
    }

    internal void Changed(ModelObject model) => changed.Add(model);

    void Place(ModelObject model)
    {
        var placement = model.Placement;
        lively.Remove(model);
        if (!model.IsEnabled || model.Model is not { } shape || model.Appearance is not { Opacity: > 0 } appearance)
        {
            if (placement.Stand(model, null, null)) ShadowVersion++;
            return;
        }

        placement.Appearance = appearance;
        if (placement.Phase == 0) placement.Phase = ++arrivals % 64 * 7.3f;
        var isRestless = placement.IsRestless(model.WorldMatrix, updates) && model.Still;
        if (isRestless) restless.Add(model);
        var isMerged = model.Still && !isRestless && appearance.Opacity >= 1;
        if (placement.Stand(model, shape, isMerged ? RegionOf(model) : null) && !isRestless) ShadowVersion++;
        if (!isMerged || shape.Parts.Count > 0 || !appearance.IsPlain) lively.Add(model);
    }

    Region RegionOf(ModelObject model)
    {
        var place = model.WorldPosition / RegionSize;
        var key = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Z));
        if (regionsByPlace.TryGetValue(key, out var region)) return region;
        regionsByPlace[key] = region = new();
        regions.Add(region);
        return region;
    }
}
