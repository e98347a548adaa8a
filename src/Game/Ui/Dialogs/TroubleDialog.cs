using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Says what keeps the player from playing on, above everything else, and offers the one thing to do about it. Needs
/// the texts KEY.title, KEY.text and KEY.button.
/// </summary>
sealed class TroubleDialog : View<bool>
{
    public TroubleDialog(string icon, string texts, params LocalizerParams[] placeholders)
    {
        Name = texts;
        var button = new Button
        {
            Label = new Localizer($"{texts}.button"), Colors = Palette.Orange, ActionAsync = PressAsync,
        };
        Children = [new MessageFrame(texts, placeholders, button) { Icon = icon, CanClose = false }];
    }

    /// <summary>Whether a press has overcome the trouble. If not, the dialog stays.</summary>
    public Func<Task<bool>> IsOver { get; init; } = () => Task.FromResult(true);

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    async Task PressAsync()
    {
        if (await IsOver()) Complete(true);
    }
}
