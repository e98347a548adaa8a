using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>The boards that are open to the player. All rewards are stored without buffs.</summary>
sealed class OrdersState : IPlayerState
{
    public static string Domain => "orders";

    public List<Board> Boards { get; init; } = [];

    /// <summary>How many of the slots that come with levels the player has got.</summary>
    public Dictionary<Id<OrderboardSlotType>, int> GrantedSlots { get; init; } = [];
}

sealed class Board
{
    public Id<OrderboardSlotType> Type { get; init; }

    /// <summary>When the ship arrives; 0 for boards that are always there.</summary>
    public int StartTime { get; set; }

    public int EndTime { get; set; }

    public List<Order> Orders { get; init; } = [];

    /// <summary>One more is reached with each complete order.</summary>
    public List<Position> Steps { get; init; } = [];

    public Order Order(int id) => Orders.Find(order => order.Id == id) ?? throw new Refused(StatusCode.InvalidOrderId);

    public bool IsFull() => Orders.Count > 0 && Orders.TrueForAll(order => order.IsComplete());

    public IEnumerable<Position> ReachedSteps() =>
        Steps.Where((_, step) => ShipRewards.IsReached(step, Orders.Count(order => order.IsComplete())));

    public void Replace(Order next) => Orders[Orders.FindIndex(order => order.Id == next.Id)] = next;
}

sealed class Order
{
    /// <summary>The number of its slot, from 1.</summary>
    public int Id { get; init; }

    public int StartTime { get; set; }

    /// <summary>0 = never.</summary>
    public int EndTime { get; set; }

    public List<Position> Positions { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public int Points { get; init; }

    /// <summary>It can't be dismissed.</summary>
    public bool IsFixed { get; init; }

    /// <summary>A video pays it.</summary>
    public bool IsAd { get; init; }

    /// <summary>A plane has delivered it, and its positions hold what that brings back.</summary>
    public bool IsRewarding { get; init; }

    public Id<NpcType>? Customer { get; init; }

    public Position Position(int id) =>
        Positions.Find(position => position.Id == id) ?? throw new Refused(StatusCode.InvalidPositionId);

    public bool IsComplete() => Positions.TrueForAll(position => position.IsClosed());

    public IReadOnlyList<ItemTransaction> Goods() =>
        [.. Positions.Select(position => position.Requirement).OfType<ItemTransaction>()];
}

sealed class Position
{
    public int Id { get; init; }
    public ItemTransaction? Requirement { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
    public int Points { get; init; }
    public OrderPositionStateType State { get; set; }

    /// <summary>When help was asked for.</summary>
    public int HelpTime { get; set; }

    /// <summary>Who filled it after help was asked for.</summary>
    public long Helper { get; set; }

    public bool IsClosed() => State is PositionHelpFulfilled or PositionFulfilled;
}
