/*
 * Offers two nodes that draw nothing themselves: one method ignores its arguments, and the other
 * returns a task that is already completed.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;

sealed class EventResourceRewardDisplay : UiNode
{
    public void ShowEventRewardIfNeeded(IReadOnlyList<ItemParam> rewards, string? key) { }
}

sealed class CustomerOrderBoardProgressBarHandler(OrderboardSlotType board) : UiNode
{
    public Task UpdateProgressBarAsync() => Task.FromResult(board);
}
