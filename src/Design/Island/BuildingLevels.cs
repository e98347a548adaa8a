using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

public sealed class BuildingLevels
{
    readonly ILookup<Id<BuildingGroupType>, BuildingType> levels;
    readonly Dictionary<Id<BuildingType>, IReadOnlyList<RecipeType>> recipes;

    internal BuildingLevels(DesignData design)
    {
        levels = design.Buildings.OrderBy(building => building.BuildingLevel)
            .ToLookup(building => building.BuildingGroupId);
        var byGroup = design.Recipes.ToLookup(recipe => recipe.BuildingGroupId);
        recipes = design.Buildings.ToDictionary(
            building => building.Id,
            IReadOnlyList<RecipeType> (building) => [.. byGroup[building.BuildingGroupId]
                .Where(recipe => recipe.MinBuildingLevel <= building.BuildingLevel)
                .Select(recipe => AtLevel(design, recipe, building))]);
    }

    /// <summary>From the lowest up.</summary>
    public IEnumerable<BuildingType> Of(Id<BuildingGroupType> group) => levels[group];

    /// <summary>Whether the group stands beside the grid: its first level has neither width nor depth.</summary>
    public bool IsOutskirt(Id<BuildingGroupType> group) => Of(group).FirstOrDefault() is { XExtend: < 1, YExtend: < 1 };

    public BuildingType? Before(BuildingType building) => At(building, building.BuildingLevel - 1);
    public BuildingType? After(BuildingType building) => At(building, building.BuildingLevel + 1);

    /// <summary>What this level makes, with times, costs and products as they are at this level.</summary>
    public IReadOnlyList<RecipeType> Recipes(Id<BuildingType> building) => recipes.GetValueOrDefault(building) ?? [];

    public RecipeType? Recipe(Id<BuildingType> building, Id<RecipeType> recipe) =>
        Recipes(building).FirstOrDefault(offered => offered.Id == recipe);

    /// <summary>What this level makes by itself, as a house brings rent.</summary>
    public RecipeType? ConstantRecipe(Id<BuildingType> building) =>
        Recipes(building).FirstOrDefault(recipe => recipe.HasConstantProduction);

    /// <summary>Null for what no recipe makes.</summary>
    public int? FirstPlayerLevelToMake(InventoryItemData item) =>
        (from building in levels.SelectMany(ofGroup => ofGroup)
         from recipe in Recipes(building.Id)
         where recipe.Reward.Any(product => product.Item == item)
         select (int?)Math.Max(
             recipe.Requirements?.MinPlayerLevel ?? 1, building.ConstructionStates.Requirements?.MinPlayerLevel ?? 1))
        .Min();

    BuildingType? At(BuildingType building, int level) =>
        levels[building.BuildingGroupId].FirstOrDefault(other => other.BuildingLevel == level);

    static RecipeType AtLevel(DesignData design, RecipeType recipe, BuildingType building)
    {
        BuffType[] buffs = [.. recipe.BuildingLevelRecipeBuff.Select(id => design.Buffs.Find(id)).OfType<BuffType>()];
        if (buffs.Length == 0)
            return recipe;
        // These buffs are never active: they name the level at which they are worked into the recipe.
        var site = new BuildingSite(building, default, Happiness: 0) { BuildingId = building.Id.Value };
        return recipe with
        {
            ProductionTime = (int)BuffedValue.Rounded(BuffQuery.ForProductionTime(site, recipe.ProductionTime), buffs),
            Cost = Production.Cost(site, recipe.Cost, buffs),
            Reward = Production.Reward(site, recipe.Reward, buffs),
            PremiumReward = Production.Reward(site, recipe.PremiumReward, buffs),
        };
    }
}
