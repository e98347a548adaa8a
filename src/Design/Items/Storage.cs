/*
 * Works out a group's limit from the active buffs, then deals its free room out to the summed
 * gains in order of first mention; what finds no room is the excess.
 */
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Items;

/// <summary>How much fits. Buildings and research raise the limits by their buffs.</summary>
public static class Storage
{
    /// <summary>Null = any amount.</summary>
    public static long? Limit(InventoryGroupType group, IReadOnlyList<BuffType> active) =>
        group.IsLimited ? BuffedValue.Rounded(BuffQuery.ForInventoryGroupStorageLimit(group.Id), active) : null;

    /// <summary>What doesn't fit when all of it arrives together.</summary>
    public static IReadOnlyList<ItemTransaction> Excess(
        DesignData design, IInventory inventory, IReadOnlyList<BuffType> active, IEnumerable<ItemTransaction> gains)
    {
        var excess = new List<ItemTransaction>();
        foreach (var sameGroup in gains.Summed().GroupBy(gain => gain.Item.Group))
        {
            if (design.InventoryGroups.Find(sameGroup.Key) is not { } group || Limit(group, active) is not { } limit)
                continue;
            var free = limit - inventory.GetAmount(group.Id);
            foreach (var (item, amount) in sameGroup)
            {
                if (group.InventoryLimitCheckType == InventoryLimitCheckType.PerItem)
                    free = limit - inventory.GetAmount(item);
                // The inner Max keeps Clamp from throwing on a negative amount; an overfull group
                // has no room. With a Global limit of 100, 90 held and gains of 6 and 8, 6 and 4
                // fit, so 4 of the second are excess.
                var fitting = Math.Clamp(free, 0, Math.Max(0, amount));
                free -= fitting;
                if (amount > fitting)
                    excess.Add(new(item, amount - fitting));
            }
        }
        return excess;
    }
}
