using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion.States;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>
/// Set together with a new state, it moves the entity's animation there at once. It is carried out and removed as soon
/// as the entity has a view.
/// </summary>
/// <param name="NewProgress">In the new state's range, from 0 to 1.</param>
public readonly record struct AnimationTimelineForceProgress(ForceMode Mode, double NewProgress = 0);

public enum ForceMode
{
    EndOfCurrentState,
    StartOfNewState,
    ProgressInNewState,
    RandomProgressInNewStateIfNotManualUpdatedOtherwiseProgressInNewState,
}

/// <summary>Lets an entity's animation play on to the range of its building state.</summary>
[RunsIn(SystemGroup.Views)]
[RunsAfter<ManuallyUpdateTimelineSystem>]
sealed class AnimationTimelineBridgeSystem : GameSystem
{
    Query Animated => World.With<AnimationStateBridge>().With<BuildingState>();

    /// <summary>Null for no state, or for several at once.</summary>
    public static AnimationTimelineState? GetAnimationTimelineState(BuildingState state) => state switch
    {
        BuildingState.Idle or BuildingState.Construction or BuildingState.ConstructionFinished
            or BuildingState.Upgrade or BuildingState.UpgradeFinished => AnimationTimelineState.Idle,
        BuildingState.Production => AnimationTimelineState.Producing,
        BuildingState.ProductionFinished => AnimationTimelineState.ReadyToCollect,
        BuildingState.Cooldown => AnimationTimelineState.Cooldown,
        BuildingState.ConstantProductionPartial => AnimationTimelineState.ConstantProductionPartial,
        _ => null,
    };

    protected override void OnCreated() => Require(Animated);

    protected override void Update(float delta)
    {
        foreach (var entity in Animated.Without<AnimationTimelineForceProgress>().Changed<BuildingState>())
            if (GetAnimationTimelineState(entity.Get<BuildingState>()) is { } state)
                entity.Get<AnimationStateBridge>().SetAnimationState(state);
    }
}

/// <summary>Carries out each <see cref="AnimationTimelineForceProgress"/>.</summary>
[RunsIn(SystemGroup.Views)]
sealed class AnimationTimelineBridgeForceProgressSystem : GameSystem
{
    Query Requests => World.With<AnimationTimelineForceProgress>().With<AnimationStateBridge>().With<BuildingState>();

    protected override void OnCreated() => Require(Requests);

    protected override void Update(float delta)
    {
        foreach (var entity in Requests)
        {
            var request = entity.Get<AnimationTimelineForceProgress>();
            entity.Remove<AnimationTimelineForceProgress>();
            if (AnimationTimelineBridgeSystem.GetAnimationTimelineState(entity.Get<BuildingState>()) is { } state)
                Force(entity.Get<AnimationStateBridge>(), state, request);
        }
    }

    static void Force(AnimationStateBridge bridge, AnimationTimelineState state, AnimationTimelineForceProgress request)
    {
        switch (request.Mode)
        {
            case ForceMode.EndOfCurrentState:
                bridge.SetAnimationStateAndJumpToEndOfCurrentState(state);
                break;
            case ForceMode.StartOfNewState:
                bridge.SetAnimationStateAndJumpToProgress(state, 0);
                break;
            default:
                bridge.SetAnimationStateAndJumpToProgress(
                    state, request.NewProgress, request.Mode != ForceMode.ProgressInNewState);
                break;
        }
    }
}
