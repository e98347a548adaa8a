/*
 * Shows the player where to get the good named in the guidance's QuestGuidanceInput. It picks one
 * of the player's own buildings that has a recipe rewarding the good, moves the camera there and
 * has the guidance service put an arrow on it. Without such a building it only says, in floating
 * text, which building group the good is made in. The result is true only when the player was led
 * to a building.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Camera;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>Shows where a good comes from.</summary>
public static class ResourceGuidance
{
    /// <summary>Points at a building that makes the good of its <see cref="QuestGuidanceInput"/>.</summary>
    public static readonly Guidance GetResource = new("get resource", RunAsync);

    static async Task<bool> RunAsync(GuidanceController controller)
    {
        var design = controller.Get<IBalancingDataService>().Current;
        var good = controller.GetOrAddComponent<QuestGuidanceInput>().Target;
        // False sorts before true, so a maker that is idle or ready to collect comes first; a busy
        // one is still taken if there is no other.
        var maker = controller.Get<Engine.Entities.World>().With<Building>().With<PlayerOwnedTag>()
            .Where(building => design.Levels.Recipes(building.Get<Building>().Type.Id).Any(Makes))
            .OrderBy(building => !building.IsIn(BuildingState.Idle | BuildingState.Collectable))
            .FirstOrDefault();
        if (!maker.Exists)
        {
            if (design.Recipes.FirstOrDefault(Makes) is { } recipe)
                controller.Get<IFloatingTextService>().ShowText(controller.Get<UiRoot>().WindowBounds.Center,
                    CreateText("guidance.madeIn", CreateText(design.BuildingGroups[recipe.BuildingGroupId].NameKey())));
            return false;
        }

        var place = maker.Get<WorldPosition>().Value;
        if (!await controller.Get<IGameCamera>().FocusAsync(place)) return false;
        // The arrow runs as a guidance of its own and is awaited, so this one ends only after it.
        await controller.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
        return true;

        bool Makes(RecipeType recipe) => recipe.Reward.Any(product => product.Item == good);
    }
}
