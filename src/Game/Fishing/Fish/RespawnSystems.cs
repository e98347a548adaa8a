using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>At the end of its flight a fish waits, unseen.</summary>
sealed class HandleRespawnStateSystem : FishingSystem
{
    Query Arrived => AllFish.With<FleeOrigin>().With<MovementDestinationReachedTag>();

    protected override void OnCreated() => Require(Arrived);

    protected override void Update(float delta)
    {
        foreach (var fish in Arrived)
        {
            if (!fish.Get<CurrentFishState>().MayEnter(FishState.Respawn)) continue;

            fish.Write<CurrentFishState>().SetNewState(FishState.Respawn);
            fish.Remove<FishStartledTag>().Set(new FishRespawnTimer(fish.Get<FishSpawnConfigData>().RespawnTime));
        }
    }
}

/// <summary>After its wait the fish grows in again, somewhere in its own circle.</summary>
sealed class HandleFishRespawnSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishRespawnTimer>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FishRespawnTimer>())
        {
            ref var timer = ref fish.Write<FishRespawnTimer>();
            timer.CurrentTime += delta;
            if (timer.CurrentTime < timer.TotalTime) continue;

            var place = FishMath.GetRandomSpawnPosition(
                Random, fish.Get<MovementOriginPoint>().Value, fish.Get<MovementRange>().Value);
            FishEntity.GrowIn(fish.Set(new WorldPosition(place)).Switch<FishRespawnTimer>(on: false));
        }
    }
}
