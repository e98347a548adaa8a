using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>Counts how long a bite goes unanswered, and shrinks a fleeing fish over the last of its way.</summary>
sealed class FishFleeSystem : FishingSystem
{
    protected override void OnCreated() => Require(World.With<TimeUntilFleeing>().Or<FleeOrigin>());

    protected override void Update(float delta)
    {
        if (!IsPlayerKeptFromRod)
            foreach (var fish in World.With<TimeUntilFleeing>())
                fish.Write<TimeUntilFleeing>().CurrentWaitTime += delta;

        // One that was still growing in stays as small as it is.
        foreach (var fish in World.With<FleeOrigin>().With<MovementDestination>())
            fish.Set(new WorldScale(new(Math.Min(fish.Get<WorldScale>().Value.X, SizeOf(fish)))));
    }

    static float SizeOf(Entity fish)
    {
        if (fish.Has<MovementDestinationReachedTag>()) return 0;

        var destination = fish.Get<MovementDestination>().Value;
        var shrinking = Vector3.Distance(fish.Get<FleeOrigin>().Value, destination)
            * (1 - fish.Get<FishFleeDistancePercentageBeforeScaleDown>().Value);
        return FishMath.Share(Vector3.Distance(fish.Place, destination), shrinking);
    }
}

sealed class SetFleeingFishMovementSpeedSystem : FishingSystem
{
    protected override void OnCreated() => Require<FleeOrigin>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FleeOrigin>())
        {
            var factor = fish.Has<MovementDestinationReachedTag>() ? 1 : fish.Get<FleeMovementSpeedModifier>().Value;
            fish.Set(new CurrentMovementSpeed(fish.Get<MovementConfigData>().MovementSpeed * factor));
        }
    }
}
