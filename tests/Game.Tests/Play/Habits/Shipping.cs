using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Loads ship and planes, sends the ship off, and unpacks what the planes bring.</summary>
sealed class Shipping : IHabit
{
    static readonly (Id<OrderboardSlotType> Id, string Button)[] Boards =
        [(OrderboardSlotType.Ship, "orders.ship"), (OrderboardSlotType.Plane, "orders.plane")];

    public bool Act(Islander player)
    {
        var boards = player.Get<IOrderBoardService>();
        foreach (var (board, button) in Boards)
            foreach (var (order, crate) in Open(player, board))
            {
                if (!order.RewardingPhase && !player.CanPay([crate.Requirement.ToItemTransaction()])) continue;
                if (player.TryByHand(button, () => TryFillByHand(player, button, board, order, crate))) return true;
                if (player.Do(() => boards.FulfillOrderAsync(board.Value, order.OrderId, crate.PositionId,
                    OrderPaymentType.DefaultCost, Vector2.Zero))) return true;
            }
        return TrySendShip(player);
    }

    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        from board in Boards
        from open in Open(player, board.Id)
        where !open.Order.RewardingPhase
        select open.Crate.Requirement.ToItemTransaction();

    static List<(OrderParam Order, OrderPositionParam Crate)> Open(Islander player, Id<OrderboardSlotType> id)
    {
        var now = player.Timestamp;
        if (!player.Get<IOrderBoardService>().TryGetOrderBoardParam(id.Value, out var board)) return [];
        return
        [
            .. from order in board.Order
               where board.IsActiveAtTime(now) && order.IsActiveAtTime(now)
               from crate in order.OpenPositions()
               select (order, crate),
        ];
    }

    /// <summary>Full, or with whatever it has when the day ends, unless a quest wants it full.</summary>
    static bool TrySendShip(Islander player)
    {
        var (boards, id) = (player.Get<IOrderBoardService>(), OrderboardSlotType.Ship.Value);
        if (!boards.TryGetOrderBoardParam(id, out var ship) || !ship.IsActiveAtTime(player.Timestamp)
            || ship.Order.Count == 0) return false;
        var full = ship.CountFulfilledOrders();
        var mayLeaveEarly = player.IsLeaving && full > 0
            && player.Tasks.All(open => open.Task.Kind != QuestTaskKind.SendFullShips);
        if (full < ship.Order.Count && !mayLeaveEarly) return false;
        return player.Do(() => boards.EndOrderBoardAsync(id, Vector2.Zero));
    }

    static bool TryFillByHand(
        Islander player, string button, Id<OrderboardSlotType> board, OrderParam order, OrderPositionParam crate)
    {
        if (!player.Press(button) || player.See<AVehicleOrderBoardDialog>() is not { } dialog) return false;
        var item = dialog.All<OrderBoardItem>().FirstOrDefault(item =>
            item.CurrentData is { } data && data.OrderId == order.OrderId
            && data.OrderPositionParam.PositionId == crate.PositionId);
        player.Press(item);
        if (!order.RewardingPhase && player.See<OrderBoardContextPanel>() is not null)
            player.Press("orders.crate.fill");
        player.LookUp();
        return !Open(player, board).Contains((order, crate));
    }
}
