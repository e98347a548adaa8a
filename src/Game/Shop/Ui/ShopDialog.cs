/*
 * Runs the shop dialog: choosing a tab changes the trader's remark, the counters and the page.
 * Everything goes through OnTabSelected, which the tab controller raises, so opening a tab from
 * outside takes the same path as a tap. A tab asked for before the view is created is only
 * remembered, and OnCreated then selects it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>Pim's shop: a row of tabs, the page of the chosen one, and the counters that matter there.</summary>
sealed class ShopDialog : View<bool>, IShopDialog
{
    readonly ShopTabScrollerController tabs;
    readonly ShopDialogLayout layout;
    ShopTabIdentifier? wanted;
    bool isCreated;

    public ShopDialog(ShopTabDataFactory factory, ShopTabIdentifier? tab)
    {
        wanted = tab;
        tabs = new(factory);
        tabs.TabSelected += OnTabSelected;
        layout = Add(new ShopDialogLayout(tabs));
        Add(new ShopDialogQuitTracking(layout.CloseButton));
    }

    public void OpenTab(ShopTabIdentifier? tab)
    {
        wanted = tab;
        // Before OnCreated the stored wish is enough, and a later wish simply replaces it.
        if (isCreated) tabs.SelectTab(tab);
    }

    protected override void OnCreated()
    {
        isCreated = true;
        tabs.SelectTab(wanted);
    }

    void OnTabSelected(ShopTab tab)
    {
        layout.Stall.Say(LocalizerParams.CreateText($"shop.pim.{tab.Identifier.TabName}"));
        UpdateInventoryDisplays(tab);
        // The old page goes first, so the container holds a single page whose listeners can react.
        layout.Page.DestroyChildren();
        var page = layout.Page.Add(tab.ContentReference());
        // The fade is for changes of tab in a dialog that is already up; the first page arrives
        // along with the dialog.
        if (Shown.IsCompleted && page.IsEnabled) Tween.Fade(page, 1, .15f, from: 0);
    }

    void UpdateInventoryDisplays(ShopTab tab)
    {
        var (resources, displays) = (tab.RestrictedDisplayResources(), ShopDialogLayout.CounterCount);
        // A tab that lists six resources is logged as an error and shows the first four.
        if (resources.Count > displays)
            Log.Error<ShopDialog>($"Shop tab {tab.Identifier.TabName} is trying to show {resources.Count} resources, "
                + $"but only {displays} inventory displays are available");
        // A resource that may not be shown becomes null and isn't filtered out, so that the
        // counters after it keep their places.
        layout.ShowCounters(
            resources.Take(displays).Select(each => IsShown(each) ? each.Resource : (InventoryItemData?)null));
    }

    /// <summary>
    /// Needs both the player's requirements and the event. An item that isn't a ResourceType passes
    /// null as its event.
    /// </summary>
    bool IsShown(RestrictedDisplayResources counter)
    {
        var resource = Get<IBalancingDataService>().Current.Items.Find(counter.Resource) as ResourceType;
        return counter.DisplayRequirements.AreMet(Get<IPlayerFacts>())
            && Get<IEventService>().IsRunning(resource?.RelatedEvent);
    }
}
