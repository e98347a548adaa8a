using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Shows players what they have.</summary>
sealed class InventoryFeature(DesignData design, Storehouse storehouse) : Feature
{
    public override void Welcome(Player player) => player.Inventory.Add(design.Start.Items);

    public override void Describe(Player player, PlayerGameStateResponse state) => state.Item.Add(Items(player));

    [Command(CommandCode.InventoryInfo)]
    InventoryInfoResponse List(Player player, InventoryInfoRequest request) => new() { Item = { Items(player) } };

    [Command(CommandCode.AddItemsCheat)]
    AddItemsCheatResponse Add(Player player, AddItemsCheatRequest request)
    {
        var items = request.Item.Select(item => item.ToAmount()).ToList();
        var excess = request.IgnoreLimits ? [] : storehouse.Excess(player, items);
        player.Inventory.Add([.. items, .. excess.Select(item => -item)]);
        return new();
    }

    static IEnumerable<ItemParam> Items(Player player) => player.Inventory.All.Select(item => item.ToParam());
}
