/*
 * Serves the market's order board, one order per call. Act delivers the first order that the
 * player can pay, by hand or else through the service, and turns to TryDismiss if there is none.
 * Open and All read the board's active orders anew each time, with Open leaving out those paid by
 * video; Wants lists what the open ones require.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Fills the orders of the market, and throws away what can't be made for a while.</summary>
sealed class Marketing : IHabit
{
    static int Board => OrderboardSlotType.Market.Value;

    public bool Act(Islander player)
    {
        var boards = player.Get<IOrderBoardService>();
        var order = Open(player).FirstOrDefault(order => player.CanPay(order.Requirements()));
        if (order is null) return TryDismiss(player, boards);
        if (player.TryByHand("market", () => TryDeliverByHand(player, order))) return true;
        return player.Do(() => boards.FulfillOrderAsync(
            Board, order.OrderId, 0, OrderPaymentType.DefaultCost, Vector2.Zero));
    }

    /// <summary>
    /// A good that two orders require appears twice, with the amount of each.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Open(player).SelectMany(order => order.Requirements());

    /// <summary>What only a video pays goes at once; before leaving, the rest, too.</summary>
    static bool TryDismiss(Islander player, IOrderBoardService boards) =>
        All(player).FirstOrDefault(order => !order.Fixed && (order.Ad || player.IsLeaving)) is { } unwanted
        && player.Do(() => boards.DismissOrderAsync(Board, unwanted.OrderId));

    static IEnumerable<OrderParam> Open(Islander player) => All(player).Where(order => !order.Ad);

    /// <summary>
    /// A board that isn't found gives an empty sequence, so callers needn't test for null.
    /// </summary>
    static IEnumerable<OrderParam> All(Islander player) =>
        player.Get<IOrderBoardService>().TryGetOrdersByOrderBoardId(Board, out var orders)
            ? orders.Where(order => order.IsActiveAtTime(player.Timestamp))
            : [];

    static bool TryDeliverByHand(Islander player, OrderParam order)
    {
        if (!player.Press("orders.market") || player.See<MarketOrderBoardDialog>() is not { } board) return false;
        // Order ids count from 1 here and entries from 0: order 3 is the entry at index 2.
        player.Press(board.All<OrderSelectionEntry>().ElementAt(order.OrderId - 1));
        player.Press(board.FindControl("orders.market.deliver"));
        player.Hand.RunFor(.5);
        player.LookUp();
        // A delivered order is no longer among the open ones, which are read from the service
        // again.
        return !Open(player).Contains(order);
    }
}
