/*
 * Turns objects in a view into dynamic slots that start out free. Both definitions share MakeSlot
 * and differ in rotation: a plain slot takes its object's rotation in the world, a building's slot
 * the object's own.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>A dynamic slot where its object stands, for as long as the view lives.</summary>
public sealed class WorldSlotSpawnDefinition(int worldSlotId) : AEntitySpawnDefinition
{
    /// <summary>
    /// The world position, rotation and scale let WorldSlotMovementSystem pick the slot up.
    /// WorldSlotCleanup outlasts the slot's destruction, so that WorldSlotCleanupSystem can still
    /// find it.
    /// </summary>
    internal static void MakeSlot(Entity entity, int id, SceneObject anchor, Quaternion rotation) => entity
        .Set(new WorldSlot(id, anchor.WorldPosition, rotation, anchor.Scale))
        .Set(new WorldSlotUsage(null))
        .Set(new WorldSlotCleanup(id))
        .Set(new WorldPosition(anchor.WorldPosition))
        .Set(new WorldRotation(rotation))
        .Set(new WorldScale(anchor.Scale));

    protected override void SetComponentData(Entity entity, Entity parent) =>
        MakeSlot(entity, worldSlotId, Object, Object.RotationInWorld);
}

/// <summary>A slot that follows its building's position and scale. Previews and foreign buildings have none.</summary>
public sealed class BuildingWorldSlotSpawnDefinition(int worldSlotId) : AEntitySpawnDefinition
{
    /// <summary>
    /// Rotation is left out, so turning the building does not turn the slot.
    /// </summary>
    protected override DataSyncOptions ParentLinkSyncOptions => DataSyncOptions.Position | DataSyncOptions.Scale;

    public override bool ShouldSpawn(Entity parent) => parent.Has<PlayerOwnedTag>();

    protected override void SetComponentData(Entity entity, Entity parent)
    {
        // Matches the link above: an anchor turned by 30 degrees gives a slot at 30, even on a
        // building turned by 90.
        WorldSlotSpawnDefinition.MakeSlot(entity, worldSlotId, Object, Object.Rotation);
        entity.Set(new LocalPosition(Object.Position)).Set(new LocalScale(Object.Scale));
    }
}

static class Anchors
{
    extension(SceneObject anchor)
    {
        // Decompose returns false for a matrix that it cannot split up; the anchor's own rotation
        // then serves instead.
        public Quaternion RotationInWorld =>
            Matrix4x4.Decompose(anchor.WorldMatrix, out _, out var rotation, out _) ? rotation : anchor.Rotation;
    }
}
