/*
 * Indexes the design's resources, buildings, grounds, presents and skins by inventory item once,
 * in the constructor, for lookups that throw or return null.
 */
namespace Kestrel.Tidewood.Design.Items;

public sealed class ItemCatalogue
{
    readonly Dictionary<InventoryItemData, IItem> items = [];

    internal ItemCatalogue(DesignData design)
    {
        IEnumerable<IItem>[] kinds =
            [design.Resources, design.Buildings, design.BuildingGrounds, design.NpcPresents, design.Skins];
        foreach (var item in kinds.SelectMany(kind => kind))
            items[item.Item] = item;
        // A second key, under which the same building is found; an equal key is replaced without
        // an error.
        foreach (var building in design.Buildings)
            items[building.StoredItem] = building;
    }

    public IItem this[InventoryItemData item] => Find(item) ?? throw new KeyNotFoundException($"There is no {item}.");
    public IItem? Find(InventoryItemData item) => items.GetValueOrDefault(item);
}
