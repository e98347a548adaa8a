/*
 * Gives a tutorial guidance conditions about order boards. They rest on guidance.Hear, which ties
 * a condition to an event type; some pass no handler of their own, the others set IsTrue in one.
 * Those handlers use |=, so a later event that doesn't match can't turn a true condition false
 * again.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>What happens to orders, from the question on.</summary>
public static class OrderQuestions
{
    extension(GuidanceController guidance)
    {
        public HeardCondition OrderBoardCooldownSkippedCondition() => guidance.Hear<OrderBoardCooldownSkipped>();

        public HeardCondition OrderBoardItemFulfilledCondition() => guidance.Hear<OrderBoardItemFulfilled>();

        public HeardCondition OrderBoardRewardCollectedCondition() => guidance.Hear<OrderBoardRewardCollected>();

        /// <param name="orderId">The number of its slot at the market, from 1.</param>
        public HeardCondition OrderBoardEntrySelectedCondition(int orderId) =>
            guidance.Hear<OrderBoardEntrySelectedEvent>((condition, selected) =>
                condition.IsTrue |= selected.OrderId == orderId);

        /// <summary>Whether the wait for an order is over, by time or for gems.</summary>
        public HeardCondition OrderIsActiveCondition(Id<OrderboardSlotType> orderBoardBalancingId, int orderId)
        {
            var boards = guidance.Get<IOrderBoardService>();
            var time = guidance.Get<ITimeService>();
            // A missing order is only logged: the condition is returned all the same, and
            // HasStarted looks the order up anew at each event, so it can still turn true later.
            if (!boards.TryGetOrderById(orderBoardBalancingId.Value, orderId, out _))
                Log.Error(nameof(OrderIsActiveCondition), "Could not get the status of the specified order! "
                    + $"OrderBoardId: {orderBoardBalancingId.Value}; OrderId: {orderId}");
            var condition = guidance.Hear<OrderAvailabilityChangedEvent>((condition, _) =>
                condition.IsTrue |= HasStarted());
            // The order may be due already, so the answer is taken once without waiting for an
            // event. A start time of 100 counts from timestamp 100 on.
            condition.IsTrue = HasStarted();
            return condition;

            bool HasStarted() => boards.TryGetOrderById(orderBoardBalancingId.Value, orderId, out var order)
                && time.CurrentUtcTimestampInt >= order.StartTime;
        }
    }
}
