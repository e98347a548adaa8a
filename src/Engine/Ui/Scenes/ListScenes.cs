/*
 * Builds three horizontal lists of numbered cards: a long one, one whose cards appear in turn, and
 * one that snaps. All three use the nested Card, which gets its icon and texts from the item's
 * number alone.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class ListScenes
{
    static readonly string[] Icons = ["sailboat", "tree", "house", "telescope", "anchor", "lantern", "map"];

    /// <summary>
    /// A card and its gap take 309, so the fifth begins at 24 + 4 * 309 = 1260 and is cut off at
    /// 1428, which shows that the list goes on.
    /// </summary>
    public static UiNode Cards() => new Panel
    {
        Width = 1428, Height = 510, Style = Plates.Tray,
        Children =
        [
            new RecyclingList<int, Card>
            {
                Direction = Axis.Horizontal, Padding = 24, Spacing = 24, Items = [.. Enumerable.Range(1, 100)],
            },
        ],
    };

    public static UiNode OneByOne() => new Panel
    {
        Width = 1000, Height = 510, Style = Plates.Tray,
        Children =
        [
            new RecyclingList<int, Card>
            {
                Direction = Axis.Horizontal, Padding = 24, Spacing = 24, AppearsOneByOne = true,
                Items = [.. Enumerable.Range(1, 6)],
            },
        ],
    };

    public static UiNode Snapping() => new RecyclingList<int, Card>
    {
        Direction = Axis.Horizontal, Spacing = 24, Width = 900, Height = 400, Snaps = true,
        Items = [.. Enumerable.Range(1, 20)],
    };

    /// <summary>
    /// Inside this class the name means this cell, not the widget Card from the imported namespace.
    /// </summary>
    sealed class Card : ListCell<int>
    {
        readonly IconView icon = new(size: 150);
        readonly Label name = new(), number = new() { Style = TextStyles.Small };

        public Card()
        {
            Width = 285;
            Children =
            [
                new Panel
                {
                    Style = Plates.Card, Padding = 18,
                    Children = [new Column { Gather = Align.Center, Spacing = 12, Children = [icon, name, number] }],
                },
            ];
        }

        protected override void Fill(int item)
        {
            // Starts over after seven icons: item 1 shows the tree, item 7 the sailboat. Items
            // mustn't be negative, as the remainder would be too.
            icon.Icon = Icons[item % Icons.Length];
            name.Text = $"Entry {item}";
            number.Text = $"{item * 20} s";
        }
    }
}
