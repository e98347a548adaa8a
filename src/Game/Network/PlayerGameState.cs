using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public interface IPlayerGameState
{
    /// <summary>Fetches the player's state and hands each feature its share. A failing step ends the list.</summary>
    Task RefreshAsync();
}

sealed class PlayerGameState(GameSetup setup) : GameService, IPlayerGameState
{
    int latest;

    public async Task RefreshAsync()
    {
        var refresh = ++latest;
        var state = await Get<INetworkService>().Send(new PlayerGameStateRequest());
        foreach (var (_, apply) in setup.GameStateSteps)
        {
            // A feature may have waited so long that a newer state has come.
            if (refresh != latest) return;
            await apply(state);
        }
    }
}
