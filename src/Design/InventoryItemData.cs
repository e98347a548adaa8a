using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design;

/// <summary>What an inventory counts: a resource, a stored building, a present, a skin.</summary>
public readonly record struct InventoryItemData(Id<InventoryGroupType> Group, int Id)
{
    public InventoryItemData(int group, int id) : this(new Id<InventoryGroupType>(group), id) { }

    public override string ToString() => $"InventoryId {Id} - InventoryGroupId {Group.Value}";
}

/// <summary>An amount of one item; negative where something is taken away. Written as "wood": 3.</summary>
public readonly record struct ItemTransaction(InventoryItemData Item, long Amount)
{
    public static ItemTransaction operator -(ItemTransaction amount) => amount with { Amount = -amount.Amount };
    public static ItemTransaction operator *(ItemTransaction amount, long factor) =>
        amount with { Amount = amount.Amount * factor };

    public override string ToString() => $"InventoryGroup {Item.Group.Value}, InventoryId {Item.Id}, Amount {Amount}";
}

/// <summary>What one piece is worth in another item. Written as "gems": 0.5.</summary>
public readonly record struct ItemRate(InventoryItemData Item, double Amount);

/// <summary>A record that inventories can hold.</summary>
public interface IItem
{
    InventoryItemData Item { get; }
    string Name { get; }
    string Icon { get; }

    /// <summary>Flying rewards leave in this order, highest first.</summary>
    int PelletDropOrderPriority { get; }
}
