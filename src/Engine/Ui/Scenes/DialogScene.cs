/*
 * Asks a question with two answers and ends with the one chosen: "Stay" completes the view with
 * false, "Set sail" with true. Whoever opened the view gets its answer from that result, so the
 * two values must keep their meaning when labels or order change.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>A small dialog that asks something.</summary>
sealed class DialogScene : View<bool>
{
    /// <summary>
    /// The tree is built here and not in a field initializer, since the actions call the instance
    /// method Complete, which an initializer can't refer to.
    /// </summary>
    public DialogScene()
    {
        Children =
        [
            new DialogFrame
            {
                Width = 900, Icon = "compass", Title = "Set sail?",
                Children =
                [
                    new Label
                    {
                        Text = "The wind is good. You will be back before the sun goes down.", Margin = new(60, 30),
                    },
                    new Row
                    {
                        Gather = Align.Center, Spacing = 30,
                        Children =
                        [
                            new Button { Label = "Stay", Width = 270, Action = () => Complete(false) },
                            new Button
                            {
                                Label = "Set sail", Width = 270, Colors = Palette.Orange, Action = () => Complete(true),
                            },
                        ],
                    },
                ],
            },
        ];
    }
}
