using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.States;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>From an open window to a player on the island.</summary>
sealed class GameStart(GameSetup setup) : GameService
{
    /// <summary>How far the loading bar is before the server is asked.</summary>
    const float OwnShare = .3f;

    public async Task RunAsync()
    {
        Get<ILoadingScreenService>().Show();
        await Loop.NextFrame();
        Log.Debug<GameStart>("The first picture is on the screen");
        Loop.IsLoading = true;
        try
        {
            await Get<LoadingProgress>().TakeAsync(setup.Starts, OwnShare);
            Guard.InBackground(Get<ConnectionProcess>().RunAsync);
            await Loop.Until(() => Get<INetworkService>().IsConnected.Current);
            Loop.IsLoading = false;
            Stage.ActiveScene = "Main";
            Get<IInitializationStateService>().SetGameReady(true);
            await Get<ILoadingScreenService>().HideAsync();
            Log.Debug<GameStart>($"The player is in after {Loop.Now:0.00} s");
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // The loading screen stays behind the error.
            Get<IGameErrorService>().OnFatalException<GameStart>(exception);
        }
    }
}
