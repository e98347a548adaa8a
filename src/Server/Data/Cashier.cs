using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Takes what things cost.</summary>
sealed class Cashier(DesignData design)
{
    /// <param name="player">Pays all or nothing.</param>
    /// <param name="costs">The server's own price.</param>
    /// <param name="agreed">The missing items that the player has agreed to buy with gems.</param>
    public void Pay(Player player, IReadOnlyList<ItemAmount> costs, IEnumerable<ItemParam>? agreed = null)
    {
        if (Missing(player, costs) is { Count: > 0 } missing)
            costs = [.. costs, .. missing.Select(item => -item), PriceOf(missing, (agreed ?? []).ToList())];
        if (Missing(player, costs).Count > 0)
            throw new Refused(StatusCode.NotEnoughResources);
        player.Inventory.Spend(costs);
    }

    ItemAmount PriceOf(IReadOnlyList<ItemAmount> missing, List<ItemParam> agreed)
    {
        if (agreed.Count == 0)
            throw new Refused(StatusCode.NotEnoughResources);
        if (missing.Any(item => !agreed.Exists(known => known.ToItemId() == item.Item && known.Amount >= item.Amount)))
            throw new Refused(StatusCode.MissingItemMismatch);
        var price = Prices.Shortfall(design, missing) ?? throw new Refused(StatusCode.NotEnoughResources);
        return new(design.Constants.HardCurrency, price);
    }

    IReadOnlyList<ItemAmount> Missing(Player player, IEnumerable<ItemAmount> costs) =>
        costs.MissingToPay(design, player.Inventory);
}
