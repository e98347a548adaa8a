namespace Kestrel.Tidewood.Design.Items;

/// <summary>Prices resources in another resource. Decimal, because 0.1 × 30 must cost 3 and not 4.</summary>
public static class ResourceExchanger
{
    /// <summary>False for an empty list, and if one of the items has no price in the target.</summary>
    /// <param name="total">Not rounded.</param>
    public static bool TryGetResourceExchange(
        DesignData design, IEnumerable<ItemTransaction> items, InventoryItemData target, out decimal total)
    {
        total = 0;
        foreach (var (item, amount) in items)
        {
            var rates = (design.Items.Find(item) as ResourceType)?.ResourceExchangeRate ?? [];
            var price = rates.Where(rate => rate.Item == target).Sum(rate => (decimal)rate.Amount) * amount;
            if (price == 0) return false;
            total += price;
        }
        return total != 0;
    }
}
