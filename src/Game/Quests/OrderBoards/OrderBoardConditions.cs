/*
 * Builds conditions about one board that tutorials, guidance and views can wait on. Each public
 * method wraps a yes-or-no test in an EventCondition through When, and On names the events that
 * can change the answer. The tests read the clock, the stock and the board through properties when
 * they run, so they don't hold on to a board that has since been replaced.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>
/// The number is an index into the type's list of player levels, so the values must keep that
/// list's order.
/// </summary>
public enum OrderBoardSlotLevelType { LevelOne = 0, LevelTwo = 1, LevelThree = 2 }

/// <summary>What tutorials, guidance and views can wait for on one of the player's boards.</summary>
public sealed class OrderBoardConditions(Stage stage, Id<OrderboardSlotType> board)
{
    int Now => stage.Tools.Get<ITimeService>().CurrentUtcTimestampInt;

    IInventory Inventory => stage.Tools.Get<IPlayerInventoryService>();

    OrderboardSlotType Type => stage.Tools.Get<IBalancingDataService>().Current.OrderboardSlots[board];

    OrderBoardParam? Board =>
        stage.Tools.Get<IOrderBoardService>().TryGetOrderBoardParam(board.Value, out var param) ? param : null;

    /// <summary>
    /// An unknown board, order or position counts as not completed, so with shouldBeCompleted false
    /// the condition holds for those too.
    /// </summary>
    public AScriptableCondition HasCompletedOrderBoardPositionCondition(
        int orderId, int positionId, bool shouldBeCompleted = true) =>
        When(() => IsCompleted(orderId, positionId) == shouldBeCompleted).On<OrderBoardUpdatedEvent>();

    public AScriptableCondition IsOrderActiveCondition(int orderId, bool shouldBeActive = true) =>
        When(() => (Board?.Find(orderId)?.IsActiveAtTime(Now) ?? false) == shouldBeActive)
            .On<OrderAvailabilityChangedEvent>();

    /// <summary>False either way for a board that the player doesn't have.</summary>
    public AScriptableCondition IsOrderBoardAvailableCondition(bool shouldBeAvailable = false) =>
        When(() => Board?.IsActiveAtTime(Now) == shouldBeAvailable)
            .On<OrderAvailabilityChangedEvent>(change => change.OrderBoardBalancingId == board.Value);

    /// <param name="orderId">None for any order.</param>
    /// <param name="positionId">None for the whole order, or its first crate where crates go one by one.</param>
    public AScriptableCondition OrderBoardCompletableCondition(
        int? orderId = null, int? positionId = null, bool shouldBeCompletable = true) =>
        WithGoodsAndOrders(() => shouldBeCompletable == (Board?.Order ?? []).Any(order =>
            (orderId is null ? order.Position.Count > 0 : order.OrderId == orderId) && CheckOrder(order, positionId)));

    /// <summary>
    /// The flag turns the test round: a filled crate gives true != false and holds, while with
    /// checkForUncompleted it gives true != true and doesn't.
    /// </summary>
    public AScriptableCondition OrderBoardPositionCompletedCondition(
        int orderId, int positionId, bool checkForUncompleted = false) =>
        When(() => IsCompleted(orderId, positionId) != checkForUncompleted)
            .On<OrderBoardItemFulfilled>().On<OrderBoardUpdatedEvent>().On<OrderAvailabilityChangedEvent>();

    /// <summary>
    /// Only an order in its rewarding phase has crates to unpack, and an open one is still packed.
    /// </summary>
    public AScriptableCondition OrderBoardPositionRewardCollectableCondition(
        int orderId, int positionId, bool shouldBeCollectable = true) =>
        WithGoodsAndOrders(() => shouldBeCollectable == (Board?.Find(orderId) is { RewardingPhase: true } order
            && order.Find(positionId) is { State: OrderPositionStateType.PositionOpen }));

    /// <summary>
    /// LevelThree skips two entries and tests the third. If the list is shorter, Any finds nothing
    /// and the answer is false instead of an exception.
    /// </summary>
    public AScriptableCondition OrderBoardSlotUnlockedCondition(OrderBoardSlotLevelType slot) =>
        When(() => Type.PlayerLevelsToGetSlotResource.Skip((int)slot).Take(1)
            .Any(level => stage.Tools.Get<IPlayerService>().PlayerLevel.Current >= level))
            .On<PlayerLevelChangedEvent>();

    bool IsCompleted(int orderId, int positionId) =>
        Board?.Find(orderId)?.Find(positionId)?.IsAlreadyFulfilled() ?? false;

    /// <summary>
    /// Without a position, a type that takes only whole orders needs goods for all crates.
    /// Otherwise one crate decides, and an order without a matching crate gives null, which counts
    /// as false.
    /// </summary>
    bool CheckOrder(OrderParam order, int? positionId) => positionId is null && Type.OnlyWholeOrdersAreFulfillable
        ? order.CanOrderBeFulfilled(Now, Inventory)
        : order.Position.FirstOrDefault(position => positionId is null || position.PositionId == positionId)
            ?.CanOrderPositionBeFulfilled(Inventory) == true;

    /// <summary>
    /// Goods, the board's content and the passing of time can each change these answers, hence
    /// three events.
    /// </summary>
    EventCondition WithGoodsAndOrders(Func<bool> isTrue) =>
        When(isTrue).On<InventoryChangedEvent>().On<OrderBoardUpdatedEvent>().On<OrderAvailabilityChangedEvent>();

    EventCondition When(Func<bool> isTrue) => new(stage.Events, isTrue);
}
