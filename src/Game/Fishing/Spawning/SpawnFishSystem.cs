using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Territories;

namespace Kestrel.Tidewood.Game.Fishing.Spawning;

/// <summary>
/// Makes the fish match the server's newest list: whenever there is a new one, and again when the territory changes,
/// because a list may arrive before its spawn points.
/// </summary>
[RunsAfter<FishingTerritorySpawner>]
sealed class SpawnFishSystem : FishingSystem
{
    IReadOnlyList<FishSpawnData>? appliedSlots;
    FishingBlobAssetData? appliedPoints;

    protected override void OnCreated() => Require<FishingBlobAssetData>();

    protected override void Update(float delta)
    {
        var slots = Fishing.FishingSlots.Current;
        var points = World.With<FishingBlobAssetData>().First!.Value.Get<FishingBlobAssetData>();
        if (slots == appliedSlots && points == appliedPoints) return;
        appliedSlots = slots;
        appliedPoints = points;
        Apply(slots, points);
    }

    void Apply(IReadOnlyList<FishSpawnData> slots, FishingBlobAssetData points)
    {
        var containers = Get<IBalancingDataService>().Current.FishableContainers;
        if (containers.Count == 0 && slots.Count > 0)
            Log.Error<SpawnFishSystem>("Cannot spawn fish, because no fishable container balancing assets were found!");

        // A list that was asked for at home may arrive during a visit, when the fish are set aside.
        var unlisted = World.Everything.With<FishServerId>().ToDictionary(fish => fish.Get<FishServerId>().Value);
        foreach (var slot in slots.DistinctBy(slot => slot.FishServerId))
        {
            if (!points.TryGetSpawnPointDataById(slot.SpawnPointId, out var point)
                || containers.Find(new(slot.FishableContainerId)) is not { } container)
                continue;
            if (unlisted.Remove(slot.FishServerId, out var fish)) UpdateEntityWithServerData(fish, slot, point);
            else World.CreateNewFishEntity(slot, container, point.Position, point.Radius, AnywhereIn(point));
        }
        foreach (var fish in unlisted.Values)
        {
            // One on the hook finishes its fight, and expires if it gets away.
            if (fish.Has<FishHookedTag>()) fish.Set(new FishExpirationTimestamp(0));
            else fish.Destroy();
        }
    }

    void UpdateEntityWithServerData(Entity fish, FishSpawnData slot, FishingSpawnPointData point)
    {
        fish.Set(new FishExpirationTimestamp(slot.ExpirationTimeStamp));
        if (fish.Get<MovementOriginPoint>().Value == point.Position) return;
        fish.Set(new MovementOriginPoint(point.Position))
            .Set(new MovementRange(point.Radius))
            .Set(new WorldPosition(AnywhereIn(point)));
    }

    Vector3 AnywhereIn(FishingSpawnPointData point) =>
        FishMath.GetRandomSpawnPosition(Random, point.Position, point.Radius);
}
