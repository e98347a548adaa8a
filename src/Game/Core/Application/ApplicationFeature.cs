/*
 * Registers the application-level services with the game setup, some taken ready-made from the
 * options and some built here.
 */
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>The running program and the machine it runs on.</summary>
sealed class ApplicationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Service(options.Links);
        game.Service(options.Device);
        game.Service(options.Plugins);
        game.Service(new AutoSave(options.Settings));
        // The screen is fetched while the setup runs, so it must already be a tool by now.
        game.Service(new DeviceInfoService(options.Secrets, game.Get<IScreen>()));
        game.Service(new GamePropertyService());
        game.Service(new InitializationStateService());
        game.Service(new RestartAppHandler(options.CanRestart));
    }
}
