using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>
/// All models that the world shows now. Still ones are sorted into regions, of which only those with a change are
/// merged again; the others are merged anew each frame.
/// </summary>
public sealed class Scenery
{
    const float RegionSize = 9;

    /// <summary>A still model on the move gets a new shadow once it is this far from the old one.</summary>
    const float ShadowSlack = .5f;

    /// <summary>Updates from one such redrawing of the shadows to the next, at least.</summary>
    const int ShadowInterval = 6;

    readonly Dictionary<(int Column, int Row, bool IsDetail), Region> regionsByPlace = [];
    readonly List<Region> regions = [];
    readonly HashSet<ModelObject> changed = [], dynamicModels = [], restless = [];
    readonly List<(ModelObject Model, LevelOfDetail Detail)> seen = [];
    int arrivals, updates;

    public IReadOnlyList<Region> Regions => regions;

    /// <summary>
    /// Grows when shadows need to be drawn again. That waits until what only bounces has come to rest.
    /// </summary>
    public int ShadowVersion { get; private set; }

    /// <summary>How much of their height the models have that are details: from 0, gone, to 1.</summary>
    public float DetailHeight { get; set; } = 1;

    /// <summary>
    /// Whether hundreds of models are on their way to other places and sizes, as when the town turns into a map. Until
    /// they arrive, none of them casts a shadow: a house that shrinks would stand in the dark of its larger self.
    /// </summary>
    public bool IsRearranging { get; set; }

    public Sun Sun { get; set; } = Sun.Afternoon;

    public Sea? Sea { get; set; }

    /// <summary>Takes in what has changed since the last call.</summary>
    public void Update()
    {
        updates++;
        changed.UnionWith(restless);
        foreach (var model in changed) Place(model);
        changed.Clear();
        if (IsRearranging || updates % ShadowInterval != 0 || !HasAnyLeftItsShadow()) return;
        ShadowVersion++;
        foreach (var model in restless) model.Placement.ShadowBounds = model.Placement.Bounds;
    }

    /// <summary>Adds what moves or has an appearance of its own, as far as the camera sees it.</summary>
    public void AddDynamic(DynamicModels drawn, WorldCamera camera, float seconds)
    {
        drawn.Clear();
        seen.Clear();
        foreach (var model in dynamicModels)
        {
            if (!camera.Sees(model.Placement.Bounds)) continue;
            var detail = LevelOfDetail.At(model.Placement.Bounds.Center, camera);
            seen.Add((model, model.IsSign ? detail with { Level = 0 } : detail));
        }
        foreach (var (model, detail) in seen)
            if (model is { Still: true, Placement: { Region: null, Appearance.IsPlain: true } })
                drawn.AddCaster(model, detail.OnTheMove);
        foreach (var (model, detail) in seen)
            if (model.Placement.Appearance.IsPlain) drawn.Add(model, seconds, detail);
        foreach (var (model, detail) in seen)
            if (!model.Placement.Appearance.IsPlain) drawn.Add(model, seconds, detail);
        drawn.AddSmoke(seen, seconds);
    }

    /// <summary>Adds the moving parts of still models at rest, for the shadows they cast.</summary>
    public void AddResting(VertexList triangles, WorldCamera camera, Func<Bounds, bool> isNeeded)
    {
        foreach (var model in dynamicModels)
        {
            if (model is not { Still: true, Placement: { Appearance.Opacity: >= 1, Bounds: var bounds } }) continue;
            if (!isNeeded(bounds)) continue;
            var detail = LevelOfDetail.At(bounds.Center, camera);
            triangles.AddParts(model.Model!, model.WorldMatrix, 0, PartKind.Solid, detail);
        }
    }

    /// <summary>
    /// The next update may be hours away, as while the window is minimised: what came and went meanwhile is forgotten.
    /// </summary>
    internal void Changed(ModelObject model)
    {
        if (model.IsEnabled || model.Placement.IsShown) changed.Add(model);
        else changed.Remove(model);
    }

    void Place(ModelObject model)
    {
        var placement = model.Placement;
        // While it bounces it is in no region, but the shadows still show it as it stood before.
        var wasRestless = restless.Remove(model);
        dynamicModels.Remove(model);
        if (!model.IsEnabled || model.Model is not { } shape || model.Appearance is not { Opacity: > 0 } appearance)
        {
            if (placement.Stand(model, null, null) || wasRestless) ShadowVersion++;
            return;
        }

        placement.Appearance = appearance;
        if (placement.Phase == 0) placement.Phase = ++arrivals % 64 * 7.3f;
        var isRestless = placement.IsRestless(model.WorldMatrix, updates) && model.Still;
        if (isRestless) restless.Add(model);
        var isMerged = model.Still && !isRestless && appearance.Opacity >= 1;
        if ((placement.Stand(model, shape, isMerged ? RegionOf(model) : null) || wasRestless) && !isRestless)
            ShadowVersion++;
        if (!isRestless) placement.ShadowBounds = placement.Bounds;
        if (!isMerged || shape.Parts.Count > 0 || !appearance.IsPlain) dynamicModels.Add(model);
    }

    bool HasAnyLeftItsShadow()
    {
        foreach (var model in restless)
        {
            var (now, then) = (model.Placement.Bounds, model.Placement.ShadowBounds);
            if (Vector3.Distance(now.Min, then.Min) > ShadowSlack || Vector3.Distance(now.Max, then.Max) > ShadowSlack)
                return true;
        }
        return false;
    }

    Region RegionOf(ModelObject model)
    {
        var place = model.WorldPosition / RegionSize;
        var key = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Z), model.IsDetail);
        if (regionsByPlace.TryGetValue(key, out var region)) return region;
        regionsByPlace[key] = region = new(model.IsDetail);
        regions.Add(region);
        return region;
    }
}
