using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public interface IPlayerGameState
{
    /// <summary>Fetches the player's state and hands each feature its share. A failing step ends the list.</summary>
    Task RefreshAsync();

    /// <summary>Until the result is disposed, a refresh fetches nothing, also that of a reconnect.</summary>
    IDisposable Suspend();
}

sealed class PlayerGameState(GameSetup setup) : GameService, IPlayerGameState
{
    int latest, suspensions;

    public IDisposable Suspend()
    {
        suspensions++;
        return new DisposeAction(() => suspensions--);
    }

    public async Task RefreshAsync()
    {
        if (suspensions > 0) return;
        var refresh = ++latest;
        var state = await Get<INetworkService>().SendNetworkMessageAsync(new PlayerGameStateRequest());
        foreach (var (_, apply) in setup.GameStateSteps)
        {
            // A feature may have waited so long that a newer state has come.
            if (refresh != latest) return;
            await apply(state);
        }
    }
}
