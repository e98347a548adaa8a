using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>What a player or a guild has.</summary>
sealed class Inventory(IEnumerable<ItemAmount> items)
{
    readonly Dictionary<ItemId, long> amounts = items.ToDictionary(item => item.Item, item => item.Amount);
    readonly HashSet<ItemId> unsaved = [], untold = [];

    public long this[ItemId item] => amounts.GetValueOrDefault(item);

    public IEnumerable<ItemAmount> All => amounts.Where(item => item.Value != 0).Select(item => new ItemAmount(item.Key, item.Value));

    /// <summary>Takes where an amount is negative.</summary>
    public void Add(IEnumerable<ItemAmount> changes)
    {
        foreach (var (item, amount) in changes)
            Set(item, this[item] + amount);
    }

    public void Set(ItemId item, long amount)
    {
        if (amount == this[item])
            return;
        amounts[item] = amount;
        unsaved.Add(item);
        untold.Add(item);
    }

    /// <summary>The new totals since this was last asked for the database.</summary>
    public IEnumerable<ItemAmount> TakeUnsaved() => Take(unsaved);

    /// <summary>The new totals that the player's client doesn't know yet.</summary>
    public IEnumerable<ItemAmount> TakeUntold() => Take(untold);

    ItemAmount[] Take(HashSet<ItemId> items)
    {
        ItemAmount[] totals = [.. items.Select(item => new ItemAmount(item, this[item]))];
        items.Clear();
        return totals;
    }
}
