/*
 * Wraps a button that opens the shop at the tab for an event's deals. For finds the first daily
 * deal with the event's id and picks tab and tracking source by its group; it returns one button
 * or none, so a dialog can put the result straight among its children. The button then shows or
 * hides with the shop's availability.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>Leads from an event's dialog to what the shop sells for it, once the player has a shop.</summary>
sealed class EventShopButton : UiNode
{
    readonly OpenShopAtTab button;

    public EventShopButton(EventType type, ShopTabIdentifier tab, ShopClickOption from)
    {
        AlignY = Align.Center;
        button = Add(new OpenShopAtTab(tab)
        {
            Icon = "stall", Label = new Localizer("shop.hud"), ClosesDialog = true,
        });
        button.Add(new ShopDialogClickedTracking(button, from));
        // Hands the deal service this event's id at the click, so that the service knows which
        // event the player came from.
        button.Clicked += () => Get<IDailyDealService>().FirstEvent = type.Id;
    }

    /// <summary>None for an event without deals of its own.</summary>
    public static IEnumerable<EventShopButton> For(DesignData design, EventType type) =>
        design.DailyDeals.FirstOrDefault(deal => deal.EventId == type.Id)?.DailyDealGroup switch
        {
            DailyDealGroup.ThemedEvent =>
                [new(type, ShopTabIdentifier.ThemedEvent, ShopClickOption.ThemedEventOverview)],
            DailyDealGroup.MysteryIsland =>
                [new(type, ShopTabIdentifier.MysteryIsland, ShopClickOption.MysteryIsland)],
            _ => [],
        };

    /// <summary>
    /// Switches the inner button and not this node, which stays enabled and so keeps its watch
    /// while the shop is closed.
    /// </summary>
    protected override void OnEnabled() =>
        Watch(Get<IPaymentDialogService>().IsShopOpen, isOpen => button.Active = isOpen);
}
