using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Sells the catch, and goes out for more as long as there is bait and room.</summary>
/// <remarks>
/// It sails out and casts a few times with the keys. The fight itself has tests of its own; here the fish is landed by
/// the operation that follows it.
/// </remarks>
sealed class GoingFishing : IHabit
{
    int trips, visit;

    public bool Act(Islander player)
    {
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing))
            return false;
        if (visit != player.Visits) (visit, trips) = (player.Visits, 0);
        var fishing = player.Get<IFishingService>();
        var hold = fishing.FishingInventory;
        if (hold.GetStoredFishables().FirstOrDefault(slot => !slot.IsEmpty()) is { } fish
            && (hold.IsFishingStorageFull || trips > 2))
            return player.Do(() => fishing.SellFishableAsync(fish.Id)) is not null;

        var lure = player.Get<Engine.Entities.World>().FishingCost.LureBalancingId;
        if (trips > 2 || hold.IsFishingStorageFull || player.Get<LureInventoryChecker>().GetInventoryAmount(lure) == 0)
            return false;
        trips++;
        player.TryByHand("fish", () => TrySailOut(player));
        if (fishing.FishingSlots.Current.Count == 0) return false;
        var before = hold.CurrentStoredAmount;
        player.Do(() => fishing.CatchFishAsync(fishing.FishingSlots.Current[0].FishServerId));
        player.LookUp();
        return hold.CurrentStoredAmount > before;
    }

    static bool TrySailOut(Islander player)
    {
        player.Get<IFishingService>().StartFishing();
        player.Hand.RunFor(1);
        player.Hand.Press(Key.Space);
        player.Hand.RunFor(1);
        var casts = player.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Casting);
        player.Hand.Press(Key.Space);
        player.Hand.RunFor(1);
        player.LookUp();
        return casts;
    }
}
