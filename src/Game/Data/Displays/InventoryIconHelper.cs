using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Data.Displays;

public static class InventoryIconHelper
{
    /// <summary>For items named by the server, which the design data may not know. The icon is empty then.</summary>
    public static bool TryGetAssetReferenceForInventoryItem(DesignData design, InventoryItemData item, out string icon)
    {
        var known = design.Items.Find(item);
        icon = known is null ? "" : design.IconOf(known);
        if (known is null)
            Log.Warning<ItemIcon>(
                $"Could not find icon asset reference for id {item.Id} (inventoryGroup {item.Group.Value})");
        return known is not null;
    }
}
