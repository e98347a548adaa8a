using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>The way from an open window to a player on the island.</summary>
sealed class StartFeature : IFeature
{
    const string SampleFolder = "/home/robin/.local/share/Tidewood/world";

    public void AddTo(GameSetup game)
    {
        game.Service(new LoadingScreenService(game.Options));
        game.Service(new GameStart(game));
        if (game.Options.World is { } world) game.Service(new OwnWorldWatch(world));
        foreach (var problem in Enum.GetValues<WorldProblem>())
            game.Scene($"world/{problem}", () => WorldDialog.Of(problem, SampleFolder));
        game.Scene("world/Restored", () => WorldDialog.Restored(DateTimeOffset.UnixEpoch.AddYears(60), SampleFolder));
        game.Scene("loading", () => new LoadingScreen(new(game.Stage.Events, default), game.Options.Device.Version));
    }
}
