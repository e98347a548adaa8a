/*
 * Builds a card with an item's icon, amount and name, and the badge that carries the number. Both
 * take their values once, in the constructor, so another item or amount needs a new card.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Inventories;

/// <summary>An item with its name, and how much of it.</summary>
public sealed class ItemCard : Panel
{
    public ItemCard(DesignData design, ItemAmount amount)
    {
        var item = design.Items[amount.Item];
        (Style, Width, Height, Padding) = (Plates.Card, 210, 246, 15);
        Children =
        [
            new Column
            {
                Spacing = 9,
                Children =
                [
                    new Panel
                    {
                        // The picture grows into the height that the name leaves, and the name is
                        // kept to one line.
                        Style = Plates.Stage, Grow = 1,
                        Children = [new IconView(design.IconOf(item), 117), new AmountBadge(amount.Amount) { Align = Align.End, Margin = 6 }],
                    },
                    new Localizer(design.NameKey(item)) { MaxLines = 1 },
                ],
            },
        ];
    }
}

/// <summary>A number on a dark plate, for the corner of a picture.</summary>
public sealed class AmountBadge : Panel
{
    /// <summary>
    /// The minimum width keeps the plate from shrinking around a single digit, and the badge lets
    /// the pointer through to what lies beneath.
    /// </summary>
    public AmountBadge(long amount)
    {
        (Style, Padding, MinWidth, BlocksPointer) = (Plates.Badge, new(12, 3), 51, false);
        Children = [new Localizer { Shows = amount, Style = TextStyles.On(Palette.Ink, 26) }];
    }
}
