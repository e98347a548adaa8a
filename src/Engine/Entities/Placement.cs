using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>Where an entity is. Its view follows.</summary>
public record struct WorldPosition(Vector3 Value);

/// <param name="Value">The entity's own forward is +z.</param>
/// <param name="ShouldMirrorXAxis">Mirrors the part of its view that is made for it.</param>
public record struct WorldRotation(Quaternion Value, bool ShouldMirrorXAxis = false)
{
    public WorldRotation() : this(Quaternion.Identity) { }

    /// <summary>Where a point of the mirrored part lies from the entity.</summary>
    public readonly Vector3 Turn(Vector3 point) =>
        Vector3.Transform(ShouldMirrorXAxis ? point with { X = -point.X } : point, Value);
}

public record struct WorldScale(Vector3 Value)
{
    public WorldScale() : this(Vector3.One) { }
}

/// <summary>The place relative to the entity that this one follows, turned with it.</summary>
public record struct LocalPosition(Vector3 Value);

public record struct LocalRotation(Quaternion Value)
{
    public LocalRotation() : this(Quaternion.Identity) { }
}

public record struct LocalScale(Vector3 Value)
{
    public LocalScale() : this(Vector3.One) { }
}
