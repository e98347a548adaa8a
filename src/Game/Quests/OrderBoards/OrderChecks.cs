/*
 * Decides whether a delivery may go ahead, before any request is sent. FindActiveOrder looks the
 * order up in the board service it is given, so the same check serves own and visited boards.
 * CheckAsync then works out the costs, has the player's inventory checked against them and, if
 * that is met, checks the storage space for the rewards. Its result separates a refusal, which is
 * null, from a delivery that needs no purchase, which is an empty sequence.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>What is asked before a delivery, on the own boards and on visited ones.</summary>
sealed class OrderChecks : GameService
{
    IInventoryRequirements Inventory => Get<IRequirementService>().PlayerInventory;

    /// <summary>Null, with a line in the log, unless the order can be worked on now.</summary>
    public OrderParam? FindActiveOrder(IOrderBoardService boards, int boardId, int orderId)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        if (!boards.TryGetOrderById(boardId, orderId, out var order))
            Log.Error<OrderBoardService>(
                $"Cannot fulfill order because did not find order with id {orderId} on board {boardId}");
        else if (!order.IsActiveAtTime(now))
            Log.Warning<OrderBoardService>(
                $"Cannot fulfill order because it is only available in {order.StartTime - now} seconds");
        else return order;
        return null;
    }

    /// <summary>The goods that the player has agreed to buy; null if the delivery is off.</summary>
    public async Task<IEnumerable<ItemParam>?> CheckAsync(
        OrderboardSlotType type, OrderParam order, int positionId, OrderPaymentType paymentType, bool isHelp = false)
    {
        // Positions without a requirement cost nothing, and CostOf relies on their being left out
        // here.
        var crates = order.OpenPositions(positionId).Where(position => position.Requirement is not null);
        // An advertisement pays for everything, so nothing is asked of the inventory. With
        // coupons, two open crates cost two entries of one coupon each.
        var costs = paymentType == OrderPaymentType.Advertisement
            ? []
            : crates.Select(crate => CostOf(type, crate, paymentType)).ToList();
        List<ItemTransaction> missing = [];
        // The order matters: the first check fills the list of missing items, and storage is
        // looked at only once the costs are met.
        return await Inventory.InventoryItemsAvailableRequirementCheck(costs).WithMissingItems(missing).IsMetAsync()
            && (await CheckStorageAsync(type, order, positionId, isHelp)).IsMet()
                ? missing.ToRepeatedItemParams()
                : null;
    }

    /// <param name="isHelp">A helper gets the crate's rewards, but never those of the order.</param>
    public Task<RequirementStatus> CheckStorageAsync(
        OrderboardSlotType type, OrderParam order, int positionId, bool isHelp = false)
    {
        var rewards = order.OpenPositions(positionId).SelectMany(position => position.Reward);
        // The order's own reward needs room only if this delivery completes the order: as a whole
        // (position 0), or by its last open crate where the type completes orders by itself. With
        // crate 1 filled and crate 2 open, delivering 2 adds the order's reward on such a type,
        // but only the crate's on others.
        var completes =
            positionId == 0 || (type.WillAutoCompleteOrders && order.WillClosingPositionCompleteOrder(positionId));
        if (completes && !isHelp) rewards = rewards.Concat(order.Reward);
        return Inventory.InventoryItemsStorageSpaceAvailableCheck(rewards.Select(item => item.ToItemTransaction()))
            .CheckAsync();
    }

    /// <summary>
    /// A coupon replaces the goods only where the type defines one. Any other payment that isn't
    /// the default cost is logged and still yields the crate's goods.
    /// </summary>
    static ItemTransaction CostOf(OrderboardSlotType type, OrderPositionParam crate, OrderPaymentType paymentType)
    {
        if (paymentType == OrderPaymentType.Coupon && type.CouponType is { } coupon) return new(coupon, 1);
        if (paymentType != OrderPaymentType.DefaultCost)
            Log.Error<OrderBoardService>($"No requirement item param defined for payment type {paymentType}");
        return crate.Requirement.ToItemTransaction();
    }
}
