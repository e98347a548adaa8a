/*
 * Answers which building can help the player to a wanted good, by what state it is in and how much
 * it would yield. FindMakerOf judges a building by the recipe it is running, FindBestFor by the
 * recipes it offers; the public questions choose between them and pass the state. Both filter the
 * guidance's buildings and hand a yield function to FindMost, which picks the winner. The boolean
 * result tells whether the out entity may be used.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using static Kestrel.Tidewood.Game.Island.Buildings.BuildingState;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Which building helps the player to a good. Where several do, it is the one that brings most; of equal ones the
/// first.
/// </summary>
public static class ResourceQuestions
{
    extension(GuidanceController guidance)
    {
        public bool DoesAnyBuildingHaveFinishedProductionWithResourceCondition(
            InventoryItemData target, out Entity found) => guidance.FindMakerOf(target, Collectable, out found);

        public bool IsAnyBuildingProducingResourceCondition(InventoryItemData target, out Entity found) =>
            guidance.FindMakerOf(target, BuildingState.Production, out found);

        /// <summary>It is done with something else, and has only to be emptied.</summary>
        public bool DoesAnyValidBuildingHaveFinishedProductionWithDifferentResourceCondition(
            InventoryItemData target, IReadOnlyCollection<BuildingType> targetBuildings,
            IReadOnlyCollection<RecipeType> targetRecipes, out Entity found) =>
            guidance.FindBestFor(target, targetBuildings, targetRecipes, ProductionFinished, out found);

        public bool IsAnyBuildingThatCanProduceResourceIdleCondition(
            InventoryItemData target, IReadOnlyCollection<BuildingType> targetBuildings,
            IReadOnlyCollection<RecipeType> targetRecipes, out Entity found) =>
            guidance.FindBestFor(target, targetBuildings, targetRecipes, Idle, out found);

        // Passing null for the recipes admits the regular ones only, so a building that could make
        // the good just by another category of recipe isn't found.
        public bool IsAnyBuildingThatCanProduceResourceProducingDifferentResourceCondition(
            InventoryItemData target, IReadOnlyCollection<BuildingType> targetBuildings, out Entity found) =>
            guidance.FindBestFor(target, targetBuildings, recipes: null, BuildingState.Production, out found);

        /// <summary>Null if no recipe makes it.</summary>
        public RecipeType? CanResourceBeProducedCondition(InventoryItemData target) => guidance.Design.Recipes
            .FirstOrDefault(recipe => recipe.Reward.Concat(recipe.PremiumReward).Any(made => made.Item == target));

        /// <summary>Whether a building of this kind stands that offers the recipe at its level.</summary>
        public bool IsAnyBuildingForRecipeBuiltCondition(BuildingType targetBuilding, RecipeType targetRecipe)
        {
            // The recipe is looked up by the id of the type that each standing building has now,
            // not by targetBuilding's, which serves only to match the group.
            var levels = guidance.Design.Levels;
            return guidance.Buildings.Any(building => building.IsOf(targetBuilding.BuildingGroupId)
                && levels.Recipe(building.Get<Building>().Type.Id, targetRecipe.Id) is not null);
        }

        // Looks at what is being made, not at what could be. A building without ProductionData is
        // left out, and one whose recipe isn't in the design counts as yielding 0, which FindMost
        // drops.
        bool FindMakerOf(InventoryItemData target, BuildingState states, out Entity found)
        {
            var recipes = guidance.Design.Recipes;
            return guidance.Buildings.With<ProductionData>().Where(building => building.IsIn(states))
                .FindMost(Output, out found);

            // As designed: the bonuses of its level don't change which good it is.
            long Output(Entity building) => recipes.Find(building.Get<ProductionData>().Recipe.Id)?
                .Output(target, building.Get<Building>().Type) ?? 0;
        }

        /// <param name="recipes">Null = all regular ones.</param>
        bool FindBestFor(
            InventoryItemData target, IReadOnlyCollection<BuildingType> buildings,
            IReadOnlyCollection<RecipeType>? recipes, BuildingState states, out Entity found)
        {
            // An empty recipe collection is not the same as null: it admits no recipe, so each
            // building yields 0 and none is found.
            var levels = guidance.Design.Levels;
            return guidance.Buildings.Where(building => building.IsIn(states) && building.IsAmong(buildings))
                .FindMost(Output, out found);

            // A building is worth its best single recipe, not the sum: recipes yielding 2 and 5 of
            // the good make it 5. DefaultIfEmpty supplies a 0 when no recipe is admitted, since
            // Max would throw on an empty sequence.
            long Output(Entity building)
            {
                var type = building.Get<Building>().Type;
                return levels.Recipes(type.Id)
                    .Where(offered => recipes?.Any(recipe => recipe.Id == offered.Id)
                        ?? offered.RecipeCategory == RecipeCategory.Regular)
                    .Select(offered => offered.Output(target, type)).DefaultIfEmpty().Max();
            }
        }
    }

    static bool FindMost(this IEnumerable<Entity> buildings, Func<Entity, long> output, out Entity found)
    {
        // Yields of 0, 4, 6 and 6 pick the third building: 0 is filtered out, and the sort is
        // stable, so the earlier of equals stays in front. With nothing left, found is the default
        // entity and the result is false.
        found = buildings.Where(building => output(building) > 0).OrderByDescending(output).FirstOrDefault();
        return found.Exists;
    }
}
