using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Slots;

public static class SlotEntities
{
    /// <summary>Something that stands on a slot for good, and grows to this scale with the camera far out.</summary>
    public static Entity CreateOnSlot(
        this Engine.Entities.World world, string view, Id<WorldSlotType> slot, float seamlessZoomScale) =>
        world.Create()
            .Set(new ViewAssetReference(view))
            .Set(new UsedWorldSlotId(slot.Value))
            .Set(new SeamlessZoomInput(Vector3.Zero, new(seamlessZoomScale), Vector3.Zero, Vector3.Zero))
            .Set<WorldPosition>().Set<WorldRotation>().Set<WorldScale>().Set<DisabledByType>();
}
