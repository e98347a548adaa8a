using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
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
        Guard.InBackground(setup.Stage.Tools.Get<GameStart>().RunAsync);
        ShowSample();
        host.Ui[UiStackingCategory.Hud].Add(setup.Stage.Tools.Get<Hud>());
    }

    /// <summary>What the program tells whoever started it.</summary>
    public int ExitCode => setup.Stage.Tools.Get<SafeQuitService>().ExitCode;

    void ShowSample()
    {
        var ground = setup.Stage.Root.Add(new IslandGround());
        var states = new Dictionary<(int, int), ExpansionState>();
        for (var column = 3; column < 6; column++)
            for (var row = 3; row < 6; row++) states[(column, row)] = ExpansionState.Owned;
        ground.Show(states);
        setup.Stage.Tools.Get<IGameCamera>().Place(new(40, 0, 40), 60);
        foreach (var (key, x, z) in (ReadOnlySpan<(string, float, float)>)[("cottage/1", 38, 38), ("manor/1", 44, 37)])
            if (setup.Stage.Tools.Get<ModelLibrary>().Contains(key))
                setup.Stage.Root.Add(new ModelObject { Key = key, Position = new(x, 0, z) });
    }
}
