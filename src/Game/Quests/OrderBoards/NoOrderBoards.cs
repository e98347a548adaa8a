/*
 * Knows no board: a lookup fails with null, nothing can be fulfilled and no help waits, so callers
 * need no special case for a game without orders.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The order board service of a game without orders.</summary>
sealed class NoOrderBoards : IOrderBoardService
{
    public bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board)
    {
        board = null;
        return false;
    }

    public bool CanBeAnyOrderFulfilled(int orderBoardBalancingId) => false;

    public bool HasUncollectedHelp(int orderBoardBalancingId) => false;
}
