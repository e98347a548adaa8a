using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Asks before something happens; true means yes. Needs the texts KEY.title, KEY.text and KEY.yes.</summary>
public class ConfirmDialog : View<bool>
{
    readonly MessageFrame frame;

    public ConfirmDialog(string texts, params LocalizerParams[] placeholders)
        : this(new Button { Colors = Palette.Orange }, texts, placeholders) { }

    private protected ConfirmDialog(Button yes, string texts, LocalizerParams[] placeholders)
    {
        yes.Label = new Localizer($"{texts}.yes", placeholders);
        yes.ActionAsync = () =>
        {
            Complete(true);
            return Task.CompletedTask;
        };
        var no = new Button { Label = new Localizer("dialogs.cancel"), Action = () => Complete(false) };
        Children = [frame = new(texts, placeholders, no, yes)];
    }

    public string Picture { init => frame.Picture = value; }
}

/// <summary>The same for what can't be undone: yes must be held for a moment.</summary>
public sealed class HoldToConfirmDialog(string texts, params LocalizerParams[] placeholders)
    : ConfirmDialog(new HoldButton(), texts, placeholders);
