using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>
/// Whether an inventory holds some items. By default a shortfall opens the missing-resources dialog, and "met" then
/// means that the player agreed to pay for it in gems: hand <see cref="WithMissingItems"/> on to the command.
/// </summary>
public readonly struct InventoryItemsAvailableCheck(
    Toolbox tools, IInventoryService inventory, IEnumerable<ItemTransaction> items) : IRequirementCheck
{
    internal ItemTransaction? SingleItem { get; init; }
    internal ICollection<ItemTransaction>? MissingItems { get; init; }

    internal bool SkipsDialog { get; init; }

    bool AllowsBuying { get; init; }

    bool ForbidsNegativeValues { get; init; }

    /// <summary>Every shortfall is added to the list.</summary>
    public InventoryItemsAvailableCheck WithMissingItems(ICollection<ItemTransaction> list) =>
        this with { MissingItems = list };

    public InventoryItemsAvailableCheck WithoutMissingResourcesDialog() => this with { SkipsDialog = true };

    /// <summary>The dialog itself buys what is missing, so the command needn't know of it.</summary>
    public InventoryItemsAvailableCheck WithAllowBuyingItemsInMissingResourcesDialog() =>
        this with { AllowsBuying = true };

    public InventoryItemsAvailableCheck WithDoNotAllowNegativeValuesEvenIfInventoryGroupAllows() =>
        this with { ForbidsNegativeValues = true };

    public async Task<RequirementStatus> CheckAsync()
    {
        var design = tools.Get<IBalancingDataService>().Current;
        var costs = SingleItem is { } single ? [single] : items;
        var missing = ForbidsNegativeValues ? costs.MissingFrom(inventory) : costs.MissingToPay(design, inventory);
        foreach (var item in missing) MissingItems?.Add(item);
        if (missing.Count == 0 || SkipsDialog) return RequirementStatuses.From(missing.Count == 0);

        var gems = costs.Where(item => item.Item == design.Constants.HardCurrency).Sum(item => item.Amount);
        var dialogs = tools.Get<IRequirementDialogService>();
        return await dialogs.ShowMissingResourcesDialogAsync(missing, AllowsBuying, gems);
    }
}
