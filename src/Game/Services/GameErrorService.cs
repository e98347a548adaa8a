/*
 * Ends the game after an error it can't recover from: it logs the exception, waits until the
 * dialog with its message is closed, and then passes 1 to QuitGame.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services;

public interface IGameErrorService
{
    /// <summary>The game can't go on: says so, and quits once the player has read it.</summary>
    Task OnFatalException(Exception exception);
}

sealed class GameErrorService : GameService, IGameErrorService
{
    const int Failed = 1;

    public async Task OnFatalException(Exception exception)
    {
        // Once the game is quitting, a further exception is neither logged nor shown.
        if (Loop.IsQuitting) return;
        Log.Exception<GameErrorService>(exception);
        var reason = LocalizerParams.CreateUnlocalizedPlainText(exception.Message);
        await Get<IUiStackingService>().AskAsync(new TroubleDialog("dizzy", "trouble.fatal", reason));
        Get<ISafeQuitService>().QuitGame(Failed);
    }
}
