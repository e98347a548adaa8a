using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tests.Play.Habits;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>What has to be made, in order: all that the habits wait for, and whatever goes into it.</summary>
sealed class Needs
{
    const int Depth = 6;

    readonly Islander player;
    readonly Dictionary<InventoryItemData, long> free = [];
    readonly ILookup<InventoryItemData, RecipeType> sources;

    public Needs(Islander player)
    {
        this.player = player;
        var kinds = player.Buildings.Select(building => building.Get<Building>().Type.Id).Distinct();
        sources = kinds.SelectMany(kind => player.Design.Levels.Recipes(kind)).Where(player.CanMake)
            .DistinctBy(recipe => recipe.Id).OrderBy(recipe => recipe.ProductionTime)
            .SelectMany(recipe => recipe.Reward, (recipe, reward) => (recipe, reward.Item))
            .ToLookup(source => source.Item, source => source.recipe);
        foreach (var building in player.Buildings)
            if (building.TryGet<ProductionData>(out var running))
                foreach (var (item, amount) in running.Recipe.Reward)
                    free[item] = Free(item) + amount * Math.Max(1, running.StackSize);
        foreach (var saved in player.Savings) Add(saved, Depth);
        foreach (var habit in player.Habits)
        {
            foreach (var want in habit.Wants(player)) Add(want, Depth);
            if (habit is Story) FirstOfOthers = Missing.Count;
        }
    }

    /// <summary>What is lacking, the most urgent first.</summary>
    public OrderedDictionary<InventoryItemData, long> Missing { get; } = [];

    /// <summary>Whatever stands before this serves quests or savings, and may use up what is saved.</summary>
    public int FirstOfOthers { get; }

    long Free(InventoryItemData item) => free.TryGetValue(item, out var left) ? left : player.Has(item);

    void Add(ItemTransaction want, int depth)
    {
        var left = Free(want.Item) - want.Amount;
        free[want.Item] = Math.Max(0, left);
        if (left >= 0 || depth == 0 || !sources.Contains(want.Item)) return;
        foreach (var cost in Ingredients(want with { Amount = -left })) Add(cost, depth - 1);
        Missing[want.Item] = Missing.GetValueOrDefault(want.Item) - left;
    }

    /// <summary>None for what nobody makes yet.</summary>
    public IEnumerable<ItemTransaction> Ingredients(ItemTransaction good)
    {
        if (sources[good.Item].FirstOrDefault() is not { } recipe) return [];
        var portion = Math.Max(1, recipe.Reward.First(reward => reward.Item == good.Item).Amount);
        var portions = (good.Amount + portion - 1) / portion;
        return recipe.Cost.Select(cost => cost * portions);
    }
}

static class Making
{
    extension(Islander player)
    {
        /// <summary>Whether a building that stands could start it, given the goods. Never for gems.</summary>
        public bool CanMake(RecipeType recipe) => !recipe.HasConstantProduction
            && recipe.Requirements.AreMet(player.Get<IPlayerFacts>()) && recipe.IsInSeason(player.Get<IEventService>())
            && recipe.Cost.All(cost => cost.Item != player.Design.Constants.HardCurrency);
    }
}
