namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>What is merged anew each frame: first the plain models, then those with an appearance.</summary>
public sealed class DynamicModels
{
    static readonly Appearance Hazy = new() { Opacity = .5f, Flash = .8f };

    readonly List<AppearanceBatch> specials = [];

    public VertexList Triangles { get; } = new();

    /// <summary>Soft shadows under what walks about.</summary>
    public VertexList BlobShadows { get; } = new();

    /// <summary>Light in the air.</summary>
    public VertexList Light { get; } = new();

    /// <summary>The first vertices are those of still models on the move, which cast real shadows.</summary>
    public int CasterCount { get; private set; }

    public int PlainCount { get; private set; }

    /// <summary>Models with an appearance of their own; each is a stretch of <see cref="Triangles"/>.</summary>
    public IReadOnlyList<AppearanceBatch> Specials => specials;

    internal void Clear()
    {
        Triangles.Clear();
        BlobShadows.Clear();
        Light.Clear();
        specials.Clear();
        PlainCount = CasterCount = 0;
    }

    /// <summary>The body of a still model on the move; its parts follow with <see cref="Add"/>.</summary>
    internal void AddCaster(ModelObject model, LevelOfDetail detail)
    {
        Triangles.Add(model.Model!, model.WorldMatrix, detail);
        PlainCount = CasterCount = Triangles.Count;
    }

    internal void Add(ModelObject model, float seconds, LevelOfDetail detail)
    {
        var first = Triangles.Count;
        var placement = model.Placement;
        if (!model.Still || !placement.Appearance.IsPlain) Triangles.Add(model.Model!, model.WorldMatrix, detail);
        var kinds = model.Airy ? PartKind.Solid | PartKind.Airy : PartKind.Solid;
        Triangles.AddParts(model.Model!, model.WorldMatrix, TimeOf(model, seconds), kinds, detail);
        if (!model.Still) BlobShadows.AddParts(model.Model!, model.WorldMatrix, 0, PartKind.Shade, detail);
        Light.AddParts(model.Model!, model.WorldMatrix, TimeOf(model, seconds), PartKind.Light);
        if (placement.Appearance.IsPlain) PlainCount = Triangles.Count;
        else specials.Add(new(first, Triangles.Count - first, placement.Appearance));
    }

    /// <summary>All smoke together, once what it rises in front of is there.</summary>
    internal void AddSmoke(List<(ModelObject Model, LevelOfDetail Detail)> models, float seconds)
    {
        var first = Triangles.Count;
        foreach (var (model, detail) in models)
        {
            if (!model.Airy || model.Placement.Appearance.Opacity < 1) continue;
            Triangles.AddParts(model.Model!, model.WorldMatrix, TimeOf(model, seconds), PartKind.Smoke, detail);
        }
        if (Triangles.Count > first) specials.Add(new(first, Triangles.Count - first, Hazy));
    }

    static float TimeOf(ModelObject model, float seconds) =>
        model.PartSeconds ?? (model.Running ? seconds + model.Placement.Phase : 0);
}

public readonly record struct AppearanceBatch(int First, int Count, Appearance Appearance);
