using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

public readonly record struct IndependentMessageData(
    string TitleText, string DescriptionText, string ContextInfoText, string? ButtonText)
{
    /// <summary>Of a second button, which ends the game. There is none without it.</summary>
    public string QuitText { get => field ?? ""; init; }
}

/// <summary>A message from prepared strings, above everything else. Without a button text it stays.</summary>
public sealed class IndependentMessageDialog : View<bool>
{
    readonly bool canConfirm;

    public IndependentMessageDialog(IndependentMessageData data)
    {
        canConfirm = !string.IsNullOrEmpty(data.ButtonText);
        var quit = new Button
        {
            Label = data.QuitText, Active = data.QuitText != "", MinWidth = 270,
            Action = () => Get<ISafeQuitService>().QuitGame(),
        };
        var confirm = new Button
        {
            Label = data.ButtonText ?? "", Active = canConfirm, Colors = Palette.Orange, MinWidth = 270,
            Action = () => Complete(true), Components = [Shortcut.MainButton()],
        };
        Children =
        [
            new DialogFrame
            {
                Title = new Label { Text = data.TitleText }, Icon = "dizzy", CanClose = false,
                MinWidth = 960, MaxWidth = 1080,
                Children =
                [
                    new Label { Text = data.DescriptionText, Margin = new(45, 0), Active = data.DescriptionText != "" },
                    new Label
                    {
                        Text = data.ContextInfoText, Style = TextStyles.Soft, Margin = new(45, 15), MaxLines = 10,
                    },
                    new Row { Gather = Align.Center, Spacing = 30, Children = [quit, confirm] },
                ],
            },
        ];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    public override void OnEscape()
    {
        if (canConfirm) Complete(true);
    }
}
