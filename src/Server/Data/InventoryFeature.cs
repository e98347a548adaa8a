using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Start items and the inventory's commands. The dispatcher fills the item lists of all answers.</summary>
sealed class InventoryFeature(DesignData design, StorageLimits storage) : Feature
{
    /// <summary>Leaves room for sums and prices, so that nothing overflows afterwards.</summary>
    const long MaxAmount = 1_000_000_000_000;

    public override HookOrder Order => HookOrder.Possessions;

    /// <summary>One step for each item, so that older players get start items that are added later.</summary>
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        from start in design.Start.Items.Summed()
        let name = $"item {start.Item.Group.Value} {start.Item.Id}"
        select new SetUpStep<Player>(name, player => player.Inventory.Adjust(start));

    /// <summary>Refuses what a developer command can't add: unknown items, and amounts out of range.</summary>
    public static List<ItemTransaction> CheckAdditions(
        DesignData design, Inventory inventory, IEnumerable<ItemParam> additions)
    {
        var items = additions.Select(item => item.ToItemTransaction()).ToList();
        if (items.Exists(item => design.Items.Find(item.Item) is null))
            throw new Refused(StatusCode.InvalidItemId);
        if (items.Exists(item => item.Amount is < -MaxAmount or > MaxAmount)
            || items.Summed().Any(item => Math.Abs(inventory.GetAmount(item.Item) + item.Amount) > MaxAmount))
            throw new Refused(StatusCode.InvalidInventoryItemAmount);
        if (items.Select(item => -item).MissingToPay(design, inventory).Count > 0)
            throw new Refused(StatusCode.NotEnoughResources);
        return items;
    }

    [Command(CommandCode.InventoryInfo)]
    InventoryInfoResponse List(Player player, InventoryInfoRequest request) => new();

    [Command(CommandCode.AddItemsCheat)]
    AddItemsCheatResponse Add(Player player, AddItemsCheatRequest request)
    {
        var items = CheckAdditions(design, player.Inventory, request.Item);
        var excess = request.IgnoreLimits ? [] : storage.Excess(player, items);
        player.Inventory.Adjust([.. items, .. excess.Select(item => -item)]);
        return new();
    }
}
