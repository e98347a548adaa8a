/*
 * Works the boards of ship and planes, with at most one successful action per call. Act first
 * collects crates that others have filled, then fills open ones, and sends the ship only when no
 * crate could be filled. Active narrows a board to its current orders and Open to their unfilled
 * crates; Act, Wants, CratesFor and the check after filling by hand build on these. Planes in
 * their rewarding phase have crates to unpack and not to pay for, so the demands for goods leave
 * them out.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Loads ship and planes, also with what others have sent, sends the ship off, and unpacks what the planes bring.
/// </summary>
sealed class Shipping : IHabit
{
    /// <summary>
    /// The ship comes first in every loop. The string names the attempt for TryByHand and is also
    /// the button that opens the board.
    /// </summary>
    static readonly (Id<OrderboardSlotType> Id, string Button)[] Boards =
        [(OrderboardSlotType.Ship, "orders.ship"), (OrderboardSlotType.Plane, "orders.plane")];

    public bool Act(Islander player)
    {
        var boards = player.Get<IOrderBoardService>();
        // Help is collected before anything is paid for. The first such crate ends the call, even
        // if collecting it fails.
        foreach (var (board, _) in Boards)
            foreach (var order in Active(player, board))
                if (order.Position.FirstOrDefault(crate => crate.State == OrderPositionStateType.PositionHelpProvided)
                    is { } sent) return player.Do(() =>
                        boards.CollectHelpAsync(board.Value, order.OrderId, sent.PositionId, Vector2.Zero));
        foreach (var (board, button) in Boards)
            foreach (var (order, crate) in Open(player, board))
            {
                // Nothing is due in the rewarding phase, so such a crate passes without a look at
                // the store.
                var isPayable = order.RewardingPhase || player.CanPay([crate.Requirement.ToItemTransaction()]);
                if (!isPayable && !MayUseCoupon(player, board)) continue;
                // Only payable crates are tried by hand; a coupon is spent through the service
                // alone.
                if (isPayable && player.TryByHand(button, () => TryFillByHand(player, button, board, order, crate)))
                    return true;
                // If this fails too, the loop goes on to the next crate instead of giving up.
                if (player.Do(() => boards.FulfillOrderAsync(board.Value, order.OrderId, crate.PositionId,
                    isPayable ? OrderPaymentType.DefaultCost : OrderPaymentType.Coupon, Vector2.Zero))) return true;
            }
        return TrySendShip(player);
    }

    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        from board in Boards
        from open in Open(player, board.Id)
        where !open.Order.RewardingPhase
        select open.Crate.Requirement.ToItemTransaction();

    /// <summary>For what is still missing when the day ends, if a quest waits for it.</summary>
    static bool MayUseCoupon(Islander player, Id<OrderboardSlotType> board) => player.IsLeaving
        && player.Design.OrderboardSlots[board].CouponType is { } coupon && player.Has(coupon) > 0
        && player.Tasks.Any(open => IsAbout(open.Task, board));

    static bool IsAbout(QuestTask task, Id<OrderboardSlotType> board) => board == OrderboardSlotType.Ship
        ? task.Kind == QuestTaskKind.SendFullShips
        : task.Kind is QuestTaskKind.SendPlanes or QuestTaskKind.FulfillPlaneCrate;

    /// <summary>What the ship or the fullest plane still lacks, if that is what a quest asks for.</summary>
    public static IEnumerable<ItemTransaction> CratesFor(Islander player, QuestTask task)
    {
        // The ship gives all its open crates. Planes are grouped by order and the one with the
        // fewest open crates wins: with 5 open on one and 2 on another, the 2 are asked for. If no
        // plane is waiting, or the task is about neither board, the result is empty.
        var crates = IsAbout(task, OrderboardSlotType.Ship) ? Open(player, OrderboardSlotType.Ship)
            : !IsAbout(task, OrderboardSlotType.Plane) ? []
            : Open(player, OrderboardSlotType.Plane).Where(open => !open.Order.RewardingPhase)
                .GroupBy(open => open.Order).MinBy(ofPlane => ofPlane.Count())?.ToList() ?? [];
        return crates.Select(open => open.Crate.Requirement.ToItemTransaction());
    }

    static List<(OrderParam Order, OrderPositionParam Crate)> Open(Islander player, Id<OrderboardSlotType> board) =>
    [
        .. from order in Active(player, board)
           from crate in order.OpenPositions()
           select (order, crate),
    ];

    /// <summary>
    /// Both the board and the order must be active now. A missing board gives an empty list, like
    /// an inactive one.
    /// </summary>
    static List<OrderParam> Active(Islander player, Id<OrderboardSlotType> id)
    {
        var now = player.Timestamp;
        return player.Get<IOrderBoardService>().TryGetOrderBoardParam(id.Value, out var board)
            && board.IsActiveAtTime(now) ? [.. board.Order.Where(order => order.IsActiveAtTime(now))] : [];
    }

    /// <summary>Full, or with whatever it has when the day ends, unless a quest wants it full.</summary>
    static bool TrySendShip(Islander player)
    {
        var (boards, id) = (player.Get<IOrderBoardService>(), OrderboardSlotType.Ship.Value);
        if (!boards.TryGetOrderBoardParam(id, out var ship) || !ship.IsActiveAtTime(player.Timestamp)
            || ship.Order.Count == 0) return false;
        var full = ship.CountFulfilledOrders();
        // With 7 of 9 orders fulfilled, the ship leaves only at the end of the day and without an
        // open task for full ships. With none fulfilled it stays in any case.
        var mayLeaveEarly = player.IsLeaving && full > 0
            && player.Tasks.All(open => open.Task.Kind != QuestTaskKind.SendFullShips);
        if (full < ship.Order.Count && !mayLeaveEarly) return false;
        return player.Do(() => boards.EndOrderBoardAsync(id, Vector2.Zero));
    }

    static bool TryFillByHand(
        Islander player, string button, Id<OrderboardSlotType> board, OrderParam order, OrderPositionParam crate)
    {
        // False if the button can't be pressed or no board dialog shows; Act then turns to the
        // service for the same crate.
        if (!player.Press(button) || player.See<AVehicleOrderBoardDialog>() is not { } dialog) return false;
        var item = dialog.All<OrderBoardItem>().FirstOrDefault(item =>
            item.CurrentData is { } data && data.OrderId == order.OrderId
            && data.OrderPositionParam.PositionId == crate.PositionId);
        player.Press(item);
        // Unpacking takes just the press on the crate, while paying for one needs a second press
        // in the panel that opens.
        if (!order.RewardingPhase && player.See<OrderBoardContextPanel>() is not null)
            player.Press("orders.crate.fill");
        player.LookUp();
        // Reads the board anew: the crate is done when its pair with the order is no longer open.
        return !Open(player, board).Contains((order, crate));
    }
}
