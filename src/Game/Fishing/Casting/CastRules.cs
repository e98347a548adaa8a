using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Territories;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

sealed class CastRules : GameService
{
    readonly List<Hit> hits = [];

    /// <summary>The key of the text that says why the player can't cast there; null if they can.</summary>
    public string? RefusalAt(Vector3 aim)
    {
        var (lure, cost) = Get<Engine.Entities.World>().FishingCost;
        return Get<LureInventoryChecker>().GetInventoryAmount(lure) < cost
            ? FishingTexts.NotEnoughEnergyLocaKey
            : ObstacleAt(aim);
    }

    /// <inheritdoc cref="IFishingService.FindPlaceToCast"/>
    public Vector3? FindPlaceToCast(IEnumerable<Entity> fish, float reserve)
    {
        var ship = Get<Engine.Entities.World>().FishingShip;
        var (nearest, farthest) = (ship.Get<MinCastingDistance>().Value, ship.Get<ReelingRange>().Value);
        var places =
            from each in fish
            let startling = each.Has<FleesWhenBobberTooCloseTag>() ? each.Get<FleeRange>().Value : 0
            let noticing = each.Get<FishBobberDetectionConfig>().BobberDetectionRange
            // Before it, where it notices the bobber at once, or else behind it, for it soon turns.
            from direction in (Vector3[])[each.Forward, -each.Forward]
            let best = each.Place + direction * (startling + noticing) / 2
            let distance = Math.Clamp(Vector3.Distance(ship.Place, best), nearest + reserve, farthest - reserve)
            let place = ship.Place + FishMath.Direction(ship.Place, best, otherwise: ship.Forward) * distance
            let fromFish = Vector3.Distance(place, each.Place)
            where fromFish > startling && ObstacleAt(place) is null
            // One under the hull has to come closer first. Rounded, so that no fish is left for one hardly better.
            orderby fromFish <= noticing descending, direction == each.Forward descending,
                MathF.Round(Vector3.Distance(place, best))
            select (Vector3?)place;
        return places.FirstOrDefault();
    }

    /// <summary>The same, whether or not there is a lure.</summary>
    string? ObstacleAt(Vector3 aim)
    {
        var ship = Get<Engine.Entities.World>().FishingShip;
        var distance = Vector3.Distance(ship.Place, aim);
        if (distance < ship.Get<MinCastingDistance>().Value) return FishingTexts.CastingNotFarEnoughLocaKey;
        if (distance > ship.Get<ReelingRange>().Value) return FishingTexts.CastingTooFarLocaKey;

        Get<Colliders>().Pick(new(ship.Place, FishMath.Direction(ship.Place, aim)), SeaObstacles.ObstacleLayer, hits);
        return hits is [var nearest, ..] && nearest.Distance <= distance
            ? FishingTexts.CastingInaccessibleLocaKey
            : null;
    }
}
