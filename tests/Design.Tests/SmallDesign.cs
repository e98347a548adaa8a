/*
 * Holds a hand-made design that the price, requirement and storage tests share, so their expected
 * numbers follow from the rates and flags here; a change to one of them has to be carried into
 * those tests.
 */
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Tests;

/// <summary>Just enough data to try a rule on.</summary>
static class SmallDesign
{
    /// <summary>
    /// The first number is the inventory group, the second the id within it. For wood, stone and
    /// pearl the latter matches a resource below.
    /// </summary>
    public static readonly InventoryItemData Gems = new(6, 1), Coins = new(6, 2), Joy = new(8, 1);
    public static readonly InventoryItemData Wood = new(1, 10), Stone = new(1, 11), Pearl = new(1, 12);

    /// <summary>
    /// The gaps matter: stone has no coin price and pearl no price at all, which gives the null
    /// results. Currencies have no limit, goods share one and tools are limited item by item.
    /// </summary>
    public static readonly DesignData Data = new()
    {
        Constants = new() { HardCurrency = Gems, SoftCurrency = Coins, TimeSkipFactor = 2.5 },
        InventoryGroups =
        [
            new()
            {
                Id = new(1), Name = "goods", IsLimited = true,
                InventoryLimitCheckType = InventoryLimitCheckType.Global,
            },
            new() { Id = new(6), Name = "currencies" },
            new() { Id = new(7), Name = "tools", IsLimited = true },
            new() { Id = new(8), Name = "moods", CanBeNegative = true },
        ],
        Resources =
        [
            new()
            {
                Id = new(10),
                Name = "wood",
                ResourceExchangeRate = [new(Gems, 1.5)],
                SoftCurrencyExchangeRate = [new(Coins, 2.2)],
            },
            new() { Id = new(11), Name = "stone", ResourceExchangeRate = [new(Gems, 0.1)] },
            new() { Id = new(12), Name = "pearl" },
        ],
    };
}
