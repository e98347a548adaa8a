using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>Gives the ship either the moving or the standing tag.</summary>
sealed class HandleFishingShipStateSystem : GameSystem
{
    const float SmallestMove = 1.1920929e-7f;

    Vector3? lastKnownShipPosition;

    protected override void OnCreated()
    {
        Require<FishingShipTag>();
        Require<CurrentFishingInput>();
    }

    protected override void Update(float delta)
    {
        if (World.With<FishingShipTag>().Only is not { } ship) return;
        var position = ship.Get<WorldPosition>().Value;
        var isMoving = World.With<CurrentFishingInput>().First!.Value.Get<CurrentFishingInput>().HasAnyMovementInput
            || Vector3.Distance(position, lastKnownShipPosition ??= position) >= SmallestMove;
        if (isMoving) lastKnownShipPosition = position;
        SetMovement(ship, isMoving);
    }

    static void SetMovement(Entity ship, bool isMoving)
    {
        if (isMoving) ship.Remove<FishingShipStandingTag>().Set<FishingShipMovingTag>();
        else ship.Remove<FishingShipMovingTag>().Set<FishingShipStandingTag>();
    }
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
