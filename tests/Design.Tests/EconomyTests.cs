using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Tests;

/// <summary>The rules by which the shipped content is balanced. Each test lists what breaks its rule.</summary>
public class EconomyTests
{
    static readonly DesignData Design = DesignData.Load(ShippedContent.Folder);

    static readonly Dictionary<InventoryItemData, ResourceType> Goods = Design.Resources
        .Where(good => good.InventoryGroup == InventoryGroupType.Goods).ToDictionary(good => good.Item);

    static readonly double GemsForACoin = Design.Resources["coins"].ResourceExchangeRate.Single().Amount;

    [Fact]
    public void Every_good_has_two_uses()
    {
        var uses = Design.Recipes.SelectMany(recipe => recipe.Cost)
            .Concat(Design.Buildings.SelectMany(building => building.ConstructionStates.Costs))
            .ToLookup(cost => cost.Item);

        Assert.Empty(Goods.Values.Where(good => uses[good.Item].Count() < 2).Select(good => good.Name));
    }

    [Fact]
    public void Making_pays_unless_it_takes_no_time() => Assert.Empty(
        from recipe in Design.Recipes
        where recipe.Reward.All(reward => reward.Item.Group != InventoryGroupType.NpcPresents) // these have no price
        where recipe.ProductionTime > 0
            ? Worth(recipe.Reward) <= Worth(recipe.Cost)
            : Worth(recipe.Reward) * GemsForACoin >= Prices.Shortfall(Design, recipe.Cost)
        select recipe.Name);

    [Fact]
    public void Buying_to_sell_and_building_to_demolish_gain_nothing()
    {
        Assert.Empty(
            from good in Goods.Values
            where Worth([new(good.Item, 1)]) * GemsForACoin >= good.ResourceExchangeRate.Single().Amount
            select good.Name);
        Assert.Empty(
            from building in Design.Buildings
            where Worth(building.DemolitionStates.Rewards) > Worth(building.ConstructionStates.Costs)
            select building.Name);
    }

    [Fact]
    public void Every_level_brings_a_new_building_or_recipe() => Assert.Empty(
        from level in Design.PlayerLevels
        where !Design.GetLevelUpUnlockData(level.Level).Any(unlock => unlock is
            { ShouldShowNewBadge: true, Type: not LevelUpUnlockType.Features })
        select level.Level);

    [Fact]
    public void Buildings_count_only_on_their_own_island() => Assert.Empty(
        from building in Design.Buildings
        where building.IslandTypeId is not null
        let ground = Design.BuildingGrounds[building.IslandTypeId!.Value]
        from effect in building.FinishStates.Effects.EffectResources
        where effect.Item != ground.Workers && effect.Item != ground.Happiness
        select building.Name);

    /// <summary>In coins.</summary>
    static long Worth(IEnumerable<ItemTransaction> amounts) => amounts.Sum(amount =>
        amount.Item == Design.Constants.SoftCurrency ? amount.Amount : Prices.Selling(Design, [amount]) ?? 0);
}
