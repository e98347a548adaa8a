/*
 * Moves goods between a player and an order board. KindOf vets the payment that a client asks for,
 * and Charge turns it into costs for the cashier. Both Reward methods go through Credit, which
 * reports the points and works out the items, and then put those items into the inventory.
 * OrderRenewal calls Credit directly where the items take another way, such as a letter.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Takes what positions cost, and pays what they bring.</summary>
sealed class OrderPayments(DesignData design, Cashier cashier, BuffFeature buffs, OrderEvents events)
{
    /// <summary>
    /// The cast accepts any number, so the board type's own list decides what passes.
    /// </summary>
    public static OrderPaymentType KindOf(OrderboardSlotType type, int paymentTypeId) =>
        type.PaymentType.Contains((OrderPaymentType)paymentTypeId)
            ? (OrderPaymentType)paymentTypeId
            : throw new Refused(StatusCode.InvalidOrderPaymentTypeId);

    /// <summary>Takes the goods, or one coupon for each position.</summary>
    public void Charge(
        Player payer, OrderboardSlotType type, IReadOnlyList<Position> positions, OrderPaymentType payment,
        IEnumerable<ItemParam> missing)
    {
        // Three positions cost three coupons, whatever they require. When goods are paid, a
        // position without a requirement adds no cost.
        IReadOnlyList<ItemTransaction> costs = payment switch
        {
            OrderPaymentType.DefaultCost => [.. positions.Select(each => each.Requirement).OfType<ItemTransaction>()],
            OrderPaymentType.Coupon when type.CouponType is { } coupon => [new(coupon, positions.Count)],
            _ => throw new Refused(StatusCode.InvalidOrderPaymentTypeId),
        };
        cashier.Pay(payer, costs, type.AllowPurchaseOfMissingResources ? missing : null);
    }

    public void Reward(Player player, Board board, Position position) =>
        player.Inventory.Earn(Credit(player, board, position.Reward, position.Points, EventRewardSource.OrderPosition));

    public void Reward(Player player, Board board, Order order) =>
        player.Inventory.Earn(Credit(player, board, order.Reward, order.Points, EventRewardSource.Order));

    /// <summary>Credits the points, and returns the items that are due: buffed rewards and event goods.</summary>
    public IReadOnlyList<ItemTransaction> Credit(
        Player player, Board board, IEnumerable<ItemTransaction> reward, int points, EventRewardSource source)
    {
        var type = design.OrderboardSlots[board.Type];
        // Rewards are stored without buffs, so those active now count, not those from when the
        // order was drawn.
        var active = buffs.Active(player);
        if (points > 0) player.Report(new OrderPointsEarned(points));
        // The caller must hand these items on: unlike the points, they have reached nobody yet.
        return
        [
            .. reward.Select(item => type.BuffedReward(item, active)),
            .. events.Rewards(player, board, source, points, withHidden: true),
        ];
    }
}

/// <summary>Tournament points of an order, before happiness and boosters.</summary>
sealed record OrderPointsEarned(int Points) : Fact;
