using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Asks before something happens; true means yes. Needs the texts KEY.title, KEY.text and KEY.yes.</summary>
public sealed class ConfirmDialog : View<bool>
{
    public ConfirmDialog(string texts, params LocalizerParams[] placeholders)
        : this(texts, placeholders, new Button { Colors = Palette.Orange }) { }

    ConfirmDialog(string texts, LocalizerParams[] placeholders, Button yes)
    {
        yes.Label = new Localizer($"{texts}.yes", placeholders);
        yes.ActionAsync = () =>
        {
            Complete(true);
            return Task.CompletedTask;
        };
        Children =
        [
            new MessageFrame(texts, placeholders,
                new Button { Label = new Localizer("dialogs.cancel"), Action = () => Complete(false) }, yes),
        ];
    }

    /// <summary>For what can't be undone: yes must be held for a moment.</summary>
    public static ConfirmDialog ToHold(string texts, params LocalizerParams[] placeholders) =>
        new(texts, placeholders, new HoldButton());
}
