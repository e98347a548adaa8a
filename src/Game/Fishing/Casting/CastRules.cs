using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

sealed class CastRules : GameService
{
    /// <summary>
    /// How far a place that is shown keeps from the shortest and the longest cast, if it can: many click beside it.
    /// </summary>
    static readonly float[] Reserves = [2, .5f];

    /// <summary>The key of the text that says why the player can't cast there; null if they can.</summary>
    public string? RefusalAt(Vector3 aim)
    {
        var (lure, cost) = Get<Engine.Entities.World>().FishingCost;
        return Get<LureInventoryChecker>().GetInventoryAmount(lure) < cost
            ? FishingTexts.NotEnoughEnergyLocaKey
            : ObstacleAt(aim);
    }

    /// <inheritdoc cref="IFishingService.FindPlaceToCast"/>
    public Vector3? FindPlaceToCast(IReadOnlyList<Entity> fish)
    {
        var ship = Get<Engine.Entities.World>().FishingShip;
        var (nearest, farthest) = (ship.Get<MinCastingDistance>().Value, ship.Get<ReelingRange>().Value);
        var places =
            from reserve in Reserves
            // In front a fish notices the bobber at once. Behind it does so when it turns, which it does often.
            from side in (float[])[1, -1]
            from each in fish
            let best = each.Place + each.Forward * side * (StartlingRange(each) + NoticingRange(each)) / 2
            let distance = Math.Clamp(Vector3.Distance(ship.Place, best), nearest + reserve, farthest - reserve)
            let place = ship.Place + FishMath.Direction(ship.Place, best, otherwise: ship.Forward) * distance
            where MayCome(each, place) && IsOpenToClicks(place)
            select (Vector3?)place;
        return places.FirstOrDefault();
    }

    /// <summary>In a narrow window, some water within reach lies outside it or under a button.</summary>
    bool IsOpenToClicks(Vector3 place)
    {
        var window = Get<UiRoot>();
        var (point, isBehind) = Get<WorldCamera>().ToWindow(place);
        // The view comes nearer for a cast.
        var fishing = Get<IFishingService>();
        var nearer = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Fishing)
            ? fishing.FishingCameraConfig.Zoom / fishing.ReelingCameraConfig.Zoom
            : 1;
        point = Vector2.Lerp(window.WindowBounds.Center, point, nearer);
        return !isBehind && window.WindowBounds.Contains(point) && window.Pick(point) is null;
    }

    /// <inheritdoc cref="IFishingService.MayCome"/>
    public bool MayCome(Entity fish, Vector3 bobber)
    {
        var distance = Vector3.Distance(fish.Place, bobber);
        return distance > StartlingRange(fish) && distance <= NoticingRange(fish) && ObstacleAt(bobber) is null;
    }

    static float NoticingRange(Entity fish) => fish.Get<FishBobberDetectionConfig>().BobberDetectionRange;

    static float StartlingRange(Entity fish) =>
        fish.Has<FleesWhenBobberTooCloseTag>() ? fish.Get<FleeRange>().Value : 0;

    /// <summary>The same, whether or not there is a lure.</summary>
    string? ObstacleAt(Vector3 aim)
    {
        var ship = Get<Engine.Entities.World>().FishingShip;
        var distance = Vector3.Distance(ship.Place, aim);
        if (distance < ship.Get<MinCastingDistance>().Value) return FishingTexts.CastingNotFarEnoughLocaKey;
        if (distance > ship.Get<ReelingRange>().Value) return FishingTexts.CastingTooFarLocaKey;

        // Around the aim, not the ship: from afar, a coast may seem farther than it is.
        var isObstructed = Get<Colliders>().Around(aim, distance, SeaObstacles.ObstacleLayer)
            .OfType<WaterObstacle>().Any(thing => thing.Touches(aim, 0) || thing.IsBetween(ship.Place, aim));
        return isObstructed ? FishingTexts.CastingInaccessibleLocaKey : null;
    }
}
