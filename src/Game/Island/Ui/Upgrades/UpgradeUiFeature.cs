/*
 * Registers the upgrade button on the right side of a building's HUD, and sample scenes that open
 * the upgrade dialog, or only its buttons, for buildings of different kinds. Both the button's
 * condition and the premium scene ask the design's level table for the type that follows a
 * building's current one.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>What a building's next level brings, and the way to it.</summary>
sealed class UpgradeUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.BuildingButton(BuildingHudSide.Right, order: 10, HasNextLevel, _ => new UpgradeButton());
        game.Scene("upgrade/house", () => new UpgradeDialog(game.SampleBuilding("house-1")));
        game.Scene("upgrade/town-house", () => new UpgradeDialog(game.SampleBuilding("town-house-1")));
        game.Scene("upgrade/workshop", () => new UpgradeDialog(game.SampleBuilding("bakery-1")));
        game.Scene("upgrade/storage", () => new UpgradeDialog(game.SampleBuilding("storage-1")));
        game.Scene("upgrade/highest-level", () => new UpgradeDialog(game.SampleBuilding("house-3")));
        game.Scene("upgrade/premium-button", PremiumButton);

        UpgradeDialogButtons PremiumButton()
        {
            var design = game.Options.Design;
            var building = game.SampleBuilding("storage-1");
            var current = building.Get<Building>().Type;
            // The `with` copy makes only this scene's type premium and leaves the one in the
            // design as it is. The `!` relies on storage-1 having a level after it.
            var next = design.Levels.After(current)! with { IsPremium = true };
            var requirements = new UpgradeRequirements(design, game.Get<IPlayerFacts>(), default);
            requirements.ShowRequirements(next.ConstructionStates, current.FinishStates);
            return new(building, next, requirements, default, () => Task.CompletedTask);
        }

        // The level table answers null for a type with nothing after it, so such a building gets
        // no upgrade button.
        bool HasNextLevel(Entity building) =>
            game.Options.Design.Levels.After(building.Get<Building>().Type) is not null;
    }
}
