using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Brings the next orders, ships and planes, and settles those that go.</summary>
sealed class OrderRenewal(
    DesignData design, Clock clock, BuffFeature buffs, OrderGenerator generator, OrderPayments payments,
    OrderLetters letters)
{
    /// <summary>Puts a new order into the slot, after a wait that buffs may shorten.</summary>
    public void Replace(Player player, Board board, Order order, int wait) =>
        board.Replace(generator.Draw(player, board, order.Id, clock.Now + Buffed(player, board, wait)));

    /// <summary>Draws an order for each empty slot. A lost slot goes once nothing in it would be lost.</summary>
    public void MatchSlots(Player player, Board board)
    {
        var type = design.OrderboardSlots[board.Type];
        var slots = type.OpenSlots(player.Inventory, buffs.Active(player));
        if (type.OrderBoardType == OrderBoardKind.Ship && board.Orders.Count > 0) return;
        while (board.Orders.Count < slots)
            board.Orders.Add(
                generator.Draw(player, board, board.Orders.Count + 1, Math.Max(clock.Now, board.StartTime)));
        while (board.Orders.Count > slots && IsUntouched(board.Orders[^1]))
            board.Orders.RemoveAt(board.Orders.Count - 1);
    }

    public void BringShip(Player player, Board board, int arrival)
    {
        var duration = RulesOf(board).Duration;
        board.StartTime = arrival;
        board.EndTime = duration > 0 ? arrival + duration : 0;
        board.Orders.Clear();
        board.Steps.Clear();
        MatchSlots(player, board);
        board.Steps.AddRange(generator.Steps(board));
    }

    /// <summary>Lets the ship leave at that time, and returns what it pays.</summary>
    public IReadOnlyList<ItemTransaction> SendShip(Player player, Board board, int time)
    {
        var type = design.OrderboardSlots[board.Type];
        var crates = board.Orders.SelectMany(order => order.Positions).ToList();
        List<ItemTransaction> pay = [];
        foreach (var helped in crates.Where(crate => crate.State == PositionHelpProvided))
        {
            helped.State = PositionHelpFulfilled;
            pay.AddRange(payments.Credit(player, board, helped.Reward, helped.Points, EventRewardSource.OrderPosition));
        }

        foreach (var step in board.ReachedSteps())
            pay.AddRange(payments.Credit(player, board, step.Reward, step.Points, EventRewardSource.Order));
        if (board.IsFull() && OrderGenerator.DrawSurprise(player, type.Orders) is { } surprise) pay.Add(surprise);
        if (crates.Exists(crate => crate.IsClosed())) player.Report(new VehicleSent(type, board.IsFull()));

        // Whoever was away for long finds a ship that has only just come.
        BringShip(player, board, Math.Max(clock.Now, time + Buffed(player, board, type.Orders.Cooldown)));
        if (crates.Exists(crate => crate.State == PositionHelpRequested)) player.Report(new HelpNoLongerWanted());
        return pay.Summed();
    }

    public void SendPlane(Player player, Board board, Order order)
    {
        var type = design.OrderboardSlots[board.Type];
        var back = clock.Now + Buffed(player, board, type.Orders.Cooldown);
        board.Replace(generator.Return(player, type.Orders, order, back));
        player.Report(new VehicleSent(type, IsFull: true));
    }

    /// <summary>Ships and planes whose time is over go on without the player, who gets the rewards by letter.</summary>
    /// <param name="hasEnded">Whether an end time counts as reached.</param>
    public void EndOverdue(Player player, Board board, Func<int, bool> hasEnded)
    {
        if (board.EndTime is > 0 and var left && hasEnded(left))
            letters.SendShipRewards(player, board, left, SendShip(player, board, left));

        foreach (var plane in board.Orders.FindAll(order => order is { IsRewarding: true, EndTime: > 0 }))
        {
            if (!clock.IsOver(plane.EndTime)) continue;
            var rewards = plane.Positions.Where(crate => !crate.IsClosed()).SelectMany(crate =>
                payments.Credit(player, board, crate.Reward, crate.Points, EventRewardSource.OrderPosition));
            letters.SendPlaneRewards(player, board, plane, rewards.Summed());
            Replace(player, board, plane, wait: 0);
        }
    }

    OrderRules RulesOf(Board board) => design.OrderboardSlots[board.Type].Orders;

    int Buffed(Player player, Board board, int seconds) =>
        design.OrderboardSlots[board.Type].BuffedWait(seconds, buffs.Active(player));

    static bool IsUntouched(Order order) =>
        !order.IsRewarding && order.Positions.TrueForAll(position => position.State == PositionOpen);
}
