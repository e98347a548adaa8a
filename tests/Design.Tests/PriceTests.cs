/*
 * Checks how gem and coin prices are reckoned from the rates in SmallDesign: amounts are summed
 * before rounding, and one item without a price makes the whole price null.
 */
using Kestrel.Tidewood.Design.Items;
using static Kestrel.Tidewood.Design.Tests.SmallDesign;

namespace Kestrel.Tidewood.Design.Tests;

public class PriceTests
{
    /// <summary>
    /// The factor of 2.5 is gems per minute, rounded up: 60 seconds cost 2.5, hence 3, and a single
    /// second costs 1. Zero or negative time is free.
    /// </summary>
    [Theory]
    [InlineData(-5, 0)]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(60, 3)]
    [InlineData(120, 5)]
    public void Skipping_costs_every_started_gem(long seconds, long gems) =>
        Assert.Equal(gems, Prices.Skip(Data, seconds));

    [Fact]
    public void Missing_items_are_priced_together()
    {
        Assert.Equal(3, Prices.Shortfall(Data, [new(Wood, 2)]));
        // 1.5 + 4 * 0.1 = 1.9 gives 2. Rounding each item by itself would give 3.
        Assert.Equal(2, Prices.Shortfall(Data, [new(Wood, 1), new(Stone, 4)]));
        Assert.Equal(3, Prices.Shortfall(Data, [new(Stone, 30)]));
        Assert.Null(Prices.Shortfall(Data, [new(Wood, 1), new(Pearl, 1)]));
    }

    [Fact]
    public void Costs_are_added_up_before_they_are_checked()
    {
        ItemTransaction[] costs = [new(Wood, 3), new(Stone, 1), new(Wood, 4), new(Joy, 9)];
        var player = new TestPlayer { Held = [new(Wood, 5), new(Stone, 1)] };

        // The wood adds up to 7 against 5 held, so 2 are missing, although either entry alone
        // could be paid.
        Assert.Equal([new(Wood, 2), new(Joy, 9)], costs.MissingFrom(player));
        Assert.Equal([new(Wood, 2)], costs.MissingToPay(Data, player)); // one may be in a bad mood
    }

    [Fact]
    public void Sold_items_bring_coins_if_anybody_wants_them()
    {
        // 3 * 2.2 = 6.6 coins, rounded to 7.
        Assert.Equal(7, Prices.Selling(Data, [new(Wood, 3)]));
        Assert.Null(Prices.Selling(Data, [new(Stone, 3)]));
    }
}
