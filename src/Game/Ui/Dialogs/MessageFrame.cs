using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>A title, a few words and buttons. The texts are found under one key: "exit" has "exit.title" and "exit.text".</summary>
sealed class MessageFrame : DialogFrame
{
    public MessageFrame(string texts, LocalizerParams[] placeholders, params Button[] buttons)
    {
        (MinWidth, MaxWidth) = (780, 960);
        foreach (var button in buttons) button.MinWidth = 270;
        Title = new Localizer($"{texts}.title", placeholders);
        Children =
        [
            new Localizer($"{texts}.text", placeholders) { Margin = new(45, 24) },
            new Row { Gather = Align.Center, Spacing = 30, Children = buttons },
        ];
    }
}
