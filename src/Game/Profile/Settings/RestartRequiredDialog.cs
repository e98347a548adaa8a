/*
 * Shows a message whose single button restarts the application.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>There is no way out of it but its button.</summary>
sealed class RestartRequiredDialog : View<bool>
{
    /// <summary>
    /// Goes together with CanClose below: this stops a tap beside the dialog, that one removes the
    /// frame's own way to close. With just one of them the player could go on without the restart.
    /// </summary>
    public override bool ClosesOnBackgroundTap => false;

    protected override void OnCreated()
    {
        var restart = new Button
        {
            Icon = "refresh", Label = new Localizer("account.restart.button"), Colors = Palette.Orange,
            Action = Get<IRestartAppHandler>().RestartApplication,
        };
        Add(new MessageFrame("account.restart", [], restart) { Picture = "sailboat", CanClose = false });
    }
}
