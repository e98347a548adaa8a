using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

public enum BuildingScrollerItemType { Building, StorageExpansionHc, StorageExpansionSc, EmptyStorageSlot, Divider }

/// <summary>One entry of the storage list.</summary>
public sealed record BuildingStorageItemData(
    BuildingScrollerItemType BuildingScrollerItemType,
    BuildingScrollerDisplayData? BuildingScrollerDisplayData = null,
    BuildingStorageBuySlotData? BuildingStorageBuySlotData = null);

/// <param name="ResearchRequirements">What the research's next level costs.</param>
public sealed record BuildingStorageBuySlotData(
    BuildingStorageSettings Storage,
    Id<BuildingGroundType> IslandId,
    Id<ResearchType> ResearchId,
    IReadOnlyList<ItemTransaction> ResearchRequirements);

/// <summary>A storage tab of one island: the presents, then one limited storage.</summary>
public sealed record BuildingStorageTabData(
    Id<BuildingGroundType> IslandId, BuildingStorageSettings Storage, IReadOnlyList<InventoryGroupType> Groups)
{
    /// <summary>None on an island whose buildings can't be put away.</summary>
    public static IEnumerable<BuildingStorageTabData> Of(DesignData design, Id<BuildingGroundType> island) =>
        from limited in design.InventoryGroups
        where limited.StorageLimitReachedStrategy == StorageLimitStrategy.BuildingStorage
        where (limited.BuildingStorage.IslandId ?? island) == island
        let tab = new BuildingStorageTabData(
            island, limited.BuildingStorage, [design.InventoryGroups[InventoryGroupType.Buildings], limited])
        where design.Buildings.Any(building => building.IsStorable && tab.IsBuildingValidForStorageTab(building))
        select tab;

    /// <summary>The player's level from which buildings can be put away here.</summary>
    public int OpeningLevel(DesignData design) =>
        design.Researches.Find(Storage.ResearchToExpandStorage)?.Requirements?.MinPlayerLevel ?? 0;

    public bool IsBuildingValidForStorageTab(BuildingType building) =>
        (building.IslandTypeId ?? IslandId) == IslandId
        && Groups.Any(group => group.Id == building.InventoryGroup)
        && Groups.Any(group => group.Id == building.StorageInventoryGroupId);
}
