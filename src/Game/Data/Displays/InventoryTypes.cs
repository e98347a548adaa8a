/*
 * Names the inventories a display can read from and finds the matching service on a stage.
 */
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Whose amounts a display or tooltip tells.</summary>
public enum InventoryTypes { PlayerInventory, GuildInventory }

static class InventoryTypeExtensions
{
    /// <summary>
    /// Any value but GuildInventory, the default included, gives the player's inventory.
    /// </summary>
    public static IInventoryService ServiceOn(this InventoryTypes type, Stage stage) =>
        type == InventoryTypes.GuildInventory
            ? stage.Tools.Get<IGuildInventoryService>()
            : stage.Tools.Get<IPlayerInventoryService>();
}
