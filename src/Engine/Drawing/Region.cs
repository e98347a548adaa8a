namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>The still models of one square of the world. They are drawn together, as one list of triangles.</summary>
/// <param name="isDetail">See <see cref="ModelObject.IsDetail"/>.</param>
public sealed class Region(bool isDetail)
{
    readonly List<ModelObject> models = [];
    Bounds? bounds;

    /// <summary>Incremented by each change, so that the renderer knows when to merge again.</summary>
    public int Version { get; private set; }

    public Bounds Bounds => bounds ??= Measure();

    public bool IsEmpty => models.Count == 0;

    public bool IsDetail => isDetail;

    /// <summary>In reverse order: the ground is mostly added first, and the rest hides much of it.</summary>
    public void MergeInto(VertexList list, LevelOfDetail detail = default)
    {
        for (var i = models.Count - 1; i >= 0; i--) list.Add(models[i].Model!, models[i].WorldMatrix, detail);
    }

    internal void Add(ModelObject model)
    {
        models.Add(model);
        Changed();
    }

    internal void Remove(ModelObject model)
    {
        models.Remove(model);
        Changed();
    }

    void Changed()
    {
        Version++;
        bounds = null;
    }

    Bounds Measure()
    {
        var all = Bounds.Nothing;
        foreach (var model in models) all = all.With(model.Placement.Bounds);
        return all;
    }
}
