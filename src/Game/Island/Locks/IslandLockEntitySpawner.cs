/*
 * Keeps the entity that stands for an island's lock, with the feature's ID as its key. The spawner
 * remembers no entity: each method searches the world anew through TryFindIslandLockedEntity, so
 * several spawners can work on the same locks. Only CreateOrUpdateIslandLockEntity makes a lock;
 * the other changes do nothing when there is none.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>Creates, finds, changes and destroys the lock entity of a feature.</summary>
public sealed class IslandLockEntitySpawner(Engine.Entities.World world)
{
    public Entity CreateOrUpdateIslandLockEntity(
        Id<FeatureUnlockType> featureId, Id<BuildingGroundType> buildingGroundId,
        Vector3 worldPosition, Vector3 zoomTarget, string view, bool shouldInteract)
    {
        // The tags are set just once, on a new entity. The components below are replaced on each
        // call, so a second call for the same feature changes its lock instead of adding another.
        if (!TryFindIslandLockedEntity(featureId, out var entity))
            entity = world.Create().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>().Set<DisabledByType>();
        return entity
            .Set(new IslandLocked(featureId, buildingGroundId, worldPosition, zoomTarget, shouldInteract))
            .Set(new ViewAssetReference(view))
            .Set(new WorldPosition(worldPosition))
            .Set(new WorldScale());
    }

    /// <summary>Also while it is set aside during a visit.</summary>
    public bool TryFindIslandLockedEntity(Id<FeatureUnlockType> featureId, out Entity entity)
    {
        // With no match this is the default entity, for which the method returns false; use the
        // out value only after true.
        entity = world.Everything.With<IslandLocked>().With<PlayerOwnedTag>()
            .FirstOrDefault(candidate => candidate.Get<IslandLocked>().FeatureId == featureId);
        return entity.Exists;
    }

    public void RemoveIslandLockedEntity(Id<FeatureUnlockType> featureId)
    {
        if (TryFindIslandLockedEntity(featureId, out var entity)) entity.Destroy();
    }

    /// <summary>
    /// IslandLocked is a value, so the changed copy has to be set on the entity again to take
    /// effect.
    /// </summary>
    public void UpdateInteractability(Id<FeatureUnlockType> featureId, bool shouldBeInteractable)
    {
        if (TryFindIslandLockedEntity(featureId, out var entity))
            entity.Set(entity.Get<IslandLocked>() with { ShouldInteract = shouldBeInteractable });
    }

    /// <summary>
    /// UnlockIndicatorWorldPosition is carried over as it was: only the entity's own place and the
    /// camera's target move.
    /// </summary>
    public void UpdatePositionAndTarget(Id<FeatureUnlockType> featureId, Vector3 position, Vector3 zoomTargetPosition)
    {
        if (TryFindIslandLockedEntity(featureId, out var entity))
            entity.Set(entity.Get<IslandLocked>() with { ZoomTargetPosition = zoomTargetPosition })
                .Set(new WorldPosition(position));
    }
}
