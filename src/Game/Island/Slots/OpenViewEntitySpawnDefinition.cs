using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>A thing of the player that opens a dialog when it is tapped. It stands where its object does.</summary>
/// <param name="spawnReference">The key of its view.</param>
/// <param name="viewToOpen">What a tap does.</param>
public sealed class OpenViewEntitySpawnDefinition(string spawnReference, OpenViewOnTap viewToOpen)
    : AEntitySpawnDefinition
{
    /// <summary>With it, it stands on this slot instead; without such a slot it shows nothing.</summary>
    public int? WorldSlotId { get; init; }

    protected override void SetComponentData(Entity entity, Entity parent)
    {
        entity.Set<PlayerOwnedTag>().Set<DisabledByType>();
        var place = new WorldSlot(0, Object.WorldPosition, Object.RotationInWorld, Object.Scale);
        if (WorldSlotId is { } id && !WorldSlot.TryFindWorldSlot(entity.World, id, out place)) return;
        entity.Set(new ViewAssetReference(spawnReference))
            .Set(new WorldPosition(place.Position))
            .Set(new WorldRotation(place.Rotation))
            .Set(new WorldScale(place.Scale))
            .Set(viewToOpen);
    }
}
