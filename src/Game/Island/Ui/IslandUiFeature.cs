using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>All that the player sees and presses to build, produce and upgrade.</summary>
sealed class IslandUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.InputMap(BuildingInput.Map);
        game.Hud(HudPlace.BottomLeft, 5, () => new MapHudButton());
    }
}
