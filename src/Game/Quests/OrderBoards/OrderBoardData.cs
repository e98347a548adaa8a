using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using ITimer = Kestrel.Tidewood.Engine.Time.ITimer;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>One of the player's boards, and what was last announced about it.</summary>
sealed class OrderBoardData(OrderboardSlotType type, Action<OrderBoardData> timerEnded) : ITimer
{
    Dictionary<int, (bool IsActive, bool IsRewarding)> announced = [];
    bool? wasActive;

    public OrderboardSlotType Type => type;

    public int Id => type.Id.Value;

    /// <summary>As the server told it.</summary>
    public OrderBoardParam Unbuffed { get; set; } = new();

    /// <summary>The only order that the player is to see; null = all.</summary>
    public int? OnlyOrder { get; set; }

    /// <summary>The same without the orders that are set aside.</summary>
    public OrderBoardParam Shown
    {
        get
        {
            if (OnlyOrder is not { } shown) return Unbuffed;
            var board = Unbuffed.Clone();
            board.Order.Clear();
            board.Order.Add(Unbuffed.Order.Where(order => order.OrderId == shown));
            return board;
        }
    }

    /// <summary>As it shows, with the player's buffs.</summary>
    public OrderBoardParam OrderBoardParam { get; set; } = new();

    public bool CanAtLeastOneOrderBeCompleted { get; set; }

    /// <summary>What its timer waits for.</summary>
    public OrderBoardNextChangeAvailability NextChange { get; set; }

    int ITimer.EndTimestamp => NextChange.EndTimestamp;

    string ITimer.Name => $"OrderBoardAvailability[{Id}]";

    void ITimer.CallbackAfterTimerIsDone() => timerEnded(this);

    public bool CanFulfillAnything(int now, IInventory inventory) =>
        OrderBoardParam.IsActiveAtTime(now) && OrderBoardParam.Order.Any(order => type.OnlyWholeOrdersAreFulfillable
            ? order.CanOrderBeFulfilled(now, inventory)
            : order.IsActiveAtTime(now) && order.Position.Any(crate => crate.CanOrderPositionBeFulfilled(inventory)));

    /// <summary>
    /// What has begun or ended since the last call. If the board itself has, that says it all. An order that is new on
    /// the board is told as available, even if it has yet to begin: its start is told in its turn.
    /// </summary>
    public List<OrderAvailabilityChangedEvent> TakeAvailabilityChanges(int now)
    {
        var board = OrderBoardParam;
        var before = announced;
        announced = board.Order.DistinctBy(order => order.OrderId)
            .ToDictionary(order => order.OrderId, order => (order.IsActiveAtTime(now), order.RewardingPhase));

        var isActive = board.IsActiveAtTime(now);
        if (wasActive != isActive)
        {
            wasActive = isActive;
            return [new(Id, 0, isActive, !isActive ? board.StartTime : board.Fixed ? 0 : board.EndTime)];
        }

        List<OrderAvailabilityChangedEvent> changes = [];
        foreach (var order in board.Order)
        {
            var state = announced[order.OrderId];
            var isNew = !before.Remove(order.OrderId, out var was);
            if (!isNew && was == state) continue;
            var hasBegun = isNew || (state.IsActive && !was.IsActive);
            changes.Add(new(Id, order.OrderId, isNew || state.IsActive, hasBegun ? order.EndTime : order.StartTime));
        }

        changes.AddRange(before.Keys.Select(gone => new OrderAvailabilityChangedEvent(Id, gone, false, 0)));
        return changes;
    }
}
