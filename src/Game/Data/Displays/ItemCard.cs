/*
 * Lays out a fixed card once, in its constructor: picture with an amount badge, name below.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>An item with its name, and how much of it.</summary>
public sealed class ItemCard : Card
{
    /// <summary>
    /// The item has to be in the design data, as its name is looked up by index with no branch for
    /// an unknown one.
    /// </summary>
    public ItemCard(DesignData design, ItemAmount amount)
    {
        Width = 222;
        Children =
        [
            new CardStage(new ItemIcon(amount.Item, 129))
            {
                Height = 174, Children = [new Badge(new Localizer { Shows = amount.Amount }) { AlignY = Align.End }],
            },
            new Localizer(design.NameKey(design.Items[amount.Item])) { MaxLines = 1 },
        ];
    }
}
