using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Finds what a guidance has to show in the design data. Nothing found is a failure, but none is logged.
/// </summary>
public static class DesignSteps
{
    extension(GuidanceController guidance)
    {
        internal DesignData Design => guidance.Get<IBalancingDataService>().Current;

        /// <summary>The levels of a group below the target, or up to it.</summary>
        public IReadOnlyList<BuildingType> FindBalancingBuildingsForUpgradeAction(
            Id<BuildingGroupType> targetBuildingGroupId, int targetBuildingLevel, bool excludeSameLevel = true) =>
            [.. guidance.GetBuildingBalancingAssetsForBuildingGroup(targetBuildingGroupId)
                .Where(building => building.BuildingLevel < targetBuildingLevel + (excludeSameLevel ? 0 : 1))];

        /// <summary>The regular recipe of a recipe group, what it makes, and the buildings that offer it.</summary>
        public (RecipeType Recipe, InventoryItemData Resource, IReadOnlyList<BuildingType> Buildings)
            FindBalancingBuildingsToProduceRecipeAction(Id<RecipeGroupType> recipeGroupId)
        {
            var recipe = guidance.Design.Recipes.FirstOrDefault(recipe =>
                recipe.Group == recipeGroupId && recipe.RecipeCategory == RecipeCategory.Regular);
            if (recipe is not { Reward: [var product, ..] }) throw guidance.Failure();
            return (recipe, product.Item, guidance.BuildingsThatOffer([recipe]));
        }

        /// <summary>All recipes that make a good, and the buildings that offer one of them.</summary>
        public (IReadOnlyList<RecipeType> Recipes, IReadOnlyList<BuildingType> Buildings)
            FindBalancingBuildingsToProduceResourceAction(InventoryItemData target)
        {
            RecipeType[] recipes = [.. guidance.Design.Recipes
                .Where(recipe => recipe.Reward.Any(product => product.Item == target))];
            return (recipes, guidance.BuildingsThatOffer(recipes));
        }

        public BuildingGroundType FindBalancingIslandAction(Id<BuildingGroundType> islandId) =>
            guidance.Design.BuildingGrounds.Find(islandId) ?? throw guidance.Failure();

        /// <summary>What may stand anywhere belongs to the home island.</summary>
        public BuildingGroundType FindBalancingIslandForBuildingAction(BuildingType building) =>
            guidance.FindBalancingIslandAction(building.IslandTypeId ?? BuildingGroundType.Home);

        /// <summary>The first that a player can build of a group without paying a premium.</summary>
        public BuildingType FindBuildingBalancingAssetFromGroupId(Id<BuildingGroupType> buildingGroupId) =>
            guidance.GetBuildingBalancingAssetsForBuildingGroup(buildingGroupId)
                .Where(building => building is { IsPremium: false, BuildingLevel: <= 1 })
                .MinBy(UnlockLevel) ?? throw guidance.Failure();

        /// <summary>Whether the player may build it.</summary>
        public bool FindBuildingUnlockStatusAction(BuildingType building) =>
            building.ConstructionStates.Requirements.AreMet(guidance.Get<IPlayerFacts>());

        public BuildingType FindEarliestBuildingToUnlockInGroup(Id<BuildingGroupType> targetBuildingGroupId) =>
            guidance.GetBuildingBalancingAssetsForBuildingGroup(targetBuildingGroupId).MinBy(UnlockLevel)
            ?? throw guidance.Failure();

        /// <summary>What the player should build first to make one of these recipes.</summary>
        public BuildingType FindEarliestUnlockBalancingBuildingForRecipesAction(
            IReadOnlyList<RecipeType> recipes, IEnumerable<BuildingType> buildings)
        {
            var player = guidance.Get<IPlayerFacts>();
            var design = guidance.Design;
            RecipeType[] allowed = [.. recipes.Where(recipe => recipe.Requirements.AreMet(player))];
            return buildings
                .Where(building => !building.IsPremium && guidance.FindBuildingUnlockStatusAction(building)
                    && allowed.Any(recipe => design.Levels.Recipe(building.Id, recipe.Id) is not null))
                .MinBy(building => (UnlockLevel(building), building.BuildingLevel)) ?? throw guidance.Failure();
        }

        public BuildingType FindFirstLevelBuildingBalancingAssetInGroupAction(
            Id<BuildingGroupType> targetBuildingGroupId) =>
            guidance.GetBuildingBalancingAssetsForBuildingGroup(targetBuildingGroupId)
                .FirstOrDefault(building => building.BuildingLevel == 1) ?? throw guidance.Failure();

        public BuildingType GetBalancingAssetFromBuildingIdAction(Id<BuildingType> targetBuildingId) =>
            guidance.Design.Buildings.Find(targetBuildingId) ?? throw guidance.Failure();

        public IReadOnlyList<BuildingType> GetBuildingBalancingAssetsForBuildingGroup(
            Id<BuildingGroupType> targetBuildingGroupId)
        {
            if (!guidance.Design.BuildingGroups.TryGet(targetBuildingGroupId, out _)) throw guidance.Failure();
            return [.. guidance.Design.Levels.Of(targetBuildingGroupId)];
        }

        /// <summary>Where it stands, what it is, and of which group.</summary>
        public (Id<BuildingGroundType> Ground, Id<BuildingType> Building, Id<BuildingGroupType> Group)
            GetBuildingIdFromBalancingAssetAction(BuildingType building) =>
            (guidance.FindBalancingIslandForBuildingAction(building).Id, building.Id, building.BuildingGroupId);

        /// <summary>Which of these recipes makes most of a good in a building.</summary>
        /// <param name="building">The level to judge by; null = the one that stands there.</param>
        public RecipeType GetRecipeIdFromRecipesListAction(
            IEnumerable<RecipeType> recipes, InventoryItemData target, Entity buildingEntity,
            BuildingType? building = null)
        {
            if (!buildingEntity.Exists) throw guidance.Failure();
            building ??= buildingEntity.TryGet<Building>(out var standing) ? standing.Type : throw guidance.Failure();
            return recipes.MostProductive(target, building) ?? throw guidance.Failure();
        }

        IReadOnlyList<BuildingType> BuildingsThatOffer(IReadOnlyList<RecipeType> recipes)
        {
            var design = guidance.Design;
            return [.. design.Buildings.Where(building =>
                recipes.Any(recipe => design.Levels.Recipe(building.Id, recipe.Id) is not null))];
        }
    }

    /// <summary>The regular recipe that makes most of a good; of equal ones the first.</summary>
    internal static RecipeType? MostProductive(
        this IEnumerable<RecipeType> recipes, InventoryItemData target, BuildingType building) => recipes
        .Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular && recipe.Output(target, building) > 0)
        .MaxBy(recipe => recipe.Output(target, building));

    /// <summary>How much of a good one portion makes there.</summary>
    internal static long Output(this RecipeType recipe, InventoryItemData target, BuildingType building) =>
        recipe.RewardFor(building).FirstOrDefault(product => product.Item == target).Amount;

    static int UnlockLevel(BuildingType building) => building.ConstructionStates.Requirements?.MinPlayerLevel ?? 1;
}
