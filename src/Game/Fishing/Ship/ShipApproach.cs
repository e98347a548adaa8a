using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>On the fishing ship while it looks for a straight way to the boatyard, the market ship or a fish.</summary>
readonly record struct ShipApproach(Entity Place)
{
    /// <summary>Lets the fishing ship sail towards a place, until it is half as far away as the place allows.</summary>
    public static void SendShipTo(Entity place) => place.World.With<FishingShipTag>().First?
        .Remove<MovementDestination>().Set<DesiredMovementVector>().Set(new ShipApproach(place));
}

/// <summary>Steers around piers and coasts, and gives the ship its destination once the way there is free.</summary>
[RunsAfter<SetFishingShipMovementVectorSystem>, RunsBefore<SteeringSystem>]
sealed class ShipApproachSystem : GameSystem
{
    const int DegreesPerTry = 15;

    /// <summary>The ship stops up to a tile before its destination, and must be in range then.</summary>
    const float ArrivalTolerance = 1.2f;

    /// <summary>Half of this is a good distance for a cast.</summary>
    const float FishRange = 12;

    readonly List<Hit> hits = [];

    protected override void OnCreated() => Require<ShipApproach>();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var isSteeredByPlayer = ship.Has<MovementDestination>() || ship.Get<DesiredMovementVector>().Value != default;
        var place = ship.Get<ShipApproach>().Place;
        if (isSteeredByPlayer || !place.Exists || World.With<TidewoodFlagFishingTag>().IsEmpty)
        {
            ship.Remove<ShipApproach>();
            return;
        }

        var range = place.TryGet<FishingIndicatorActivationRange>(out var known) ? known.Value : FishRange;
        var heading = FishMath.Direction(ship.Place, place.Place with { Y = ship.Place.Y });
        var distance = Vector3.Distance(ship.Place, place.Place);
        var way = Math.Clamp(distance - range / 2, 0, FreeWay(ship, heading));
        if (distance - way <= range - ArrivalTolerance)
            ship.Remove<ShipApproach>().Set(new MovementDestination(ship.Place + heading * way));
        else ship.Set(new DesiredMovementVector(Detour(ship, heading, distance)));
    }

    /// <summary>The course nearest to the heading that has open water for that distance.</summary>
    Vector3 Detour(Entity ship, Vector3 heading, float distance)
    {
        for (var degrees = DegreesPerTry; degrees <= 180; degrees += DegreesPerTry)
            foreach (var side in (ReadOnlySpan<int>)[1, -1])
            {
                var turn = Matrix4x4.CreateRotationY(float.DegreesToRadians(side * degrees));
                var course = Vector3.Transform(heading, turn);
                if (FreeWay(ship, course) > distance) return course;
            }
        return Vector3.Zero;
    }

    float FreeWay(Entity ship, Vector3 course)
    {
        Get<Colliders>().Pick(new(ship.Place, course), SeaObstacles.ObstacleLayer, hits);
        return hits is [var nearest, ..] ? nearest.Distance : float.MaxValue;
    }
}
