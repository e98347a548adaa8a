using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>Collectibles that appear on the islands, zone by zone.</summary>
public interface ISpawnSystemDefinitionService
{
    /// <summary>Pays gems to let them appear at once.</summary>
    Task SkipRespawnAsync(Id<SpawnSystemDefinitionType> id);

    /// <summary>When they appear next; -1 if that isn't known.</summary>
    int GetSpawnDefinitionRespawnTime(Id<SpawnSystemDefinitionType> id);

    bool TryGetSpawnZones(Id<SpawnSystemDefinitionType> id, out IReadOnlyList<SpawnSystemZoneParam> zones);

    bool IsSpawnDefinitionActive(Id<SpawnSystemDefinitionType> id);

    void FocusOnRandomSpawnPointInZoneInBackground(Id<SpawnSystemDefinitionType> id, int zoneId);
}

/// <summary>Nothing appears anywhere.</summary>
sealed class NoSpawnSystems : ISpawnSystemDefinitionService
{
    public Task SkipRespawnAsync(Id<SpawnSystemDefinitionType> id) => Task.CompletedTask;

    public int GetSpawnDefinitionRespawnTime(Id<SpawnSystemDefinitionType> id) => -1;

    public bool TryGetSpawnZones(Id<SpawnSystemDefinitionType> id, out IReadOnlyList<SpawnSystemZoneParam> zones)
    {
        zones = [];
        return false;
    }

    public bool IsSpawnDefinitionActive(Id<SpawnSystemDefinitionType> id) => false;

    public void FocusOnRandomSpawnPointInZoneInBackground(Id<SpawnSystemDefinitionType> id, int zoneId) { }
}
