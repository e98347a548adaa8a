using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Makes the checks of one inventory.</summary>
sealed class InventoryRequirements(Toolbox tools, IInventoryService inventory) : IInventoryRequirements
{
    public InventoryItemsAvailableCheck InventoryItemsAvailableRequirementCheck(
        params IEnumerable<ItemTransaction> items) =>
        new(tools, inventory, items);

    public InventoryItemsAvailableCheck InventoryItemsAvailableRequirementCheck(ItemTransaction item) =>
        new(tools, inventory, []) { SingleItem = item };

    public InventoryItemsStorageSpaceAvailableCheck InventoryItemsStorageSpaceAvailableCheck(ItemTransaction item) =>
        new(tools, inventory, []) { SingleItem = item };

    public InventoryItemsStorageSpaceAvailableCheck InventoryItemsStorageSpaceAvailableCheck(
        params IEnumerable<ItemTransaction> items) => new(tools, inventory, items);

    public async Task<bool> IsPopulationAvailableCheckAsync(
        IEnumerable<ItemTransaction> effects, bool withoutMissingResourcesDialog)
    {
        foreach (var effect in effects.Summed())
        {
            var room = InventoryItemsStorageSpaceAvailableCheck(effect).WithoutLimitReachedHandling();
            if (effect.Amount > 0 && !await room.IsMetAsync()) return false;
            var held = InventoryItemsAvailableRequirementCheck(-effect);
            if (withoutMissingResourcesDialog) held = held.WithoutMissingResourcesDialog();
            if (!await held.IsMetAsync()) return false;
        }
        return true;
    }
}
