using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Reeling;

/// <summary>On fish and bobber: where the ship stood when reeling began. The fish must be brought there.</summary>
readonly record struct CurrentFishingShipPosition(Vector3 Value);

/// <summary>Hooks the biting fish when reeling begins: it follows the bobber, which gets its pull.</summary>
sealed class AttachFishToBobberSystem : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void OnStarted()
    {
        foreach (var fish in AllFish.With<FishLockOnEntity>())
        {
            if (fish.Get<CurrentFishState>().CurrentState != FishState.Bite) continue;

            var bobber = fish.Get<FishLockOnEntity>().Value;
            bobber.Set(fish.Get<PullForce>()).Set(fish.Get<FishPullAngleRecalculationTimer>() with { CurrentTime = 0 });
            fish.Set<FishHookedTag>().Remove<TimeUntilFleeing>().Set(new LocalPosition(fish.Place - bobber.Place));
            bobber.AddDataSync(fish, DataSyncOptions.Position);
        }
    }
}

/// <summary>The hooked fish dives: only the bobber shows the fight.</summary>
sealed class OnStartReelingSystem : FishingSystem
{
    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void OnStarted()
    {
        foreach (var fish in World.With<FishHookedTag>()) fish.Hide(HideReasons.FishReeling);
    }

    protected override void OnStopped()
    {
        foreach (var fish in AllFish) fish.Show(HideReasons.FishReeling);
    }
}
