using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>A recipe as a building offers it now.</summary>
/// <param name="Obstacle">Null if it can be made.</param>
sealed record RecipeOffer(RecipeType Recipe, Obstacle? Obstacle)
{
    /// <summary>All ways to make it: this one, then finer and faster ones.</summary>
    public IReadOnlyList<RecipeType> Variants { get; init; } = [Recipe];

    /// <summary>What the building can make, and at the end the next thing that it could learn.</summary>
    public static IReadOnlyList<RecipeOffer> Of(DesignData design, BuildingType building, IPlayerFacts player)
    {
        var offers = new List<RecipeOffer>();
        for (var level = building; level is not null; level = design.Levels.After(level))
            foreach (var recipe in design.Levels.Recipes(level.Id).Where(IsForPlayersToChoose))
            {
                if (offers.Exists(known => known.Recipe.Id == recipe.Id)) continue;
                var obstacle = level == building ? Obstacle.Of(design, recipe.Requirements, player) : At(design, level);
                var others = design.Levels.Recipes(level.Id).Where(other => IsVariantOf(recipe, other)
                    && Obstacle.Of(design, other.Requirements, player) is null);
                offers.Add(new(recipe, obstacle) { Variants = [recipe, .. others] });
                if (obstacle is not null) return offers;
            }
        return offers;
    }

    static bool IsForPlayersToChoose(RecipeType recipe) =>
        recipe is { HasConstantProduction: false, RecipeCategory: RecipeCategory.Regular, RelatedEvent: null };

    static bool IsVariantOf(RecipeType recipe, RecipeType other) => other != recipe
        && recipe.RecipeGroupId is not null && other.RecipeGroupId == recipe.RecipeGroupId;

    static Obstacle At(DesignData design, BuildingType level) =>
        Obstacle.Called("buildingLevel", level.BuildingLevel, LocalizerParams.CreateText(design.NameKey(level)));
}
