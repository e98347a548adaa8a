using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>The letters that order boards write.</summary>
sealed class OrderLetters
{
    public void SendShipRewards(Player player, Board board, int endTime, IReadOnlyList<ItemTransaction> rewards) { }

    public void SendPlaneRewards(Player player, Board board, Order plane, IReadOnlyList<ItemTransaction> rewards) { }

    public void SendHelpNotice(Player owner, Player helper) { }
}
