using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Slots;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

static class ShipApproach
{
    /// <summary>Lets the fishing ship sail towards a place, until it is half as far away as the place allows.</summary>
    public static void SendShipTo(Entity place)
    {
        if (place.World.With<FishingShipTag>().First is not { } ship) return;
        var range = place.Get<FishingIndicatorActivationRange>().Value;
        var destination = place.Place + FishMath.Direction(place.Place, ship.Place) * range / 2;
        ship.Set(new MovementDestination(destination with { Y = ship.Place.Y }));
    }
}
