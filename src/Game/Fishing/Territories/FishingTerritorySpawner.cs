/*
 * Buff events only switch the system on; its next update switches it off again and compares the
 * unlocked territory with the loaded one by id. If they differ, the old territory goes together
 * with its entity of spawn points, and both are built anew at the present water level. The
 * entity's component then answers lookups by spawn point id.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Spawning;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

public readonly record struct FishingSpawnPointData(int Id, Vector3 Position, float Radius);

/// <summary>On one entity while a territory is loaded: its spawn points.</summary>
public sealed class FishingBlobAssetData(FishingSpawnPointData[] points)
{
    public bool TryGetSpawnPointDataById(int spawnPointId, out FishingSpawnPointData data)
    {
        var index = Array.FindIndex(points, point => point.Id == spawnPointId);
        // An unknown id gives index -1 and a default point at the origin, so callers must go by
        // the result and not by the data.
        data = index < 0 ? default : points[index];
        return index >= 0;
    }
}

/// <summary>
/// Keeps the unlocked territory in the world. It looks once in the frame after fishing buffs have changed, because
/// research takes one level's buffs away before it grants the next.
/// </summary>
sealed class FishingTerritorySpawner : GameSystem
{
    FishingTerritory? loaded;
    Entity spawnPoints;

    protected override void OnCreated()
    {
        IsOn = false;
        Get<IBuffService>().AddListenerToBuffContext(BuffContext.Fishing, (_, _) => IsOn = true);
        Stage.Events.AddListener<BuffsResetEvent>(_ => IsOn = true);
    }

    protected override void Update(float delta)
    {
        // Comes before the work, so that a buff event raised during it asks for another update and
        // isn't wiped out.
        IsOn = false;
        SpawnFishingTerritory();
    }

    void SpawnFishingTerritory()
    {
        var design = Get<IBalancingDataService>().Current;
        Get<IFishingService>().TryGetUnlockedFishingTerritoryReference(out var unlocked);
        // Two nulls are equal too: with nothing loaded and nothing unlocked there is nothing to
        // do.
        if (unlocked?.Id == loaded?.Definition.Id) return;

        // Must be read before loaded is replaced. The first territory, or the loss of one, is no
        // switch.
        var isSwitch = loaded is not null && unlocked is not null;
        loaded?.Destroy();
        spawnPoints.Destroy();
        var water = Get<ISeaService>().WaterLevel;
        loaded = unlocked is null ? null : Stage.Root.Add(new FishingTerritory(design, unlocked, water));
        if (loaded is null) return;

        spawnPoints = World.Create().Set(new FishingBlobAssetData(
        [
            .. design.SpawnPointsOf(unlocked).Select(point => new FishingSpawnPointData(
                point.Id.Value, point.Position.ToVector3() with { Y = water }, (float)point.Radius)),
        ]));
        if (isSwitch) Get<FishRestocker>().GetFishingInfoInBackground();
    }
}
