using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public interface IPlayerGameState
{
    /// <summary>Fetches everything that is the player's, and hands each feature its share.</summary>
    Task RefreshAsync();
}

sealed class PlayerGameState(GameSetup setup) : GameService, IPlayerGameState
{
    int latest;

    public async Task RefreshAsync()
    {
        var refresh = ++latest;
        var state = await Get<INetworkService>().Send(new PlayerGameStateRequest());
        foreach (var (step, apply) in setup.GameStateSteps)
        {
            // A feature may have waited so long that a newer state has come.
            if (refresh != latest) return;
            try
            {
                await apply(state);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                Log.Error<PlayerGameState>($"{step} couldn't be taken over: {exception}");
            }
        }
    }
}
