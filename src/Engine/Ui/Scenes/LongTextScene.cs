/*
 * Puts one overlong text into the title, labels, buttons and check box of a dialog, beside tabs
 * with long and short names, so that their layout under strain can be looked at in one scene. The
 * constructor builds the whole tree, and nothing here changes it afterwards.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>What happens where a translation is longer than anybody thought.</summary>
sealed class LongTextScene : View<bool>
{
    /// <summary>
    /// Opens with a single word of 38 letters, which wrapping at spaces can't split; the ordinary
    /// words after it can wrap.
    /// </summary>
    const string Long =
        "Lighthousekeepersdaughtersbirthdaycake and everybody who ever ate of it, in alphabetical order";

    /// <summary>
    /// In the first row the labels get a growing column between an icon and a button limited to
    /// 300. In the second, no button has a limit, and a short one stands between two long ones.
    /// </summary>
    public LongTextScene() => Children =
    [
        new DialogFrame
        {
            Width = 1200, Icon = "ship", Title = Long,
            Children =
            [
                new Tabs(
                    new("house", "A very long name for a tab"),
                    new("factory", "Another one that is even longer"),
                    new("tree", "Short")),
                new Row
                {
                    Spacing = 24,
                    Children =
                    [
                        new IconView("anchor", 90),
                        new Column
                        {
                            Grow = 1,
                            Children =
                            [
                                new Label { Text = Long, Style = TextStyles.Heading },
                                new Label { Text = Long },
                            ],
                        },
                        new Button { Label = Long, Icon = "coin", Colors = Palette.Green, MaxWidth = 300 },
                    ],
                },
                new Row
                {
                    Spacing = 24,
                    Children =
                    [
                        new Button { Label = Long },
                        new Button { Label = "Yes" },
                        new Button { Label = Long, Icon = "star" },
                    ],
                },
                new CheckBox { Label = Long + ", " + Long },
            ],
        },
    ];
}
