/*
 * Answers the client's commands for daily deals and adds each group to the game state. It turns a
 * group number or deal id from a request into a shelf and leaves drawing, payment and counting to
 * the Dealer, which keeps the results in the player's DealState. ToParam builds the reply from the
 * roll that the Dealer returns, so the client sees the shelf as it is after the draw.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Shop.Deals;

/// <summary>Five groups of deals, each drawn by its own timer.</summary>
sealed class DailyDealFeature(DesignData design, Dealer dealer) : Feature
{
    /// <summary>
    /// Built once from the design data with a shelf for each defined group, so a group without
    /// deals has an empty shelf and not a missing key.
    /// </summary>
    readonly Dictionary<DailyDealGroup, Shelf> shelves =
        Enum.GetValues<DailyDealGroup>().ToDictionary(group => group, group => Shelf.Daily(design, group));

    public override void AddToGameState(Player player, PlayerGameStateResponse state) => state.DealContainerGroup.Add(
        shelves.Select(group => ToParam((int)group.Key, dealer.Restock(player, group.Value))));

    [Command(CommandCode.DailyDealContainerInfo)]
    DailyDealContainerInfoResponse List(Player player, DailyDealContainerInfoRequest request)
    {
        var group = request.DailyDealsGroupId;
        return new() { DealContainerGroup = ToParam(group, dealer.Restock(player, ShelfOf(group))) };
    }

    [Command(CommandCode.RefreshDailyDealContainer)]
    RefreshDailyDealContainerResponse Refresh(Player player, RefreshDailyDealContainerRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Shop);
        var group = request.DailyDealsGroupId;
        return new() { DealContainerGroup = ToParam(group, dealer.SkipToNextDraw(player, ShelfOf(group))) };
    }

    [Command(CommandCode.BuyDailyDealContainer)]
    BuyDailyDealContainerResponse Buy(Player player, BuyDailyDealContainerRequest request)
    {
        // The request names only the deal, so its group comes from the design data. Whether the
        // deal now lies on that shelf is for Sell to check.
        var deal = design.DailyDeals.Find(new(request.Id)) ?? throw new Refused(StatusCode.InvalidDailyDealContainerId);
        dealer.Sell(player, shelves[deal.DailyDealGroup], request.Id, request.MissingItem);
        return new();
    }

    [Command(CommandCode.SetDailyDealContainerRemainingTimeCheat)]
    SetDailyDealContainerRemainingTimeCheatResponse SetTimeLeft(
        Player player, SetDailyDealContainerRemainingTimeCheatRequest request)
    {
        dealer.SetTimeLeft(player, ShelfOf(request.DailyDealsGroupId), request.RemainingSeconds);
        return new();
    }

    /// <summary>
    /// The cast accepts any number, so an undefined group shows up here as a missing key and is
    /// refused.
    /// </summary>
    Shelf ShelfOf(int group) =>
        shelves.GetValueOrDefault((DailyDealGroup)group) ?? throw new Refused(StatusCode.InvalidDailyDealsGroupName);

    /// <summary>
    /// PurchaseAmount counts over all draws, TempPurchaseAmount only since the deal was last drawn.
    /// </summary>
    DailyDealContainerGroupParam ToParam(int group, DealRoll roll) => new()
    {
        DailyDealsGroupId = group,
        ReRollTimestamp = roll.End,
        AvailableContainers =
        {
            roll.Deals.Select(deal => new DailyDealContainerParam
            {
                DailyDealContainerId = deal.Id,
                PurchaseAmount = roll.BoughtEver.GetValueOrDefault(deal.Id),
                TempPurchaseAmount = deal.Bought,
                TempMaxPurchaseAmount = Dealer.LimitOf(design.DailyDeals[new Id<DailyDealType>(deal.Id)]),
            }),
        },
    };
}
