/*
 * Lists the player's items for the game state and for a command, both through one helper, and adds
 * items at the start or on request.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Shows players what they have.</summary>
sealed class InventoryFeature(DesignData design) : Feature
{
    public override void Welcome(Player player) => player.Inventory.Add(design.Start.Items);

    public override void Describe(Player player, PlayerGameStateResponse state) => state.Item.Add(Items(player));

    [Command(CommandCode.InventoryInfo)]
    InventoryInfoResponse List(Player player, InventoryInfoRequest request) => new() { Item = { Items(player) } };

    [Command(CommandCode.AddItemsCheat)]
    AddItemsCheatResponse Add(Player player, AddItemsCheatRequest request)
    {
        player.Inventory.Add(request.Item.Select(item => item.ToAmount()));
        return new();
    }

    /// <summary>
    /// Inventory.All skips amounts of zero and sorts by group, then id, so a used-up item is
    /// missing from the list.
    /// </summary>
    static IEnumerable<ItemParam> Items(Player player) => player.Inventory.All.Select(item => item.ToParam());
}
