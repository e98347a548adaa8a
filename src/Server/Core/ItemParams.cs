using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Converts items to and from their form on the wire.</summary>
static class ItemParams
{
    public static ItemParam ToParam(this ItemAmount item) => new()
    {
        InventoryGroupId = item.Item.Group.Value,
        BalancingId = item.Item.Id,
        Amount = item.Amount,
    };

    public static ItemAmount ToAmount(this ItemParam item) => new(item.ToItemId(), item.Amount);

    public static ItemId ToItemId(this ItemParam item) => new(item.InventoryGroupId, item.BalancingId);
}
