/*
 * Converts between the protocol's ItemParam, which holds group and balancing id side by side, and
 * the game's ItemTransaction, which nests both in its item. The amount passes unchanged either
 * way.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

/// <summary>Items as they travel.</summary>
public static class ItemParams
{
    public static ItemTransaction ToItemTransaction(this ItemParam item) =>
        new(new(item.InventoryGroupId, item.BalancingId), item.Amount);

    public static ItemParam ToItemParam(this ItemTransaction item) =>
        new() { InventoryGroupId = item.Item.Group.Value, BalancingId = item.Item.Id, Amount = item.Amount };

    /// <summary>
    /// Lazy: the items are converted anew at each enumeration.
    /// </summary>
    public static IEnumerable<ItemParam> ToRepeatedItemParams(this IEnumerable<ItemTransaction> items) =>
        items.Select(ToItemParam);
}
