/*
 * Lays out a storage with a fill bar, a grid of goods and a row for trading the chosen item. Show
 * sets the goods and the fill, ShowChosen the trade row; neither calls the other, so the caller
 * has to keep them in step. Each tile hands its item to the dialog above when pressed, and watches
 * that dialog's choice to highlight itself.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Stores;

sealed class StorageLayout : DialogFrame
{
    static readonly TextStyle Left = TextStyles.Body with { Align = TextAlign.Left };

    readonly DesignData design;
    readonly Localizer
        fill = new(), empty = new("storage.empty"), description = new() { Style = Left },
        name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left } };
    readonly ProgressBar bar;
    readonly RecyclingList<ItemAmount, GoodsTile> goods = new() { Lanes = 8, Spacing = 15, Padding = 21 };
    readonly Row trade;

    public StorageLayout(DesignData design, IReadOnlyList<ItemAmount> wantsRoomFor)
    {
        // Kept because ShowChosen looks up names and descriptions later on.
        this.design = design;
        (Icon, Title, Width) = ("storage", new Localizer("hud.storage"), 1230);
        var coins = design.Items[design.Constants.SoftCurrency];
        // Must exist before Children is set, since the trade row takes up the button itself.
        // Amount has an initializer and needs no such care.
        Sell = new() { Colors = Palette.Green, Icon = design.IconOf(coins), Width = 225 };
        Children =
        [
            new Row
            {
                // Shows only if there is something to make room for; with an empty list the whole
                // row is off, its label included.
                Gather = Align.Center, Spacing = 15, Active = wantsRoomFor.Count > 0, Children =
                [
                    new Localizer("storage.makeRoom"), .. wantsRoomFor.Select(item => new ItemDisplay(item, 72)),
                ],
            },
            bar = new ProgressBar { Width = 480, AlignX = Align.Center, Children = [fill] },
            new Panel { Style = Plates.Tray, Height = 339, Children = [goods, empty] },
            trade = new Row
            {
                Height = 96, Spacing = 24, Margin = new(12, 0), Children =
                [
                    new Column { Grow = 1, Gather = Align.Center, Children = [name, description] }, Amount, Sell,
                ],
            },
        ];
    }

    /// <summary>
    /// Only the lower bound is set here, so that a sale is of at least one.
    /// </summary>
    public Stepper Amount { get; } = new() { Min = 1 };

    public Button Sell { get; }

    /// <summary>
    /// The total is given separately and not summed from the goods, so both must come from the same
    /// state of the inventory.
    /// </summary>
    public void Show(IReadOnlyList<ItemAmount> held, long total, long limit)
    {
        fill.Shows = LocalizerParams.CreateText("storage.fill", total, limit);
        bar.Show(total, 0, limit);
        goods.Items = held;
        empty.Active = held.Count == 0;
    }

    /// <param name="price">In coins; null for what nobody buys.</param>
    public void ShowChosen(ItemAmount? chosen, long? price)
    {
        // The row only turns transparent and stays active. Without a choice the price should
        // therefore be null too, which switches off the stepper and the button.
        trade.Opacity = chosen is null ? 0 : 1;
        Amount.Active = Sell.Active = price is not null;
        if (chosen is not { } shown) return;
        var item = design.Items[shown.Item];
        name.Shows = LocalizerParams.CreateText(design.NameKey(item));
        description.Shows = LocalizerParams.CreateText(design.DescriptionKey(item));
        // The 0 is never seen, because without a price the button is inactive.
        Sell.Label = new Localizer("bonus.more", price ?? 0);
    }
}

/// <summary>An item on a shelf. Pressed, it is looked at.</summary>
sealed class GoodsTile : ListCell<ItemAmount>
{
    readonly Tile tile = new();

    public GoodsTile() => (Height, Children) = (126, [tile]);

    protected override void Fill(ItemAmount item)
    {
        var dialog = FindAbove<StorageDialog>()!;
        tile.Display.Shows = item;
        // Replaced on each fill, so that a tile given another item doesn't choose the earlier one.
        tile.Press = () => dialog.Choose(item.Item);
        // Compares the item alone, so a tile stays highlighted when its amount changes.
        Watch(dialog.Chosen, chosen => tile.IsChosen = chosen == item.Item);
    }

    sealed class Tile : Pressable
    {
        public Tile() => Children = [Display];

        public ItemDisplay Display { get; } = new(size: 81);

        /// <summary>
        /// Does nothing until Fill sets it, so RunAsync needs no null check.
        /// </summary>
        public Action Press { get; set; } = () => { };

        public bool IsChosen
        {
            // Look picks the plate by this value, so without the repaint the old picture would
            // stay.
            set
            {
                field = value;
                Repaint();
            }
            get;
        }

        protected override Task RunAsync()
        {
            Press();
            return Task.CompletedTask;
        }

        protected override Picture? Look(int width, int height) =>
            new Plate(width, height, IsChosen ? Plates.ChosenCard : Plates.Card);
    }
}
