namespace Kestrel.Tidewood.Design.Items;

/// <summary>Prices in gems and coins. Decimal, because 0.1 × 30 must cost 3 and not 4.</summary>
public static class Prices
{
    /// <summary>Gems for not waiting; every started part of a gem counts.</summary>
    public static long Skip(DesignData design, long seconds) =>
        (long)Math.Ceiling((decimal)design.Constants.TimeSkipFactor * Math.Max(0, seconds) / 60);

    /// <summary>Gems for items that a player lacks; null if one of them can't be bought.</summary>
    public static long? Shortfall(DesignData design, IEnumerable<ItemAmount> missing) =>
        Sum(missing, item => Rate(design, item, resource => resource.ResourceExchangeRate, design.Constants.HardCurrency));

    /// <summary>Coins for items; null if one of them can't be sold.</summary>
    public static long? Selling(DesignData design, IEnumerable<ItemAmount> sold) =>
        Sum(sold, item => Rate(design, item, resource => resource.SoftCurrencyExchangeRate, design.Constants.SoftCurrency));

    static decimal Rate(
        DesignData design, ItemId item, Func<ResourceType, IReadOnlyList<ItemRate>> rates, ItemId currency) =>
        design.Items.Find(item) is ResourceType resource
            ? (decimal)rates(resource).FirstOrDefault(rate => rate.Item == currency).Amount
            : 0;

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
