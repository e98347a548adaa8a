using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A button that opens the shop at a tab.</summary>
public sealed class OpenShopAtTab(ShopTabIdentifier targetShopTabIdentifier) : Button
{
    /// <summary>Whether the dialog that holds it closes first.</summary>
    public bool ClosesDialog { get; init; }

    protected override Task RunAsync()
    {
        var dialogs = Get<IPaymentDialogService>();
        if (ClosesDialog) FindAbove<View>()?.CompleteWithDefault();
        return dialogs.ShowShopDialogAsync(targetShopTabIdentifier, queueDialog: false);
    }
}

public static class ShopVisits
{
    /// <summary>Opens the shop as the first step of a tracked visit.</summary>
    public static Task OpenShopAsync(this Toolbox tools, ShopTabIdentifier? tab, ShopClickOption from)
    {
        tools.Get<IShopTrackingService>().ShopClicked(from);
        return tools.Get<IPaymentDialogService>().ShowShopDialogAsync(tab);
    }
}
