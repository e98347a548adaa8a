namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>What is merged anew each frame: first the plain models, then those with an appearance.</summary>
public sealed class LivelyModels
{
    readonly List<Special> specials = [];

    public VertexList Triangles { get; } = new();

    /// <summary>Soft shadows under what walks about.</summary>
    public VertexList Shades { get; } = new();

    public int PlainCount { get; private set; }

    /// <summary>Models with an appearance of their own; each is a stretch of <see cref="Triangles"/>.</summary>
    public IReadOnlyList<Special> Specials => specials;

    internal void Clear()
    {
        Triangles.Clear();
        Shades.Clear();
        specials.Clear();
        PlainCount = 0;
    }

    internal void Add(ModelObject model, float seconds)
    {
        var first = Triangles.Count;
        var placement = model.Placement;
        if (placement.Region is null || !placement.Appearance.IsPlain)
            Triangles.Add(model.Model!, model.WorldMatrix);
        var time = model.PartSeconds ?? (model.Running ? seconds + placement.Phase : 0);
        var kinds = model.Airy ? PartKind.Solid | PartKind.Airy : PartKind.Solid;
        Triangles.AddParts(model.Model!, model.WorldMatrix, time, kinds);
        if (!model.Still) Shades.AddParts(model.Model!, model.WorldMatrix, 0, PartKind.Shade);
        if (placement.Appearance.IsPlain) PlainCount = Triangles.Count;
        else specials.Add(new(first, Triangles.Count - first, placement.Appearance));
    }
}

public readonly record struct Special(int First, int Count, Appearance Appearance);
