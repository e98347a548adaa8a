using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>The HUDs of a building that is selected, moved or placed.</summary>
sealed class BuildingHudFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BuildingHudParts(game.All<BuildingHudPart>()));
        game.HudOverlay(() => new BuildingModeHuds());
        game.BuildingButton(
            BuildingHudSide.Right, order: 20,
            building => game.Get<IBuildingPlacement>().IsBuildingMovable(building),
            building => new BuildingHudEnterEditModeButton(building));
    }
}
