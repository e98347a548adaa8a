namespace Kestrel.Tidewood.Design.Items;

public static class ItemAmounts
{
    /// <summary>One entry an item, in the order of their first mention.</summary>
    public static IReadOnlyList<ItemAmount> Summed(this IEnumerable<ItemAmount> amounts) =>
        [.. amounts.GroupBy(
            amount => amount.Item,
            (item, same) => new ItemAmount(item, same.Sum(amount => amount.Amount)))];

    /// <summary>What is lacking to pay all of the costs. Happiness and some groups may go below zero.</summary>
    public static IReadOnlyList<ItemAmount> MissingToPay(
        this IEnumerable<ItemAmount> costs, DesignData design, IInventory inventory) =>
        [.. costs.MissingFrom(inventory).Where(missing => !design.CanBeNegative(missing.Item))];

    public static bool CanBeNegative(this DesignData design, ItemId item) =>
        design.InventoryGroups.Find(item.Group) is { CanBeNegative: true }
        || design.BuildingGrounds.Any(ground => ground.Happiness == item);

    /// <summary>What is lacking to hold all of the amounts.</summary>
    public static IReadOnlyList<ItemAmount> MissingFrom(this IEnumerable<ItemAmount> costs, IInventory inventory) =>
        [.. from cost in costs.Summed()
            let missing = cost.Amount - inventory.Amount(cost.Item)
            where missing > 0
            select new ItemAmount(cost.Item, missing)];
}

/// <summary>What a player or a guild holds.</summary>
public interface IInventory
{
    long Amount(ItemId item);

    /// <summary>All items of the group together.</summary>
    long Amount(Id<InventoryGroupType> group);
}
