/*
 * Picks the fisherman's animation state by fishing mode and passes it on to his view. The mode
 * systems only call Animate, and a system among the views hands the ship's current state to
 * Fisherman.Show.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Crew;

/// <summary>
/// Acts only on stopping, when no fishing mode is left.
/// </summary>
sealed class FishermanIdleAnimationSystem : FishingSystem
{
    protected override void OnCreated() => Require(World.AnyFishingMode);

    protected override void OnStopped() => Animate(FishermanAnimationState.Idle);
}

/// <summary>
/// Asks in each update, since the ship starts and stops moving within the mode.
/// </summary>
sealed class FishermanTidewoodFishingAnimationState : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagFishingTag>();

    protected override void Update(float delta) => Animate(
        World.FishingShip.Has<FishingShipMovingTag>() ? FishermanAnimationState.Moving : FishermanAnimationState.Idle);
}

/// <summary>
/// Set once at the start, so a swing chosen later in the same mode is not overwritten.
/// </summary>
sealed class FishermanWaitingToCastAnimationSystem : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagCastingTag>();

    protected override void OnStarted() => Animate(FishermanAnimationState.WaitingToCast);
}

sealed class FishermanReelingAnimationStateSystem : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void OnStarted() => Animate(FishermanAnimationState.Reeling);
}

/// <summary>
/// Passes the state on even when unchanged, so a view that appears late catches up; Show ignores
/// repeats.
/// </summary>
[RunsIn(SystemGroup.Views)]
sealed class HandleFishermanAnimationsSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishermanAnimator>();

    protected override void Update(float delta)
    {
        foreach (var ship in World.With<FishermanAnimator>())
            ship.Get<FishermanAnimator>().Value.Show(ship.Get<FishermanAnimationStateComponent>().Value);
    }
}

/// <summary>The rod is out while the player casts or reels.</summary>
sealed class HandleFishingRodActivationSystem : FishingSystem
{
    protected override void OnCreated()
    {
        // With both required, a rod whose view arrives after the cast began is still brought out.
        Require(World.CastingOrReeling);
        Require<FishingRodContainerComponent>();
    }

    protected override void OnStarted() => ShowRod(true);

    protected override void OnStopped() => ShowRod(false);

    void ShowRod(bool isShown)
    {
        // The system also stops when the container itself is gone, and then there is nothing to
        // hide.
        if (World.FishingShip.TryGet<FishingRodContainerComponent>(out var rod)) rod.Value.Active = isShown;
    }
}
