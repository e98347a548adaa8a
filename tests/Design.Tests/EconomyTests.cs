/*
 * Loads the shipped content once and checks its prices as a whole; each query collects the names
 * that break a rule, so a failing test shows what to rebalance. Worth puts a list of items into
 * coins and GemsForACoin turns coins into gems, so that selling and buying can be compared. Trades
 * flattens deals, exchanges, resource rates, chests and demolitions into one form, and the test
 * for circles searches these for a chain that returns at least the coins put in.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Tests;

/// <summary>The rules by which the shipped content is balanced. Each test lists what breaks its rule.</summary>
public class EconomyTests
{
    /// <summary>
    /// This has to stay above the other static fields, since they are initialised in the order of
    /// the text and both read it.
    /// </summary>
    static readonly DesignData Design = DesignData.Load(ShippedContent.Folder);

    static readonly Dictionary<InventoryItemData, ResourceType> Goods = Design.Resources
        .Where(good => good.InventoryGroup == InventoryGroupType.Goods).ToDictionary(good => good.Item);

    /// <summary>
    /// Gems paid for one coin. Single makes the class fail to load unless coins have exactly one
    /// gem price.
    /// </summary>
    static readonly double GemsForACoin = Design.Resources["coins"].ResourceExchangeRate.Single().Amount;

    [Fact]
    public void Every_good_has_two_uses()
    {
        // Counts cost entries of recipes and buildings together, so two recipes, two buildings or
        // one of each will do. A good that nobody needs gives an empty group in the lookup, hence
        // a count of 0.
        var uses = Design.Recipes.SelectMany(recipe => recipe.Cost)
            .Concat(Design.Buildings.SelectMany(building => building.ConstructionStates.Costs))
            .ToLookup(cost => cost.Item);

        Assert.Empty(Goods.Values.Where(good => uses[good.Item].Count() < 2).Select(good => good.Name));
    }

    /// <summary>
    /// Work that takes time must raise the value in coins, and an equal value already breaks the
    /// rule. An instant recipe is held to the opposite: what it brings, turned into gems, must stay
    /// below the gems that would buy its ingredients, or gems could be multiplied without waiting.
    /// If the ingredients can't be bought, Shortfall is null, the comparison is false and the
    /// recipe passes.
    /// </summary>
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
        // Selling one piece must bring less than its gem price, and breaking even counts as a
        // failure here.
        Assert.Empty(
            from good in Goods.Values
            where Worth([new(good.Item, 1)]) * GemsForACoin >= good.ResourceExchangeRate.Single().Amount
            select good.Name);
        // Demolishing may return the full cost, but not more.
        Assert.Empty(
            from building in Design.Buildings
            where Worth(building.DemolitionStates.Rewards) > Worth(building.ConstructionStates.Costs)
            select building.Name);
    }

    [Fact]
    public void No_circle_of_deals_exchanges_chests_and_selling_gains_anything()
    {
        // Coins are the measure: best holds coins for one piece of each item, and coins themselves
        // stay at 1 because trades paid in coins are kept out of the rounds.
        var coins = Design.Constants.SoftCurrency;
        var trades = Trades().ToLookup(trade => trade.Cost.Item == coins);

        // The most coins that one piece can be turned into. Each round looks one trade further.
        var best = new Dictionary<InventoryItemData, double> { [coins] = 1 };
        // Values only rise, and a chain of up to 50 trades is followed to its end. A longer chain
        // might need more rounds.
        for (var round = 0; round < 50; round++)
            foreach (var trade in trades[false])
                best[trade.Cost.Item] = Math.Max(best.GetValueOrDefault(trade.Cost.Item), Yield(trade));

        // Only trades paid in coins are judged at the end. If a deal asks 3 coins for an item that
        // can become 2, it yields 0.67 and passes; at a price of 2 it yields 1 and is reported.
        Assert.Empty(trades[true].Where(trade => Yield(trade) >= 1).Select(trade => trade.Name));

        // Coins regained for each unit paid. A reward with no known way back to coins counts as 0,
        // so it can gain value in a later round.
        double Yield(Trade trade) =>
            trade.Reward.Sum(gain => gain.Amount * best.GetValueOrDefault(gain.Item)) / trade.Cost.Amount;
    }

    /// <summary>Shortly before an event ends, a new draw of its deals costs a single gem.</summary>
    [Fact]
    public void No_event_sells_gems_for_its_goods() => Assert.Empty(
        from deal in Design.DailyDeals
        where deal.EventId is not null && deal.Reward?.Item == Design.Constants.HardCurrency
        select deal.Name);

    /// <summary>
    /// The level's unlocks must include one with the badge for new things that isn't a mere
    /// feature; otherwise the level is listed.
    /// </summary>
    [Fact]
    public void Every_level_brings_a_new_building_or_recipe() => Assert.Empty(
        from level in Design.PlayerLevels
        where !Design.GetLevelUpUnlockData(level.Level).Any(unlock => unlock is
            { ShouldShowNewBadge: true, Type: not LevelUpUnlockType.Features })
        select level.Level);

    /// <summary>
    /// A building tied to an island may change only that island's own workers and happiness.
    /// Buildings without an island type aren't checked.
    /// </summary>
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

    /// <summary>Every way to turn one thing into others without work. A chest gives its average.</summary>
    static IEnumerable<Trade> Trades()
    {
        // Deals that lack a cost or a reward are no trades and are passed over.
        foreach (var deal in Design.DailyDeals.Concat<IDeal>(Design.HotDeals))
            if (deal is { Cost: { } cost, Reward: { } reward })
                yield return new(deal.TitleLocalizationKey, Rate(cost), [Rate(reward)]);
        // A trade has a single cost, so exchanges that ask for several items at once are left out.
        foreach (var exchange in Design.ResourceExchangeContainers)
            if (exchange.Cost is [var cost])
                yield return new(exchange.Name, Rate(cost), [.. exchange.Reward.Select(Rate)]);
        foreach (var good in Design.Resources)
        {
            // A resource gives one purchase for each gem price or other rate it lists, then a sale
            // and a conversion of one piece. Empty lists yield 0 and so change nothing.
            foreach (var price in good.ResourceExchangeRate) yield return new(good.Name, price, [new(good.Item, 1)]);
            yield return new(good.Name, new(good.Item, 1), good.SoftCurrencyExchangeRate);
            yield return new(good.Name, new(good.Item, 1), good.ConversionRate);
        }
        foreach (var chest in Design.RandomResourceContainers)
        {
            // Expected draws for each unit of weight. With 2 draws and weights 1 and 3 it is 0.5,
            // so 10 pieces at weight 3 count as 15. Without the cast the integer division would
            // give 0.
            var draws = (double)chest.DrawCount / chest.Content.Sum(entry => entry.Weight);
            yield return new(chest.Name, new(Design.Resources[chest.RelatedResourceId!.Value].Item, 1),
                [.. chest.Content.Select(entry => new ItemRate(entry.Item, entry.Amount * entry.Weight * draws))]);
        }
        // A building sold in a daily deal can be demolished at once, so its demolition reward is a
        // trade too.
        foreach (var item in Design.DailyDeals.Select(deal => deal.Reward!.Value.Item))
            if (Design.Items.Find(item) is BuildingType sold)
                yield return new(sold.Name, new(item, 1), [.. sold.DemolitionStates.Rewards.Select(Rate)]);

        // Whole amounts become rates, the form that chest averages and exchange rates need for
        // their fractions.
        static ItemRate Rate(ItemTransaction amount) => new(amount.Item, amount.Amount);
    }

    sealed record Trade(string Name, ItemRate Cost, IReadOnlyList<ItemRate> Reward);
}
