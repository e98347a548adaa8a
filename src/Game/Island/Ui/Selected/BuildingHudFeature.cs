using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>The HUDs of a building that is selected, moved or placed.</summary>
sealed class BuildingHudFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var tools = game.Stage.Tools;
        game.Service(new BuildingHudParts(game.All<BuildingHudPart>()));
        game.BuildingButton(BuildingHudSide.Right, order: 20, building => TypeOf(building).IsMovable, building =>
            new HudButton("truck", "building.move")
            {
                Components = [new Shortcut(BuildingInput.Move)],
                Action = () => tools.Get<IBuildingPlacement>().BeginMove(building),
            });
        game.BuildingButton(BuildingHudSide.Left, order: 30, building => TypeOf(building).IsStorable, building =>
            new HudButton("box", "building.store")
            {
                ActionAsync = () => tools.Get<IBuildingService>().StoreBuildingAsync(building),
            });
    }

    static BuildingType TypeOf(Entity building) => building.Get<Building>().Type;
}
