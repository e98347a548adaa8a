using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Asks before something happens; true means yes. Needs the texts KEY.title, KEY.text and KEY.yes.</summary>
public class ConfirmDialog : GenericConfirmationDialog
{
    public ConfirmDialog(string texts, params LocalizerParams[] placeholders) : base(Question(texts, placeholders)) { }

    private protected ConfirmDialog(Button yes, string texts, LocalizerParams[] placeholders)
        : base(yes, Question(texts, placeholders)) { }

    static ConfirmationDialogSetupData Question(string texts, LocalizerParams[] placeholders)
    {
        return new(Text("title"), Text("text"))
        {
            ConfirmButtonParams = Text("yes"), CancelButtonParams = LocalizerParams.CreateText("dialogs.cancel"),
        };

        LocalizerParams Text(string name) => LocalizerParams.CreateText($"{texts}.{name}", placeholders);
    }
}

/// <summary>The same for what can't be undone: yes must be held for a moment.</summary>
public sealed class HoldToConfirmDialog(string texts, params LocalizerParams[] placeholders)
    : ConfirmDialog(new HoldButton(), texts, placeholders);
