using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Items;

/// <summary>A tab of the storage dialog. Its texts are "storage.NAME", ".empty", ".unsellable" and ".hint".</summary>
public sealed record StorageCategoryType : IRecord<StorageCategoryType>
{
    public Id<StorageCategoryType> Id { get; init; }
    public string Name { get; init; } = "";
    public string Icon { get => field ?? Name; init; }

    /// <summary>All resources of these are listed, in the order of their files.</summary>
    public IReadOnlyList<Id<InventoryGroupType>> InventoryGroups { get; init; } = [];

    /// <summary>Listed after those.</summary>
    public IReadOnlyList<InventoryItemData> InventoryItems { get; init; } = [];

    /// <summary>Pools that are shown with the tab.</summary>
    public IReadOnlyList<Id<EnergyType>> Energies { get; init; } = [];

    public int SliderMinimumValue { get; init; } = 1;

    /// <summary>The tab shows its hint instead of a capacity.</summary>
    public bool ShouldNotDisplayAmount { get; init; }

    public IEnumerable<InventoryItemData> Items(DesignData design) =>
        InventoryGroups.SelectMany(design.InventoryItems).Concat(InventoryItems);
}
