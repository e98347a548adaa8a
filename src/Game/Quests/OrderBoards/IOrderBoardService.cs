using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

public sealed record OrderBoardUpdatedEvent(OrderBoardParam UpdatedOrderBoard) : IGameEvent;

/// <param name="OrderId">0 for the board itself.</param>
public sealed record OrderAvailabilityChangedEvent(
    int OrderBoardBalancingId, int OrderId, bool IsAvailable, int AvailabilityChangeTimestamp) : IGameEvent;

public sealed record AnyOrderCanBeFulFilledStatusChangedEvent(
    int OrderBoardBalancingId, bool AtLeastOnOrderCanBeFulfilled) : IGameEvent;

/// <summary>The orders of market, ship, plane and an event's customers. Boards go by the id of their design.</summary>
public interface IOrderBoardService
{
    bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board);

    bool CanBeAnyOrderFulfilled(int orderBoardBalancingId);

    bool HasUncollectedHelp(int orderBoardBalancingId);
}
