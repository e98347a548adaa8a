/*
 * Matches the entities in the world to the slots of a definition. UpdateSpawnSystemDefinition goes
 * through the slots, creates or adjusts an entity for each through TryShow, and then destroys the
 * system's remaining ones. There is no list of entities on the side: the world is searched by tag,
 * and the three id components on each entity tell which point it stands for.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.World.SeamlessZoom;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

/// <summary>
/// The three ids are separate types because components are looked up by type; as plain ints they
/// couldn't be told apart on an entity.
/// </summary>
public readonly record struct SpawnSystemDefinitionId(int Value);

public readonly record struct SpawnZoneId(int Value);

public readonly record struct SpawnPointId(int Value);

/// <summary>On a collectible: a tap picks it up.</summary>
public readonly record struct SpawnSystemInteractableItemTag;

/// <summary>
/// Compared by value, so it serves as a key in sets and matches an entity to a slot. All three
/// parts count: the same point id in another zone is another collectible.
/// </summary>
public readonly record struct SpawnSystemPointEntityIdentifier(int SpawnSystemId, int ZoneId, int SpawnPointId)
{
    /// <summary>
    /// The entity must carry all three id components, as those made by Create do.
    /// </summary>
    public static SpawnSystemPointEntityIdentifier Of(Entity point) => new(
        point.Get<SpawnSystemDefinitionId>().Value, point.Get<SpawnZoneId>().Value, point.Get<SpawnPointId>().Value);

    public override string ToString() =>
        $"Spawn Point Id {SpawnPointId} - Zone Id {ZoneId} - Definition Id {SpawnSystemId}";
}

/// <summary>Keeps one entity for each point that holds a collectible.</summary>
public sealed class SpawnSystemPointVisualSpawner : GameService
{
    /// <summary>
    /// Written out, because World alone would mean the namespace Kestrel.Tidewood.Game.World here.
    /// </summary>
    Engine.Entities.World World => Get<Engine.Entities.World>();

    /// <summary>Also those set aside during a visit.</summary>
    Query Points => World.Everything.With<SpawnSystemInteractableItemTag>();

    /// <summary>
    /// If points 1 and 2 are shown and the new definition holds 2 and 3, then 3 is created, 2 stays
    /// and 1 is destroyed. Entities of other systems aren't touched.
    /// </summary>
    public void UpdateSpawnSystemDefinition(SpawnSystemDefinitionParam definition)
    {
        HashSet<SpawnSystemPointEntityIdentifier> active = [];
        foreach (var zone in definition.Zone)
            foreach (var slot in zone.Slot)
            {
                var id = new SpawnSystemPointEntityIdentifier(definition.SpawnSystemId, zone.ZoneId, slot.SpawnPointId);
                // A slot that can't be shown isn't kept, so an entity left there from before is
                // destroyed below.
                if (TryShow(id, slot.ContainerId)) active.Add(id);
            }
        Destroy(definition.SpawnSystemId, kept: active);
    }

    public void DespawnSpawnPointsForSystem(int spawnSystemId) => Destroy(spawnSystemId, kept: []);

    public bool TryFindSpawnSystemPointEntity(SpawnSystemPointEntityIdentifier id, out Entity entity)
    {
        entity = Points.FirstOrDefault(point => SpawnSystemPointEntityIdentifier.Of(point) == id);
        // FirstOrDefault gives the default entity when nothing matches.
        return entity != default;
    }

    /// <summary>
    /// Looks up container and point in the design before touching the world, so a missing one is
    /// logged and creates no entity.
    /// </summary>
    bool TryShow(SpawnSystemPointEntityIdentifier id, int containerId)
    {
        if (Design.SpawnSystemContainers.Find(new(containerId)) is not { } container)
        {
            Log.Error<SpawnSystemPointVisualSpawner>(
                $"Did not find SpawnSystemContainerBalancingAsset with id {containerId}");
            return false;
        }
        if (Design.SpawnSystemPoints.Find(new(id.SpawnPointId)) is not { } point)
        {
            Log.Error<SpawnSystemPointVisualSpawner>($"Did not find spawn point with id {id.SpawnPointId}");
            return false;
        }
        var view = new ViewAssetReference(CollectibleView.KeyOf(container.View));
        if (!TryFindSpawnSystemPointEntity(id, out var entity)) Create(id, point).Set(view);
        else if (entity.Get<ViewAssetReference>() != view) entity.Set(view);
        return true;
    }

    /// <summary>
    /// Points finds entities by the tag and Of then reads the three ids, so these have to be set
    /// together. The view is added by the caller.
    /// </summary>
    Entity Create(SpawnSystemPointEntityIdentifier id, SpawnSystemPointType point) => World.Create()
        .Set(new WorldPosition(point.Position.ToVector3()))
        .Set(new WorldRotation(Coordinates.ToRotation(point.Rotation)))
        .Set(new SpawnSystemDefinitionId(id.SpawnSystemId))
        .Set(new SpawnZoneId(id.ZoneId))
        .Set(new SpawnPointId(id.SpawnPointId))
        .Set<SpawnSystemInteractableItemTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>()
        .Set<DisableOnZoomTag>().Set<DisabledByType>();

    void Destroy(int spawnSystemId, HashSet<SpawnSystemPointEntityIdentifier> kept)
    {
        foreach (var point in Points)
        {
            var id = SpawnSystemPointEntityIdentifier.Of(point);
            if (id.SpawnSystemId == spawnSystemId && !kept.Contains(id)) point.Destroy();
        }
    }
}
