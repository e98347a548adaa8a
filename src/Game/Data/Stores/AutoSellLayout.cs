/*
 * Lays out the dialog for goods that don't fit: the storage's fill, an explanation, a slider for
 * selling and a button to discard the excess. It only builds the nodes; AutoSellDialog then fills
 * Storage and Slider and gives Discard its action.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

sealed class AutoSellLayout : DialogFrame
{
    /// <param name="isLost">More is coming than an empty shelf holds.</param>
    public AutoSellLayout(ResourceType resource, long excess, bool isLost)
    {
        Icon = "storage";
        Title = new Localizer("autoSell.title");
        Width = 960;
        // Must be set before Children, which takes up the button itself. Storage and Slider have
        // initializers and so exist already.
        Discard = new()
        {
            Colors = Palette.Red, Icon = resource.Icon, MinWidth = 330, AlignX = Align.Center,
            Label = new Localizer("autoSell.discard", excess),
        };
        // If the goods are lost, the slider is off, and the advice to upgrade shows only for a
        // resource that can be sold.
        Children =
        [
            Storage,
            new Localizer(isLost ? "autoSell.lost" : "autoSell.sell") { Margin = new(30, 0) },
            new Panel { Style = Plates.Tray, Padding = 24, Active = !isLost, Children = [Slider] },
            new Localizer("autoSell.upgrade") { Style = TextStyles.Soft, Active = isLost && resource.CanBeSold },
            Discard,
        ];
    }

    public ExcessStorageDisplay Storage { get; } = new();

    public ResourceExchangeSlider Slider { get; } = new();

    public Button Discard { get; }
}

/// <summary>How much the storage would have to hold, against its limit.</summary>
sealed class ExcessStorageDisplay : Row
{
    readonly ItemIcon icon = new(size: 96);
    readonly Localizer amount = new() { Style = TextStyles.Tinted(Palette.Red, 48) };

    public ExcessStorageDisplay()
    {
        Gather = Align.Center;
        Spacing = 18;
        Children = [icon, amount];
    }

    /// <summary>
    /// The total may exceed the limit: with a limit of 100 and 30 too many, it is 130 against 100.
    /// </summary>
    public void ShowExcessStorage(InventoryItemData item, long total, long limit)
    {
        icon.Item = item;
        amount.Shows = LocalizerParams.CreateText("storage.fill", total, limit);
    }
}
