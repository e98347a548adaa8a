/*
 * Shows the shop's tabs as a horizontal row and announces which one is open. SelectTab builds the
 * list anew through the factory, while a tap on a cell only moves the selection within the present
 * list. Both ways end in TabSelected, raised during the call, so a listener has to subscribe
 * before SelectTab to hear of the first tab.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>The row of tabs.</summary>
sealed class ShopTabScrollerController : RecyclingList<ShopTabData>
{
    readonly ShopTabDataFactory dataFactory;

    public ShopTabScrollerController(ShopTabDataFactory dataFactory)
    {
        this.dataFactory = dataFactory;
        var cell = new CellTemplate<ShopTabData>(() => new ShopTabCellView(OnShopTabSelected));
        Template = _ => cell;
        Direction = Axis.Horizontal;
        Gather = Align.Center;
        HasEdgeShadows = false;
        Height = 138;
        Padding = new(12, 12, 12, 15);
        Spacing = 12;
    }

    public event Action<ShopTab>? TabSelected;

    /// <summary>Lists the tabs anew, and opens this one or its fallback, if that is listed.</summary>
    /// <param name="tab">Null for the special offers.</param>
    public void SelectTab(ShopTabIdentifier? tab)
    {
        List<ShopTabData> tabs = [];
        tab ??= ShopTabIdentifier.SpecialOffers;
        // The factory may replace the wanted tab, so the flags in the list, not the argument, tell
        // what was selected.
        dataFactory.FillShopTabDataList(tabs, ref tab);
        Items = tabs;
        Scroll = 0;
        if (tabs.Find(data => data.IsSelected) is { } selected) TabSelected?.Invoke(selected.Tab);
    }

    void OnShopTabSelected(ShopTab picked)
    {
        // The cells' data objects are changed in place and the list stays the same, hence the
        // Refresh; the scroll position isn't reset here.
        foreach (var data in Items) data.IsSelected = data.Tab == picked;
        Refresh();
        TabSelected?.Invoke(picked);
    }
}
