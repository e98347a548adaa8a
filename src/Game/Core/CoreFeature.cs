using Kestrel.Tidewood.Game.Ui.Loading;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>The way from an open window to a player on the island.</summary>
sealed class CoreFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new LoadingProgress());
        game.Service(new GameStart(game));
        game.Service(new PlayerGameState(game));
        game.Scene("loading", () => new LoadingScreen(new(), game.Options.Device.Version));
    }
}
