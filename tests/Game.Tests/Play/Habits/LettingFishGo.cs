/*
 * Releases the first fish found in the hold, by hand. TryAct picks its slot, and the attempt sails
 * out, opens the inventory and confirms the release. Occasional allows this from visit 6 on, then
 * 15 visits after the last time.
 */
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Storage;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Feels sorry for one of the fish in the hold.</summary>
sealed class LettingFishGo() : Occasional(first: 6, visitsBetween: 15)
{
    protected override bool TryAct(Islander player)
    {
        var hold = player.Get<IFishingService>().FishingInventory;
        if (hold.GetStoredFishables().FirstOrDefault(slot => !slot.IsEmpty()) is not { Id: var id }) return false;
        player.TryByHand("release fish", () =>
        {
            if (!new Angler(player).TrySailOut()) return false;
            player.Press(player.Hand.Find<OpenAutoClosingFishingInventory>());
            player.Press(player.SeeRow<FishingInventoryCellView>(cell => cell.Item.Id == id)?.Button);
            player.Press(player.See<ReleaseFishableDialog>()?.Release);
            player.Hand.RunFor(1);
            player.LookUp();
            // The slot itself outlives the release, so it is looked up by its id and must now be
            // empty.
            return hold.GetStoredFishables().First(slot => slot.Id == id).IsEmpty();
        });
        // Even a failed attempt starts the wait of 15 visits.
        return true;
    }
}
