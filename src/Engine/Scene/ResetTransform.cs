using System.Numerics;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>When disabled, puts an object back as it was when this was enabled: for animated, pooled objects.</summary>
/// <param name="target">By default the component's own object.</param>
public sealed class ResetTransform(SceneObject? target = null) : Component
{
    Vector3 position, scale;
    Quaternion rotation;

    public bool ShouldResetPosition { get; init; } = true;

    public bool ShouldResetRotation { get; init; } = true;

    public bool ShouldResetScale { get; init; } = true;

    public bool ShouldUseWorldValuesForPositionAndRotation { get; init; }

    SceneObject Target => target ?? Object;

    /// <summary>From the target's local values to the space in which they are remembered.</summary>
    Matrix4x4 Space =>
        ShouldUseWorldValuesForPositionAndRotation && Target.Parent is { } parent
            ? parent.WorldMatrix
            : Matrix4x4.Identity;

    Quaternion SpaceRotation => Matrix4x4.Decompose(Space, out _, out var turn, out _) ? turn : Quaternion.Identity;

    protected override void OnEnabled()
    {
        position = Vector3.Transform(Target.Position, Space);
        rotation = SpaceRotation * Target.Rotation;
        scale = Target.Scale;
    }

    protected override void OnDisabled()
    {
        if (ShouldResetPosition && Matrix4x4.Invert(Space, out var toLocal))
            Target.Position = Vector3.Transform(position, toLocal);
        if (ShouldResetRotation) Target.Rotation = Quaternion.Inverse(SpaceRotation) * rotation;
        if (ShouldResetScale) Target.Scale = scale;
    }
}
