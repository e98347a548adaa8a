/*
 * Keeps a player's order boards in step with the design data, the player's unlocks and the running
 * events. CatchUp does the main work: it drops boards that have closed, grants the slots due by
 * level, adds boards that have opened, and passes each open one to Renew, which lets OrderRenewal
 * fill it and end overdue orders. Level and unlock facts trigger it, and so do listing the boards,
 * showing one and starting customer orders. Buying a slot and matching market slots work on the
 * boards as stored, without catching up first.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Opens and closes the player's boards, keeps an order in each slot, and sells further slots.</summary>
sealed class OrderBoardFeature(
    DesignData design, Clock clock, Cashier cashier, RequirementChecker requirements, OrderBoardReader reader,
    OrderRenewal renewal, OrderEvents events) : Feature
{
    /// <summary>
    /// Can run any number of times: open boards are found again rather than added twice, and
    /// GrantSlots hands out only what is still owed.
    /// </summary>
    public override void CatchUp(Player player)
    {
        var boards = player.Get<OrdersState>().Boards;
        // Also drops boards whose type has left the design data. A dropped board takes its orders
        // with it, so one that opens again later starts empty.
        boards.RemoveAll(board => design.OrderboardSlots.Find(board.Type) is not { } type || !IsOpen(player, type));
        foreach (var type in design.OrderboardSlots)
        {
            // Comes before the check for closed boards, so slots earned by level are granted even
            // while the board itself is closed.
            GrantSlots(player, type);
            var board = boards.Find(known => known.Type == type.Id);
            // Only a missing board needs the check, as the stored ones have just passed it in
            // RemoveAll.
            if (board is null && !IsOpen(player, type)) continue;
            if (board is null) boards.Add(board = new() { Type = type.Id });
            Renew(player, board, type);
        }
    }

    /// <summary>New slots travel with their level; the client then asks for the orders.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is LevelReached or FeatureUnlocked) CatchUp(player);
    }

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.OrderBoard.Add(reader.AllParams(player));

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state) =>
        state.OrderBoard.Add(reader.AllParams(player));

    /// <summary>A board that may have opened just now. Null if it is closed.</summary>
    public OrderBoardParam? Show(Player player, Id<OrderboardSlotType> type)
    {
        CatchUp(player);
        var board = player.Get<OrdersState>().Boards.Find(open => open.Type == type);
        return board is null ? null : reader.ToParam(player, board);
    }

    /// <summary>Catches up once more: a buff or an island may have come within this second.</summary>
    [Command(CommandCode.OrderboardInfo)]
    OrderboardInfoResponse List(Player player, OrderboardInfoRequest request)
    {
        CatchUp(player);
        return new() { OrderBoard = { reader.AllParams(player) } };
    }

    [Command(CommandCode.UnlockOrderboardSlot)]
    UnlockOrderboardSlotResponse BuySlot(Player player, UnlockOrderboardSlotRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        // The number of orders on the board is the index of the next slot for sale: with three
        // orders it is Slot[3], the fourth entry. Past the end of the list there is nothing left
        // to buy.
        if (type.Slot.ElementAtOrDefault(board.Orders.Count) is not { } slot || type.SlotResource is not { } item)
            throw new Refused(StatusCode.MaxLevelReached);
        requirements.Require(player, slot.Requirements);
        // A slot without a cost is not for sale; refusing here keeps it from being handed out for
        // nothing.
        if (slot.Cost.Count == 0) throw new Refused(StatusCode.PlayerLevelTooLow);
        cashier.Pay(player, slot.Cost, request.MissingItem);
        // The bought slot is an inventory item, so it has to be in the inventory before the
        // board's slots are matched.
        player.Inventory.Adjust(new ItemTransaction(item, 1));
        renewal.MatchSlots(player, board);
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    [Command(CommandCode.UnlockMarketOrderBoardSlots)]
    UnlockMarketOrderBoardSlotsResponse MatchMarketSlots(Player player, UnlockMarketOrderBoardSlotsRequest request)
    {
        var (board, _) = reader.Find(player, OrderboardSlotType.Market.Value);
        renewal.MatchSlots(player, board);
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    [Command(CommandCode.StartEventCustomerOrderBoard)]
    StartEventCustomerOrderBoardResponse StartCustomers(Player player, StartEventCustomerOrderBoardRequest request)
    {
        CatchUp(player);
        // Takes the first open board that uses customer commands. Renew leaves an empty board
        // alone when its type wants a manual start, so this command is what first fills it.
        var board = player.Get<OrdersState>().Boards
            .Find(open => design.OrderboardSlots[open.Type].UseCustomerOrderCommands)
            ?? throw new Refused(StatusCode.EventIsNotRunning);
        renewal.MatchSlots(player, board);
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    /// <summary>
    /// Both conditions must hold where they apply; a type that names neither a feature nor an event
    /// is open to everyone.
    /// </summary>
    bool IsOpen(Player player, OrderboardSlotType type) =>
        (type.FeatureUnlockId is not { } feature || player.HasFeature(feature))
        && (!type.IsEventRelated || events.HostOf(player, type) is not null);

    /// <summary>
    /// Stores how many slots have been granted so far and hands out only the difference. With slots
    /// due at levels 5, 10 and 20, a player at level 12 is due 2; if 1 was granted before, one more
    /// item is added and 2 is stored. Without a slot item nothing is recorded, so the grant stays
    /// owed.
    /// </summary>
    static void GrantSlots(Player player, OrderboardSlotType type)
    {
        var granted = player.Get<OrdersState>().GrantedSlots;
        var due = type.PlayerLevelsToGetSlotResource.Count(level => level <= player.Profile.Level);
        if (due <= granted.GetValueOrDefault(type.Id) || type.SlotResource is not { } item) return;
        player.Inventory.Adjust(new ItemTransaction(item, due - granted.GetValueOrDefault(type.Id)));
        granted[type.Id] = due;
    }

    void Renew(Player player, Board board, OrderboardSlotType type)
    {
        // An empty ship board gets a new ship. Any other board is matched to its slots, unless it
        // is empty and waits for a manual start.
        if (type.OrderBoardType == OrderBoardKind.Ship && board.Orders.Count == 0)
            renewal.BringShip(player, board, clock.Now);
        else if (board.Orders.Count > 0 || !type.RequiresManualOrderBoardStart)
            renewal.MatchSlots(player, board);

        // A board's last second still counts.
        renewal.EndOverdue(player, board, endTime => clock.Now > endTime);
    }
}
