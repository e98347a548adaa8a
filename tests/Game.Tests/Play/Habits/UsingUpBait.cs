/*
 * Uses up the default lure and then earns more with a video. TryAct checks that fishing is
 * unlocked and the lure timer is available, then runs three stages as a single deed by hand:
 * choose the lure, fish until none is left, take the offer. Each stage runs only if the one before
 * has worked. All of them end on the island, so the last has to sail out again.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Fishes until the simple bait is gone, and gets some more for a video.</summary>
sealed class UsingUpBait() : Occasional(first: 7, visitsBetween: 12)
{
    /// <summary>
    /// Counts rounds, so one in which there is no fish to catch uses up a round too. It keeps the
    /// loop finite.
    /// </summary>
    const int MostCatches = 80;

    protected override bool TryAct(Islander player)
    {
        var timer = player.Design.Constants.Fishing.LureTimer!.Value;
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing)
            || !player.Get<IPlayerTimerService>().IsTimerAvailable(timer.Value)) return false;
        player.TryByHand("free lure", () => TryChoose(player) && TryUseUp(player) && TryGetMore(player));
        // The turn counts as done even if a stage failed.
        return true;
    }

    static long Left(Islander player) =>
        player.Get<LureInventoryChecker>().GetInventoryAmount(player.Design.Constants.Fishing.DefaultLure!.Value);

    static bool TryChoose(Islander player)
    {
        var simple = player.Design.Constants.Fishing.DefaultLure!.Value;
        if (!new Angler(player).TrySailOut()) return false;
        player.Press(player.See<FishingLureSelectionButtonBehaviour>());
        player.Press(player.See<FishingLureSelectionCellView>(lure => lure.Item.LureBalancingId == simple)?.Button);
        player.Press(player.See<FishingLureSelectionDialog>()?.Confirm);
        player.LookUp();
        // Asks the world which lure fishing costs now, so a press that had no effect is noticed.
        return player.Get<Engine.Entities.World>().FishingCost.LureBalancingId == simple;
    }

    static bool TryUseUp(Islander player)
    {
        var fishing = player.Get<IFishingService>();
        for (var catches = 0; catches < MostCatches && Left(player) > 0; catches++)
        {
            // A full storage would leave no room for the catch, so stored fish are sold first,
            // until there is room or no filled slot is left.
            while (fishing.FishingInventory.IsFishingStorageFull
                && fishing.FishingInventory.GetStoredFishables().FirstOrDefault(slot => !slot.IsEmpty()) is { } fish)
                GoingFishing.TrySell(player, fish.Id);
            // The catch goes through the service and not the mouse, and takes the first fish on
            // offer.
            if (fishing.FishingSlots.Current is [var next, ..])
                player.Do(() => fishing.CatchFishAsync(next.FishServerId));
            player.LookUp();
        }
        // False if the rounds ran out first. The last stage relies on this zero.
        return Left(player) == 0;
    }

    static bool TryGetMore(Islander player)
    {
        if (!new Angler(player).TrySailOut()) return false;
        player.Press(player.See<FishingLureSelectionButtonBehaviour>());
        player.Press(player.See<FreeLureOffer>()?.Find<VideoAdvertisementButton>());
        player.WatchVideo();
        player.LookUp();
        // The stock was zero before, so anything above it came from the video.
        return Left(player) > 0;
    }
}
