/*
 * Builds its nodes once, in the constructor, and Fill only changes the icon and the texts, so a
 * cell can take another item without new nodes.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Bench;

/// <summary>A card with an icon and two texts of its own.</summary>
sealed class ListRow : ListCell<int>
{
    readonly IconView icon = new(size: 60);
    readonly Label name = new() { Grow = 1 }, amount = new() { Style = TextStyles.Small };

    public ListRow()
    {
        Height = 96;
        Children =
        [
            new Panel
            {
                Style = Plates.Card,
                Padding = 12,
                Children = [new Row { Spacing = 20, Children = [icon, name, amount] }],
            },
        ];
    }

    /// <summary>
    /// Item 3 shows a tree, "Entry 3" and "60"; neighbouring items differ in all three.
    /// </summary>
    protected override void Fill(int item)
    {
        icon.Icon = item % 2 == 0 ? "sailboat" : "tree";
        name.Text = $"Entry {item}";
        amount.Text = $"{item * 20}";
    }
}
