using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>Collectibles that appear on the island.</summary>
public sealed record SpawnSystemDefinitionType : IRecord<SpawnSystemDefinitionType>
{
    public Id<SpawnSystemDefinitionType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? EventId { get; init; }
    public Id<ResetTimerType>? RespawnTimerId { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<SpawnerZone> SpawnerZones { get; init; } = [];
}

public sealed record SpawnerZone
{
    public int ZoneId { get; init; }
    public int MaxSpawnPoints { get; init; }
    public int RespawnAmount { get; init; }
    public bool NeedsManualStart { get; init; }
    public bool CanBeStopped { get; init; }
    public IReadOnlyList<SpawnPoint> SpawnPoints { get; init; } = [];
}

public sealed record SpawnPoint
{
    public Id<SpawnSystemPointType> SpawnPointId { get; init; }
    public int Weight { get; init; } = 1;
    public IReadOnlyList<SpawnChoice> ItemContainers { get; init; } = [];
}

public sealed record SpawnChoice
{
    public int Weight { get; init; } = 1;
    public Id<SpawnSystemContainerType> ItemContainerId { get; init; }
}
