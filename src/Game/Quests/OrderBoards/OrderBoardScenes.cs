/*
 * Registers named scenes that show order boards in rare states. Add does the common work: it
 * fetches the boards, lets a method such as Market or Planes change one in place, stores it and
 * then creates the view. The changes pick orders and crates by index, so they need boards with at
 * least that many. Two scenes, the market slot and the milestone, show a view without any board.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The boards in states that take hours to reach. Only the client's copy is changed.</summary>
sealed class OrderBoardScenes(GameSetup game)
{
    DesignData Design => game.Options.Design;

    IOrderBoardService Boards => game.Get<IOrderBoardService>();

    int Now => game.Get<ITimeService>().CurrentUtcTimestampInt;

    public void AddAll()
    {
        Add("orders/market", OrderboardSlotType.Market, Market);
        // The three dialogs share one changed board and differ in the order selected first. Market
        // makes the third order wait and marks order 4 with an ad.
        foreach (var (name, orderId) in ((string, int)[])[("order", 2), ("waiting", 3), ("video", 4)])
            Add($"orders/market {name}", OrderboardSlotType.Market, Market,
                (type, _) => new MarketOrderBoardDialog(type) { FirstSelection = orderId });
        game.Scene("orders/market slot",
            () => new UnlockExtraMarketOrderDialog([new(Design.Constants.HardCurrency, 25)]));

        Add("orders/ship", OrderboardSlotType.Ship, HalfLoaded);
        // The rows start together with the board, so nothing on it is active for the next 5000
        // seconds.
        Add("orders/ship away", OrderboardSlotType.Ship, board =>
        {
            board.StartTime = Now + 5000;
            foreach (var row in board.Order) row.StartTime = board.StartTime;
        });
        // The callback is a finished task, so confirming does nothing more.
        Add("orders/ship send", OrderboardSlotType.Ship, HalfLoaded,
            (type, board) => new ShipSendDialog(type, board, () => Task.CompletedTask));
        Add("orders/crate", OrderboardSlotType.Ship, HalfLoaded, CratePanel);
        Add("orders/planes", OrderboardSlotType.Plane, Planes);
        Add("orders/planes locked", OrderboardSlotType.Plane, _ => { });
        // The market's board is fetched and turned into a customers' board. The type handed to the
        // view would be the market's, so it is ignored and the right one looked up.
        Add("orders/customers", OrderboardSlotType.Market, Customers,
            (_, _) => new CustomerOrderBoardDialog(Design.OrderboardSlots[OrderboardSlotType.Customers]));
        game.Scene("orders/milestone", () => new MilestoneScene(new(Design.Constants.SoftCurrency, 600)));
    }

    /// <summary>
    /// The work is in the callback, so times such as Now + 150 count from when the scene is
    /// created, not from registration.
    /// </summary>
    void Add(
        string name, Id<OrderboardSlotType> id, Action<OrderBoardParam> change,
        Func<OrderboardSlotType, OrderBoardParam, UiNode>? create = null) => game.Scene(name, async () =>
    {
        var all = await game.Get<INetworkService>().SendNetworkMessageAsync(new OrderboardInfoRequest());
        // Single throws if the server sends no board with this id, or more than one.
        var board = all.OrderBoard.Single(known => known.BalancingId == id.Value);
        change(board);
        // Stored before the view is created, because most dialogs here get only the type and not
        // the board.
        Boards.SetOrderBoard(board, shouldForceAnimationProgress: true);
        var type = Design.OrderboardSlots[id];
        return create?.Invoke(type, board) ?? OrderBoardDialogs.For(type, Boards);
    });

    void Market(OrderBoardParam board)
    {
        // Sets the flag on all orders, which also clears it where the server had set it.
        foreach (var order in board.Order) order.Ad = order.OrderId == 4;
        board.Order[2].StartTime = Now + 150;
        board.Order[3].Position.Clear();
    }

    static void HalfLoaded(OrderBoardParam board)
    {
        OrderPositionStateType[] states =
            [PositionFulfilled, PositionFulfilled, PositionFulfilled, PositionFulfilled, PositionHelpRequested];
        // Zip stops at the shorter list, so crates after the fifth keep their state. With three
        // crates to a row, the first row is full and the second has one filled and one waiting for
        // help.
        foreach (var (crate, state) in board.Positions().Zip(states)) crate.State = state;
        // This is the crate that CratePanel shows.
        board.Order[2].Position[0].Requirement.Amount = 1;
        board.Order[2].Position[2].State = PositionHelpProvided;
        board.Order[2].Position[2].FulfillingPlayerId = 1;
    }

    void Planes(OrderBoardParam board)
    {
        var first = board.Order[0];
        // The copy constructor copies the crates too. Both copies are made before the first
        // order's crate is filled, so theirs keep the state the server sent.
        board.Order.Add(new OrderParam(first) { OrderId = 2, RewardingPhase = true });
        board.Order.Add(new OrderParam(first) { OrderId = 3, RewardingPhase = true, StartTime = Now + 3000 });
        first.Position[0].State = PositionFulfilled;
    }

    void Customers(OrderBoardParam board)
    {
        // The new id makes the store file it as the customers' board.
        board.BalancingId = OrderboardSlotType.Customers.Value;
        board.Order.RemoveAt(3);
        // Orders beyond the number of characters stay unchanged.
        foreach (var (order, npc) in board.Order.Zip(Design.Npcs))
        {
            order.NpcCharacterId = npc.Id.Value;
            // A fixed order never expires, so the end times below would have no effect.
            order.Fixed = false;
            // An end at Now makes order 3 expired at once; the others have 4000 seconds left.
            order.EndTime = order.OrderId == 3 ? Now : Now + 4000;
        }
    }

    OrderBoardContextPanel CratePanel(OrderboardSlotType type, OrderBoardParam board)
    {
        var crate = new OrderBoardItemData(type.Id.Value, 3, board.Order[2].Position[0], null!)
        {
            CanAskForHelp = true,
        };
        // In a window of 1000 by 800 the panel is anchored at 500, 560.
        var place = new Rect(game.Get<UiRoot>().WindowBounds.Size * new Vector2(.5f, .7f), Vector2.One);
        return new(type, crate, new(place, ShowContextMenuUpward: true), Boards);
    }

    sealed class MilestoneScene(ItemTransaction reward) : View<bool>
    {
        readonly CustomerOrderBoardMilestoneDisplay milestone = new();

        protected override void OnCreated() =>
            Add(new DialogFrame { Title = new Localizer("orders.customers"), Width = 960, Children = [milestone] });

        protected override void OnEnabled() => milestone.Show(held: 9, needed: 15, reward);
    }
}
