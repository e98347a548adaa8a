using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

public readonly record struct IndependentMessageData(
    string TitleText, string DescriptionText, string ContextInfoText, string? ButtonText);

/// <summary>
/// A message from prepared strings. It needs neither localization nor the dialog stack: its caller adds it to a
/// layer, and destroys it afterwards.
/// </summary>
public sealed class IndependentMessageDialog : View<bool>
{
    static readonly SKColor Shade = new(16, 36, 64, 150);

    readonly Label title = new(), description = new() { Margin = new(45, 0) };
    readonly Label contextInfo = new() { Style = TextStyles.Soft, Margin = new(45, 15), MaxLines = 10 };
    readonly Button confirm = new() { Colors = Palette.Orange, MinWidth = 270, AlignX = Align.Center };
    TaskCompletionSource? pending;

    public IndependentMessageDialog()
    {
        confirm.Action = () => pending?.TrySetResult();
        Children =
        [
            new Panel { Style = new(Shade, 0) { Outline = 0, Shadow = 0 } },
            new DialogFrame
            {
                Title = title, Icon = "dizzy", CanClose = false, MinWidth = 960, MaxWidth = 1080,
                Children = [description, contextInfo, confirm],
            },
        ];
    }

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    /// <summary>Without a button text it stays until <see cref="Hide"/>.</summary>
    public void Show(IndependentMessageData data)
    {
        title.Text = data.TitleText;
        description.Text = data.DescriptionText;
        description.Active = data.DescriptionText != "";
        contextInfo.Text = data.ContextInfoText;
        confirm.Label = data.ButtonText ?? "";
        confirm.Active = !string.IsNullOrEmpty(data.ButtonText);
        Active = true;
    }

    /// <summary>Ends with the press or with <see cref="Hide"/>, and hides the dialog.</summary>
    public async Task ShowAndWaitForInput(IndependentMessageData data)
    {
        Show(data);
        pending = new();
        await pending.Task;
        Active = false;
    }

    public void Hide()
    {
        pending?.TrySetResult();
        Active = false;
    }
}
