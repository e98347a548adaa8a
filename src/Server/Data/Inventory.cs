using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>What a player or a guild has.</summary>
sealed class Inventory(IEnumerable<ItemAmount> items) : IInventory
{
    readonly Dictionary<ItemId, long> amounts = items.ToDictionary(item => item.Item, item => item.Amount);
    readonly HashSet<ItemId> unsaved = [], untold = [];

    public IEnumerable<ItemAmount> All =>
        from item in amounts
        where item.Value != 0
        orderby item.Key.Group.Value, item.Key.Id
        select new ItemAmount(item.Key, item.Value);

    public long Amount(ItemId item) => amounts.GetValueOrDefault(item);

    public long Amount(Id<InventoryGroupType> group) =>
        amounts.Where(item => item.Key.Group == group).Sum(item => item.Value);

    /// <summary>Takes where an amount is negative.</summary>
    public void Add(params IEnumerable<ItemAmount> changes)
    {
        foreach (var (item, amount) in changes.Where(change => change.Amount != 0))
        {
            amounts[item] = Amount(item) + amount;
            unsaved.Add(item);
            untold.Add(item);
        }
    }

    /// <summary>The new totals since this was last asked for the database.</summary>
    public IReadOnlyList<ItemAmount> TakeUnsaved() => Take(unsaved);

    /// <summary>The new totals that the player's client doesn't know yet.</summary>
    public IReadOnlyList<ItemAmount> TakeUntold() => Take(untold);

    IReadOnlyList<ItemAmount> Take(HashSet<ItemId> items)
    {
        if (items.Count == 0)
            return [];
        ItemAmount[] totals = [.. items.Select(item => new ItemAmount(item, Amount(item)))];
        items.Clear();
        return totals;
    }
}
