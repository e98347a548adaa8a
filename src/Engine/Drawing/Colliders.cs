using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point, Vector3 Normal);

/// <summary>Collider queries: along a ray, or around a point.</summary>
public sealed class Colliders
{
    const float Reach = 1000;
    const int MostHits = 10;

    readonly List<Collider> colliders = [];

    /// <summary>The nearest hits on a layer, nearest first.</summary>
    /// <param name="hits">Is refilled and returned, so that a caller in every frame allocates nothing.</param>
    public List<Hit> Pick(Ray ray, string layer, List<Hit> hits)
    {
        hits.Clear();
        foreach (var collider in colliders)
            if (collider.Layer == layer && collider.Hit(ray) is { Distance: <= Reach } hit) hits.Add(hit);
        hits.Sort((a, b) => a.Distance.CompareTo(b.Distance));
        if (hits.Count > MostHits) hits.RemoveRange(MostHits, hits.Count - MostHits);
        return hits;
    }

    public IEnumerable<Collider> Around(Vector3 center, float radius, string layer) =>
        colliders.Where(collider => collider.Layer == layer && collider.Touches(center, radius));

    internal void Add(Collider collider) => colliders.Add(collider);

    internal void Remove(Collider collider) => colliders.Remove(collider);
}
