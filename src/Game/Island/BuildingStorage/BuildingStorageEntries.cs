/*
 * Turns a storage tab and the player's inventory into the ordered entries that the storage
 * scroller draws. The groups of the tab come first, unit by unit, then the empty places of all
 * groups together, then at most one slot to buy. Nothing is kept between calls, so a changed
 * inventory needs a new call to Of.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Progression.Research;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Composes the storage list: one entry for each stored unit, the empty slots, and one slot to buy.</summary>
sealed class BuildingStorageEntries : GameService
{
    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    public IReadOnlyList<BuildingStorageItemData> Of(BuildingStorageTabData tab)
    {
        List<BuildingStorageItemData> entries = [];
        foreach (var group in tab.Groups)
        {
            var before = entries.Count;
            entries.AddRange(StoredIn(group, tab));
            // The divider closes an unlimited group, and only if that group listed something, so
            // the list never begins with a divider.
            if (!group.IsLimited && entries.Count > before) entries.Add(new(BuildingScrollerItemType.Divider));
        }
        var empty = new BuildingStorageItemData(BuildingScrollerItemType.EmptyStorageSlot);
        entries.AddRange(Enumerable.Repeat(empty, tab.Groups.Sum(FreeSlots)));
        if (SlotToBuy(tab) is { } slot) entries.Add(slot);
        return entries;
    }

    /// <summary>Places that hold buildings of other islands, which the tab doesn't list.</summary>
    public long PlacesOfOtherIslands(BuildingStorageTabData tab) => Design.Buildings
        .Where(building => !tab.IsBuildingValidForStorageTab(building)
            && tab.Groups.Any(group => group.IsLimited && group.Id == building.StorageInventoryGroupId))
        .Sum(building => Inventory.GetAmount(building.StoredItem));

    /// <summary>
    /// With a limit of 10 and 7 stored, 3 places are free; with 12 stored the result is held at 0.
    /// The whole group counts, buildings of other islands included. A group without a limit has no
    /// empty places to show.
    /// </summary>
    int FreeSlots(InventoryGroupType group) =>
        Inventory.Limit(group.Id).Current is { } limit ? (int)Math.Max(0, limit - Inventory.GetAmount(group.Id)) : 0;

    /// <summary>
    /// A building stored 3 times gives 3 entries, in the order of the design. Holding the amount at
    /// 0 or more keeps Enumerable.Range from throwing.
    /// </summary>
    IEnumerable<BuildingStorageItemData> StoredIn(InventoryGroupType shelf, BuildingStorageTabData tab) =>
        from building in Design.Buildings
        where tab.IsBuildingValidForStorageTab(building)
        let source = shelf.IsLimited ? PlaceBuildingType.LimitedStorage : PlaceBuildingType.UnlimitedStorage
        from unit in Enumerable.Range(
            0, (int)Math.Max(0, Inventory.GetAmount(new InventoryItemData(shelf.Id, building.Id.Value))))
        select new BuildingStorageItemData(
            BuildingScrollerItemType.Building, Get<BuildingEntries>().Of(building, tab.IslandId, source));

    BuildingStorageItemData? SlotToBuy(BuildingStorageTabData tab)
    {
        // There is no entry if the storage can't be enlarged, or if its research has no level
        // left.
        if (tab.Storage.ResearchToExpandStorage is not { } research) return null;
        if (!Get<IResearchService>().TryGetNextResearchLevel(research, out var level)) return null;
        // Only the first cost decides the kind: a price of 100 coins and 5 gems makes a coin slot.
        var kind = level.Cost[0].Item == Design.Constants.SoftCurrency
            ? BuildingScrollerItemType.StorageExpansionSc
            : BuildingScrollerItemType.StorageExpansionHc;
        return new(kind, BuildingStorageBuySlotData: new(tab.Storage, tab.IslandId, research, level.Cost));
    }
}
