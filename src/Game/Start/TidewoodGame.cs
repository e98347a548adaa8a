/*
 * Assembles the game on a host: each feature adds its services to one GameSetup, Complete closes
 * that phase, and only then does GameStart run. The language and the exit code are passed through
 * to services of that setup.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>The game itself, put together from its features.</summary>
public sealed class TidewoodGame
{
    readonly GameSetup setup;

    public TidewoodGame(GameHost host, GameOptions options)
    {
        setup = host.Stage.Tools.AddTool(new GameSetup(host.Stage, options));
        foreach (var feature in Features.All) feature.AddTo(setup);
        setup.Complete();
        var start = setup.Get<GameStart>().RunAsync();
        // Gallery and guard share the one task, so the start runs once.
        host.Gallery.Ready = start;
        Guard.InBackground(() => start);
    }

    public void SetLanguage(string cultureCode) => setup.Get<ILocalizationService>().TrySetLanguage(cultureCode);

    /// <summary>The process's exit code.</summary>
    public int ExitCode => setup.Get<SafeQuitService>().ExitCode;
}
