using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>
/// Shows the goods and sells them. Opened to make room for something, it closes as soon as that fits and answers true.
/// </summary>
sealed class StorageDialog : View<bool>
{
    static readonly Id<InventoryGroupType> Goods = InventoryGroupType.Goods;

    DesignData design = null!;
    StorageLayout layout = null!;
    ItemAmount? chosen;

    public IReadOnlyList<ItemAmount> WantsRoomFor { get; init; } = [];

    IPlayerInventoryService Inventory => Get<IPlayerInventoryService>();

    protected override void OnCreated()
    {
        design = Get<IBalancingDataService>().Current;
        layout = Add(new StorageLayout(design, WantsRoomFor));
        layout.Sell.ActionAsync = SellAsync;
        layout.Less.ActionAsync = () => ChooseAsync(-1);
        layout.More.ActionAsync = () => ChooseAsync(+1);
    }

    protected override void OnEnabled()
    {
        Watch(Inventory.Held(Goods), _ => ShowGoods());
        Watch(Inventory.Limit(Goods), _ => ShowGoods());
    }

    void ShowGoods()
    {
        if (WantsRoomFor.Count > 0 && Inventory.Excess(WantsRoomFor).Count == 0) Complete(true);
        var held = design.Resources.Where(resource => resource.InventoryGroup == Goods)
            .Select(resource => new ItemAmount(resource.Item, Inventory.Amount(resource.Item)))
            .Where(held => held.Amount > 0).OrderByDescending(held => held.Amount);
        layout.Show(held, Inventory.Amount(Goods), Inventory.Limit(Goods).Current ?? 0, Choose);
        Choose(chosen ?? held.FirstOrDefault() with { Amount = 1 });
    }

    /// <summary>At least one piece, at most all of them.</summary>
    void Choose(ItemAmount wanted)
    {
        var most = Inventory.Amount(wanted.Item);
        chosen = most == 0 ? null : wanted with { Amount = Math.Clamp(wanted.Amount, 1, most) };
        layout.ShowChosen(chosen, chosen is { } item ? Prices.Selling(design, [item]) : null);
    }

    Task ChooseAsync(int more)
    {
        if (chosen is { } item) Choose(item with { Amount = item.Amount + more });
        return Task.CompletedTask;
    }

    async Task SellAsync()
    {
        if (chosen is not { } item) return;
        try
        {
            var answer = await Get<INetworkService>().Send(new SellResourcesRequest { SellItem = { item.ToParam() } });
            Get<IRewardPelletService>().Fly(layout.Sell.WindowBounds.Center,
                Inventory.ChangesBy(answer).Select(change => change.Gain), Inventory.HoldBack);
        }
        catch (NetworkException refusal)
        {
            Log.Warning<StorageDialog>(refusal.Message);
            Get<IFloatingTextService>().ShowText(layout.Sell, LocalizerParams.CreateText("storage.refused"));
        }
    }
}
