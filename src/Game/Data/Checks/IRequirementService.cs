using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>
/// Asks before the server would refuse, and opens the dialog in which the player can help it. For a mere look, take
/// the shared rules: <c>costs.MissingToPay(design, inventory)</c> and
/// <c>requirements.AreMet(Get&lt;IPlayerFacts&gt;())</c>.
/// </summary>
/// <example>
/// A command with a <c>missingItem</c> list pays its own shortfall in gems, so nothing is bought in vain:
/// <code>
/// List&lt;ItemTransaction&gt; missing = [];
/// if (await requirements.Buildings.UpgradeRequirementCheck(level).WithMissingItems(missing).IsMetAsync())
///     SendNetworkMessageAsync(new UpgradeBuildingRequest { MissingItem = { missing.ToRepeatedItemParams() } });
/// </code>
/// </example>
public interface IRequirementService
{
    IInventoryRequirements PlayerInventory { get; }

    IInventoryRequirements GuildInventory { get; }

    IBuildingRequirements Buildings { get; }

    IFeatureRequirements Features { get; }

    /// <summary>For commands without a <c>missingItem</c> list: what is missing can be bought beforehand.</summary>
    Task<bool> CanPayAsync(params IEnumerable<ItemTransaction> costs) => PlayerInventory
        .InventoryItemsAvailableRequirementCheck(costs).WithAllowBuyingItemsInMissingResourcesDialog().IsMetAsync();

    /// <summary>Whether to go on: the gains fit, or the player has made room or given up the excess.</summary>
    Task<bool> HaveRoomAsync(params IEnumerable<ItemTransaction> gains) =>
        PlayerInventory.InventoryItemsStorageSpaceAvailableCheck(gains).IsMetAsync();
}

public interface IInventoryRequirements
{
    InventoryItemsAvailableCheck InventoryItemsAvailableRequirementCheck(params IEnumerable<ItemTransaction> items);

    InventoryItemsAvailableCheck InventoryItemsAvailableRequirementCheck(ItemTransaction item);

    /// <summary>Unlike a list, a single item passes on what its storage's strategy answers.</summary>
    InventoryItemsStorageSpaceAvailableCheck InventoryItemsStorageSpaceAvailableCheck(ItemTransaction item);

    InventoryItemsStorageSpaceAvailableCheck InventoryItemsStorageSpaceAvailableCheck(
        params IEnumerable<ItemTransaction> items);

    /// <summary>What a construction provides must have room, and what it takes (negative amounts) be there.</summary>
    Task<bool> IsPopulationAvailableCheckAsync(
        IEnumerable<ItemTransaction> effects, bool withoutMissingResourcesDialog);
}

public interface IBuildingRequirements
{
    /// <param name="building">The present level.</param>
    BuildingUpgradeRequirementCheck UpgradeRequirementCheck(Id<BuildingType> building);

    BuildingConstructionRequirementCheck ConstructionRequirementCheck(
        Id<BuildingType> building, Id<BuildingGroundType> ground, int x, int y, bool isRotated);

    BuildingSlotsRequirementCheck SlotsRequirementCheck(Id<BuildingGroundType> ground);

    BuildingsOwnedRequirementCheck OwnedRequirementCheck(Id<BuildingGroupType> group);
}

public interface IFeatureRequirements
{
    FeatureRequirementsCheck FeatureRequirementsCheck(Id<FeatureUnlockType> feature);
}

/// <summary>What the building checks ask of the island.</summary>
public interface IBuildingFacts
{
    /// <summary>The player's buildings under construction or upgrade that keep such builders busy.</summary>
    int GetRunningConstructions(InventoryItemData buildSlotItem);

    bool AreTilesFree(Id<BuildingGroundType> ground, Footprint tiles);

    int GetAmountOfConstructedBuildings(Id<BuildingGroupType> group);
}
