/*
 * Lists the held presents in a grid and completes the view with the one the player decides to
 * give. A tap on a cell doesn't choose yet: it opens the context panel beside that cell, and the
 * panel's button calls Complete. The rows are read once in OnCreated. The dialog sends nothing to
 * the server itself, but leaves that to whoever receives its answer.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>The presents that the player holds, cheapest first. Answers with the chosen one.</summary>
/// <param name="parent">Closes too when the player leaves for the shop.</param>
sealed class NpcPresentInventoryDialog(NpcType npc, View? parent) : View<NpcPresentType>
{
    /// <summary>
    /// One panel serves all cells, so at most one explanation is open at a time.
    /// </summary>
    readonly NpcPresentContextPanel contextPanel = new(npc);

    public override void OnEscape()
    {
        // Escape takes one layer at a time: the first press closes an open explanation, the next
        // one goes to the base view.
        if (contextPanel.Active) contextPanel.Hide();
        else base.OnEscape();
    }

    protected override void OnCreated()
    {
        var presents = NpcPresentInventoryCellViewData.Held(
            Get<IBalancingDataService>().Current, Get<IPlayerInventoryService>(), npc.Id);
        var list = new RecyclingList<NpcPresentInventoryCellViewData>
        {
            Lanes = 6, Spacing = 12, Padding = 18, Items = presents,
            Template = _ => Cell,
        };
        // The list and this notice share the tray. With no presents the list has no items and only
        // the notice is seen.
        var noPresents = new Column
        {
            Active = presents.Count == 0, Gather = Align.Center, Spacing = 12, Padding = 30,
            Children = [new IconView("gift", 150) { Tint = Tint.Grey }, new Localizer("friendship.noPresents")],
        };
        // Whether the shop is open is read once here, so the button doesn't appear or vanish while
        // the dialog stays open.
        var deals = new OpenDealsFromPresents
        {
            Icon = "stall", Label = new Localizer("friendship.toDeals"), AlignX = Align.Center,
            Active = Get<IPaymentDialogService>().IsShopOpen.Current,
        };
        deals.Add(new ShopDialogClickedTracking(deals, ShopClickOption.MissingOfferOnlyItem));
        deals.Setup(npc.Id);
        // Opened without a parent, the dialog passes itself in both roles.
        deals.SetParentAndCurrentCompletionSource(this, parent ?? this);
        Add(new DialogFrame
        {
            Icon = npc.Icon,
            Title = new Localizer
            {
                Shows = LocalizerParams.CreateText(
                    "friendship.presents", LocalizerParams.CreateText(npc.FirstNameLocalizationKey)),
            },
            Children =
            [
                new Panel { Style = Plates.Tray, Width = 1140, Height = 444, Children = [list, noPresents] },
                deals,
            ],
        });
        Add(contextPanel);
    }

    /// <summary>
    /// Built on first use and then kept, so the list gets the same template every time. The
    /// callback reads the item and the bounds at the moment of the tap, which matters because a
    /// recycled cell may by then show another present than at first.
    /// </summary>
    CellTemplate<NpcPresentInventoryCellViewData> Cell => field ??= new(() =>
        new NpcPresentInventoryCellView(cell => contextPanel.Show(cell.Item.Present, cell.WindowBounds, Complete)));
}
