using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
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
    public const float Side = 168;

    static readonly TextStyle Amount = TextStyles.On(Palette.Ink, 32), FullAmount = TextStyles.On(Palette.Red, 32);

    readonly ItemDisplay display = new(size: 87) { AlignY = Align.Start };
    readonly Localizer name = new()
    {
        Style = TextStyles.Small with { Size = 25 }, MaxLines = 2, Height = 50, AlignY = Align.End,
    };
    readonly Panel plate = new() { Style = Plates.Card, BlocksPointer = false };

    public StorageCellView()
    {
        Height = Side;
        Button.ActionAsync = () => FindAbove<StorageDialog>()!.PressAsync(Item.Item, this);
        Button.Add(new UiNode { Padding = 8, Children = [display, name] });
        Children = [plate, Button];
    }

    public PressArea Button { get; } = new();

    protected override object IdentityOf(ItemTransaction item) => item.Item;

    protected override void Fill(ItemTransaction item)
    {
        Button.Active = item.Amount > 0;
        plate.Opacity = Button.Active ? 1 : .3f;
        if (!Button.Active) return;
        var design = Get<IBalancingDataService>().Current;
        var isFull = item.Amount >= Get<IPlayerInventoryService>().Limit(item.Item.Group).Current;
        display.Shows = item;
        display.Amount.Style = isFull ? FullAmount : Amount;
        name.Shows = LocalizerParams.CreateText(design.NameKey(design.Items[item.Item]), item.Amount);
    }
}
