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
    public IReadOnlyList<ProductionItemViewData> GetRegularProductionItemData(Entity building)
    {
        if (!building.IsIn(BuildingState.Idle)) return [];
        var type = building.Get<Building>().Type;
        var idleCount = GetIdleBuildingCountByGroupId(type.BuildingGroupId);
        var remembers = Get<IProductionService>().TryGetLastSelectedRecipeGroupId(type.BuildingGroupId, out var group);
        List<ProductionItemViewData> rows = [];
        foreach (var recipe in RegularRecipesOf(type))
        {
            var isEnabled = recipe.Requirements.AreMet(Get<IPlayerFacts>());
            rows.Add(new(building, recipe, isEnabled, idleCount)
            {
                WasSelectedWhenDataWasCreated = isEnabled && (remembers ? recipe.Group == group : rows.Count == 0),
            });
            if (!isEnabled) return rows;
        }
        if (NextToLearn(type) is { } next)
            rows.Add(new(building, next, IsEnabled: false, idleCount) { NeededBuildingLevel = next.MinBuildingLevel });
        return rows;
    }

    /// <summary>All ways to make what the row makes, the locked ones too.</summary>
    public IReadOnlyList<ProductionItemViewData> GetProductionItemDataForRecipeGroup(ProductionItemViewData row)
    {
        var production = Get<IProductionService>();
        production.TryGetLastSelectedRecipeId(row.Recipe.BuildingGroupId, out var remembered);
        return
        [
            .. from recipe in RecipesOf(row.Entity.Get<Building>().Type)
               where recipe.Group == row.Recipe.Group
               where recipe.RecipeCategory == RecipeCategory.Regular || production.CanShowFineAndInstantRecipes.Current
               let isEnabled = recipe.Requirements.AreMet(Get<IPlayerFacts>())
               select row with
               {
                   Recipe = recipe, IsEnabled = isEnabled,
                   WasSelectedWhenDataWasCreated = isEnabled && recipe.Id == remembered,
               },
        ];
    }

    int GetIdleBuildingCountByGroupId(Id<BuildingGroupType> group) => Get<Engine.Entities.World>()
        .With<Building>().Without<OtherPlayerOwnedTag>()
        .Count(building => building.IsIn(BuildingState.Idle) && building.Get<Building>().Type.BuildingGroupId == group);

    /// <summary>The first recipe that an upgrade would bring.</summary>
    RecipeType? NextToLearn(BuildingType type)
    {
        for (var level = Design.Levels.After(type); level is not null; level = Design.Levels.After(level))
            foreach (var recipe in RegularRecipesOf(level))
                if (recipe.MinBuildingLevel > type.BuildingLevel) return recipe;
        return null;
    }

    IEnumerable<RecipeType> RegularRecipesOf(BuildingType level) =>
        RecipesOf(level).Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular);

    IEnumerable<RecipeType> RecipesOf(BuildingType level) => Design.Levels.Recipes(level.Id).Where(recipe =>
        !recipe.HasConstantProduction && recipe.IsInSeason(Get<IEventService>())
        && !recipe.IsRecipeBlockedByQuest(Get<IQuestService>()));
}
