using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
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

    /// <summary>The same, whether or not there is a lure.</summary>
    public string? ObstacleAt(Vector3 aim)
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
