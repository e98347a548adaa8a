/*
 * Answers the client's commands for hot deals, which share a single shelf. The Dealer draws and
 * sells them; this class adds the cooldown of the free gift. Buy writes that cooldown to the
 * player's DealState after a sale, and the Dealer reads it when it next looks for deals to draw.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Deals;

/// <summary>
/// Deals that change several times a day. This world has no community site, so its free gift is one of them.
/// </summary>
sealed class HotDealFeature(DesignData design, Clock clock, Dealer dealer) : Feature
{
    readonly Shelf shelf = Shelf.Hot(design);

    [Command(CommandCode.HotDealContainerInfo)]
    HotDealContainerInfoResponse List(Player player, HotDealContainerInfoRequest request)
    {
        // Restocking also drops deals that the shelf no longer knows, so the ids looked up below
        // come from the current design data.
        var roll = dealer.Restock(player, shelf);
        var deals = roll.Deals.Select(deal => new HotDealContainerParam
        {
            HotDealContainerId = deal.Id,
            PurchaseAmount = roll.BoughtEver.GetValueOrDefault(deal.Id),
            TempPurchaseAmount = deal.Bought,
            TempMaxPurchaseAmount = Dealer.LimitOf(TypeOf(deal.Id)),
        });
        return new() { ReRollTimestamp = roll.End, AvailableContainers = { deals } };
    }

    [Command(CommandCode.BuyHotDealContainer)]
    BuyHotDealContainerResponse Buy(Player player, BuyHotDealContainerRequest request)
    {
        dealer.Sell(player, shelf, request.Id, request.MissingItem);
        // Sell throws when it refuses, so only a completed sale starts the cooldown. A gift bought
        // at 10000 with a cooldown of 3600 can be drawn again once 13600 is over. The cooldown
        // bars only new draws; it doesn't take the gift off the shelf.
        if (TypeOf(request.Id) is { IsCommunityPageDeal: true } gift)
            player.Get<DealState>().GiftCooldowns[gift.Id] = clock.Now + gift.CommunityPageCooldown;
        return new();
    }

    [Command(CommandCode.SetHotDealContainerRemainingTimeCheat)]
    SetHotDealContainerRemainingTimeCheatResponse SetTimeLeft(
        Player player, SetHotDealContainerRemainingTimeCheatRequest request)
    {
        dealer.SetTimeLeft(player, shelf, request.RemainingSeconds);
        return new();
    }

    [Command(CommandCode.SetCommunityPageFreeGiftRemainingTimeCheat)]
    SetCommunityPageFreeGiftRemainingTimeCheatResponse SetGiftTimeLeft(
        Player player, SetCommunityPageFreeGiftRemainingTimeCheatRequest request)
    {
        // Only a gift has a cooldown to set, so other hot deals are refused like unknown ids.
        if (TypeOf(request.HotDealId) is not { IsCommunityPageDeal: true } gift)
            throw new Refused(StatusCode.InvalidHotDealContainerId);
        player.Get<DealState>().GiftCooldowns[gift.Id] = clock.EndAfter(request.RemainingSeconds);
        return new();
    }

    HotDealType TypeOf(int id) =>
        design.HotDeals.Find(new(id)) ?? throw new Refused(StatusCode.InvalidHotDealContainerId);
}
