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
    readonly bool isLost;
    readonly Localizer text = new() { Margin = new(30, 0) };
    readonly Panel tray;

    /// <param name="isLost">More is coming than the whole storage holds.</param>
    public AutoSellLayout(ResourceType resource, long excess, bool isLost)
    {
        this.isLost = isLost;
        Icon = "storage";
        Title = new Localizer("autoSell.title");
        Width = 960;
        tray = new() { Style = Plates.Tray, Padding = 24, Children = [Slider] };
        Discard = new()
        {
            Colors = Palette.Red, Icon = resource.Icon, MinWidth = 330,
            Label = new Localizer("autoSell.discard", excess),
        };
        SellOthers.Active = !isLost && resource.InventoryGroup == InventoryGroupType.Goods;
        Children =
        [
            Storage,
            text,
            tray,
            new Localizer("autoSell.upgrade") { Style = TextStyles.Soft, Active = isLost && resource.CanBeSold },
            new Row { Gather = Align.Center, Spacing = 24, Children = [SellOthers, Discard] },
        ];
    }

    public ExcessStorageDisplay Storage { get; } = new();

    public ResourceExchangeSlider Slider { get; } = new();

    public Button SellOthers { get; } = new() { Label = new Localizer("autoSell.others"), MinWidth = 330 };

    public Button Discard { get; }

    /// <param name="holdsEnough">Whether selling the item itself can make the room.</param>
    public void ShowSlider(bool holdsEnough)
    {
        tray.Active = !isLost && holdsEnough;
        text.Shows = LocalizerParams.CreateText(
            isLost ? "autoSell.lost" : holdsEnough ? "autoSell.sell" : "autoSell.sellOthers");
    }
}

/// <summary>How much the storage would have to hold, against its limit.</summary>
sealed class ExcessStorageDisplay : Row
{
    readonly ItemIcon icon = new(size: 96);
    readonly Localizer amount = new() { Style = TextStyles.On(Palette.Red, 48) };

    public ExcessStorageDisplay()
    {
        Gather = Align.Center;
        Spacing = 18;
        Children = [icon, amount];
    }

    public void ShowExcessStorage(InventoryItemData item, long total, long limit)
    {
        icon.Item = item;
        amount.Shows = LocalizerParams.CreateText("storage.fill", total, limit);
    }
}
