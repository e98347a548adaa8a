/*
 * Serves the order board of the active event island, with one action per call. Act starts the
 * board if it has no orders, then dismisses an order that is overdue, and only then delivers the
 * first one that the player can pay. Delivery is tried in the dialog first and then through the
 * service. Open decides for Act, Wants and the check after a delivery which orders still count.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Sells to the visitors of an event's island, and lets those go who have waited too long.</summary>
sealed class ServingCustomers : IHabit
{
    public bool Act(Islander player)
    {
        if (!player.Get<IMysteryIslandService>().TryGetActiveIslandDefinition(out var island)
            || !player.Get<IMysteryIslandService>().IsIslandUnlocked(island.BuildingGround.Id)) return false;
        var boards = player.Get<IOrderBoardService>();
        if (!boards.TryGetOrderBoardParam(island.OrderBoard.Value, out var board) || board.Order.Count == 0)
        {
            player.Do(boards.StartEventCustomerOrderBoardAsync);
            // Read again, since starting the board is what should bring the orders; without any,
            // the call counts as nothing done.
            return boards.TryGetOrderBoardParam(island.OrderBoard.Value, out board) && board.Order.Count > 0;
        }
        // An order with an EndTime of 0 is never late, and one that ends at this very moment isn't
        // yet.
        if (board.Order.FirstOrDefault(order => order.EndTime > 0 && order.EndTime < player.Timestamp) is { } late)
            return player.Do(() => boards.DismissOrderAsync(island.OrderBoard.Value, late.OrderId), agrees: true);
        var order = Open(player, island.OrderBoard).FirstOrDefault(order => player.CanPay(order.Requirements()));
        if (order is null) return false;
        if (player.TryByHand("customer", () => TryServeByHand(player, island.OrderBoard, order))) return true;
        return player.Do(() => boards.FulfillOrderAsync(
            island.OrderBoard.Value, order.OrderId, 0, OrderPaymentType.DefaultCost, Vector2.Zero));
    }

    /// <summary>First for whoever lacks least: they don't wait for long.</summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Open(player, OrderboardSlotType.Customers).Select(order => order.Requirements())
            .OrderBy(goods => goods.MissingFrom(player.Get<IPlayerInventoryService>()).Sum(good => good.Amount))
            .SelectMany(goods => goods);

    /// <summary>
    /// A missing or inactive board gives an empty list, so callers need no check of their own.
    /// Orders with nothing left to deliver are left out.
    /// </summary>
    static List<OrderParam> Open(Islander player, Id<OrderboardSlotType> board)
    {
        var now = player.Timestamp;
        return player.Get<IOrderBoardService>().TryGetOrderBoardParam(board.Value, out var customers)
            && customers.IsActiveAtTime(now)
                ? [.. customers.Order.Where(order => order.IsActiveAtTime(now) && order.OpenPositions().Any())]
                : [];
    }

    static bool TryServeByHand(Islander player, Id<OrderboardSlotType> board, OrderParam order)
    {
        player.Press(player.Hand.Find<ThresholdEventHudButton>());
        // Order ids count from 1 and the entries from 0, so order 3 is the entry at index 2. This
        // relies on the dialog listing its entries by id.
        player.Press(player.See<CustomerOrderBoardDialog>()?.All<CustomerOrderBoardEntry>()
            .ElementAt(order.OrderId - 1).FindControl("orders.customers.deliver"));
        player.Hand.RunFor(.5);
        player.LookUp();
        // Delivered means that the order is no longer among the open ones, whatever the dialog
        // showed.
        return !Open(player, board).Contains(order);
    }
}
