using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World;

/// <summary>What every island needs: its modes and the player's input.</summary>
sealed class WorldFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var input = game.Stage.Tools.Get<InputService>();
        input.AddMap(IslandInput.Common);
        input.AddMap(IslandInput.Navigation);
        input.SwitchActiveInputActionMap(IslandInput.Navigation);

        game.Service<ITidewoodGlobalsService>(new TidewoodGlobalsService());
        game.System<DisableOnTidewoodFlagSystem>();
    }
}
