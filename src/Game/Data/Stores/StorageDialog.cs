using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>
/// Shows the goods and sells them. Opened to make room for something, it closes as soon as that fits and answers true.
/// </summary>
sealed class StorageDialog : View<bool>
{
    static readonly Id<InventoryGroupType> Goods = InventoryGroupType.Goods;

    readonly Value<ItemId> chosen = new();
    DesignData design = null!;
    StorageLayout layout = null!;

    public IReadOnlyList<ItemAmount> WantsRoomFor { get; init; } = [];

    /// <summary>What the player looks at.</summary>
    public IValue<ItemId> Chosen => chosen;

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    public void Choose(ItemId item)
    {
        chosen.Current = item;
        layout.Amount.Max = Inventory.Amount(item);
        layout.Amount.SetSilently(Math.Max(1, Inventory.Excess(WantsRoomFor).Sum(excess => excess.Amount)));
        ShowChosen();
    }

    protected override void OnCreated()
    {
        design = Get<IBalancingDataService>().Current;
        layout = Add(new StorageLayout(design, [.. WantsRoomFor.Where(gain => gain.Item.Group == Goods)]));
        layout.Sell.ActionAsync = SellAsync;
        layout.Amount.Changed = _ => ShowChosen();
    }

    protected override void OnEnabled()
    {
        Watch(Inventory.Held(Goods), _ => ShowGoods());
        Watch(Inventory.Limit(Goods), _ => ShowGoods());
    }

    void ShowGoods()
    {
        if (WantsRoomFor.Count > 0 && Inventory.Excess(WantsRoomFor).Count == 0) Complete(true);
        ItemAmount[] held = [.. design.Resources.Where(resource => resource.InventoryGroup == Goods)
            .Select(resource => new ItemAmount(resource.Item, Inventory.Amount(resource.Item)))
            .Where(held => held.Amount > 0).OrderByDescending(held => held.Amount)];
        layout.Show(held, Inventory.Amount(Goods), Inventory.Limit(Goods).Current ?? 0);
        if (Inventory.Amount(chosen.Current) == 0) Choose(held.FirstOrDefault().Item);
        else ShowChosen();
    }

    void ShowChosen()
    {
        var held = Inventory.Amount(chosen.Current);
        layout.Amount.Max = held;
        var item = new ItemAmount(chosen.Current, layout.Amount.Value);
        layout.ShowChosen(held == 0 ? null : item, Prices.Selling(design, [item]));
    }

    Task SellAsync()
    {
        var sold = new ItemAmount(chosen.Current, layout.Amount.Value);
        return Get<IPlayerRequests>().AskAsync(new SellResourcesRequest { SellItem = { sold.ToParam() } }, layout.Sell);
    }
}
