/*
 * Answers questions about boards, orders and positions straight from the server's messages, with
 * no state of its own. The answers build on each other: a position compares its requirement with
 * the inventory, an order combines its positions with its time window, and a board looks across
 * its orders. NextChange finds the moment for a timer to wait for, and WithBuffs makes the copy
 * with the rewards that the player is to see.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>What boards, orders and positions mean. Times are the server's seconds.</summary>
public static class OrderBoardExtensions
{
    /// <summary>
    /// A fixed board has no end, which is passed to the time window as 0.
    /// </summary>
    extension(OrderBoardParam board)
    {
        /// <summary>A board is still active in its last second.</summary>
        public bool IsActiveAtTime(int time) =>
            new TimeWindow(board.StartTime, board.Fixed ? 0 : board.EndTime).ContainsThroughEnd(time);

        public OrderParam? Find(int orderId) => board.Order.FirstOrDefault(order => order.OrderId == orderId);

        // Id 0 asks for the first order, and an order that itself has id 0 matches whatever is
        // asked. Null if nothing matches.
        public OrderParam? FindOrFirst(int orderId) =>
            board.Order.FirstOrDefault(order => orderId == 0 || order.OrderId == 0 || order.OrderId == orderId);

        public IEnumerable<OrderPositionParam> Positions() => board.Order.SelectMany(order => order.Position);

        // An order without positions counts as fulfilled, as it has none open.
        public int CountFulfilledOrders() => board.Order.Count(order => order.AreAllPositionsFulfilled());

        public bool IsAnyOrderPositionFulfilled() => board.Positions().Any(position => position.IsAlreadyFulfilled());

        /// <summary>The earliest start or end that lies ahead; among equals the board's, then the first.</summary>
        public OrderBoardNextChangeAvailability? NextChange(int now)
        {
            // Until the board starts, its orders' times don't matter.
            if (now < board.StartTime) return new(0, WillBeAvailable: true, board.StartTime);
            // The board's end goes in first because MinBy keeps the first of equals.
            List<OrderBoardNextChangeAvailability> changes = board.Fixed ? [] : [new(0, false, board.EndTime)];
            foreach (var order in board.Order)
            {
                changes.Add(new(order.OrderId, WillBeAvailable: true, order.StartTime));
                if (!order.Fixed) changes.Add(new(order.OrderId, WillBeAvailable: false, order.EndTime));
            }

            // A moment equal to now counts as past. At 100, a change at 100 is dropped and one at
            // 101 stays.
            changes.RemoveAll(change => change.EndTimestamp <= now);
            return changes.Count > 0 ? changes.MinBy(change => change.EndTimestamp) : null;
        }

        /// <summary>A copy whose rewards are what the server will pay. Event rewards and options don't grow.</summary>
        public OrderBoardParam WithBuffs(OrderboardSlotType type, IReadOnlyList<BuffType> buffs)
        {
            // The buffs go on a copy, so the server's amounts stay as they were and a second call
            // doesn't add buffs to buffed rewards.
            var copy = board.Clone();
            var positions = copy.Positions().Concat(copy.Reward);
            var rewards = copy.Order.SelectMany(order => order.Reward).Concat(positions.SelectMany(at => at.Reward));
            foreach (var reward in rewards) reward.Amount = type.BuffedReward(reward.ToItemTransaction(), buffs).Amount;
            return copy;
        }
    }

    extension(OrderParam order)
    {
        /// <summary>An order is over in its last second.</summary>
        public bool IsActiveAtTime(int time) => time >= order.StartTime && !order.IsExpired(time);

        // With an end at 200, an order is active at 199 and expired at 200, whereas a board with
        // that end is still active at 200.
        public bool IsExpired(int time) => !order.Fixed && new TimeWindow(0, order.EndTime).HasEnded(time);

        public bool HasJustStarted(int time) => time == order.StartTime;

        public OrderPositionParam? Find(int positionId) =>
            order.Position.FirstOrDefault(position => position.PositionId == positionId);

        /// <param name="positionId">0 for all.</param>
        public IEnumerable<OrderPositionParam> OpenPositions(int positionId = 0) => order.Position.Where(position =>
            position.IsNotAlreadyFulfilled() && (positionId == 0 || position.PositionId == positionId));

        // Filled positions are included, and those without a requirement are left out.
        public IReadOnlyList<ItemTransaction> Requirements() =>
            [.. order.Position.Select(position => position.Requirement?.ToItemTransaction()).OfType<ItemTransaction>()];

        public bool AreAllPositionsFulfilled() => !order.OpenPositions().Any();

        // With 2 and 3 open, closing 3 gives false; with only 3 open it gives true.
        public bool WillClosingPositionCompleteOrder(int positionId) =>
            order.OpenPositions().ToList() is [var last] && last.PositionId == positionId;

        // A position that is already filled can't be filled again, so a partly filled order gives
        // false here.
        public bool CanOrderBeFulfilled(int time, IInventory inventory) => order.IsActiveAtTime(time)
            && order.Position.All(position => position.CanOrderPositionBeFulfilled(inventory));

        // Not the opposite of CanOrderBeFulfilled: an order that isn't active gives false for
        // both.
        public bool DoesOrderHaveAtLeastOneMissingResource(int time, IInventory inventory) => order.IsActiveAtTime(time)
            && order.Position.Any(position => position.DoesOrderPositionHaveMissingResources(inventory));
    }

    extension(OrderPositionParam position)
    {
        public bool IsAlreadyFulfilled() => position.State is PositionHelpFulfilled or PositionFulfilled;

        public bool IsNotAlreadyFulfilled() => !position.IsAlreadyFulfilled();

        // Holding exactly the needed amount is enough. A position without a requirement lacks
        // nothing.
        public bool DoesOrderPositionHaveMissingResources(IInventory inventory) => position.IsNotAlreadyFulfilled()
            && position.Requirement?.ToItemTransaction() is { } needed
            && inventory.GetAmount(needed.Item) < needed.Amount;

        public bool CanOrderPositionBeFulfilled(IInventory inventory) =>
            position.IsNotAlreadyFulfilled() && !position.DoesOrderPositionHaveMissingResources(inventory);
    }
}
