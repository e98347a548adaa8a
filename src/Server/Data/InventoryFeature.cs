using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Start items and the inventory's commands. The dispatcher fills the item lists of all answers.</summary>
sealed class InventoryFeature(DesignData design, StorageLimits storage) : Feature
{
    public override HookOrder Order => HookOrder.Possessions;

    /// <summary>One step for each item, so that older players get start items that are added later.</summary>
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        from start in design.Start.Items.Summed()
        let name = $"item {start.Item.Group.Value} {start.Item.Id}"
        select new SetUpStep<Player>(name, player => player.Inventory.Adjust(start));

    [Command(CommandCode.InventoryInfo)]
    InventoryInfoResponse List(Player player, InventoryInfoRequest request) => new();

    [Command(CommandCode.AddItemsCheat)]
    AddItemsCheatResponse Add(Player player, AddItemsCheatRequest request)
    {
        var items = request.Item.Select(item => item.ToAmount()).ToList();
        var excess = request.IgnoreLimits ? [] : storage.Excess(player, items);
        player.Inventory.Adjust([.. items, .. excess.Select(item => -item)]);
        return new();
    }
}
