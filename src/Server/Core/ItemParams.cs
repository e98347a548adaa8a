using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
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

    /// <summary>How many the owner has now of each of these items.</summary>
    public static IEnumerable<ItemParam> TotalsOf(this Owner owner, IEnumerable<ItemTransaction> changes) =>
        from change in changes.Summed()
        select new ItemTransaction(change.Item, owner.Inventory.GetAmount(change.Item)).ToItemParam();

    public static ItemTransaction ToItemTransaction(this ItemParam item) =>
        new(item.ToInventoryItemData(), item.Amount);

    public static InventoryItemData ToInventoryItemData(this ItemParam item) =>
        new(item.InventoryGroupId, item.BalancingId);
}
