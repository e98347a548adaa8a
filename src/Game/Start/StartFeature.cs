/*
 * Registers the services that start the game and watch its files, and adds scenes that show their
 * dialogs and the loading screen with sample values.
 */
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
        game.Service(new DiskWatch(game.Options));
        // Goes through the enum itself, so a new problem gets its scene without a change here.
        foreach (var problem in Enum.GetValues<WorldProblem>())
            game.Scene($"disk/{problem}", () => DiskDialog.Of(problem, SampleFolder));
        game.Scene("disk/Restored", () => DiskDialog.Restored(DateTimeOffset.UnixEpoch.AddYears(60), SampleFolder));
        game.Scene("disk/Settings", () => DiskDialog.SettingsDamaged($"{SampleFolder}/settings.json.damaged"));
        // Has a progress object of its own, apart from the one the real start-up advances.
        game.Scene("loading", () => new LoadingScreen(new(game.Stage.Events, default), game.Options.Device.Version));
    }
}
