using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.SpawnPoints;

sealed class SpawnState : IPlayerState
{
    public static string Domain => "spawnSystems";

    public Dictionary<Id<SpawnSystemDefinitionType>, SpawnSystem> Systems { get; init; } = [];
}

/// <summary>What lies on a player's islands of one definition. Its respawn time is a player timer.</summary>
sealed class SpawnSystem
{
    /// <summary>Of the event's run; 0 without an event.</summary>
    public int RunId { get; init; }

    public List<int> RunningZones { get; init; } = [];
    public List<Collectible> Collectibles { get; init; } = [];

    public SpawnSystemZoneParam ToZoneParam(int zoneId) => new()
    {
        ZoneId = zoneId,
        Slot =
        {
            from lying in Collectibles
            where lying.ZoneId == zoneId
            select new SpawnSystemSlotParam { SpawnPointId = lying.Point.Value, ContainerId = lying.Container.Value },
        },
    };
}

sealed record Collectible(int ZoneId, Id<SpawnSystemPointType> Point, Id<SpawnSystemContainerType> Container);
