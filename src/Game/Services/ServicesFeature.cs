using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>What every feature may need: the clock, what is remembered, and the ways for the game to fail and to end.</summary>
sealed class ServicesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Service(options.Settings);
        game.Service(options.Clipboard);
        var time = game.Service(new TimeService(options.Clock));
        game.Service(new TimerService(time, game.Stage.Tools.Get<IUpdateService>()));
        game.Service(new SafeQuitService(options.Settings));
        game.Service(new GameErrorService());
        game.Service(new ErrorLogService(options));

        var remote = game.Service(new RemoteKeyValueStorageService());
        game.GameState(GameStateStep.KeyValues, state => remote.SetAll(state.KeyValue));
    }
}
