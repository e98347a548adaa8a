/*
 * Compares the level at which something is offered with the level at which its ingredients can
 * first be made. Run works out the first level for each good once, then passes buildings, recipes
 * and land with their opening levels to the local Check. Costs in items other than goods have no
 * entry there and pass.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Nothing is offered before the level at which the goods that it costs can be made.</summary>
static class CostCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        // Goods must not share an item, as ToDictionary throws on a repeated key.
        var firstMade = design.Resources.Where(resource => resource.InventoryGroup == InventoryGroupType.Goods)
            .ToDictionary(good => good.Item, good => design.Levels.FirstPlayerLevelToMake(good.Item));

        foreach (var building in design.Buildings)
            Check(building, nameof(building.ConstructionStates), LevelOf(building), building.ConstructionStates.Costs);
        // The latest requirement decides: a recipe for level 4 in a building that opens at level 6
        // counts as level 6.
        foreach (var recipe in design.Recipes)
            Check(recipe, nameof(recipe.Cost), LevelOf(design, recipe), recipe.Cost);
        // Max passes over nulls and gives null if nothing else is there, so land without a level
        // counts as open from level 1.
        foreach (var land in design.BuildingGrounds.SelectMany(ground => ground.Expansion))
            Check(land, nameof(land.Cost), land.Requirements.Max(each => each.MinPlayerLevel) ?? 1, land.Cost);

        void Check(object record, string property, int level, IEnumerable<ItemTransaction> costs)
        {
            foreach (var (item, _) in costs)
                if (firstMade.GetValueOrDefault(item) is { } first)
                    report.If(first > level, record, property,
                        $"this opens at level {level}, but {design.Items[item].Name} only at level {first}");
        }
    }

    static int LevelOf(BuildingType building) => building.ConstructionStates.Requirements?.MinPlayerLevel ?? 1;

    /// <summary>A recipe also waits for the building that makes it.</summary>
    static int LevelOf(DesignData design, RecipeType recipe) => design.Levels.Of(recipe.BuildingGroupId)
        .Where(building => building.BuildingLevel <= recipe.MinBuildingLevel)
        .Select(LevelOf).Append(recipe.Requirements?.MinPlayerLevel ?? 1).Max();
}
