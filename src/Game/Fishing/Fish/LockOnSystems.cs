using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Timers;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>The nearest fish that notices the bobber goes for it. Only one fish does so at a time.</summary>
sealed class HandleLockOnStateSystem : FishingSystem
{
    protected override void OnCreated() => Require(ActiveBobbers);

    protected override void Update(float delta)
    {
        if (!World.With<FishLockOnEntity>().IsEmpty || ActiveBobbers.Only is not { } bobber) return;

        (Entity Fish, float Distance) nearest = (default, float.MaxValue);
        FindNearer(AllFish.With<FishableLocksByVisionConeTag>(), bobber.Place, ref nearest);
        FindNearer(AllFish.With<FishableLocksByRadiusTag>(), bobber.Place, ref nearest);
        if (nearest.Fish.Exists) LockOn(nearest.Fish, bobber);
    }

    static void FindNearer(Query candidates, Vector3 bobber, ref (Entity Fish, float Distance) nearest)
    {
        foreach (var fish in candidates)
        {
            var distance = Vector3.Distance(fish.Place, bobber);
            if (distance < nearest.Distance && Notices(fish, bobber, distance)) nearest = (fish, distance);
        }
    }

    static bool Notices(Entity fish, Vector3 bobber, float distance)
    {
        var senses = fish.Get<FishBobberDetectionConfig>();
        var facing = Vector3.Dot(fish.Forward, FishMath.Direction(fish.Place, bobber, otherwise: fish.Forward));
        return fish.Get<CurrentFishState>().MayEnter(FishState.LockOn) && distance <= senses.BobberDetectionRange
            && (fish.Has<FishableLocksByRadiusTag>() || facing >= senses.BobberDetectionConeFactor);
    }

    void LockOn(Entity fish, Entity bobber)
    {
        fish.Write<CurrentFishState>().SetNewState(FishState.LockOn);
        fish.Set(new FishLockOnEntity(bobber)).Set(new BobberPosition(bobber.Place));

        // Recorded, to come after a destination that wandering has chosen in this frame.
        World.EndSimulation.Remove<MovementDestination>(fish);
        World.EndSimulation.Remove<MovementDestinationReachedTag>(fish);
        World.EndSimulation.Set<DesiredMovementVector>(fish);
    }
}

/// <summary>A fish that has noticed the bobber hesitates for a moment.</summary>
sealed class HandleFishLockOnBobberSystem : FishingSystem
{
    Query NewlyLocked => AllFish.With<FishLockOnEntity>().Without<TimerData>().Or<MovementDestination>();

    protected override void OnCreated() => Require(NewlyLocked);

    protected override void Update(float delta)
    {
        foreach (var fish in NewlyLocked)
        {
            if (fish.Get<CurrentFishState>().CurrentState != FishState.LockOn) continue;

            var senses = fish.Get<FishBobberDetectionConfig>();
            var wait = Random.Between(senses.MinWaitingTime, senses.MaxWaitingTime);
            fish.Set(new TimerData(wait, Now + wait)).Set(new TimerRemainingTime(wait));
        }
    }
}

sealed class RotateFishTowardsBobberSystem : FishingSystem
{
    Query Watching => World.With<BobberPosition>().With<FishableLocksByVisionConeTag>().Without<MovementDestination>();

    protected override void OnCreated() => Require(Watching);

    protected override void Update(float delta)
    {
        foreach (var fish in Watching)
        {
            var direction = FishMath.Direction(fish.Place, fish.Get<BobberPosition>().Value, otherwise: fish.Forward);
            var rotation = fish.Get<WorldRotation>();
            var most = fish.Get<MovementConfigData>().TurningSpeed * delta;
            fish.Set(rotation with
            {
                Value = SteeringSystem.Turned(rotation.Value, SteeringSystem.Facing(direction), most),
            });
        }
    }
}
