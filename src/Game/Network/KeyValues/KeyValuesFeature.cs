using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network.KeyValues;

/// <summary>What the server remembers for the game.</summary>
sealed class KeyValuesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var remote = game.Service(new RemoteKeyValueStorageService());
        game.GameState(GameStateStep.KeyValues, state => remote.SetRemoteKeyValues(state.KeyValue));
    }
}
