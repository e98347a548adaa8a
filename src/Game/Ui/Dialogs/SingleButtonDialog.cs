using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Tells the player something. Needs the texts KEY.title and KEY.text.</summary>
public sealed class SingleButtonDialog : View<bool>
{
    readonly MessageFrame frame;

    public SingleButtonDialog(string texts, params LocalizerParams[] placeholders) => Children =
    [
        frame = new(texts, placeholders, new Button
        {
            Label = new Localizer("dialogs.ok"), Colors = Palette.Orange, Action = () => Complete(true),
        }),
    ];

    public string Picture { init => frame.Picture = value; }
}
