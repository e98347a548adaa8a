/*
 * A card that can be filled again: the constructor builds the nodes once, and Setup only changes
 * what they show.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>A card with an item, its name, and how much of it.</summary>
public sealed class ItemDisplayWithName : Card, IItemDisplay
{
    readonly ItemIcon icon = new(size: 129);
    readonly Localizer amount = new(), name = new() { MaxLines = 1, Height = 36 };
    readonly DesignData design;

    public ItemDisplayWithName(DesignData design, ItemTransaction? shows = null)
    {
        // Has to be set before Setup runs below, which looks the name up in it.
        this.design = design;
        Width = 222;
        Children = [new CardStage(icon) { Height = 174, Children = [new Badge(amount) { AlignY = Align.End }] }, name];
        if (shows is { } shown) Setup(shown);
    }

    public bool HasTooltip { init => icon.HasTooltip = value; }

    public InventoryTypes InventoryType { init => icon.InventoryType = value; }

    public void Setup(ItemTransaction shown)
    {
        icon.Item = shown.Item;
        amount.Shows = shown.Amount;
        // Find gives null for an item the design doesn't know. The name is then left blank, while
        // the amount still shows.
        var item = design.Items.Find(shown.Item);
        name.Shows = item is null ? null : LocalizerParams.CreateText(design.NameKey(item), shown.Amount);
    }
}
