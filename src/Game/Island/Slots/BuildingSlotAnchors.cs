/*
 * Adds a child object to a building's view for each design slot of the building's group. Each
 * child carries a BuildingWorldSlotSpawnDefinition, which makes the slot entity itself, and only
 * under a parent that the player owns.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>Gives a building's view the anchors of the slots that the design data has for its group.</summary>
sealed class BuildingSlotAnchors : ASetEntityData
{
    protected override void SetData(Entity entity)
    {
        // An entity without a Building has no group to match, so its view stays as it is.
        if (!entity.TryGet<Building>(out var building)) return;
        foreach (var slot in Get<IBalancingDataService>().Current.WorldSlots)
            if (slot.BuildingGroupId == building.Type.BuildingGroupId)
                Object.Add(new SceneObject
                {
                    Position = slot.Position.ToVector3(),
                    Rotation = Coordinates.ToRotation(slot.Rotation),
                    Scale = new((float)slot.Scale),
                    Components = [new BuildingWorldSlotSpawnDefinition(slot.Id.Value)],
                });
    }
}
