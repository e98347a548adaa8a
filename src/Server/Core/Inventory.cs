using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>The items of an owner. It checks neither prices nor storage limits.</summary>
sealed class Inventory(OwnerRows rows, Ledger ledger, Action<Fact> report) : IInventory, ITracked
{
    readonly HashSet<InventoryItemData> unsaved = [], unsent = [];

    public IEnumerable<ItemTransaction> All =>
        from item in Amounts
        where item.Value != 0
        orderby item.Key.Group.Value, item.Key.Id
        select new ItemTransaction(item.Key, item.Value);

    bool ITracked.IsChanged => unsaved.Count > 0;

    [AllowNull]
    Dictionary<InventoryItemData, long> Amounts { get => field ??= Load(); set; }

    public long GetAmount(InventoryItemData item) => Amounts.GetValueOrDefault(item);

    public long GetAmount(Id<InventoryGroupType> group) =>
        Amounts.Where(item => item.Key.Group == group).Sum(item => item.Value);

    /// <summary>Adds products, rewards and purchases.</summary>
    public void Earn(params IEnumerable<ItemTransaction> gains)
    {
        foreach (var (item, amount) in gains.Summed())
            Change(item, amount, amount > 0 ? new ItemEarned(item, amount) : new ItemAdjusted(item, amount));
    }

    /// <summary>Takes a price that is known to be held.</summary>
    public void Spend(params IEnumerable<ItemTransaction> costs)
    {
        foreach (var (item, amount) in costs.Summed())
            Change(item, -amount, amount > 0 ? new ItemSpent(item, amount) : new ItemAdjusted(item, -amount));
    }

    /// <summary>Adds, or takes where negative, without counting as earned or spent.</summary>
    public void Adjust(params IEnumerable<ItemTransaction> differences)
    {
        foreach (var (item, amount) in differences.Summed())
            Change(item, amount, new ItemAdjusted(item, amount));
    }

    /// <summary>Sets a total without a fact, so that no feature has to load anything of the owner.</summary>
    public void Overwrite(InventoryItemData item, long amount) => Change(item, amount - GetAmount(item), fact: null);

    /// <summary>The totals that have changed since the last answer that carried any.</summary>
    public IReadOnlyList<ItemTransaction> TakeUnsent()
    {
        InventoryItemData[] items = [.. unsent];
        unsent.Clear();
        ledger.OnUndo(() => unsent.UnionWith(items));
        return [.. items.Select(item => new ItemTransaction(item, GetAmount(item)))];
    }

    void ITracked.Save()
    {
        foreach (var item in unsaved)
            rows.WriteItem(item, GetAmount(item));
        unsaved.Clear();
    }

    public void Discard()
    {
        Amounts = null;
        unsaved.Clear();
    }

    void Change(InventoryItemData item, long difference, Fact? fact)
    {
        if (difference == 0)
            return;
        Amounts[item] = GetAmount(item) + difference;
        unsaved.Add(item);
        ledger.Track(this);
        ledger.OnUndo(Discard);
        if (unsent.Add(item))
            ledger.OnUndo(() => unsent.Remove(item));
        if (fact != null)
            report(fact);
    }

    Dictionary<InventoryItemData, long> Load()
    {
        ledger.OnUndo(Discard);
        return rows.ReadItems().ToDictionary(item => item.Item, item => item.Amount);
    }
}
