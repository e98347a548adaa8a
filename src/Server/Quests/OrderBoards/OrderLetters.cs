/*
 * Puts news from the order boards into players' inboxes. The two reward methods attach what a ship
 * or plane still owed and name the board, and for a plane its order, so that the client can
 * describe it; an empty list ends them early. The two help methods tell an owner who helped, and
 * tell a helper whom they helped. Rewards arrive here already credited and summed up, as
 * OrderRenewal does before it calls.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>The letters that order boards write. A vehicle that has nothing to pay writes none.</summary>
sealed class OrderLetters(InboxFeature inbox)
{
    /// <summary>
    /// The end time is a parameter because board.EndTime is the next ship's by now: EndOverdue runs
    /// SendShip, which brings that ship, before this call.
    /// </summary>
    public void SendShipRewards(Player player, Board board, int endTime, IReadOnlyList<ItemTransaction> rewards)
    {
        if (rewards.Count == 0) return;
        inbox.Send(player.Id, new(InboxMessageType.ShipCompletedMessage)
        {
            Title = new InboxMessageShipCompletedTitleParam { BalancingId = board.Type.Value },
            Body = new InboxMessageShipCompletedBodyParam
            {
                BalancingId = board.Type.Value, OrderBoardEndTime = endTime,
            },
            Attachments = rewards,
        });
    }

    public void SendPlaneRewards(Player player, Board board, Order plane, IReadOnlyList<ItemTransaction> rewards)
    {
        if (rewards.Count == 0) return;
        inbox.Send(player.Id, new(InboxMessageType.PlaneCompletedMessage)
        {
            Title = new InboxMessagePlaneCompletedTitleParam { BalancingId = board.Type.Value, OrderId = plane.Id },
            Body = new InboxMessagePlaneCompletedBodyParam
            {
                BalancingId = board.Type.Value, OrderId = plane.Id, OrderBoardEndTime = plane.EndTime,
            },
            Attachments = rewards,
        });
    }

    public void SendHelpNotice(Player owner, Player helper) =>
        inbox.Send(owner.Id, new(InboxMessageType.HelpFulfillOrder)
        {
            Title = new InboxMessageHelpFulfillOrderTitleParam(),
            Body = new InboxMessageHelpFulfillOrderBodyParam { PlayerId = helper.Id, PlayerName = helper.Profile.Name },
        });

    /// <summary>
    /// The helper's id is enough, since the text names the owner.
    /// </summary>
    public void SendThanks(Player owner, long helper) =>
        inbox.Send(helper, Letter.FromTexts("letters.thanks", owner.Profile.Name));
}
