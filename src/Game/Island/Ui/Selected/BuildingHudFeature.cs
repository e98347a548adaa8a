/*
 * Registers the building HUD with the game: the overlay, the move button, four sample scenes and
 * the service that BuildingHud asks for its panel and side buttons.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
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
        // The first function decides whether a building gets the button, the second makes it.
        game.BuildingButton(
            BuildingHudSide.Right, order: 20,
            building => game.Get<IBuildingPlacement>().IsBuildingMovable(building),
            building => new BuildingHudEnterEditModeButton(building));

        game.Scene("build/hud-selected", () => new BuildingHud(Standing("windmill")));
        game.Scene("build/hud-house", () => new BuildingHud(Standing("house")));
        game.Scene("build/hud-edit", () => new EditModeHud(Standing("fountain")));
        game.Scene("build/hud-placement", () =>
            new PlacementHudBehavior(game.Options.Design.Buildings["bakery-1"], PlaceBuildingType.Construct));

        // First throws if the player has no building of the group, so the three scenes that call
        // this need one in the sample world.
        Entity Standing(string group) => game.Get<BuildingRecords>().Own.First(building =>
            building.Get<Building>().Type.BuildingGroupId == game.Options.Design.BuildingGroups[group].Id);
    }
}
