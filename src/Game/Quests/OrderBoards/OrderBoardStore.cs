/*
 * Holds one OrderBoardData per board id and brings it up to date when a server answer, provided
 * help or a timer calls for it. Server data and help go into the unbuffed board; Update then
 * derives the buffed one, shows its entities, sets the next timer and sends the events. The timer
 * calls back into Update, which sets the timer again, so a board follows its own schedule between
 * answers. Once its time is over, the callback asks OrderBoardUpdater to dismiss it. Inventory
 * changes refresh only the fulfillment status.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Keeps the player's boards, with their timers and entities, and announces every change.</summary>
sealed class OrderBoardStore : GameService
{
    /// <summary>Seconds until a board that should have ended is asked about again.</summary>
    const int RenewalRetry = 5;

    readonly Dictionary<int, OrderBoardData> boards = [];

    public IReadOnlyCollection<OrderBoardData> All => boards.Values;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public OrderBoardData? Find(int boardId) => boards.GetValueOrDefault(boardId);

    /// <summary>Boards that aren't listed go, without an event.</summary>
    public void SetOrderBoards(IReadOnlyList<OrderBoardParam> all, bool shouldForceAnimationProgress)
    {
        foreach (var board in all) SetOrderBoard(board, shouldForceAnimationProgress);
        // The ids are listed before the first removal, because Remove changes the dictionary they
        // come from. With boards 1, 2 and 3 held and 1 and 3 sent, board 2 goes; an empty list
        // removes them all.
        foreach (var gone in boards.Keys.Except(all.Select(board => board.BalancingId)).ToList()) Remove(gone);
    }

    public void SetOrderBoard(OrderBoardParam board, bool shouldForceAnimationProgress = false)
    {
        if (Design.OrderboardSlots.Find(new(board.BalancingId)) is not { } type)
        {
            Log.Error<OrderBoardService>(
                $"Order board with balancing id {board.BalancingId} is not found in balancing assets!");
            return;
        }

        // A known board keeps its data object, and with it its timer and its last status. Only a
        // new one is given the timer callback.
        var data = Find(board.BalancingId) ?? (boards[board.BalancingId] = new(type, OnAvailabilityTimerTriggered));
        data.Unbuffed = board;
        Update(data, shouldForceAnimationProgress);
    }

    public void Remove(int boardId)
    {
        // An unknown id ends here, so removing a board twice does no harm.
        if (!boards.Remove(boardId, out var data)) return;
        Get<ITimerService>().CancelTimer(data);
        Get<OrderBoardEntities>().DestroyOrderBoardEntitiesByOrderBoardId(boardId);
    }

    public void ApplyHelp(OrderHelpUpdateResponse help)
    {
        if (Find(help.BalancingId) is not { } data)
            Log.Error<OrderBoardService>(
                $"Could not find the order board for a Help Update! Order Board Id: {help.BalancingId}");
        else if (data.Unbuffed.Find(help.OrderId)?.Find(help.PositionId) is not { } position)
            Log.Error<OrderBoardService>("Could not process the Order Help Update with the data of Order Board Id: "
                + $"{help.BalancingId}; Order Id: {help.OrderId}; Position Id: {help.PositionId}");
        else
        {
            // The position is changed within the unbuffed board; Update then sets OrderBoardParam
            // anew.
            position.State = OrderPositionStateType.PositionHelpProvided;
            position.FulfillingPlayerId = help.PlayerId;
            Update(data);
        }
    }

    /// <summary>Shows the board as it is at this second and with the present buffs.</summary>
    public void Update(OrderBoardData data, bool shouldForceAnimationProgress = false)
    {
        // One reading of the clock serves both the timer and the availability changes, so they
        // agree on the second.
        var now = Now;
        data.OrderBoardParam = data.Shown.WithBuffs(data.Type, Get<IBuffService>().Active.Current);
        Get<OrderBoardEntities>().Show(data, shouldForceAnimationProgress);
        Arm(data, now);
        foreach (var change in data.TakeAvailabilityChanges(now)) Events.SendEvent(change);
        UpdateFulfillmentStatus(data);
        // Goes out last, so that listeners find entities, timer and fulfillment status already in
        // step.
        Events.SendEvent(new OrderBoardUpdatedEvent(data.OrderBoardParam));
    }

    protected override void Initialize() => Events.AddListener<InventoryChangedEvent>(_ =>
    {
        // Works on a copy, as a listener to the status event may add a board during the loop.
        foreach (var data in boards.Values.ToList()) UpdateFulfillmentStatus(data);
    });

    void UpdateFulfillmentStatus(OrderBoardData data)
    {
        var can = data.CanFulfillAnything(Now, Get<IPlayerInventoryService>());
        if (can == data.CanAtLeastOneOrderBeCompleted) return;
        data.CanAtLeastOneOrderBeCompleted = can;
        Events.SendEvent(new AnyOrderCanBeFulFilledStatusChangedEvent(data.Id, can));
    }

    void Arm(OrderBoardData data, int now)
    {
        // A board that has run out is woken again after the retry time: at second 100 it is set
        // for 105. Otherwise its own next change counts, and null means that no timer is needed.
        var next = HasRunOut(data, now) ? new(0, false, now + RenewalRetry) : data.Unbuffed.NextChange(now);
        data.NextChange = next ?? default;
        if (next is null) Get<ITimerService>().CancelTimer(data);
        else Get<ITimerService>().UpdateScheduledTimer(data);
    }

    /// <summary>
    /// Update has already set the retry when the dismissal is asked for, so a board that is still
    /// here five seconds later asks again.
    /// </summary>
    void OnAvailabilityTimerTriggered(OrderBoardData data)
    {
        Update(data);
        if (HasRunOut(data, Now)) Get<OrderBoardUpdater>().DismissOrderBoardInBackground(data.Id);
    }

    /// <summary>The time of a ship or of a plane's rewards is over. Customers stay until sent away.</summary>
    static bool HasRunOut(OrderBoardData data, int now) =>
        data.Unbuffed is { Fixed: false, EndTime: > 0 and var end } && now >= end
        || (!data.Type.UseCustomerOrderCommands && data.Unbuffed.Order.Any(order => order.IsExpired(now)));
}
