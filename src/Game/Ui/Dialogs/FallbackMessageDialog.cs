using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>A message that needs nothing but a window: add it to a layer, and destroy it afterwards.</summary>
public sealed class FallbackMessageDialog : UiNode
{
    readonly Label titleText = new() { Style = TextStyles.Heading };
    readonly Label descriptionText = new() { MaxLines = 15 };
    readonly Button confirmButton = new() { Colors = Palette.Orange, MinWidth = 270, AlignX = Align.Center };

    public FallbackMessageDialog()
    {
        BlocksPointer = true;
        Children =
        [
            new Panel
            {
                Style = Plates.Dialog, Align = Align.Center, MinWidth = 780, MaxWidth = 1200, Padding = new(60, 48),
                Children = [new Column { Spacing = 30, Children = [titleText, descriptionText, confirmButton] }],
            },
        ];
    }

    /// <summary>Ends when the button is pressed. With an empty button text the message stays for good.</summary>
    public async Task ShowAsync(
        string title, string message, string buttonText, bool closeOnConfirm = true, Action? extraCallback = null)
    {
        var pressed = new TaskCompletionSource();
        titleText.Text = title;
        descriptionText.Text = message;
        confirmButton.Label = buttonText;
        confirmButton.Active = buttonText != "";
        confirmButton.Action = () => pressed.TrySetResult();
        Active = true;
        await pressed.Task;
        extraCallback?.Invoke();
        if (closeOnConfirm) Active = false;
    }
}
