using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>An icon and an amount in a line, in the text style of what it stands on: a price on a button.</summary>
public sealed class ItemAmountDisplay : Row, IItemDisplay
{
    readonly ItemIcon icon;
    readonly Localizer amount = new() { MaxLines = 1 };
    ItemTransaction? shows;

    public ItemAmountDisplay(ItemTransaction? shows = null, float size = 51)
    {
        icon = new(size: size) { HasTooltip = false };
        Spacing = 9;
        Gather = Align.Center;
        Children = [icon, amount];
        if (shows is { } shown) Setup(shown);
    }

    /// <summary>The style of the amount while the inventory holds less; without one it never changes.</summary>
    public TextStyle? LackingStyle { get; init; }

    public InventoryTypes InventoryType { get; init; }

    /// <summary>On a button it has none in any case, since it would cover the answer to a press.</summary>
    public bool HasTooltip { get; init; } = true;

    public void Setup(ItemTransaction shown)
    {
        shows = shown;
        icon.Item = shown.Item;
        amount.Shows = shown.Amount;
        if (IsEnabled) MarkLacking();
    }

    protected override void OnEnabled()
    {
        icon.HasTooltip = HasTooltip && FindAbove<Pressable>() is null;
        if (LackingStyle is not null) Listen<InventoryChangedEvent>(_ => MarkLacking());
        MarkLacking();
    }

    void MarkLacking() => amount.Style =
        shows is { } price && InventoryType.ServiceOn(Stage).GetAmount(price.Item) < price.Amount ? LackingStyle : null;
}
