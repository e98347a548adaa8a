using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Nobody orders anything.</summary>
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
