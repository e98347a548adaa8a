/*
 * Spends savings and gems on the market's order board. TryAct weighs three deeds in a fixed order:
 * buying the next slot, skipping a long wait, and paying for goods that an order lacks. Each is
 * done by mouse through TryByHand with a helper that opens the board, presses its way through,
 * looks up and then compares the service's orders with those before. A missing dialog doesn't stop
 * a helper: Press notes the first miss, and the final comparison decides.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Buys the market's next slot, or else the next order at once, or what an order still lacks.</summary>
sealed class TakingMoreOrders() : Occasional(first: 3, visitsBetween: 3)
{
    /// <summary>More than a wait costs, and the most that it gives for goods.</summary>
    const int Gems = 50;

    /// <summary>Seconds that one just waits.</summary>
    const int Patience = 60;

    protected override bool TryAct(Islander player)
    {
        // Orders fill the slots from the front, so their number is the index of the next slot.
        // With 4 orders and 6 slots that is slots[4], and the same 4 picks the entry in the
        // dialog. With 6 orders there is no next slot, and the count is checked first to keep the
        // index in range.
        var slots = player.Design.OrderboardSlots[OrderboardSlotType.Market].Slot;
        var orders = Orders(player);
        if (orders.Count < slots.Count && slots[orders.Count] is { Cost.Count: > 0 } next
            && next.Requirements.AreMet(player.Get<IPlayerFacts>()) && player.CanPay(next.Cost))
            return player.TryByHand("market slot", () => TryBuy(player, orders.Count));
        // Both deeds below cost gems. When a slot can be bought they aren't reached in this call,
        // even if buying it fails.
        if (player.Has(player.Design.Constants.HardCurrency) < Gems) return false;
        // An order that starts within a minute isn't worth gems. If skipping fails, the goods are
        // still tried.
        return (orders.FirstOrDefault(order => order.StartTime > player.Timestamp + Patience) is { } late
                && player.TryByHand("order wait", () => TrySkip(player, late.OrderId, late.StartTime)))
            || (orders.FirstOrDefault(order => IsNearlyDone(player, order)) is { } open
                && player.TryByHand("missing goods", () => TryComplete(player, open)));
    }

    /// <summary>
    /// Something must be missing, for a complete order needs no gems, and its price may be 50 at
    /// most. Orders tied to an advert are left out.
    /// </summary>
    static bool IsNearlyDone(Islander player, OrderParam order) => !order.Ad && order.IsActiveAtTime(player.Timestamp)
        && order.Requirements().MissingFrom(player.Get<IPlayerInventoryService>()) is { Count: > 0 } missing
        && Prices.Shortfall(player.Design, missing) <= Gems;

    static IReadOnlyList<OrderParam> Orders(Islander player) => player.Get<IOrderBoardService>()
        .TryGetOrdersByOrderBoardId(OrderboardSlotType.Market.Value, out var orders) ? orders : [];

    /// <summary>
    /// Has worked if there are more orders than the index: buying at index 4 must lead to at least
    /// 5.
    /// </summary>
    static bool TryBuy(Islander player, int index)
    {
        player.Press("orders.market");
        player.Press(player.See<MarketOrderBoardDialog>()?.All<OrderSelectionEntry>().ElementAt(index));
        player.Press(player.See<UnlockExtraMarketOrderDialog>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return Orders(player).Count > index;
    }

    /// <summary>
    /// Order ids count from 1 and entries from 0, so order 3 is the entry at 2. The old start comes
    /// in as a number, so the comparison at the end can't be changed by an update of the order.
    /// </summary>
    static bool TrySkip(Islander player, int order, int start)
    {
        player.Press("orders.market");
        var board = player.See<MarketOrderBoardDialog>();
        player.Press(board?.All<OrderSelectionEntry>().ElementAt(order - 1));
        player.Press(board?.Find<SkipButton>());
        player.Press(player.See<SkipTimerConfirmationDialog>()?.Find<SkipButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return Orders(player).Any(each => each.OrderId == order && each.StartTime < start);
    }

    /// <summary>
    /// Delivering an incomplete order brings up the offer to buy what is missing, and its cost
    /// button pays. It has worked once no order on the board equals the old one.
    /// </summary>
    static bool TryComplete(Islander player, OrderParam order)
    {
        player.Press("orders.market");
        var board = player.See<MarketOrderBoardDialog>();
        player.Press(board?.All<OrderSelectionEntry>().ElementAt(order.OrderId - 1));
        player.Press(board?.FindControl("orders.market.deliver"));
        player.Press(player.See<MissingResourcesViewController>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return !Orders(player).Contains(order);
    }
}
