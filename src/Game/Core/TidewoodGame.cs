/*
 * Puts the game together in one constructor: the feature list fills a single GameSetup, and the
 * services are then taken from that setup's tools.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>The game itself, put together from its features.</summary>
public sealed class TidewoodGame
{
    readonly GameSetup setup;

    public TidewoodGame(GameHost host, GameOptions options)
    {
        setup = new(host.Stage, options);
        IslandModels.AddTo(setup.Stage.Tools.Get<ModelLibrary>());
        setup.Stage.Tools.Get<Portraits>().Arrange = IslandModels.OnMeadow;
        foreach (var feature in Features.All) feature.AddTo(setup);
        setup.Complete();
        // Runs in the background, so the constructor goes on to the HUD without waiting for the
        // start to end. It comes after Complete, when the features have been added.
        Guard.InBackground(setup.Stage.Tools.Get<GameStart>().RunAsync);
        host.Ui[UiStackingCategory.Hud].Add(setup.Stage.Tools.Get<Hud>());
    }

    /// <summary>What the program tells whoever started it.</summary>
    public int ExitCode => setup.Stage.Tools.Get<SafeQuitService>().ExitCode;
}
