using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Data.Inventories;

/// <summary>Reports the changes of some of the player's items, once each however many users asked for it.</summary>
/// <param name="id">Is handed to the callback, so that one owner can tell its assistants apart.</param>
public sealed class InventoryItemsChangeAssistant(
    int id, IPlayerInventoryService inventory, Action<int, InventoryChange> changed)
{
    readonly Dictionary<InventoryItemData, (int Users, IDisposable Watch)> items = [];

    public int Id => id;

    public void RegisterForSpecificInventoryChange(InventoryItemData item) =>
        items[item] = items.TryGetValue(item, out var known) ? (known.Users + 1, known.Watch) : (1, Watch(item));

    public void UnregisterForSpecificInventoryChange(InventoryItemData item)
    {
        if (!items.Remove(item, out var known)) return;
        if (known.Users > 1) items[item] = (known.Users - 1, known.Watch);
        else known.Watch.Dispose();
    }

    public void UnregisterForAllInventoryChange()
    {
        foreach (var (_, watch) in items.Values) watch.Dispose();
        items.Clear();
    }

    IDisposable Watch(InventoryItemData item)
    {
        var last = inventory.GetAmount(item);
        return inventory.Held(item).Watch(amount =>
        {
            var change = new InventoryChange(item, last, amount);
            last = amount;
            if (change.DidChange) changed(id, change);
        });
    }
}
