using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>A recipe as a building offers it now.</summary>
/// <param name="Obstacle">Null if it can be made.</param>
sealed record RecipeOffer(RecipeType Recipe, Obstacle? Obstacle)
{
    /// <summary>What the building can make, and at the end the next thing that it could learn.</summary>
    public static IReadOnlyList<RecipeOffer> Of(DesignData design, BuildingType building, IPlayerFacts player)
    {
        var offers = new List<RecipeOffer>();
        for (var level = building; level is not null; level = design.Levels.After(level))
            foreach (var recipe in design.Levels.Recipes(level.Id).Where(IsForPlayersToChoose))
            {
                if (offers.Exists(known => known.Recipe.Id == recipe.Id)) continue;
                var obstacle = level == building ? Obstacle.Of(design, recipe.Requirements, player) : At(design, level);
                offers.Add(new(recipe, obstacle));
                if (obstacle is not null) return offers;
            }
        return offers;
    }

    static bool IsForPlayersToChoose(RecipeType recipe) =>
        recipe is { HasConstantProduction: false, RecipeCategory: RecipeCategory.Regular, RelatedEvent: null };

    static Obstacle At(DesignData design, BuildingType level) =>
        Obstacle.Called("buildingLevel", level.BuildingLevel, LocalizerParams.CreateText(design.NameKey(level)));
}
