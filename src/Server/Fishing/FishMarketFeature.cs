/*
 * Sells a stored fish: the rewards depend on its weight and on which events run, the silver is
 * added to its encyclopedia entry, and the sale may advance a mission.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>The market ship buys fish.</summary>
sealed class FishMarketFeature(
    DesignData design, FishStorageFeature storage, FishMissionFeature missions, EventFeature events) : Feature
{
    [Command(CommandCode.SellFishable)]
    SellFishableResponse Sell(Player player, SellFishableRequest request)
    {
        // An unknown boat is refused before the fish leaves the storage.
        var boat = request.BoatId == 0 ? null : missions.Boat(request.BoatId);
        var sold = storage.Take(player, request.FishingStorageId);
        var fish = design.Fishables[sold.Fish];
        player.Inventory.Earn(fish.GetSellRewards(sold.Weight, bound => events.IsRunning(bound)));

        var entry = player.Get<FishingState>().EntryOf(fish.Id);
        entry.SilverEarned += fish.GetSellValueForBaseResource(sold.Weight);
        player.Report(new FishSold(fish, sold.Weight));
        // Runs before the reply is built, as it can raise the entry's completed missions.
        var mission = missions.Deliver(player, boat, fish, sold.Weight);
        return new() { Mission = mission, Encyclopedia = entry.ToParam(fish.Id) };
    }
}
