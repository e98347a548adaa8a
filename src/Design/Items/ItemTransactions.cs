namespace Kestrel.Tidewood.Design.Items;

public static class ItemTransactions
{
    /// <summary>One entry an item, in the order of their first mention.</summary>
    public static IReadOnlyList<ItemTransaction> Summed(this IEnumerable<ItemTransaction> amounts) =>
        [.. amounts.GroupBy(
            amount => amount.Item,
            (item, same) => new ItemTransaction(item, same.Sum(amount => amount.Amount)))];

    /// <summary>What is lacking to pay all of the costs. Happiness and some groups may go below zero.</summary>
    public static IReadOnlyList<ItemTransaction> MissingToPay(
        this IEnumerable<ItemTransaction> costs, DesignData design, IInventory inventory) =>
        [.. costs.MissingFrom(inventory).Where(missing => !design.CanBeNegative(missing.Item))];

    public static bool CanBeNegative(this DesignData design, InventoryItemData item) =>
        design.InventoryGroups.Find(item.Group) is { CanBeNegative: true }
        || design.BuildingGrounds.Any(ground => ground.Happiness == item);

    /// <summary>What is lacking to hold all of the amounts.</summary>
    public static IReadOnlyList<ItemTransaction> MissingFrom(
        this IEnumerable<ItemTransaction> costs, IInventory inventory) =>
        [.. from cost in costs.Summed()
            let missing = cost.Amount - inventory.GetAmount(cost.Item)
            where missing > 0
            select new ItemTransaction(cost.Item, missing)];
}

/// <summary>What a player or a guild holds.</summary>
public interface IInventory
{
    long GetAmount(InventoryItemData item);

    /// <summary>All items of the group together.</summary>
    long GetAmount(Id<InventoryGroupType> group);
}
