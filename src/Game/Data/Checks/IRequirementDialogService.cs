using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Opens the dialog in which the player can repair a failed check. Its answer becomes the check's.</summary>
public interface IRequirementDialogService
{
    /// <param name="missingResources">Each with the amount that is lacking.</param>
    /// <param name="shouldBuyMissingResources">False: the player only agrees, and the command pays.</param>
    /// <param name="reservedHardCurrency">Gems among the costs themselves, which the purchase must leave.</param>
    Task<RequirementStatus> ShowMissingResourcesDialogAsync(
        IReadOnlyList<ItemTransaction> missingResources, bool shouldBuyMissingResources, long reservedHardCurrency = 0);

    Task<RequirementStatus> ShowConstructionLimitReachedDialogAsync(InventoryItemData buildSlotItem);

    Task<RequirementStatus> HandleStorageLimitReachedAsync(
        ItemTransaction excessItem, InventoryItemStorageCapacityType capacityType);

    /// <summary>Null for a group that names none.</summary>
    AStorageLimitReachedStrategy? StorageLimitReachedStrategy(Id<InventoryGroupType> group);
}

/// <summary>The island's dialog for when all builders are busy.</summary>
public interface IConstructionLimitPrompt
{
    /// <summary>Whether a builder became free while it was open.</summary>
    Task<bool> ShowConstructionLimitReachedAsync(InventoryItemData buildSlotItem);
}

/// <summary>The dialog that sells another place in the storage of buildings.</summary>
public interface IBuildingStorageFullPrompt
{
    /// <summary>Whether a place was bought.</summary>
    Task<bool> ShowBuildingStorageFullAsync(ItemTransaction excessItem, BuildingStorageSettings storage);
}
