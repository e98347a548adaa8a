using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>What a building is, and what its next level brings.</summary>
sealed class UpgradeUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.BuildingButton(BuildingHudSide.Left, order: 10, _ => true, CreateInfoButton);
        game.BuildingButton(BuildingHudSide.Right, order: 10, HasNextLevel, building => new UpgradeButton(building));

        bool HasNextLevel(Entity building) =>
            game.Options.Design.Levels.After(building.Get<Building>().Type) is not null;

        HudButton CreateInfoButton(Entity building) => new("book", "building.info")
        {
            Components = [new Shortcut(BuildingInput.Info)],
            ActionAsync = () => game.Get<IUiStackingService>()
                .AskAsync(new BuildingInfoDialog(building.Get<Building>().Type)),
        };
    }
}
