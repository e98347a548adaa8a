/*
 * Builds a message with two buttons: one quits the game, the other completes the dialog with true,
 * which lets the waiting error handler go on.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>The account was opened elsewhere. The player reconnects, which ends the other session, or quits.</summary>
sealed class LoginDetectedDialog : View<bool>
{
    public LoginDetectedDialog(bool canReconnect)
    {
        Name = "trouble.elsewhere";
        var quit = new Button
        {
            Label = new Localizer("error.exit"), Action = () => Get<ISafeQuitService>().QuitGame(),
        };
        var reconnect = new Button
        {
            Label = new Localizer("trouble.elsewhere.button"), Colors = Palette.Orange, Active = canReconnect,
            Action = () => Complete(true),
        };
        // If reconnecting is blocked, its button is inactive and the text changes with it, so both
        // have to follow the same flag.
        var texts = canReconnect ? "trouble.elsewhere" : "trouble.restart";
        Children = [new MessageFrame(texts, [], quit, reconnect) { Icon = "telescope", CanClose = false }];
    }

    /// <summary>
    /// Being in the Connection category keeps it out of reach of DisconnectDialogCloser, which
    /// closes views of the Dialog category.
    /// </summary>
    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;
}
