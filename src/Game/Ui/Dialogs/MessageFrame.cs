using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>A title, a few words and buttons. The texts stand under one key: KEY.title and KEY.text.</summary>
sealed class MessageFrame : DialogFrame
{
    readonly IconView picture = new(size: 150) { Active = false };

    public MessageFrame(string texts, LocalizerParams[] placeholders, params Button[] buttons)
    {
        foreach (var button in buttons) button.MinWidth = 270;
        (MinWidth, MaxWidth, Title) = (780, 960, new Localizer($"{texts}.title", placeholders));
        Children =
        [
            picture,
            new Localizer($"{texts}.text", placeholders) { Margin = new(45, 15) },
            new Row { Gather = Align.Center, Spacing = 30, Children = buttons },
        ];
    }

    /// <summary>An icon above the words.</summary>
    public string Picture { set => (picture.Icon, picture.Active) = (value, value != ""); }
}
