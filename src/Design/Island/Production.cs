using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>What a production costs and brings. Values are rounded for one portion, then multiplied.</summary>
public static class Production
{
    public static IReadOnlyList<ItemAmount> Cost(
        BuildingSite site, RecipeType recipe, IReadOnlyList<BuffType> active, long portions = 1) =>
        [.. recipe.Cost.Select(cost =>
            cost with { Amount = portions * BuffedValue.Rounded(BuffQuery.ProductionCost(site, cost), active) })];

    public static IReadOnlyList<ItemAmount> Reward(
        BuildingSite site, RecipeType recipe, IReadOnlyList<BuffType> active, long portions = 1) =>
        [.. recipe.RewardFor(site.Building).Select(reward =>
            reward with { Amount = portions * BuffedValue.Rounded(BuffQuery.ProductionReward(site, reward), active) })];

    /// <summary>Products of a constant production: the first at its end time, then one each duration.</summary>
    public static long ConstantProducts(long now, long endTime, long duration, long maxStackSize) =>
        now < endTime ? 0 : Math.Min(maxStackSize, duration <= 0 ? maxStackSize : (now - endTime) / duration + 1);
}
