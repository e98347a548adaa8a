/*
 * Turns a building's recipes into the rows of its list and into the variants of one row. Both ways
 * start from RecipesOf, which drops recipes that have constant production, are out of season or
 * are blocked by a quest, and fills in the production time for that building. Results are appended
 * to the caller's list, which isn't cleared here. The remembered choices come from the production
 * service and are only read.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Quests;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Works out what a building offers.</summary>
sealed class ProductionItemDataFactory : GameService
{
    /// <summary>The regular recipes of an idle building, up to and including the first that is still locked.</summary>
    public void FillRegularProductionItemDataForSelectedBuilding(Entity building, List<ProductionItemViewData> rows)
    {
        // A building that isn't idle adds no rows, and ProductionUiFeature relies on that to offer
        // no recipe panel for it.
        if (!building.IsIn(BuildingState.Idle)) return;
        var type = building.Get<Building>().Type;
        var remembers = Get<IProductionService>().TryGetLastSelectedRecipeGroupId(type.BuildingGroupId, out var group);
        foreach (var recipe in RegularRecipesOf(building))
        {
            var isEnabled = recipe.Requirements.AreMet(Get<IPlayerFacts>());
            // The initializer runs before Add, so with nothing remembered the count is 0 just for
            // the first row, provided that the caller's list came in empty. A locked recipe is
            // never flagged, even if its group is the remembered one.
            rows.Add(new(building, recipe, isEnabled, GetIdleBuildingCount(recipe))
            {
                WasSelectedWhenDataWasCreated = isEnabled && (remembers ? recipe.Group == group : rows.Count == 0),
            });
            // The locked recipe is already in the list: if A and B are open and C and D locked,
            // the rows are A, B and C.
            if (!isEnabled) return;
        }
    }

    /// <summary>All ways to make what the row makes, the locked ones too.</summary>
    public void FillProductionItemDataForRecipeGroup(ProductionItemViewData row, List<ProductionItemViewData> variants)
    {
        var showsAll = Get<IProductionService>().CanShowFineAndInstantRecipes.Current;
        var selected = GetSelectedRecipeIdForGroup(row);
        foreach (var recipe in RecipesOf(row.Entity))
        {
            if (recipe.Group != row.Recipe.Group) continue;
            // Until the service allows the other categories, only regular variants are listed.
            if (recipe.RecipeCategory != RecipeCategory.Regular && !showsAll) continue;
            var isEnabled = recipe.Requirements.AreMet(Get<IPlayerFacts>());
            // The copy keeps the row's building, and everything that depends on the recipe is set
            // anew.
            variants.Add(row with
            {
                Recipe = recipe, IsEnabled = isEnabled, IdleBuildingCount = GetIdleBuildingCount(recipe),
                WasSelectedWhenDataWasCreated = isEnabled && recipe.Id == selected,
            });
        }
    }

    /// <summary>The remembered recipe if it belongs to the row's group, otherwise the row's own.</summary>
    Id<RecipeType> GetSelectedRecipeIdForGroup(ProductionItemViewData row) =>
        Get<IProductionService>().TryGetLastSelectedRecipeId(row.Recipe.BuildingGroupId, out var remembered)
        && Design.Recipes[remembered].Group == row.Recipe.Group
            ? remembered
            : row.Recipe.Id;

    /// <summary>Some of the same kind may have too low a level for the recipe.</summary>
    int GetIdleBuildingCount(RecipeType recipe) => Get<Engine.Entities.World>()
        .With<Building>().Without<OtherPlayerOwnedTag>().Count(building => building.IsIn(BuildingState.Idle)
            && Design.Levels.Recipe(building.Get<Building>().Type.Id, recipe.Id) is not null);

    IEnumerable<RecipeType> RegularRecipesOf(Entity building) =>
        RecipesOf(building).Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular);

    /// <summary>
    /// The time is set on a copy, so the recipe in the design data keeps its own. The query runs
    /// only as the caller steps through it, so stopping at the first locked recipe spares the work
    /// for those after it.
    /// </summary>
    IEnumerable<RecipeType> RecipesOf(Entity building) =>
        from recipe in Design.Levels.Recipes(building.Get<Building>().Type.Id)
        where !recipe.HasConstantProduction && recipe.IsInSeason(Get<IEventService>())
            && !recipe.IsRecipeBlockedByQuest(Get<IQuestService>())
        select recipe with { ProductionTime = Get<IProductionService>().GetProductionTime(building, recipe) };
}
