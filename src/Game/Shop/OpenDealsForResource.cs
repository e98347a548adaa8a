using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A button that opens the shop on the tab where a resource can be bought at present.</summary>
public sealed class OpenDealsForResource : Button
{
    InventoryItemData targetResource;
    View? parentDialog;

    /// <summary>For a resource that is on both kinds of deal, or on none.</summary>
    public ShopTabIdentifier DefaultTab { get; set; } = ShopTabIdentifier.DailyDeals;

    public void SetResource(InventoryItemData resource) => targetResource = resource;

    /// <summary>The dialog that closes before the shop opens.</summary>
    public void SetParentAndCurrentCompletionSource(View dialog) => parentDialog = dialog;

    public ShopTabIdentifier LookForTheCorrectTab() =>
        DealShortcuts.Find(Stage.Tools, reward => reward.Item == targetResource) switch
        {
            (IsDailyDeal: true, IsHotDeal: false) => ShopTabIdentifier.DailyDeals,
            (IsDailyDeal: false, IsHotDeal: true) => ShopTabIdentifier.HotDeals,
            _ => DefaultTab,
        };

    protected override Task RunAsync()
    {
        var tools = Stage.Tools;
        var tab = LookForTheCorrectTab();
        parentDialog?.CompleteWithDefault();
        return DealShortcuts.OpenAsync(tools, tab);
    }
}
