/*
 * Shows the player's goods in tabs and handles presses on them. A cell calls PressAsync, which
 * opens a chest, offers a sale or explains why the item can't be sold. A confirmed sale runs
 * through SellAsync, which lowers the local amount before it asks the server. If that fails, the
 * inventory is requested again to set the amount right.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Shows the storage building beside the dialog's tabs. The island implements it.</summary>
public interface IStorageBuildingHeader
{
    /// <summary>It lies in the dialog, and closes it once any construction is finished and nobody uses it.</summary>
    UiNode CreateHeader();
}

/// <summary>What the player holds, tab by tab. A press on an item sells it, or opens it if it is a chest.</summary>
public sealed class StorageDialog : View<bool>
{
    /// <summary>
    /// Set in OnCreated. Presses read its OpenTab for texts and for the slider's minimum.
    /// </summary>
    StorageTabsContent content = null!;
    /// <summary>
    /// The sale panel opened last, kept so that OnDisabled can end it.
    /// </summary>
    ContextPanelSlider? sellPanel;

    DesignData Design => Get<IBalancingDataService>().Current;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    internal async Task PressAsync(InventoryItemData item, UiNode cell)
    {
        var containers = Get<IRandomResourceContainerService>();
        // Chests come first, so one that also has an exchange rate is opened and not sold.
        if (containers.TryGetRandomResourceRewardContainerForResource(item, out var container))
        {
            // The dialog shows the chances first; the chest is drawn from only if the player
            // answers it with true.
            var chances = new RandomResourceContainerInfoDialog(container.Id) { CanBeOpened = true };
            if (await Get<IUiStackingService>().AskAsync(chances))
                await containers.DrawFromRandomResourceContainerWithPelletDropsAsync(item);
        }
        else if (Prices.SoftCurrencyExchangeRate(Design, item) is { } rate)
            await OfferSaleAsync(item, rate, cell.WindowBounds);
        else
            Get<IFloatingTextService>().ShowText(cell, LocalizerParams.CreateText(
                "storage.unsellable", content.OpenTab.Text(".unsellable"),
                LocalizerParams.CreateText(Design.DescriptionKey(Design.Items[item]))));
    }

    protected override void OnCreated()
    {
        var row = new Row { Spacing = 27 };
        // The header is optional: without an implementation among the tools, the tabs stand alone
        // in the row.
        if (Stage.Tools.Find<IStorageBuildingHeader>() is { } header) row.Add(header.CreateHeader());
        content = row.Add(new StorageTabsContent(Get<UiRoot>().Size.X));
        Add(new DialogFrame { Icon = "storage", Title = new Localizer("hud.storage"), Children = [row] });
    }

    /// <summary>
    /// The panel is asked for through the stacking service and is no child of this dialog, so it
    /// has to be ended along with it.
    /// </summary>
    protected override void OnDisabled() => sellPanel?.CompleteWithDefault();

    /// <summary>
    /// Offers from the tab's minimum up to all that is held. The cell comes as a rectangle, so the
    /// sale keeps its place even if the cell is refilled meanwhile.
    /// </summary>
    Task OfferSaleAsync(InventoryItemData item, double rate, Rect cell)
    {
        var shown = Design.Items[item];
        var held = Inventory.GetAmount(item);
        var data = new ContextPanelSliderData(
            LocalizerParams.CreateText(Design.NameKey(shown)), LocalizerParams.CreateText(Design.DescriptionKey(shown)),
            item, Design.Constants.SoftCurrency, rate, (content.OpenTab.Category.SliderMinimumValue, held),
            cell, amount => Guard.InBackground(() => SellAsync(new(item, amount), cell.Center)))
        {
            // True if the cell's centre has a smaller Y than the dialog's: 300 against 540 is
            // true, equal values are not.
            ShowFromBottom = cell.Center.Y < WindowBounds.Center.Y,
        };
        return Get<IUiStackingService>().AskAsync(sellPanel = new(data));
    }

    async Task SellAsync(ItemTransaction sold, Vector2 from)
    {
        // Has to come before the change below, where a negative amount would add to the stock
        // instead of taking from it.
        if (sold.Amount < 1)
        {
            Log.Error<StorageDialog>(
                $"Inventory item InventoryId {sold.Item.Id} - InventoryGroupId {sold.Item.Group.Value} " +
                $"has amount of {sold.Amount} and should not be displayed!");
            return;
        }
        Inventory.ModifyAmount(sold.Item, -sold.Amount); // Or it would be offered again until then.
        var request = new SellResourcesRequest { SellItem = { sold.ToItemParam() } };
        // On null the player has already seen the refusal, but the amount taken off above is still
        // missing. From here on, only the log and the new request for the inventory are left to
        // do.
        if (await Get<IPlayerRequests>().AskAsync(request, from) is not null) return;
        Log.Error<StorageDialog>($"Could not sell {sold.Amount} of item {sold.Item.Id}");
        // Adding it again could count it twice: other answers may have told the amount meanwhile.
        await Get<INetworkService>().AskAcrossReconnectsAsync(new InventoryInfoRequest());
    }
}
