using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Something doesn't fit. Answers true once the player has sold enough, or has given the excess up.</summary>
/// <param name="excess">The part that doesn't fit.</param>
sealed class AutoSellDialog(ItemTransaction excess, InventoryItemStorageCapacityType capacityType) : View<bool>
{
    AutoSellLayout layout = null!;
    long wantedAmount;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    DesignData Design => Get<IBalancingDataService>().Current;

    long Limit => Inventory.Limit(excess.Item.Group).Current ?? 0;

    /// <summary>What counts against the limit.</summary>
    long Stored => Design.InventoryGroups[excess.Item.Group].InventoryLimitCheckType == InventoryLimitCheckType.Global
        ? Inventory.GetAmount(excess.Item.Group)
        : Inventory.GetAmount(excess.Item);

    protected override void OnCreated()
    {
        // Rewards may have filled the storage beyond its limit; that much has to go as well.
        wantedAmount = Math.Min(Stored, Limit) - excess.Amount;
        var isLost = capacityType == InventoryItemStorageCapacityType.ItemExceedsStorageSpace;
        layout = Add(new AutoSellLayout((ResourceType)Design.Items[excess.Item], excess.Amount, isLost));
        layout.Discard.Action = () => Complete(true);
        layout.SellOthers.ActionAsync = SellOthersAsync;
    }

    protected override void OnEnabled() => Watch(Inventory.Held(excess.Item.Group), _ => Show());

    void Show()
    {
        var needed = Stored - wantedAmount;
        var held = Inventory.GetAmount(excess.Item);
        if (needed <= 0) return;
        layout.Storage.ShowExcessStorage(excess.Item, Limit + needed, Limit);
        layout.ShowSlider(held >= needed);
        var rate = Prices.SoftCurrencyExchangeRate(Design, excess.Item) ?? 0;
        layout.Slider.SetExchangeSliderValues(
            excess.Item, Design.Constants.SoftCurrency, rate, needed, Math.Max(needed, held), needed, SellAsync);
    }

    async Task SellAsync(long amount)
    {
        var request = new SellResourcesRequest { SellItem = { (excess with { Amount = amount }).ToItemParam() } };
        Complete(await Get<IPlayerRequests>().AskAsync(request, layout.Slider.Confirm) is not null);
    }

    async Task SellOthersAsync()
    {
        if (await Get<IUiStackingService>().AskAsync(new StorageDialog { WantedAmountOfGoods = wantedAmount }))
            Complete(true);
    }
}
