using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>Collectibles that appear on the island.</summary>
public sealed record SpawnSystemDefinitionType : IRecord<SpawnSystemDefinitionType>
{
    public Id<SpawnSystemDefinitionType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>None = they appear at all times.</summary>
    public Id<EventType>? EventId { get; init; }

    public Id<ResetTimerType> RespawnTimerId { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<SpawnerZone> SpawnerZones { get; init; } = [];

    /// <summary>The name of the dialog that shows what was found; empty = the usual one.</summary>
    public string RewardDialog { get; init; } = "";

    /// <summary>At most one for each zone.</summary>
    public IReadOnlyList<SpawnZoneInformation> SpawnZoneInformation { get; init; } = [];

    /// <summary>Null for a zone without one of its own.</summary>
    public string? GetZoneIcon(int zoneId) => InformationOf(zoneId) is { Icon: not "" } zone ? zone.Icon : null;

    public bool ShouldZoneBeActive(int zoneId, Func<Reference, bool> isFinished) =>
        InformationOf(zoneId)?.ShouldBeActive(isFinished) ?? true;

    public bool IsActivationDependantOnQuest(DesignData design, Id<StoryQuestType> runningQuest) =>
        SpawnZoneInformation.Any(zone => zone.IsActivationDependantOnQuest(design, runningQuest));

    SpawnZoneInformation? InformationOf(int zoneId) =>
        SpawnZoneInformation.FirstOrDefault(zone => zone.ZoneId == zoneId);
}

public sealed record SpawnerZone
{
    public int ZoneId { get; init; }
    public int MaxSpawnPoints { get; init; }
    public int RespawnAmount { get; init; }
    public bool NeedsManualStart { get; init; }
    public bool CanBeStopped { get; init; }
    public IReadOnlyList<SpawnPoint> SpawnPoints { get; init; } = [];

    /// <summary>For the points that name none of their own.</summary>
    public IReadOnlyList<SpawnChoice> ItemContainers { get; init; } = [];

    /// <summary>The zone doesn't start before they are met, such as that its island is open.</summary>
    public Requirements? Requirements { get; init; }

    public IReadOnlyList<SpawnChoice> ContainersAt(SpawnPoint point) =>
        point.ItemContainers.Count > 0 ? point.ItemContainers : ItemContainers;
}

[Shorthand(nameof(SpawnPointId))]
public sealed record SpawnPoint
{
    public Id<SpawnSystemPointType> SpawnPointId { get; init; }
    public int Weight { get; init; } = 1;
    public IReadOnlyList<SpawnChoice> ItemContainers { get; init; } = [];
}

[Shorthand(nameof(ItemContainerId))]
public sealed record SpawnChoice
{
    public int Weight { get; init; } = 1;
    public Id<SpawnSystemContainerType> ItemContainerId { get; init; }
}
