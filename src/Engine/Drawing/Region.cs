namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>The still models of one square of the world. They are drawn together, as one list of triangles.</summary>
public sealed class Region
{
    readonly List<ModelObject> models = [];

    /// <summary>Grows with each change, so that whoever draws knows when to merge again.</summary>
    public int Version { get; private set; }

    public Bounds Bounds { get; private set; }

    public bool IsEmpty => models.Count == 0;

    /// <summary>What came first goes last: mostly ground, of which the rest hides a good part.</summary>
    public void MergeInto(VertexList list)
    {
        Bounds = Bounds.Nothing;
        for (var i = models.Count - 1; i >= 0; i--)
        {
            list.Add(models[i].Model!, models[i].WorldMatrix);
            Bounds = Bounds.With(models[i].Placement.Bounds);
        }
    }

    internal void Add(ModelObject model)
    {
        models.Add(model);
        Version++;
    }

    internal void Remove(ModelObject model)
    {
        models.Remove(model);
        Version++;
    }
}
