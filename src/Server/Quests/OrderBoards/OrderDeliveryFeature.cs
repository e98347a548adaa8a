/*
 * Turns a request to fulfil an order into one of several flows, chosen by order id, order state
 * and board type. Fulfill sends off a ship, unpacks a returned plane, delivers a whole order, or
 * fills crates by payment or guild help, while Serve handles the customer boards. Crates end in
 * Close, which pays for the crate and, once the order is complete, for the order as well. Whole
 * orders go through Deliver, which pays for everything and replaces the order at once.
 * OrderPayments charges and rewards, OrderRenewal brings what comes next, and the answer shows the
 * board as it then stands.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Services;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Takes the player's goods for orders, and pays for them.</summary>
sealed class OrderDeliveryFeature(
    Clock clock, OrderBoardReader reader, OrderPayments payments, OrderRenewal renewal, OrderHelpFeature help,
    VideoRewardFeature videos, OrderLetters letters) : Feature
{
    [Command(CommandCode.FulfillOrder)]
    FulfillOrderResponse Fulfill(Player player, FulfillOrderRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        // Customer boards have their own command, which also reports the served customer; Serve
        // makes the opposite check.
        if (type.UseCustomerOrderCommands) throw new Refused(StatusCode.InvalidOrderBoardId);
        var payment = OrderPayments.KindOf(type, request.PaymentTypeId);
        // Order id 0 means the ship as a whole, not one of its orders, so there is no order to
        // look up.
        var order = request.OrderId == 0 ? null : reader.ActiveOrder(board, request.OrderId);

        // The order of the branches matters: a returned plane only hands out rewards, so it is
        // caught before any branch that would charge goods or ask for help.
        if (order is null) SendShip(player, board, type);
        else if (order.IsRewarding) Unpack(player, board, order, OpenPosition(order, request.PositionId));
        else if (type.OnlyWholeOrdersAreFulfillable && request.PositionId != 0)
            throw new Refused(StatusCode.InvalidPositionId);
        else if (type.OnlyWholeOrdersAreFulfillable) Deliver(player, board, type, order, payment, request.MissingItem);
        else if (payment == OrderPaymentType.Help) AskOrCollect(player, board, type, order, request.PositionId);
        else Load(player, board, type, order, payment, request);

        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    [Command(CommandCode.FulfillCustomerOrder)]
    FulfillCustomerOrderResponse Serve(Player player, FulfillCustomerOrderRequest request)
    {
        var (board, type) = reader.Find(player, request.BalancingId);
        if (!type.UseCustomerOrderCommands) throw new Refused(StatusCode.InvalidOrderBoardId);
        var order = reader.ActiveOrder(board, request.OrderId);
        Deliver(player, board, type, order, OrderPaymentType.DefaultCost, request.MissingItem);
        player.Report(new CustomerServed(type));
        return new() { OrderBoard = reader.ToParam(player, board) };
    }

    void Deliver(
        Player player, Board board, OrderboardSlotType type, Order order, OrderPaymentType payment,
        IEnumerable<ItemParam> missing)
    {
        // An ad order can be paid only by watching an ad, and any other order never so. Serve
        // passes DefaultCost, so an ad order is refused there.
        if (order.IsAd != (payment == OrderPaymentType.Advertisement))
            throw new Refused(StatusCode.InvalidOrderPaymentTypeId);
        if (order.IsAd) videos.CountAndPush(player, AdvertisementPlacement.FulfillOrder);
        else payments.Charge(player, type, order.Positions, payment, missing);

        // The positions are paid one by one and then the order. Their states are left as they are,
        // because the whole order is replaced right after.
        foreach (var position in order.Positions) payments.Reward(player, board, position);
        Complete(player, board, type, order);
        renewal.Replace(player, board, order, type.Orders.Cooldown);
    }

    /// <summary>Position 0 stands for all that are open.</summary>
    void Load(
        Player player, Board board, OrderboardSlotType type, Order order, OrderPaymentType payment,
        FulfillOrderRequest request)
    {
        var crates = request.PositionId == 0
            ? order.Positions.FindAll(position => !position.IsClosed())
            : [OpenPosition(order, request.PositionId)];
        if (crates.Count == 0) throw new Refused(StatusCode.OrderIsBlocked);
        // A crate that a guild mate has filled must not be paid for again; it is collected through
        // AskOrCollect. One such crate refuses the whole request, even when position 0 asked for
        // all open ones.
        if (crates.Exists(crate => crate.State == PositionHelpProvided))
            throw new Refused(StatusCode.InvalidPositionId);

        // All crates are charged in one go before any is closed, so if the charge throws, none of
        // them has changed.
        payments.Charge(player, type, crates, payment, request.MissingItem);
        foreach (var crate in crates)
        {
            // Has to be read before Close overwrites the state. The fact is reported only after
            // Close, because it makes OrderHelpFeature tell the guild to ask again, and by then
            // the request must be gone.
            var wantedHelp = crate.State == PositionHelpRequested;
            if (wantedHelp) crate.Helper = player.Id;
            Close(player, board, type, order, crate);
            if (wantedHelp) player.Report(new HelpNoLongerWanted());
        }
    }

    void AskOrCollect(Player player, Board board, OrderboardSlotType type, Order order, int positionId)
    {
        // The same request serves twice: on a crate without help it asks the guild, and on one
        // that a mate has filled it collects the crate and thanks the helper.
        var crate = OpenPosition(order, positionId);
        if (crate.State != PositionHelpProvided)
        {
            help.Ask(player, type, order, crate);
            return;
        }
        Close(player, board, type, order, crate);
        letters.SendThanks(player, crate.Helper);
    }

    void Close(Player player, Board board, OrderboardSlotType type, Order order, Position crate)
    {
        // A crate that was never offered for help becomes PositionFulfilled, any other
        // PositionHelpFulfilled. That difference lets OrderHelpFeature see later that the order
        // has used its request.
        crate.State = crate.State == PositionOpen ? PositionFulfilled : PositionHelpFulfilled;
        payments.Reward(player, board, crate);
        player.Report(new CrateFulfilled(type));
        if (!order.IsComplete()) return;

        Complete(player, board, type, order);
        // Only a plane leaves by itself with its last crate; a completed ship order stays on the
        // board until SendShip.
        if (type.OrderBoardType == OrderBoardKind.Plane) renewal.SendPlane(player, board, order);
    }

    void Complete(Player player, Board board, OrderboardSlotType type, Order order)
    {
        payments.Reward(player, board, order);
        player.Report(new OrderFulfilled(type));
    }

    /// <summary>
    /// The order was already completed and reported when the plane was loaded, so only the crate's
    /// reward is paid here. The last crate makes room for a new order without a wait.
    /// </summary>
    void Unpack(Player player, Board board, Order order, Position crate)
    {
        crate.State = PositionFulfilled;
        payments.Reward(player, board, crate);
        if (order.IsComplete()) renewal.Replace(player, board, order, wait: 0);
    }

    /// <summary>
    /// Reached with order id 0, which means something only on a ship board. There is no check that
    /// the orders are complete; what the player earns is whatever OrderRenewal returns for the
    /// ship.
    /// </summary>
    void SendShip(Player player, Board board, OrderboardSlotType type)
    {
        if (type.OrderBoardType != OrderBoardKind.Ship) throw new Refused(StatusCode.InvalidOrderId);
        if (!clock.IsOver(board.StartTime)) throw new Refused(StatusCode.OrderNotStarted);
        player.Inventory.Earn(renewal.SendShip(player, board, clock.Now));
    }

    static Position OpenPosition(Order order, int id) =>
        order.Position(id).IsClosed() ? throw new Refused(StatusCode.OrderIsBlocked) : order.Position(id);
}
