/*
 * Shows errors to the player and quits after a fatal one. Normal errors go straight to
 * TryShowAsync, fatal ones through ShowFatalAsync, which logs the exception first and quits once a
 * dialog has been answered. TryShowAsync starts with the localized dialog and, if that throws,
 * turns to a plain one with built-in English texts. A ban has its own dialog, and an error while
 * showing it is treated as fatal.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Errors;

sealed class GameErrorService(Device build) : GameService, IGameErrorService, IBackHandler
{
    /// <summary>
    /// Not zero, so whatever started the process can tell this end from a normal one.
    /// </summary>
    const int FatalExitCode = 1;

    public Task OnNormalErrorAsync(ErrorDialogProperties errorDialogProperties) => TryShowAsync(errorDialogProperties);

    /// <summary>
    /// Completes when the player has answered the dialog. Cancellation is passed on to the caller,
    /// since it doesn't mean that the dialog is broken.
    /// </summary>
    public async Task OnUserBannedErrorAsync(long playerId)
    {
        try
        {
            await Get<IUiStackingService>().AskAsync(new AccountBannedIndependentDialog(playerId, build));
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            await ShowFatalAsync<GameErrorService>(exception, "");
        }
    }

    /// <summary>
    /// Returns without waiting for the dialog, so it can be called from code that isn't async.
    /// </summary>
    public void OnFatalException<TCaller>(Exception exception, string additionalMessage = "") =>
        Guard.InBackground(() => ShowFatalAsync<TCaller>(exception, additionalMessage));

    /// <summary>Escape must not reach what lies behind the fallback.</summary>
    public void OnBack() { }

    /// <summary>
    /// Used when the localized dialog has failed, so these texts mustn't depend on the localization
    /// service.
    /// </summary>
    static (string Title, string Button) GetTextsNoLoca(ErrorType type) => type switch
    {
        ErrorType.Retry or ErrorType.Reconnect => ("Connection lost", "Retry"),
        ErrorType.Exit => ("Sorry, an error occured, please restart.", "Quit"),
        _ => ("", ""),
    };

    async Task ShowFatalAsync<TCaller>(Exception exception, string additionalMessage)
    {
        // While the game is quitting, the exception is neither logged nor shown.
        if (Loop.IsQuitting) return;
        Log.Exception<TCaller>(exception);
        if (await TryShowAsync(new($"{additionalMessage}\n{exception.Message}", false, ErrorType.Exit)))
            Get<ISafeQuitService>().QuitGame(FatalExitCode);
    }

    /// <summary>False if neither dialog could be shown.</summary>
    async Task<bool> TryShowAsync(ErrorDialogProperties error)
    {
        try
        {
            // Has to stay inside the try: GetTexts throws while no language is loaded, and that is
            // what leads to the fallback.
            var (title, button) = GetTexts(error.ErrorType);
            // For Exit the main button already quits, so a second one would repeat it. Retry and
            // Reconnect get the quit text beside their own.
            var quit = error.ErrorType == ErrorType.Exit ? "" : GetTexts(ErrorType.Exit).Button;
            await Get<IUiStackingService>().AskAsync(
                new IndependentMessageDialog(new(title, "", error.Message, button) { QuitText = quit }));
            // Reached after the await, so true means that the player has answered, not merely that
            // the dialog appeared. ShowFatalAsync relies on this before it quits.
            return true;
        }
        catch (Exception exception)
        {
            Log.Warning<GameErrorService>($"The localized error dialog can't be shown: {exception.Message}");
        }
        try
        {
            var (title, button) = GetTextsNoLoca(error.ErrorType);
            await ShowFallbackAsync(dialog =>
                dialog.ShowAsync(title, error.Message, button, error.ShouldCloseOnConfirm));
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception<GameErrorService>(exception);
            return false;
        }
    }

    async Task ShowFallbackAsync(Func<FallbackMessageDialog, Task> waitForInput)
    {
        // Without a navigation service this is null, which using accepts. Otherwise the handler is
        // in place until the method ends, even by an exception.
        using var back = Stage.Tools.Find<IAppNavigationService>()?.AddHandler(this);
        var dialog = new FallbackMessageDialog();
        try
        {
            await waitForInput(Get<UiRoot>()[UiStackingCategory.Connection].Add(dialog));
        }
        finally
        {
            // Runs also when adding or waiting throws, so a failed fallback doesn't stay on the
            // screen.
            dialog.Destroy();
        }
    }

    (string Title, string Button) GetTexts(ErrorType type)
    {
        var language = Get<ILocalizationService>().Language.Current;
        return (Text("error.title"), type switch
        {
            ErrorType.Retry => Text("error.retry"),
            ErrorType.Reconnect => Text("error.reconnect"),
            ErrorType.Exit => Text("error.exit"),
            _ => "",
        });

        // A missing language and a missing key both throw, so the localized dialog never appears
        // with blank texts.
        string Text(string key) =>
            language?.Find(key) ?? throw new InvalidOperationException("Loca texts have not been initialized");
    }
}
