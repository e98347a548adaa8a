/*
 * Ends the fight when the hooked fish is near enough to the ship, and starts the catch request.
 * FishCaughtSystem stores the ship's position as reeling begins, measures against it on each
 * update and puts FishCaughtTag on a fish within range. SendCatchFishableCommandSystem picks up
 * that tag and hands the fish's server id to the fishing service. It has to run before
 * World.BeginPresentation destroys the fish, since it reads both from the entity.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Reeling;

/// <summary>A biting fish that has come near enough to the ship is caught.</summary>
sealed class FishCaughtSystem : FishingSystem
{
    protected override void OnCreated()
    {
        Require(ActiveBobbers);
        Require<FishingShipTag>();
        Require<TidewoodFlagReelingTag>();
    }

    protected override void OnStarted()
    {
        // Fish and bobber get the same point: the distance check below reads it from the fish, and
        // ReelInBobberSystem from the bobber.
        var ship = new CurrentFishingShipPosition(World.FishingShip.Place);
        foreach (var entity in World.With<FishTag>().Or<FishingBobberTag>()) entity.Set(ship);
    }

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FishHookedTag>().With<CurrentFishingShipPosition>())
        {
            // The limit itself counts as caught: with a range of 2, a fish at 2 is taken and one
            // at 2.1 isn't.
            if (Vector3.Distance(fish.Get<CurrentFishingShipPosition>().Value, fish.Place) > ShipConfig.CatchRange)
                continue;

            fish.Set<FishCaughtTag>().RemoveDataSync();
            fish.Get<FishLockOnEntity>().Value.Remove<BobberActiveTag>();
            World.BeginPresentation.Destroy(fish);
        }
    }

    protected override void OnStopped()
    {
        foreach (var fish in AllFish) fish.Remove<CurrentFishingShipPosition>();
    }
}

sealed class SendCatchFishableCommandSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishCaughtTag>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FishCaughtTag>()) CatchFishInBackground(fish.Get<FishServerId>().Value);
    }

    /// <summary>
    /// Takes the id as a plain number, because the fish may be gone before the background call
    /// ends.
    /// </summary>
    void CatchFishInBackground(int serverId) => Guard.InBackground(() => Fishing.CatchFishAsync(serverId));
}
