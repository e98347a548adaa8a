using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Checks;

public enum InventoryItemStorageCapacityType
{
    StorageHasSpace = 0,
    StorageDoesNotHaveSpace = 1,

    /// <summary>Not even an empty storage would hold it.</summary>
    ItemExceedsStorageSpace = 2,
}

/// <summary>
/// Whether some items fit when they arrive together. By default, what doesn't fit goes to the strategy of its group.
/// </summary>
public readonly struct InventoryItemsStorageSpaceAvailableCheck(
    Toolbox tools, IInventoryService inventory, IEnumerable<ItemTransaction> items) : IRequirementCheck
{
    internal ItemTransaction? SingleItem { get; init; }
    ICollection<ItemTransaction>? ExcessItems { get; init; }

    int Multiplier { get; init; } = 1;

    bool SkipsHandling { get; init; }

    string? UnresolvableTextKey { get; init; }

    /// <summary>What doesn't fit is added to the list: of a list of items, only what stays unresolved.</summary>
    public InventoryItemsStorageSpaceAvailableCheck WithExcessItems(ICollection<ItemTransaction> list) =>
        this with { ExcessItems = list };

    public InventoryItemsStorageSpaceAvailableCheck WithMultiplier(int multiplier) =>
        this with { Multiplier = multiplier };

    public InventoryItemsStorageSpaceAvailableCheck WithoutLimitReachedHandling() => this with { SkipsHandling = true };

    /// <summary>Floats up from the pointer when a single item doesn't fit and its storage can't be enlarged.</summary>
    public InventoryItemsStorageSpaceAvailableCheck WithLimitReachedUnresolvableFloatingText(string key) =>
        this with { UnresolvableTextKey = key };

    public Task<RequirementStatus> CheckAsync()
    {
        if (SingleItem is { } single) return CheckSingleAsync(single * Multiplier);
        var multiplier = Multiplier;
        return CheckListAsync(items.Select(item => item * multiplier).Summed());
    }

    async Task<RequirementStatus> CheckSingleAsync(ItemTransaction gain)
    {
        if (inventory.Excess([gain]) is not [var excess]) return RequirementStatus.RequirementsMet;
        ExcessItems?.Add(excess);
        var status = await HandleAsync(gain, excess);
        if (status == RequirementStatus.FullStorageNotSolvable && UnresolvableTextKey is { } key)
            tools.Get<IFloatingTextService>()
                .ShowText(tools.Get<IInputService>().PointerPosition, LocalizerParams.CreateText(key));
        return status;
    }

    async Task<RequirementStatus> CheckListAsync(IReadOnlyList<ItemTransaction> gains)
    {
        var fits = true;
        foreach (var gain in gains)
        {
            // Asked anew for each item: a sale for the one before may have made room.
            var excess = inventory.Excess(gains).FirstOrDefault(item => item.Item == gain.Item);
            if (excess.Amount == 0 || (await HandleAsync(gain, excess)).IsMet()) continue;
            fits = false;
            if (ExcessItems is null) break;
            ExcessItems.Add(excess);
        }
        return RequirementStatuses.From(fits);
    }

    Task<RequirementStatus> HandleAsync(ItemTransaction gain, ItemTransaction excess)
    {
        if (SkipsHandling) return Task.FromResult(RequirementStatus.RequirementsNotMet);
        var capacity = gain.Amount > inventory.Limit(gain.Item.Group).Current
            ? InventoryItemStorageCapacityType.ItemExceedsStorageSpace
            : InventoryItemStorageCapacityType.StorageDoesNotHaveSpace;
        return tools.Get<IRequirementDialogService>().HandleStorageLimitReachedAsync(excess, capacity);
    }
}
