/*
 * Sends the requests that dismiss an order or skip a waiting time, after checking that they make
 * sense. Boards and orders are looked up in OrderBoardStore, but nothing here changes them. Both
 * ways of skipping, for an order and for a whole board, meet in SkipAsync, which checks time,
 * advertisement limit and price. Every refusal gives false; all but an unmet price also leave a
 * line in the log here.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Gets rid of an order, or of the wait for the next one.</summary>
sealed class OrderWaits : GameService
{
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public async Task<bool> DismissOrderAsync(int boardId, int orderId)
    {
        if (Get<OrderBoardStore>().Find(boardId) is not { } data)
            return Error($"Cannot dismiss order because did not find order board with id {boardId} in lookup");
        if (data.OrderBoardParam.Find(orderId) is not { } order)
            return Error($"Cannot dismiss order because did not find order with id {orderId} on board {boardId}");
        // An order that hasn't started can be dismissed only where the type allows it.
        if (!data.Type.AllowDismissForInactiveOrders && !order.IsActiveAtTime(Now))
            return Warning($"Cannot dismiss order because it is only available in {order.StartTime - Now} seconds");

        var requests = Get<IPlayerRequests>();
        // Customer boards have a request of their own for the same purpose.
        return data.Type.UseCustomerOrderCommands
            ? await requests.TryAsync(new SkipCustomerOrderRequest { BalancingId = boardId, OrderId = orderId })
            : await requests.TryAsync(new DismissOrderRequest { BalancingId = boardId, OrderId = orderId });
    }

    public async Task<bool> SkipOrderTimerAsync(int boardId, int orderId, OrderPaymentType paymentType)
    {
        if (Get<OrderBoardStore>().Find(boardId) is not { } data || data.OrderBoardParam.Find(orderId) is not { } order)
            return Error($"Cannot skip order timer because did not find order with id {orderId} on board {boardId}");
        // The event below is sent only after a successful skip, and only for orders: skipping a
        // board's timer sends none from here.
        if (!await SkipAsync(data.Type, orderId, order.StartTime, paymentType)) return false;
        Events.SendEvent(new OrderBoardCooldownSkipped());
        return true;
    }

    /// <summary>
    /// Order id 0 in the request stands for the board itself, and the board's start time takes the
    /// place of the order's.
    /// </summary>
    public async Task<bool> SkipOrderBoardTimerAsync(int boardId, OrderPaymentType paymentType) =>
        Get<OrderBoardStore>().Find(boardId) is { } data
            ? await SkipAsync(data.Type, 0, data.OrderBoardParam.StartTime, paymentType)
            : Error($"Cannot skip order board timer because did not find order board with id {boardId}");

    async Task<bool> SkipAsync(OrderboardSlotType type, int orderId, int startTime, OrderPaymentType paymentType)
    {
        // With a start at 100, second 99 can still be skipped, while at 100 the wait is over and
        // the request is refused.
        if (startTime <= Now) return Warning("Cannot skip order timer because it is already available");
        if (paymentType == OrderPaymentType.Advertisement && IsAdSkipLimitReached())
            return Error("Ad Skip Limit Reached, but still tried to skip with ads");
        // The price depends on the seconds left: a start at 190 is priced for 90 seconds at second
        // 100. Other kinds of payment aren't checked for a price here.
        if (paymentType == OrderPaymentType.DefaultCost
            && !await Get<IRequirementService>().CanPayAsync(type.SkipPrice(Design, startTime - Now)))
            return false;
        return await Get<IPlayerRequests>().TryAsync(new SkipOrderTimeRequest
        {
            BalancingId = type.Id.Value, OrderId = orderId, PaymentTypeId = (int)paymentType,
        });
    }

    /// <summary>
    /// A placement without a counter has no limit.
    /// </summary>
    bool IsAdSkipLimitReached() =>
        Design.AdvertisementPlacements[AdvertisementPlacement.SkipOrderTime].ActionCounterId is { } counter
        && Get<IPlayerActionCountersService>().IsActionLimitReached(Design.PlayerActionCounters[counter]);

    /// <summary>
    /// Returns false so that a caller can log and refuse in one expression; Warning does the same
    /// at a lower level.
    /// </summary>
    static bool Error(string text)
    {
        Log.Error<OrderBoardService>(text);
        return false;
    }

    static bool Warning(string text)
    {
        Log.Warning<OrderBoardService>(text);
        return false;
    }
}
