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

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var inventory = Get<IPlayerInventoryService>();
        var limit = inventory.Limit(excess.Item.Group).Current ?? 0;
        var held = inventory.GetAmount(excess.Item);
        // Rewards may have filled the shelf beyond its limit; that much has to go as well.
        var needed = excess.Amount + Math.Max(0, held - limit);
        var rate = Prices.SoftCurrencyExchangeRate(design, excess.Item) ?? 0;
        var isLost = capacityType == InventoryItemStorageCapacityType.ItemExceedsStorageSpace;

        layout = Add(new AutoSellLayout((ResourceType)design.Items[excess.Item], excess.Amount, isLost));
        layout.Discard.Action = () => Complete(true);
        layout.Storage.ShowExcessStorage(excess.Item, limit + needed, limit);
        layout.Slider.SetExchangeSliderValues(
            excess.Item, design.Constants.SoftCurrency, rate, needed, Math.Max(needed, held), needed, SellAsync);
    }

    async Task SellAsync(long amount)
    {
        var request = new SellResourcesRequest { SellItem = { (excess with { Amount = amount }).ToItemParam() } };
        var from = layout.Slider.Confirm.WindowBounds.Center;
        Complete(await Get<IPlayerRequests>().AskAsync(request, from, isShared: true) is not null);
    }
}
