using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Ui.Loading;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>How the game starts, fails and ends.</summary>
sealed class CoreFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(game.Options.Design);
        game.Service(game.Options.Settings);
        game.Service(game.Options.Clipboard);
        game.Service(new LoadingProgress());
        game.Service(new GameStart(game));
        game.Service(new PlayerGameState(game));
        game.Service(new SafeQuitService(game.Options.Settings));
        game.Service(new GameErrorService());
        game.Scene("loading", () => new LoadingScreen(new(), game.Options.Device.Version));
    }
}
