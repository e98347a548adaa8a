/*
 * Works out how much room the buffs of a new game give each limited inventory group, and reports
 * groups that get none or have no strategy for being full.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A new player can store something everywhere, and make room when it is full.</summary>
static class StorageCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        BuffType[] active = [.. design.Start.Buffs.Select(id => design.Buffs[id])];
        foreach (var group in design.InventoryGroups.Where(group => group.IsLimited))
        {
            // Buffs gained later don't count, and a limit of exactly 0 is already reported.
            report.If(Storage.Limit(group, active) <= 0, group, nameof(group.IsLimited),
                "nothing fits in here: a buff of the start must give it room");
            report.If(group.StorageLimitReachedStrategy == StorageLimitStrategy.None, group, nameof(group.IsLimited),
                "a limited group needs a storageLimitReachedStrategy");
        }
    }
}
