/*
 * Turns the exception that ended a connection run into a task, and the next run is due once that
 * task ends. ExecuteAsync picks the handler by exception type and status, trying its cases from
 * top to bottom, so a 403 is treated as a token problem even if the session was also replaced.
 * Handlers either wait a little, wait for a condition, or show a dialog or error. What no case
 * matches, such as a ban without a login response, goes to DefaultNetworkErrorState.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.States;

/// <summary>What is done about each kind of connection failure before the next run starts.</summary>
sealed class NetworkErrorStateCatalog(GameSetup setup) : GameService
{
    /// <summary>Runs that may fail in a row before the player is asked.</summary>
    const int SilentFailures = 3;

    const double RetryDelayPerFailure = .5;

    /// <summary>Whether the network or a server has failed, as opposed to the game's own code.</summary>
    public static bool IsNetworkFailure(Exception failure) =>
        failure is NetworkException or WebsocketConnectionLostException or HttpRequestException or TimeoutException;

    /// <param name="failures">How many runs in a row have failed; 0 if a working connection was lost.</param>
    public Task ExecuteAsync(Exception failure, int failures) => failure switch
    {
        WebsocketConnectionLostException { HttpStatus: 403 }
            or NetworkException { StatusCode: StatusCode.DisconnectJwtReplaced or StatusCode.InvalidPlayerId } =>
            AuthTokenErrorState(failure, failures),
        NetworkException { StatusCode: StatusCode.DisconnectBanned, Response: LoginResponse player } =>
            BannedErrorState(player.PlayerId),
        WebsocketConnectionLostException { IsSessionReplaced: true } => LoginDetectedErrorState(),
        WebsocketConnectionLostException { HttpStatus: 503 or 504 } =>
            WaitForUserConfirmationErrorState(NetworkErrorDialog.ServerBusy(IsServerThereAsync, failures)),
        _ => DefaultNetworkErrorState(failure, failures),
    };

    Task DefaultNetworkErrorState(Exception failure, int failures)
    {
        // The player knows already, and what to do about it.
        if (setup.Options.World is { Problem: not null } world) return Loop.Until(() => world.Problem is null);
        // The wait grows with each failure: none at 0, half a second at 1, 1.5 seconds at 3. From
        // the fourth failure on, the code below asks the player.
        if (failures <= SilentFailures) return Loop.Delay(failures * RetryDelayPerFailure);
        var server = Get<IServerEnvironmentService>().Server;
        // An error that isn't the network's is reported as the game's own if the server is the
        // player's; on another server it becomes a FaultyWorld dialog.
        if (!IsNetworkFailure(failure) && server.IsOwn)
            return Get<IGameErrorService>().OnNormalErrorAsync(new(failure.Message, true, ErrorType.Retry));
        // Tries start from zero at the first question: 4 failures give 4 - 3 - 1 = 0, so the
        // dialog first waits 5 seconds, and after 5 failures 10.
        return WaitForUserConfirmationErrorState(
            !IsNetworkFailure(failure) ? NetworkErrorDialog.FaultyWorld(server.Uri, failure.Message)
            : failure.IsRefusedCertificate() ? NetworkErrorDialog.OtherCertificate(server.Uri)
            : NetworkErrorDialog.Reconnect(IsServerThereAsync, tries: failures - SilentFailures - 1));
    }

    Task<bool> IsServerThereAsync() => Get<ServerEnvironmentUpdater>().UpdateEnvironmentsAsync();

    /// <summary>
    /// Expires the token before the usual handling, so the delay or dialog that follows already
    /// runs without it.
    /// </summary>
    Task AuthTokenErrorState(Exception failure, int failures)
    {
        Get<IAuthService>().ExpireCurrentAuthToken();
        return DefaultNetworkErrorState(failure, failures);
    }

    Task LoginDetectedErrorState()
    {
        Get<IAuthService>().ExpireCurrentAuthToken();
        // Asked before the event goes out, so what its listeners do can't change whether the
        // dialog offers to reconnect.
        var canReconnect = !setup.All<ReconnectBlocker>().Any(blocker => blocker.IsActive());
        Events.SendEvent(new LoginDetectedEvent());
        return WaitForUserConfirmationErrorState(new LoginDetectedDialog(canReconnect));
    }

    async Task BannedErrorState(long playerId)
    {
        // The game quits only after the notice about the ban has been awaited.
        await Get<IGameErrorService>().OnUserBannedErrorAsync(playerId);
        Get<ISafeQuitService>().QuitGame();
    }

    /// <summary>
    /// Returned as a plain Task: callers learn that the dialog is over, not what was answered.
    /// </summary>
    Task WaitForUserConfirmationErrorState(View<bool> dialog) => Get<IUiStackingService>().AskAsync(dialog);
}
