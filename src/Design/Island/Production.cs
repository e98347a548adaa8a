using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>What a production costs and brings. Values are rounded for one portion, then multiplied.</summary>
public static class Production
{
    public static IReadOnlyList<ItemTransaction> Cost(
        BuildingSite site, RecipeType recipe, IReadOnlyList<BuffType> active, long portions = 1) =>
        Cost(site, recipe.Cost, active, portions);

    public static IReadOnlyList<ItemTransaction> Reward(
        BuildingSite site, RecipeType recipe, IReadOnlyList<BuffType> active, long portions = 1) =>
        Reward(site, recipe.RewardFor(site.Building), active, portions);

    /// <summary>Seconds for one portion. What a building makes by itself, such as rent, keeps its pace.</summary>
    public static int Time(BuildingSite site, RecipeType recipe, IReadOnlyList<BuffType> active) =>
        recipe.HasConstantProduction
            ? recipe.ProductionTime
            : (int)Math.Max(0, BuffedValue.Rounded(BuffQuery.ForProductionTime(site, recipe.ProductionTime), active));

    /// <summary>Products of a constant production: the first at its end time, then one each duration.</summary>
    public static long ConstantProducts(long now, long endTime, long duration, long maxStackSize) =>
        now < endTime ? 0 : Math.Min(maxStackSize, duration <= 0 ? maxStackSize : (now - endTime) / duration + 1);

    internal static IReadOnlyList<ItemTransaction> Cost(
        BuildingSite site, IEnumerable<ItemTransaction> costs, IReadOnlyList<BuffType> active, long portions = 1) =>
        [.. from cost in costs
            let buffed = BuffedValue.Rounded(BuffQuery.ForSpecificBuildingProductionCost(site, cost), active)
            select new ItemTransaction(cost.Item, buffed * portions)];

    internal static IReadOnlyList<ItemTransaction> Reward(
        BuildingSite site, IEnumerable<ItemTransaction> rewards, IReadOnlyList<BuffType> active, long portions = 1) =>
        [.. from reward in rewards
            let buffed = BuffedValue.Rounded(BuffQuery.ForSpecificBuildingProductionRewards(site, reward), active)
            select new ItemTransaction(reward.Item, buffed * portions)];
}
