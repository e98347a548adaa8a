using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Drawing;

/// <summary>A shape on a scene object that can be picked. It moves, turns and scales with the object.</summary>
public abstract class Collider : Component
{
    /// <summary>Only queries for the same layer find it.</summary>
    public required string Layer { get; init; }

    /// <summary>Relative to the object.</summary>
    public Vector3 Center { get; set; }

    public abstract Bounds WorldBounds { get; }

    /// <summary>Where a ray enters, if it does. A ray that starts inside hits at once.</summary>
    public abstract Hit? Hit(Ray ray);

    public abstract bool Touches(Vector3 center, float radius);

    protected override void OnEnabled() => Get<Colliders>().Add(this);

    protected override void OnDisabled() => Get<Colliders>().Remove(this);
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = .5f;

    public override Bounds WorldBounds =>
        new(WorldCenter - new Vector3(WorldRadius), WorldCenter + new Vector3(WorldRadius));

    Vector3 WorldCenter => Vector3.Transform(Center, Object.WorldMatrix);

    /// <summary>The longest axis counts: a sphere stays one.</summary>
    float WorldRadius
    {
        get
        {
            var m = Object.WorldMatrix;
            var longest = Math.Max(new Vector3(m.M11, m.M12, m.M13).Length(),
                Math.Max(new Vector3(m.M21, m.M22, m.M23).Length(), new Vector3(m.M31, m.M32, m.M33).Length()));
            return Radius * longest;
        }
    }

    public override Hit? Hit(Ray ray)
    {
        var toCenter = WorldCenter - ray.Origin;
        var radius = WorldRadius;
        var nearest = Vector3.Dot(toCenter, ray.Direction);
        var inside = radius * radius - (toCenter.LengthSquared() - nearest * nearest);
        if (inside < 0 || nearest + MathF.Sqrt(inside) < 0) return null;
        var distance = Math.Max(0, nearest - MathF.Sqrt(inside));
        var point = ray.At(distance);
        return new(this, distance, point, Vector3.Normalize(point - WorldCenter));
    }

    public override bool Touches(Vector3 center, float radius) =>
        Vector3.Distance(center, WorldCenter) <= radius + WorldRadius;
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    public override Bounds WorldBounds =>
        new Bounds(Center - Size / 2, Center + Size / 2).Transformed(Object.WorldMatrix);

    /// <summary>As large as a model.</summary>
    public static BoxCollider Around(Bounds bounds, string layer) =>
        new() { Layer = layer, Center = bounds.Center, Size = bounds.Size };

    /// <summary>Works in the object's own space, where the box lies along the axes. Distances stay the same.</summary>
    public override Hit? Hit(Ray ray)
    {
        var place = Object.WorldMatrix;
        if (!Matrix4x4.Invert(place, out var inverse)) return null;
        var origin = Vector3.Transform(ray.Origin, inverse) - Center;
        var direction = Vector3.TransformNormal(ray.Direction, inverse);

        float enter = 0, leave = float.PositiveInfinity;
        var normal = -direction;
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Size[axis] / 2;
            if (direction[axis] == 0)
            {
                if (MathF.Abs(origin[axis]) > half) return null;
                continue;
            }
            var side = MathF.Sign(direction[axis]);
            var first = (-side * half - origin[axis]) / direction[axis];
            var last = (side * half - origin[axis]) / direction[axis];
            if (first > enter)
            {
                enter = first;
                normal = default;
                normal[axis] = -side;
            }
            leave = Math.Min(leave, last);
        }
        if (enter > leave) return null;
        var worldNormal = Vector3.TransformNormal(normal, Matrix4x4.Transpose(inverse));
        return new(this, enter, ray.At(enter), Vector3.Normalize(worldNormal));
    }

    public override bool Touches(Vector3 center, float radius)
    {
        if (!Matrix4x4.Invert(Object.WorldMatrix, out var inverse)) return false;
        var local = Vector3.Transform(center, inverse) - Center;
        var nearest = Vector3.Clamp(local, -Size / 2, Size / 2);
        return Vector3.Distance(Vector3.Transform(nearest + Center, Object.WorldMatrix), center) <= radius;
    }
}
