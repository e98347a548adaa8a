/*
 * Adds the services for fatal errors, error logs and links, each built from a part of the game's
 * options, and hides the reconnect button while a tutorial is active. It also registers three
 * scenes that show error dialogs with sample data, so they can be seen without a real error.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.ErrorLogs;
using Kestrel.Tidewood.Game.Services.Errors;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>Error dialogs, error reports, and links into the game.</summary>
sealed class ServicesFeature : IFeature
{
    const string SampleError = "The world's folder is in use by another Tidewood.";

    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Service(new GameErrorService(options.Device));
        game.Service(new ErrorLogCreator(options.Device));
        game.Service(new ErrorLogService(options.Gateway));
        game.Service(new DeepLinkHandler(options.LaunchLink));
        game.HideReconnectButtonWhile(
            new ActiveTutorialGuidancesCondition(game.Stage, trueWhenTutorialActive: true).IsConditionTrue);

        game.Scene("errors/banned", () => new AccountBannedIndependentDialog(12345, options.Device));
        game.Scene("errors/fatal", () =>
        {
            // Read inside the function, so the scene takes the language that is current when it is
            // built, not the one at setup.
            var texts = game.Get<ILocalizationService>().Language.Current;
            return new IndependentMessageDialog(
                new(texts.Find("error.title")!, "", SampleError, texts.Find("error.exit")));
        });
        game.Scene("errors/fallback", () =>
        {
            var dialog = new FallbackMessageDialog();
            // The task is dropped on purpose, because the scene needs the dialog itself returned
            // at once.
            _ = dialog.ShowAsync("Connection lost", SampleError, "Retry");
            return dialog;
        });
    }
}
