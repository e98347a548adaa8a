using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>After its wait the fish swims up to the bobber. One that senses it by radius counts as there.</summary>
sealed class HandleNibbleStateSystem : FishingSystem
{
    /// <summary>Bridges the time until the first real pause.</summary>
    const float FirstCooldown = 100;

    Query Ready => AllFish.With<FishLockOnEntity>().With<TimerFinishedTag>().Without<NibbleTag>();

    protected override void OnCreated() => Require(Ready);

    protected override void Update(float delta)
    {
        foreach (var fish in Ready)
        {
            if (!fish.Get<CurrentFishState>().MayEnter(FishState.Nibble)) continue;

            fish.Write<CurrentFishState>().SetNewState(FishState.Nibble);
            if (fish.Has<FishableLocksByRadiusTag>()) Approach(fish, fish.Place, new(1, 1));
            else ApproachBobber(fish);
        }
    }

    void ApproachBobber(Entity fish)
    {
        var config = fish.Get<NibbleConfigData>();
        var bobber = fish.Get<BobberPosition>().Value;
        var side = FishMath.Direction(bobber, fish.Place, otherwise: -fish.Forward);
        Approach(fish, bobber + side * fish.Get<BitePositionOffset>().Value,
            new(0, Random.Next(config.MinimumNibbles, config.MaximumNibbles + 1)));
    }

    static void Approach(Entity fish, Vector3 place, NibbleAmount amount)
    {
        var seconds = FishMath.Share(Vector3.Distance(fish.Place, place), fish.Get<MovementConfigData>().MovementSpeed);
        fish.Set(new NibbleMovementData(fish.Place, place, seconds, NibblePhase.MoveForwards))
            .Set(amount).Set(new NibblePosition(place)).Set(new NibbleCooldown(0, FirstCooldown));
    }
}

/// <summary>The last nibble is the bite.</summary>
sealed class HandleBiteStateSystem : FishingSystem
{
    protected override void OnCreated() => Require<NibbleAmount>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<NibbleAmount>())
        {
            var (done, wanted) = fish.Get<NibbleAmount>();
            if (done < wanted || !fish.Get<CurrentFishState>().MayEnter(FishState.Bite)) continue;

            var config = fish.Get<NibbleConfigData>();
            var patience = Random.Between(config.MinWaitTimeBeforeFleeing, config.MaxWaitTimeBeforeFleeing);
            fish.Write<CurrentFishState>().SetNewState(FishState.Bite);
            World.EndSimulation.Set(fish, new TimeUntilFleeing(patience));
        }
    }
}

/// <summary>Moves a nibbling fish to the bobber, back, and after a pause to the bobber again.</summary>
sealed class FishNibbleSystem : FishingSystem
{
    protected override void OnCreated()
    {
        Require<TidewoodFlagCastingTag>();
        Require<NibbleTag>();
    }

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<NibbleTag>())
        {
            if (fish.Get<CurrentFishState>().CurrentState != FishState.Nibble) continue;

            Move(fish, delta);
            if (fish.Has<NibbleCooldown>()) Pause(fish, delta);
        }
    }

    void Move(Entity fish, float delta)
    {
        ref var move = ref fish.Write<NibbleMovementData>();
        move.CurrentMovementTime = Math.Min(move.CurrentMovementTime + delta, move.TotalMovementTime);
        var share = FishMath.Share(move.CurrentMovementTime, move.TotalMovementTime);
        fish.Set(new WorldPosition(Vector3.Lerp(move.OriginPosition, move.TargetPosition, share)));
        if (share < 1) return;

        var config = fish.Get<NibbleConfigData>();
        if (move.NibblePhase == NibblePhase.MoveForwards)
        {
            fish.Write<NibbleAmount>().CurrentNibbles++;
            var back = FishMath.Direction(fish.Get<BobberPosition>().Value, fish.Place, otherwise: -fish.Forward);
            move = new(fish.Place, fish.Place + back * config.NibbleMovementDistance, config.MoveBackwardsTime,
                NibblePhase.MoveBackwards);
        }
        else if (move.NibblePhase == NibblePhase.MoveBackwards)
        {
            move.NibblePhase = NibblePhase.Wait;
            fish.Switch<NibbleCooldown>(on: true)
                .Set(new NibbleCooldown(0, Random.Between(config.MinimumCooldown, config.MaximumCooldown)));
        }
    }

    static void Pause(Entity fish, float delta)
    {
        ref var pause = ref fish.Write<NibbleCooldown>();
        pause.CurrentCooldown += delta;
        if (pause.CurrentCooldown < pause.TotalCooldown) return;

        fish.Switch<NibbleCooldown>(on: false).Set(new NibbleMovementData(
            fish.Place, fish.Get<NibblePosition>().Value, fish.Get<NibbleConfigData>().MoveForwardsTime,
            NibblePhase.MoveForwards));
    }
}
