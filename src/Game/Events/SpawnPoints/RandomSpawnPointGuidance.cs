/*
 * Points the player to a randomly drawn collectible of one zone. There are two ways in: lessons
 * call FocusCameraOnRandomSystemSpawnPoint directly, while the Guidance object runs RunAsync,
 * which reads its zone from a SpawnSystemRandomPointGuidanceInputData component. Both get the
 * place from PickPlace, which asks the definition service for the zone's slots and the spawner for
 * the entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>Which zone a guidance shall look in.</summary>
public sealed class SpawnSystemRandomPointGuidanceInputData : Component
{
    public Id<SpawnSystemDefinitionType> SpawnSystemDefinitionId { get; set; }
    public int SpawnZoneId { get; set; }
    public SpawnSystemPointVisualSpawner? SpawnSystemPointVisualSpawner { get; set; }

    /// <summary>
    /// Has to be called before the guidance runs; with the defaults, the spawner is null and
    /// PickPlace finds no place.
    /// </summary>
    public void SetData(Id<SpawnSystemDefinitionType> id, int zoneId, SpawnSystemPointVisualSpawner spawner)
    {
        SpawnSystemDefinitionId = id;
        SpawnZoneId = zoneId;
        SpawnSystemPointVisualSpawner = spawner;
    }
}

/// <summary>Flies to any collectible of a zone and points at it. Without one, nothing happens.</summary>
public static class RandomSpawnPointGuidance
{
    const float Zoom = 46;

    internal static readonly Guidance Guidance = new("random spawn point", RunAsync);

    extension(GuidanceController guidance)
    {
        /// <summary>For lessons: it doesn't wait for the camera, and the arrow stays until the lesson ends.</summary>
        public void FocusCameraOnRandomSystemSpawnPoint(
            Id<SpawnSystemDefinitionType> spawnSystemDefinitionId, int spawnZoneId,
            float focusOnSpawnPointZoomTarget = 70, Vector3 arrowPositionOffset = default, float arrowWorldScale = 1,
            float arrowRotation = 0)
        {
            var spawner = guidance.Get<SpawnSystemPointVisualSpawner>();
            if (guidance.PickPlace(spawnSystemDefinitionId, spawnZoneId, spawner) is not { } place) return;
            guidance.CameraFocusPositionAction(place, focusOnSpawnPointZoomTarget);
            guidance.ShowArrowOnWorldPositionAction(place, arrowPositionOffset, arrowWorldScale, arrowRotation);
        }

        // Draws one slot of the zone and returns where its entity stands. Null if the definition
        // or zone isn't known, the zone has no slots, there is no spawner, or the drawn slot has
        // no entity.
        Vector3? PickPlace(
            Id<SpawnSystemDefinitionType> definition, int zoneId, SpawnSystemPointVisualSpawner? spawner)
        {
            // The result can be ignored, because zones is an empty list for an unknown definition
            // and the next line then returns null.
            guidance.Get<ISpawnSystemDefinitionService>().TryGetSpawnZones(definition, out var zones);
            // The pattern asks for at least one slot, so Next below gets a count of 1 or more and
            // its result is a valid index.
            if (zones.FirstOrDefault(zone => zone.ZoneId == zoneId)?.Slot is not [_, ..] slots) return null;
            // Uses the stage's own Random if there is one, and a new one otherwise.
            var slot = slots[(guidance.Stage.Tools.Find<Random>() ?? new()).Next(slots.Count)];
            var id = new SpawnSystemPointEntityIdentifier(definition.Value, zoneId, slot.SpawnPointId);
            return spawner?.TryFindSpawnSystemPointEntity(id, out var point) == true
                ? point.Get<WorldPosition>().Value
                : null;
        }
    }

    static async Task<bool> RunAsync(GuidanceController guidance)
    {
        var input = guidance.GetOrAddComponent<SpawnSystemRandomPointGuidanceInputData>();
        var place = guidance.PickPlace(
            input.SpawnSystemDefinitionId, input.SpawnZoneId, input.SpawnSystemPointVisualSpawner);
        // The arrow appears only if FocusAsync reports true. The guidance itself returns true in
        // either case, also when no place was found.
        if (place is { } found && await guidance.Get<IGameCamera>().FocusAsync(found, zoom: Zoom))
            await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(found);
        return true;
    }
}
