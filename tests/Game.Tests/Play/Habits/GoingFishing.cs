using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Sells the catch, and goes out for more as long as there is bait and room.</summary>
/// <remarks>The first fish are caught with the mouse, all others by the operation that follows the fight.</remarks>
sealed class GoingFishing(Curiosity curiosity) : IHabit
{
    const int CatchesPerVisit = 3;

    int goal, visit;

    public bool Act(Islander player)
    {
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing)) return false;
        var fishing = player.Get<IFishingService>();
        var hold = fishing.FishingInventory;
        if (hold.TryGetTempStoredFishable(out _))
        {
            // The game has ended while it hung on the hook.
            fishing.StartCasting();
            player.LookUp();
            return true;
        }
        if (visit != player.Visits) (visit, goal) = (player.Visits, Caught(player) + CatchesPerVisit);
        var isDone = Caught(player) >= goal;
        if (hold.GetStoredFishables().FirstOrDefault(slot => !slot.IsEmpty()) is { } fish
            && (hold.IsFishingStorageFull || isDone))
            return player.Do(() => fishing.SellFishableAsync(fish.Id)) is not null;

        var lure = player.Get<Engine.Entities.World>().FishingCost.LureBalancingId;
        if (isDone || hold.IsFishingStorageFull || fishing.FishingSlots.Current.Count == 0
            || player.Get<LureInventoryChecker>().GetInventoryAmount(lure) == 0) return false;
        var before = Caught(player);
        if (player.TryByHand("fish", () => TryCatchByHand(player))) return true;
        player.Do(() => fishing.CatchFishAsync(Choose(player, fishing).FishServerId));
        player.LookUp();
        return Caught(player) > before;
    }

    static int Caught(Islander player) => player.Get<IFishingEncyclopediaService>().GetAllFishEncyclopediaData()
        .Sum(entry => entry.EncyclopediaParam?.AmountCaught ?? 0);

    /// <summary>One that a quest asks for, if it swims by.</summary>
    static FishSpawnData Choose(Islander player, IFishingService fishing)
    {
        var asked = player.Tasks.Where(open => open.Task.Kind is QuestTaskKind.SellFishGroup or QuestTaskKind.CatchFish)
            .Select(open => open.Task.BalancingId?.Id).ToHashSet();
        return fishing.FishingSlots.Current.OrderByDescending(slot =>
            player.Design.FishableContainers[new Id<FishableContainerType>(slot.FishableContainerId)].Fishables.Any(content =>
                asked.Contains(content.Id.Value)
                || asked.Contains(player.Design.Fishables[content.Id].FishGroupId?.Value ?? 0))).First();
    }

    bool TryCatchByHand(Islander player)
    {
        var angler = new Angler(player);
        var isCaught = angler.TrySailOut() && angler.TryCatch();
        while (curiosity.TryNew(player, player.Hand.Ui)) ;
        player.LookUp();
        return isCaught;
    }
}
