using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Definitions have changed, and so have their entities.</summary>
public sealed record SpawnSystemDefinitionsUpdatedEvent : IGameEvent;

/// <summary>Collectibles that appear on the islands, zone by zone.</summary>
public interface ISpawnSystemDefinitionService
{
    /// <summary>Replaces those of the same id and keeps all others. Starts and stops zones as quests demand.</summary>
    Task SetSpawnSystemDefinitionsAsync(IEnumerable<SpawnSystemDefinitionParam> definitions);

    /// <summary>Does nothing while that point is being collected.</summary>
    Task CollectSpawnPointAsync(SpawnSystemPointEntityIdentifier point);

    /// <summary>Pays gems to let them appear at once.</summary>
    Task SkipRespawnAsync(Id<SpawnSystemDefinitionType> id);

    /// <summary>When they appear next; -1 if that isn't known.</summary>
    int GetSpawnDefinitionRespawnTime(Id<SpawnSystemDefinitionType> id);

    /// <param name="zones">Those that run.</param>
    bool TryGetSpawnZones(Id<SpawnSystemDefinitionType> id, out IReadOnlyList<SpawnSystemZoneParam> zones);

    /// <summary>Whether one of its running zones is switched on by the player's quests.</summary>
    bool IsSpawnDefinitionActive(Id<SpawnSystemDefinitionType> id);

    void FocusOnRandomSpawnPointInZoneInBackground(Id<SpawnSystemDefinitionType> id, int zoneId);
}
