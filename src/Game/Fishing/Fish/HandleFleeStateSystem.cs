using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Reeling;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>Decides when a fish flees, why, and from what. The first rule that holds for it wins.</summary>
sealed class HandleFleeStateSystem : FishingSystem
{
    protected override void Update(float delta)
    {
        Vector3? landing = null;
        foreach (var bobber in ActiveBobbers.Changed<BobberActiveTag>()) landing = bobber.Place;

        foreach (var fish in AllFish)
        {
            if (!fish.Get<CurrentFishState>().MayEnter(FishState.Flee)) continue;

            if (landing is { } splash && IsStartledBy(splash, fish))
                Flee(fish.Set<FishStartledTag>(), FishSubState.StartledByBobber, fish.Place, awayFrom: splash);
            else if (ReasonToLetGo(fish) is { } reason) LetGo(fish, reason);
            else if (FleeingNeighbour(fish) is { } other) Flee(fish, FishSubState.StartledByOtherFish, other, other);
        }
    }

    static bool IsStartledBy(Vector3 splash, Entity fish) =>
        fish.Has<FleesWhenBobberTooCloseTag>() && Vector3.Distance(splash, fish.Place) <= fish.Get<FleeRange>().Value;

    FishSubState? ReasonToLetGo(Entity fish)
    {
        if (!fish.TryGet<FishLockOnEntity>(out var bobber)) return null;
        if (!bobber.Value.Has<BobberActiveTag>())
            return fish.Has<FishHookedTag>() ? FishSubState.ReelingCanceled : FishSubState.ReeledTooEarly;
        if (fish.TryGet<TimeUntilFleeing>(out var bite) && bite.CurrentWaitTime >= bite.TotalWaitTime)
            return FishSubState.ReeledTooLate;

        var escapeRange = ShipConfig.ReelingRange + ShipConfig.EscapeRangeGraceArea;
        var hasEscaped = fish.TryGet<CurrentFishingShipPosition>(out var ship)
            && Vector3.Distance(ship.Value, fish.Place) > escapeRange;
        return hasEscaped ? FishSubState.FishEscaped : null;
    }

    /// <summary>Those that began to flee in this frame don't count yet, so a fright spreads one fish a frame.</summary>
    Vector3? FleeingNeighbour(Entity fish)
    {
        if (fish.Has<FishHookedTag>()) return null;
        foreach (var other in World.With<FleeOrigin>())
            if (Vector3.Distance(other.Place, fish.Place) <= fish.Get<FleeStartleDistance>().Value) return other.Place;
        return null;
    }

    void LetGo(Entity fish, FishSubState reason)
    {
        var bobber = fish.Get<BobberPosition>().Value;
        Flee(fish, reason, bobber, bobber);
    }

    void Flee(Entity fish, FishSubState reason, Vector3 origin, Vector3 awayFrom)
    {
        fish.Write<CurrentFishState>().SetNewState(FishState.Flee, reason);
        fish.RemoveDataSync();
        fish.Set(new FleeOrigin(origin))
            .Remove<TimerData>().Remove<TimerRemainingTime>().Remove<TimerFinishedTag>()
            .Remove<TimeUntilFleeing>().Remove<FishHookedTag>()
            .Remove<ScaleEntityProcessData>().Remove<ScaleEntityProcessTime>();

        // Recorded, to come after a destination that wandering has chosen in this frame.
        var way = FishMath.Direction(awayFrom, fish.Place, otherwise: fish.Forward) * fish.Get<FleeDistance>().Value;
        World.EndSimulation.Set(fish, new MovementDestination(fish.Place + way));
    }
}
