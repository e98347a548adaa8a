using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Which zone a guidance shall look in.</summary>
public sealed class SpawnSystemRandomPointGuidanceInputData : Component
{
    public Id<SpawnSystemDefinitionType> SpawnSystemDefinitionId { get; set; }
    public int SpawnZoneId { get; set; }
    public SpawnSystemPointVisualSpawner? SpawnSystemPointVisualSpawner { get; set; }

    public void SetData(Id<SpawnSystemDefinitionType> id, int zoneId, SpawnSystemPointVisualSpawner spawner)
    {
        SpawnSystemDefinitionId = id;
        SpawnZoneId = zoneId;
        SpawnSystemPointVisualSpawner = spawner;
    }
}

/// <summary>Flies to any collectible of a zone and points at it. Without one, nothing happens.</summary>
static class RandomSpawnPointGuidance
{
    const float Zoom = 46;

    public static readonly Guidance Guidance = new("random spawn point", FocusCameraOnRandomSystemSpawnPoint);

    static async Task<bool> FocusCameraOnRandomSystemSpawnPoint(GuidanceController guidance)
    {
        if (PickPlace(guidance) is { } place && await guidance.Get<IGameCamera>().FocusAsync(place, zoom: Zoom))
            await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
        return true;
    }

    static Vector3? PickPlace(GuidanceController guidance)
    {
        var input = guidance.GetOrAddComponent<SpawnSystemRandomPointGuidanceInputData>();
        guidance.Get<ISpawnSystemDefinitionService>().TryGetSpawnZones(input.SpawnSystemDefinitionId, out var zones);
        if (zones.FirstOrDefault(zone => zone.ZoneId == input.SpawnZoneId)?.Slot is not [_, ..] slots) return null;
        var slot = slots[(guidance.Stage.Tools.Find<Random>() ?? new()).Next(slots.Count)];
        var id = new SpawnSystemPointEntityIdentifier(
            input.SpawnSystemDefinitionId.Value, input.SpawnZoneId, slot.SpawnPointId);
        return input.SpawnSystemPointVisualSpawner?.TryFindSpawnSystemPointEntity(id, out var point) == true
            ? point.Get<WorldPosition>().Value
            : null;
    }
}
