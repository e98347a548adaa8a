/*
 * Shows one place in the storage's shelves, either an item with its amount or a dimmed, empty
 * plate. Fill sets everything that depends on the item, and a press goes to the StorageDialog
 * above, which decides what to do with it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>A place on a shelf. With an amount of 0 it is an empty one.</summary>
sealed class StorageCellView : ListCell<ItemTransaction>
{
    /// <summary>
    /// StorageTabsContent also works out the height of its shelves from this.
    /// </summary>
    public const float Side = 168;

    readonly ItemIcon icon = new(size: 87) { AlignX = Align.Center, AlignY = Align.Start };
    readonly Localizer amount = new();
    readonly Badge badge;
    readonly Localizer name = new()
    {
        Style = TextStyles.Small with { Size = 25 }, MaxLines = 2, Height = 50, AlignY = Align.End,
    };
    readonly Panel plate = new() { Style = Plates.Card, BlocksPointer = false };

    public StorageCellView()
    {
        Height = Side;
        // Dialog and item are looked up at the press, so the cell acts on what it was last filled
        // with.
        Button.ActionAsync = () => FindAbove<StorageDialog>()!.PressAsync(Item.Item, this);
        badge = new(amount) { MinWidth = 48 };
        Button.Add(new UiNode { Padding = 8, Children = [icon, badge, name] });
        Children = [plate, Button];
    }

    public PressArea Button { get; } = new();

    /// <summary>
    /// Leaves out the amount, so an item stays the same entry when only its amount changes.
    /// </summary>
    protected override object IdentityOf(ItemTransaction item) => item.Item;

    protected override void Fill(ItemTransaction item)
    {
        Button.Active = item.Amount > 0;
        plate.Opacity = Button.Active ? 1 : .3f;
        // An empty place has no item to look up in the design data. Old icon and texts may stay,
        // as they lie in the inactive button.
        if (!Button.Active) return;
        var design = Get<IBalancingDataService>().Current;
        // Without a limit the comparison with null is false, so the badge never turns to alert.
        var isFull = item.Amount >= Get<IPlayerInventoryService>().Limit(item.Item.Group).Current;
        icon.Item = item.Item;
        amount.Shows = item.Amount;
        badge.Style = isFull ? Plates.Alert : Plates.Badge;
        name.Shows = LocalizerParams.CreateText(design.NameKey(design.Items[item.Item]), item.Amount);
    }
}
