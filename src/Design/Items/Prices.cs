namespace Kestrel.Tidewood.Design.Items;

/// <summary>Prices in gems and coins. Decimal, because 0.1 × 30 must cost 3 and not 4.</summary>
public static class Prices
{
    /// <summary>Gems for not waiting.</summary>
    public static long Skip(DesignData design, long seconds) =>
        (long)Math.Ceiling((decimal)design.Constants.TimeSkipFactor * Math.Max(0, seconds) / 60);

    /// <summary>Gems for items that a player lacks; null if one of them can't be bought.</summary>
    public static long? Shortfall(DesignData design, IEnumerable<ItemTransaction> missing)
    {
        var lacking = missing.Where(item => item.Amount != 0).ToList();
        if (lacking.Count == 0) return 0;
        return ResourceExchanger.TryGetResourceExchange(design, lacking, design.Constants.HardCurrency, out var total)
            ? (long)Math.Ceiling(total)
            : null;
    }

    /// <summary>Coins for items; null if one of them can't be sold.</summary>
    public static long? Selling(DesignData design, IEnumerable<ItemTransaction> sold)
    {
        var sum = 0m;
        foreach (var (item, amount) in sold)
        {
            if (SoftCurrencyExchangeRate(design, item) is not { } rate) return null;
            sum += (decimal)rate * amount;
        }
        return (long)Math.Ceiling(sum);
    }

    /// <summary>Coins for one piece; null if it can't be sold.</summary>
    public static double? SoftCurrencyExchangeRate(DesignData design, InventoryItemData item)
    {
        var rates = (design.Items.Find(item) as ResourceType)?.SoftCurrencyExchangeRate ?? [];
        var rate = rates.FirstOrDefault(known => known.Item == design.Constants.SoftCurrency).Amount;
        return rate > 0 ? rate : null;
    }
}
