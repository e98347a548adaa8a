namespace Kestrel.Tidewood.Design.Items;

/// <summary>Prices in gems and coins. Decimal, because 0.1 × 30 must cost 3 and not 4.</summary>
public static class Prices
{
    /// <summary>Gems for not waiting.</summary>
    public static long Skip(DesignData design, long seconds) =>
        (long)Math.Ceiling((decimal)design.Constants.TimeSkipFactor * Math.Max(0, seconds) / 60);

    /// <summary>Gems for items that a player lacks; null if one of them can't be bought.</summary>
    public static long? Shortfall(DesignData design, IEnumerable<ItemAmount> missing) =>
        Sum(missing, item => Rate(Resource(design, item)?.ResourceExchangeRate, design.Constants.HardCurrency));

    /// <summary>Coins for items; null if one of them can't be sold.</summary>
    public static long? Selling(DesignData design, IEnumerable<ItemAmount> sold) =>
        Sum(sold, item => Rate(Resource(design, item)?.SoftCurrencyExchangeRate, design.Constants.SoftCurrency));

    /// <summary>Coins for one piece; null if it can't be sold.</summary>
    public static double? SoftCurrencyExchangeRate(DesignData design, ItemId item) =>
        Rate(Resource(design, item)?.SoftCurrencyExchangeRate, design.Constants.SoftCurrency) is > 0 and var rate
            ? (double)rate
            : null;

    static ResourceType? Resource(DesignData design, ItemId item) => design.Items.Find(item) as ResourceType;

    static decimal Rate(IReadOnlyList<ItemRate>? rates, ItemId currency) =>
        (decimal)(rates ?? []).FirstOrDefault(rate => rate.Item == currency).Amount;

    static long? Sum(IEnumerable<ItemAmount> amounts, Func<ItemId, decimal> rateOf)
    {
        var sum = 0m;
        foreach (var (item, amount) in amounts)
        {
            if (rateOf(item) is not (> 0 and var rate))
                return null;
            sum += rate * amount;
        }
        return (long)Math.Ceiling(sum);
    }
}
