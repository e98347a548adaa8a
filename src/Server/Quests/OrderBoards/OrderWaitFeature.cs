/*
 * Handles the client's commands that dismiss an order or change how long it takes to come or go.
 * Each command finds the board through the reader, changes it, and answers with the board as it is
 * afterwards. Dismissals end in SendAway, which has OrderRenewal draw the replacement. Skips and
 * the time cheats use Waiting to choose between one order and the whole board, and MoveStart to
 * shift the times. Overdue ships and planes are settled by OrderRenewal.EndOverdue.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Services;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Sends orders away, and ends the waits for the next ones.</summary>
sealed class OrderWaitFeature(
    DesignData design, Clock clock, Cashier cashier, OrderBoardReader reader, OrderRenewal renewal,
    VideoRewardFeature videos) : Feature
{
    /// <summary>Order 0 renews a board whose time is over. One that was renewed already is only told.</summary>
    [Command(CommandCode.DismissOrder)]
    DismissOrderResponse Dismiss(Player player, DismissOrderRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        if (request.OrderId == 0) renewal.EndOverdue(player, board, clock.IsOver);
        else if (type.OrderBoardType == OrderBoardKind.Market) SendAway(player, board, type, request.OrderId);
        else throw new Refused(StatusCode.OrderIsBlocked);
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    [Command(CommandCode.SkipCustomerOrder)]
    SkipCustomerOrderResponse SendCustomerAway(Player player, SkipCustomerOrderRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        // Only board types with their own customer commands may be used here; the dismissal itself
        // is the same as for markets.
        if (!type.UseCustomerOrderCommands) throw new Refused(StatusCode.InvalidOrderBoardId);
        SendAway(player, board, type, request.OrderId);
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    [Command(CommandCode.SkipOrderTime)]
    SkipOrderTimeResponse Skip(Player player, SkipOrderTimeRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        var order = Waiting(board, request.OrderId);
        // Start 1000 at time 940 leaves a wait of 60. Once the start has passed, the wait is zero
        // or negative; a board that is always there has start 0 and so nothing to skip.
        var wait = (order?.StartTime ?? board.StartTime) - clock.Now;
        var response = new SkipOrderTimeResponse();

        // A wait that ran out while the request was on its way costs nothing.
        switch (OrderPayments.KindOf(type, request.PaymentTypeId))
        {
            case OrderPaymentType.DefaultCost:
                // Called for a wait of zero or less too, so SkipPrice has to cope with such
                // values.
                cashier.Pay(player, [type.SkipPrice(design, wait)]);
                break;
            case OrderPaymentType.Advertisement:
                // A video is counted only if it shortens something; otherwise the counter in the
                // response keeps its default.
                if (wait > 0) response.ActionCounter = videos.Count(player, AdvertisementPlacement.SkipOrderTime);
                break;
            default:
                throw new Refused(StatusCode.InvalidOrderPaymentTypeId);
        }

        // Without this check, a start in the past would be pulled forward to now, and the end with
        // it, which would prolong the order.
        if (wait > 0) MoveStart(board, order, clock.Now);
        response.OrderBoard = reader.ToParam(player, board);
        return response;
    }

    [Command(CommandCode.SkipOrderTimesCheat)]
    SkipOrderTimesCheatResponse SetTimeLeft(Player player, SkipOrderTimesCheatRequest request) =>
        new() { OrderBoard = SetTimeLeft(player, request.BalancingId, request.OrderId, request.RemainingTime) };

    [Command(CommandCode.SkipCustomerOrderTimesCheat)]
    SkipCustomerOrderTimesCheatResponse SetCustomerTime(Player player, SkipCustomerOrderTimesCheatRequest request) =>
        new() { OrderBoard = SetTimeLeft(player, request.BalancingId, request.OrderId, request.RemainingTime) };

    /// <summary>Of the wait if there is one, else until the end.</summary>
    OrderBoardParam SetTimeLeft(Player player, int boardId, int orderId, int seconds)
    {
        var (board, _) = reader.Find(player, boardId);
        var time = clock.EndAfter(seconds);
        var order = Waiting(board, orderId);
        // Only one time changes, and a wait comes first: while it lasts, the end merely moves
        // along. An order or board that has started and has no end stays as it is.
        if ((order?.StartTime ?? board.StartTime) > clock.Now) MoveStart(board, order, time);
        else if (order is { EndTime: > 0 }) order.EndTime = time;
        else if (order is null && board.EndTime > 0) board.EndTime = time;
        // The time just set may be over already, so the board is settled before it is shown. For a
        // ship, an end that equals the present second counts as reached.
        renewal.EndOverdue(player, board, endTime => clock.Now >= endTime);
        return reader.ToParam(player, board);
    }

    /// <summary>An order that hasn't come yet stays: dismissing it would be a free new draw.</summary>
    void SendAway(Player player, Board board, OrderboardSlotType type, int orderId)
    {
        var order = type.AllowDismissForInactiveOrders ? board.Order(orderId) : reader.ActiveOrder(board, orderId);
        // Needed in both cases above, as board.Order finds an order by its number alone, whether
        // it has come or not.
        if (!clock.IsOver(order.StartTime)) throw new Refused(StatusCode.OrderNotStarted);
        if (order.IsFixed) throw new Refused(StatusCode.OrderIsBlocked);
        // The new order takes the same slot number and starts after the cooldown.
        renewal.Replace(player, board, order, type.Orders.DismissCooldown);
    }

    /// <summary>Null for the board itself. The rows of a ship only come with it.</summary>
    static Order? Waiting(Board board, int orderId) =>
        orderId == 0 ? null
        : board.StartTime == 0 ? board.Order(orderId)
        : throw new Refused(StatusCode.InvalidOrderId);

    /// <summary>The end moves along, so that it stays as long as it would have.</summary>
    static void MoveStart(Board board, Order? only, int time)
    {
        if (only is null)
        {
            // Must come before StartTime is overwritten, as the shift is measured from the old
            // start. A stay from 1000 to 1600 moved to 940 ends at 1540, still 600 long. An end of
            // 0 means none and must stay 0.
            if (board.EndTime > 0) board.EndTime += time - board.StartTime;
            board.StartTime = time;
        }

        // When the board moves, its orders move with it, each keeping its own length.
        foreach (var order in only is null ? board.Orders : [only])
        {
            if (order.EndTime > 0) order.EndTime += time - order.StartTime;
            order.StartTime = time;
        }
    }
}
