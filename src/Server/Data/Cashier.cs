/*
 * Turns a price into a spend from the player's inventory, with gems standing in for items that are
 * short. Pay refuses before it touches the inventory, so a refusal leaves it as it was.
 */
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
    public void Pay(Player player, IReadOnlyList<ItemTransaction> costs, IEnumerable<ItemParam>? agreed = null)
    {
        // A shortfall is cancelled by negative entries and replaced by its price. Of 10 planks
        // with 7 held, 10 and -3 leave 7 to pay, plus the gems for 3.
        if (Missing(player, costs) is { Count: > 0 } missing)
            costs = [.. costs, .. missing.Select(item => -item), PriceOf(missing, (agreed ?? []).ToList())];
        // The second look covers the gems that were just added to the costs.
        if (Missing(player, costs).Count > 0)
            throw new Refused(StatusCode.NotEnoughResources);
        player.Inventory.Spend(costs);
    }

    ItemTransaction PriceOf(IReadOnlyList<ItemTransaction> missing, List<ItemParam> agreed)
    {
        if (agreed.Count == 0)
            throw new Refused(StatusCode.NotEnoughResources);
        // One agreed entry has to cover the whole missing amount of its item; several smaller ones
        // aren't summed.
        if (missing.Any(item =>
            !agreed.Exists(known => known.ToInventoryItemData() == item.Item && known.Amount >= item.Amount)))
            throw new Refused(StatusCode.MissingItemMismatch);
        var price = Prices.Shortfall(design, missing) ?? throw new Refused(StatusCode.NotEnoughResources);
        return new(design.Constants.HardCurrency, price);
    }

    IReadOnlyList<ItemTransaction> Missing(Player player, IEnumerable<ItemTransaction> costs) =>
        costs.MissingToPay(design, player.Inventory);
}
