using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>Switches on either the ship's moving or its standing tag.</summary>
sealed class HandleFishingShipStateSystem : GameSystem
{
    const float SmallestMove = 1.1920929e-7f;

    Vector3? lastKnownShipPosition;

    protected override void OnCreated() => Require<FishingShipTag>();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var position = ship.Place;
        var isMoving = World.FishingInput.HasAnyMovementInput
            || Vector3.Distance(position, lastKnownShipPosition ??= position) >= SmallestMove;
        if (isMoving) lastKnownShipPosition = position;
        SetMovement(ship, isMoving);
    }

    static void SetMovement(Entity ship, bool isMoving) =>
        ship.Switch<FishingShipMovingTag>(isMoving).Switch<FishingShipStandingTag>(!isMoving);
}

/// <summary>Shows the marker where the ship is sailing to.</summary>
[RunsAfter<SetFishingShipMovementVectorSystem>]
sealed class HandleFishingShipMovementMarkerSystem : GameSystem
{
    protected override void OnCreated() => Require<FishingShipMovementMarkerTag>();

    protected override void Update(float delta)
    {
        var sailing = World.With<FishingShipTag>().With<MovementDestination>().First;
        foreach (var marker in World.With<FishingShipMovementMarkerTag>())
        {
            if (sailing is { } ship) marker.Set(new WorldPosition(ship.Get<MovementDestination>().Value));
            marker.Hide(HideReasons.FishingShipNoMovementDestination, sailing is null);
        }
    }
}
