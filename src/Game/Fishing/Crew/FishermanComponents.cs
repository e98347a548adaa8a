using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Casting;

namespace Kestrel.Tidewood.Game.Fishing.Crew;

public enum FishermanAnimationState { Idle, Moving, WaitingToCast, Casting_Near, Casting_Mid, Casting_Far, Reeling }

/// <summary>On the ship.</summary>
public readonly record struct FishermanAnimationStateComponent(FishermanAnimationState Value);

readonly record struct FishermanAnimator(Fisherman Value);

/// <param name="RotationSpeed">The share of the remaining turn that is done in a second.</param>
/// <param name="RotationThreshold">Nearer than this to the rest pose counts as there.</param>
readonly record struct FishermanRotationData(
    float RotationSpeed, float RotationThreshold, Vector3 OriginalLocalPosition, Quaternion OriginalLocalRotation,
    SceneObject FishermanTransform)
{
    public void TurnTowards(Quaternion local, float delta) => FishermanTransform.Rotation =
        Quaternion.Slerp(FishermanTransform.Rotation, local, Math.Min(1, delta * RotationSpeed));
}

readonly record struct FishingRodContainerComponent(SceneObject Value);

/// <summary>Tells the world the moment of a swing at which the bobber leaves the rod.</summary>
sealed class FishermanAnimationEventHandler : Component
{
    public void OnCast() => Get<Engine.Entities.World>().Create().Set<CastTriggered>();
}
