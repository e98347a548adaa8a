using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>The developer console. Only a game started with --developer has a way to open it.</summary>
sealed class DeveloperFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Scene("developer/console", () => new DeveloperConsole(options.Secrets));
        if (!options.IsForDevelopers) return;

        game.Get<IDeviceInfoService>().ShouldUseRealDeviceId = options.Settings.Get(SaveKeys.LastUseDeviceIdSetting);
        game.Hud(HudPlace.TopRight, 60, () => new DebugConsoleButton(() => new DeveloperConsole(options.Secrets)));
    }
}
