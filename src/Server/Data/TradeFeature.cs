/*
 * Trades in two commands, each of which turns the request into goods, finds a price for them and
 * only then moves anything. A failed check throws Refused with its status code. The cashier is
 * called before the inventory earns, so if payment throws, nothing has been gained.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Goods are bought for gems and sold for coins.</summary>
sealed class TradeFeature(DesignData design, Cashier cashier) : Feature
{
    [Command(CommandCode.BuyResources)]
    BuyResourcesResponse Buy(Player player, BuyResourcesRequest request)
    {
        var goods = Goods(request.RequestedBuyItem);
        var price = Prices.Shortfall(design, goods) ?? throw new Refused(StatusCode.ResourceCannotBeBought);
        if (goods.Any(good => design.Levels.FirstPlayerLevelToMake(good.Item) > player.Profile.Level))
            throw new Refused(StatusCode.PlayerLevelTooLow);
        var cost = new ItemTransaction(design.Constants.HardCurrency, price);
        // A request that names no expected cost is refused too, since null doesn't equal the cost.
        if (request.ExpectedCostItem?.ToItemTransaction() != cost)
            throw new Refused(StatusCode.DifferingExpectedResources);
        cashier.Pay(player, [cost]);
        player.Inventory.Earn(goods);
        return new();
    }

    [Command(CommandCode.SellResources)]
    SellResourcesResponse Sell(Player player, SellResourcesRequest request)
    {
        var goods = Goods(request.SellItem);
        var price = Prices.Selling(design, goods) ?? throw new Refused(StatusCode.ResourceCannotBeSold);
        cashier.Pay(player, goods);
        player.Inventory.Earn(new ItemTransaction(design.Constants.SoftCurrency, price));
        return new();
    }

    /// <summary>
    /// The count is checked because All accepts an empty list. Amounts run from 1 to int.MaxValue -
    /// 1, and one entry outside that range refuses the whole trade.
    /// </summary>
    static IReadOnlyList<ItemTransaction> Goods(IReadOnlyCollection<ItemParam> items) =>
        items.Count > 0 && items.All(item => item.Amount is > 0 and < int.MaxValue)
            ? items.Select(item => item.ToItemTransaction()).Summed()
            : throw new Refused(StatusCode.InvalidInventoryItemAmount);
}
