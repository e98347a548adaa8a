/*
 * Looks up the boards stored for a player and turns them into protocol messages. Features first
 * resolve a board id with Find, then an order with ActiveOrder where timing matters, and after
 * their changes build the answer with ToParam. The ToParam overloads nest from board to order to
 * position, and each asks OrderEvents for the event goods at that moment, as these are not stored.
 * Nothing here changes a player's state.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Finds a player's boards and orders, and tells them to clients.</summary>
sealed class OrderBoardReader(DesignData design, Clock clock, OrderEvents events)
{
    /// <summary>
    /// Searches only the stored boards and does not catch up, so a board that is not yet stored is
    /// refused just like an unknown id.
    /// </summary>
    public (Board Board, OrderboardSlotType Type) Find(Player player, int boardId) =>
        player.Get<OrdersState>().Boards.Find(board => board.Type.Value == boardId) is { } found
            ? (found, design.OrderboardSlots[found.Type])
            : throw new Refused(StatusCode.InvalidOrderBoardId);

    /// <summary>Refuses unless the order can be worked on now.</summary>
    public Order ActiveOrder(Board board, int orderId)
    {
        // The start is checked before the end, so an order that is still waiting is reported as
        // not started.
        var order = board.Order(orderId);
        if (!clock.IsOver(order.StartTime)) throw new Refused(StatusCode.OrderNotStarted);
        return new TimeWindow(order.StartTime, order.EndTime).HasEnded(clock.Now)
            ? throw new Refused(StatusCode.OrderHasEnded)
            : order;
    }

    public IEnumerable<OrderBoardParam> AllParams(Player player) =>
        player.Get<OrdersState>().Boards.Select(board => ToParam(player, board));

    public OrderBoardParam ToParam(Player player, Board board)
    {
        var param = new OrderBoardParam
        {
            BalancingId = board.Type.Value, StartTime = board.StartTime, EndTime = board.EndTime,
            Fixed = board.StartTime == 0,
            Order = { board.Orders.Select(order => ToParam(player, board, order)) },
            Reward = { board.Steps.Select(step => ToParam(player, board, step, EventRewardSource.Order)) },
        };
        // Only the freshly built message is marked; the stored steps keep their state. With two of
        // four steps reached, the first two are shown as fulfilled.
        foreach (var step in param.Reward.Take(board.ReachedSteps().Count()))
            step.State = OrderPositionStateType.PositionFulfilled;
        // The possible surprises are shown only on boards with reward steps.
        if (board.Steps.Count > 0) param.RewardOption.Add(Params(design.OrderboardSlots[board.Type].Orders.Surprises));
        return param;
    }

    /// <summary>
    /// The source selects which event entries apply: positions use their own by default, while a
    /// board's steps are passed in as Order. Hidden event goods are left out, so the client does
    /// not learn of them in advance.
    /// </summary>
    public OrderPositionParam ToParam(
        Player player, Board board, Position position, EventRewardSource source = EventRewardSource.OrderPosition) =>
        new()
        {
            PositionId = position.Id, Requirement = position.Requirement?.ToItemParam(), State = position.State,
            FulfillingPlayerId = position.Helper, PointsReward = position.Points, Reward = { Params(position.Reward) },
            EventReward = { Params(events.Rewards(player, board, source, position.Points, withHidden: false)) },
        };

    /// <summary>
    /// An order without a customer is sent with character id 0.
    /// </summary>
    OrderParam ToParam(Player player, Board board, Order order) => new()
    {
        OrderId = order.Id, StartTime = order.StartTime, EndTime = order.EndTime, Fixed = order.IsFixed,
        Ad = order.IsAd, RewardingPhase = order.IsRewarding, NpcCharacterId = order.Customer?.Value ?? 0,
        Position = { order.Positions.Select(position => ToParam(player, board, position)) },
        PointsReward = order.Points, Reward = { Params(order.Reward) },
        EventReward =
        {
            Params(events.Rewards(player, board, EventRewardSource.Order, order.Points, withHidden: false)),
        },
    };

    static IEnumerable<ItemParam> Params(IEnumerable<ItemTransaction> items) =>
        items.Select(item => item.ToItemParam());
}
