using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Converts items to and from their form on the wire.</summary>
static class ItemParams
{
    public static ItemParam ToItemParam(this ItemTransaction item) => new()
    {
        InventoryGroupId = item.Item.Group.Value,
        BalancingId = item.Item.Id,
        Amount = item.Amount,
    };

    public static ItemTransaction ToItemTransaction(this ItemParam item) =>
        new(item.ToInventoryItemData(), item.Amount);

    public static InventoryItemData ToInventoryItemData(this ItemParam item) =>
        new(item.InventoryGroupId, item.BalancingId);
}
