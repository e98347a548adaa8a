using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Plain words over everything else. It needs nothing but a window: no texts, no services, not even a game.
/// </summary>
public static class FallbackMessage
{
    /// <summary>Ends when the button is pressed. Without one the message stays.</summary>
    public static async Task ShowAsync(UiRoot ui, string title, string message, string button = "")
    {
        var pressed = new TaskCompletionSource();
        var panel = ui[UiStackingCategory.Connection].Add(new Panel
        {
            Style = Plates.Dialog, Align = Align.Center, MinWidth = 780, MaxWidth = 1200, Padding = new(60, 48),
            Children =
            [
                new Column
                {
                    Spacing = 30,
                    Children =
                    [
                        new Label { Text = title, Style = TextStyles.Heading },
                        new Label { Text = message, MaxLines = 15 },
                        new Button
                        {
                            Label = button, Active = button != "", Colors = Palette.Orange,
                            MinWidth = 270, AlignX = Align.Center, Action = pressed.SetResult,
                        },
                    ],
                },
            ],
        });
        await pressed.Task;
        panel.Destroy();
    }
}
