using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>The way from an open window to a player on the island.</summary>
sealed class StartFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new LoadingScreenService(game.Options));
        game.Service(new GameStart(game));
        game.Scene("loading", () => new LoadingScreen(new(game.Stage.Events, default), game.Options.Device.Version));
    }
}
