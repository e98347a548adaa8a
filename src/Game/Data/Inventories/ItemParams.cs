using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

/// <summary>Items as they travel.</summary>
public static class ItemParams
{
    public static ItemAmount ToAmount(this ItemParam item) =>
        new(new(item.InventoryGroupId, item.BalancingId), item.Amount);

    public static ItemParam ToParam(this ItemAmount item) =>
        new() { InventoryGroupId = item.Item.Group.Value, BalancingId = item.Item.Id, Amount = item.Amount };

    public static IEnumerable<ItemParam> ToItemParams(this IEnumerable<ItemAmount> items) => items.Select(ToParam);
}
