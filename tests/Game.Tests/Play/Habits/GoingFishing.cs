/*
 * Takes one step of fishing per call of Act: it settles a catch left in temporary storage, sells a
 * stored fish, or goes for another one. Which step it is depends on the room in the hold and on
 * the goal, which is set once per visit. Caught measures the progress and tells whether a catch
 * succeeded. If the catch by hand fails, the same call goes on to CatchFishAsync with the fish
 * that Choose picks.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Missions;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Sells the catch, and goes out for more as long as there is bait and room.</summary>
/// <remarks>The first of a visit is caught with the mouse, others by the operation that follows the fight.</remarks>
sealed class GoingFishing(Curiosity curiosity) : IHabit
{
    int goal, visit;

    public int CatchesPerVisit { get; set; } = 12;

    public bool Act(Islander player)
    {
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing)) return false;
        var fishing = player.Get<IFishingService>();
        var hold = fishing.FishingInventory;
        if (hold.TryGetTempStoredFishable(out _))
        {
            // The game has ended while it hung on the hook.
            fishing.StartCasting();
            player.See<FishingCatchDialog>();
            player.LookUp();
            return true;
        }
        // The goal is a total over all visits: with 40 caught before and 12 per visit, it is 52.
        if (visit != player.Visits) (visit, goal) = (player.Visits, Caught(player) + CatchesPerVisit);
        var isDone = Caught(player) >= goal;
        // Sells one fish per call, and leaves the hold alone while there is room and the goal
        // isn't reached. Once it is reached, the calls go on selling until the hold is empty.
        if (hold.GetStoredFishables().FirstOrDefault(slot => !slot.IsEmpty()) is { } fish
            && (hold.IsFishingStorageFull || isDone))
            return TrySell(player, fish.Id);

        var lure = player.Get<Engine.Entities.World>().FishingCost.LureBalancingId;
        if (isDone || hold.IsFishingStorageFull || player.Get<LureInventoryChecker>().GetInventoryAmount(lure) == 0)
            return false;
        // Just after a start, the game doesn't know yet what swims by.
        for (var wait = 0; wait < 50 && fishing.FishingSlots.Current.Count == 0; wait++) player.Hand.RunFor(.1);
        // By now it has waited up to 50 times .1, so 5 in all. Without a slot, Choose would have
        // nothing to pick from.
        if (fishing.FishingSlots.Current.Count == 0) return false;
        var before = Caught(player);
        // The left side holds until the first catch of the visit, as goal less CatchesPerVisit is
        // the total at its start. So CatchesPerVisit has to stay the same during a visit.
        if (before == goal - CatchesPerVisit && player.TryByHand("fish", () => TryCatchByHand(player))) return true;
        player.Do(() => fishing.CatchFishAsync(Choose(player, fishing).FishServerId));
        player.LookUp();
        return Caught(player) > before;
    }

    /// <summary>Also tells the market ship's missions, as its dialog would.</summary>
    public static bool TrySell(Islander player, int fish)
    {
        // A null answer counts as a failed sale; an answer without a mission is still a success.
        var answer = player.Do(() => player.Get<IFishingService>().SellFishableAsync(fish));
        if (answer?.Mission is { } mission) player.Get<IFishingMissionService>().UpdateFishingMission(mission);
        return answer is not null;
    }

    static int Caught(Islander player) => player.Get<IFishingEncyclopediaService>().GetAllFishEncyclopediaData()
        .Sum(entry => entry.EncyclopediaParam?.AmountCaught ?? 0);

    /// <summary>One that a quest asks for, if it swims by.</summary>
    static FishSpawnData Choose(Islander player, IFishingService fishing)
    {
        // Ids of fish and of fish groups share one set, so that a fish can match by its own id or
        // by that of its group.
        var asked = player.Tasks.Where(open => open.Task.Kind is QuestTaskKind.SellFishGroup or QuestTaskKind.CatchFish)
            .Select(open => open.Task.BalancingId?.Id).ToHashSet();
        // True ranks above false, so a slot with a wanted fish wins. If none has one, MaxBy keeps
        // the first slot.
        return fishing.FishingSlots.Current.MaxBy(slot => player.Design
            .FishableContainers[new Id<FishableContainerType>(slot.FishableContainerId)].Fishables
            .Select(content => player.Design.Fishables[content.Id])
            .Any(fish => asked.Contains(fish.Id.Value) || asked.Contains(fish.FishGroupId?.Value)));
    }

    bool TryCatchByHand(Islander player)
    {
        var angler = new Angler(player);
        var isCaught = angler.TrySailOut() && angler.TryCatch();
        while (curiosity.TryNew(player, player.Hand.Ui)) ;
        var world = player.Get<Engine.Entities.World>();
        // The ports are copied to a list first, so that the loop doesn't depend on the world
        // staying as it is during the calls. They are called at even if nothing was caught.
        foreach (var port in world.With<FishingMarketShipTag>().Concat(world.With<FishingBoatyardTag>()).ToList())
            if (angler.TryCallAt(port)) curiosity.LookAtAll(player);
        player.LookUp();
        return isCaught;
    }
}
