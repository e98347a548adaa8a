/*
 * Supplies the requests on order boards: market, ship, plane and customer orders, guild help and
 * the unlocking of slots. Most cases need only earlier requests in Before. Two use Arranged, one
 * to put an item straight into the inventory and one to bring in a guild mate whose order can be
 * helped.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.OrderDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class OrderCommands : ChangingCommands
{
    /// <summary>
    /// Shared as the accepted request of one case and as the opening step of those that deal with
    /// customer orders, so it must stay unchanged.
    /// </summary>
    static readonly StartEventCustomerOrderBoardRequest StartCustomers = new();

    protected override DesignData Design => Boards;

    /// <summary>
    /// Filling a ship's crate and sending the ship use the same request: Fulfill(ShipBoard, 1, 1)
    /// names a crate, Fulfill(ShipBoard) names none. A crate that is already filled answers
    /// OrderIsBlocked, whereas the same repeat on the plane board gives OrderNotStarted.
    /// </summary>
    protected override ChangingCommand[] Cases =>
    [
        new(Fulfill(MarketBoard, 1))
        {
            // Tells this case from the two below, which send the same type of request.
            Case = "market",
            Refused =
            {
                { Fulfill(99, 1), InvalidOrderBoardId },
                { Fulfill(MarketBoard, 2), InvalidOrderId },
                { Fulfill(MarketBoard), InvalidOrderId },
                { Fulfill(MarketBoard, 1, payment: OrderPaymentType.Advertisement), InvalidOrderPaymentTypeId },
            },
        },
        new(Fulfill(ShipBoard, 1, 1))
        {
            Case = "crate", Before = [Fulfill(ShipBoard, 2, 1), Fulfill(PlaneBoard, 1, 1)],
            Refused =
            {
                { Fulfill(ShipBoard, 2, 1), OrderIsBlocked },
                { Fulfill(PlaneBoard, 1, 1), OrderNotStarted },
                { Fulfill(ShipBoard, 1, 1, OrderPaymentType.Advertisement), InvalidOrderPaymentTypeId },
                { Fulfill(ShipBoard, 1, 1, OrderPaymentType.Help), NotMemberOfGuild },
            },
        },
        new(Fulfill(ShipBoard)) { Case = "ship", Before = [Fulfill(ShipBoard, 1, 1)] },
        new(new DismissOrderRequest { BalancingId = MarketBoard, OrderId = 1 })
        {
            // Order 1 can be dismissed on the market board but not on the ship board.
            Refused = { { new DismissOrderRequest { BalancingId = ShipBoard, OrderId = 1 }, OrderIsBlocked } },
        },
        new(new SkipOrderTimeRequest { BalancingId = ShipBoard })
        {
            // Sends the ship off, which leaves a waiting time to skip.
            Before = [Fulfill(ShipBoard)],
            Refused =
            {
                { new SkipOrderTimeRequest { BalancingId = ShipBoard, PaymentTypeId = 1 }, InvalidOrderPaymentTypeId },
                { new SkipOrderTimeRequest { BalancingId = ShipBoard, OrderId = 1 }, InvalidOrderId },
            },
        },
        new(new UnlockOrderboardSlotRequest { BalancingId = MarketBoard })
        {
            Refused = { { new UnlockOrderboardSlotRequest { BalancingId = ShipBoard }, MaxLevelReached } },
        },
        new(new SkipOrderTimesCheatRequest { BalancingId = ShipBoard, RemainingTime = 5 }),
        Arranged(async scenario =>
        {
            // Puts the slot item into player 1's inventory directly in the game state, because the
            // unlocking request needs one to use.
            await scenario.Server.Inside(game =>
                game.Get<Players>()[1].Inventory.Adjust(new ItemTransaction(MarketSlot, 1)));
            return new UnlockMarketOrderBoardSlotsRequest();
        }),
        Arranged(async scenario =>
        {
            var mate = await AskGuildMate(scenario.Server, scenario.Player);
            // The mate, player 2, marks the crate as needing help. This works only inside a guild;
            // the crate case above gets NotMemberOfGuild for the same payment.
            await mate.Succeed(Fulfill(ShipBoard, 1, 1, OrderPaymentType.Help));
            // The refusals vary who is helped and who helps: player 1 is the helper's own id,
            // order 2 has no call for help, and the stranger shares no guild with player 2.
            scenario.Refused.Add(Help(player: 1), InvalidPlayerId);
            scenario.Refused.Add(Help(player: 2, order: 2), InvalidData);
            scenario.Refused.Add(Help(player: 2), NotMemberOfGuild, await scenario.Server.Join("stranger"));
            return Help(player: 2);
        }),
        new(StartCustomers),
        new(new FulfillCustomerOrderRequest { BalancingId = CustomerBoard, OrderId = 1 })
        {
            // Customer orders exist only after this start. They also need their own request type,
            // so the ordinary Fulfill on the customer board is refused.
            Before = [StartCustomers],
            Refused =
            {
                { new FulfillCustomerOrderRequest { BalancingId = ShipBoard, OrderId = 1 }, InvalidOrderBoardId },
                { Fulfill(CustomerBoard, 1), InvalidOrderBoardId },
            },
        },
        new(new SkipCustomerOrderRequest { BalancingId = CustomerBoard, OrderId = 1 }) { Before = [StartCustomers] },
        new(new SkipCustomerOrderTimesCheatRequest { BalancingId = CustomerBoard, OrderId = 1 })
        {
            Before = [StartCustomers],
        },
    ];
}
