using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The player has come in elsewhere. What was begun here, such as moving a building, is to be given up.</summary>
public sealed record LoginDetectedEvent : IGameEvent;

/// <summary>What is done about each way of failing to be connected, before the next try.</summary>
sealed class Setbacks : GameService
{
    /// <summary>Failures that the player needn't hear of: most are over by then.</summary>
    const int SilentFailures = 3;

    /// <param name="failures">How many tries in a row have failed; none if a good connection was lost.</param>
    public Task OvercomeAsync(Exception trouble, int failures) => trouble switch
    {
        WebsocketConnectionLostException { HttpStatus: 403 } => RenewTokenAsync(failures),
        NetworkException { StatusCode: StatusCode.DisconnectJwtReplaced or StatusCode.InvalidPlayerId } => RenewTokenAsync(failures),
        NetworkException { StatusCode: StatusCode.DisconnectBanned, Response: LoginResponse player } => LeaveAsync(player.PlayerId),
        WebsocketConnectionLostException { IsSessionReplaced: true } => ComeBackAsync(),
        WebsocketConnectionLostException { HttpStatus: 503 or 504 } => TellAsync(new("hourglass", "trouble.busy")),
        _ => TryAgainAsync(failures),
    };

    Task TryAgainAsync(int failures) => failures > SilentFailures
        ? TellAsync(new("lightning", "trouble.lost"))
        : Loop.Delay(failures * .5);

    Task RenewTokenAsync(int failures)
    {
        Get<AuthService>().ExpireCurrentAuthToken();
        return TryAgainAsync(failures);
    }

    Task ComeBackAsync()
    {
        Get<AuthService>().ExpireCurrentAuthToken();
        Events.SendEvent(new LoginDetectedEvent());
        return TellAsync(new("telescope", "trouble.elsewhere"));
    }

    async Task LeaveAsync(long player)
    {
        await TellAsync(new("forbidden", "trouble.banned", LocalizerParams.CreateUnlocalizedPlainText($"{player}")));
        Get<ISafeQuitService>().QuitGame();
    }

    Task TellAsync(TroubleDialog dialog) => Get<IUiStackingService>().AskAsync(dialog);
}
