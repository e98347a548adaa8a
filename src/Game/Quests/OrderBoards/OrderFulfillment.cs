/*
 * Carries one delivery from the tap to its rewards. It blocks repeats, lets OrderChecks find the
 * order and settle costs and storage, sends the request that suits the board type, and only after
 * an answer drops the pellets, starts the cooldown and sends the events. Any refusal on the way
 * returns false with no rewards shown.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Delivers an order, or fills or unpacks one crate.</summary>
sealed class OrderFulfillment : GameService
{
    /// <summary>
    /// The position is part of the key, so two crates of one order can be delivered at the same
    /// time.
    /// </summary>
    readonly HashSet<(int Board, int Order, int Position)> underway = [];

    /// <summary>The same goods aren't delivered again while the first delivery waits for its answer.</summary>
    public async Task<bool> FulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, Vector2 itemPosition)
    {
        var boards = Get<IOrderBoardService>();
        var delivery = (boardId, orderId, positionId);
        // Entered before the first await, so a second tap finds it. The removal is set up only
        // after a successful Add; otherwise a refused repeat would free the entry of the first
        // delivery.
        if (!underway.Add(delivery)) return false;
        using var _ = new DisposeAction(() => underway.Remove(delivery));
        if (Get<OrderChecks>().FindActiveOrder(boards, boardId, orderId) is not { } order) return false;
        var type = Get<OrderBoardStore>().Find(boardId)!.Type;
        if (await Get<OrderChecks>().CheckAsync(type, order, positionId, paymentType) is not { } missing) return false;

        // Customers take the whole order, so their request has neither position nor payment type.
        // Pellets are turned off in both requests because OrderPellets drops them below.
        object? answer = type.UseCustomerOrderCommands
            ? await Get<IPlayerRequests>().AskAsync(
                new FulfillCustomerOrderRequest { BalancingId = boardId, OrderId = orderId, MissingItem = { missing } },
                itemPosition, dropsPellets: false)
            : await Get<IPlayerRequests>().AskAsync(
                new FulfillOrderRequest
                {
                    BalancingId = boardId, OrderId = orderId, PositionId = positionId,
                    PaymentTypeId = (int)paymentType, MissingItem = { missing },
                },
                itemPosition, dropsPellets: false);
        if (answer is null) return false;

        Get<OrderPellets>().Drop(answer, type, order, positionId, itemPosition);
        Get<OrderBoardEntities>().SetOrderCooldownState(type);
        Events.SendEvent(new OrderBoardItemFulfilled());
        if (order.RewardingPhase) Events.SendEvent(new OrderBoardRewardCollected());
        // The order is looked up again and compared with the one from before the delivery: if it
        // was rewarding and no longer is, its last reward has been collected. An order that can't
        // be found sends no event.
        if (order.RewardingPhase && boards.TryGetOrderById(boardId, orderId, out var next) && !next.RewardingPhase)
            Events.SendEvent(new AllOrderRewardPositionsFulfilledEvent(boardId, orderId));
        return true;
    }
}
