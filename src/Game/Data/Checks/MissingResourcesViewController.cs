using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Shows what the player lacks, and the way to get it. Answers whether they pay for it in gems.</summary>
public sealed class MissingResourcesViewController(IReadOnlyList<ItemTransaction> missing) : View<bool>
{
    /// <summary>Players of this test group are sent to the shop for coins.</summary>
    const string CoinTestGroup = "coin_scarcity_test";

    /// <summary>False: the player only agrees to the price, and the command that asked pays it.</summary>
    public bool ShouldBuyMissingResources { get; init; }

    /// <summary>Gems among the costs themselves, which the purchase must leave.</summary>
    public long ReservedHardCurrency { get; init; }

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnCreated()
    {
        foreach (var (item, _) in missing.Where(lacking => Design.Items.Find(lacking.Item) is not ResourceType))
            Log.Error<MissingResourcesViewController>($"Could not find a resource with id {item.Id}!");

        var shop = Get<IPaymentDialogService>().IsShopOpen.Current ? ShopTab() : null;
        var price = Prices.Shortfall(Design, missing);
        var isForSale = price is not null && shop is null && !AreAll(Design.Constants.GuildFunds);
        var layout = Add(new MissingResourcesLayout(Design, missing, HintKey(isForSale, shop is not null)));
        layout.Gems.Active = price is not null || AreAll(Design.Constants.HardCurrency);
        layout.Buy.Active = isForSale;
        layout.Shop.Active = shop is not null;
        if (shop == ShopTabIdentifier.GuildFunds)
        {
            layout.Shop.Icon = "bank";
            layout.Shop.Label = new Localizer("missing.toBank");
        }
        layout.Leave.Active = !isForSale && shop is null;

        var cost = new ItemTransaction(Design.Constants.HardCurrency, price ?? 0);
        layout.Buy.Cost = cost;
        layout.Buy.ActionAsync = () => PurchaseWithHardCurrencyAsync(cost, layout.Buy);
        layout.Shop.ActionAsync = () => GoToShopAsync(shop);
        layout.Leave.Action = CompleteWithDefault;
    }

    bool AreAll(InventoryItemData? item) => missing.All(lacking => lacking.Item == item);

    ShopTabIdentifier? ShopTab()
    {
        if (AreAll(Design.Constants.HardCurrency))
            return Get<IPaymentOfferService>().AreGemsForSale ? ShopTabIdentifier.HardCurrency : null;
        if (AreAll(Design.Constants.GuildFunds)) return ShopTabIdentifier.GuildFunds;
        var group = Get<IBalancingDataService>().AbTestGroup;
        var isTested = CoinTestGroup.Equals(group, StringComparison.OrdinalIgnoreCase);
        return isTested && AreAll(Design.Constants.SoftCurrency) ? ShopTabIdentifier.SoftCurrency : null;
    }

    string HintKey(bool isForSale, bool isInShop) =>
        AreAll(Design.Constants.GuildFunds) ? "missing.guildFunds"
        : isInShop ? "missing.shop"
        : isForSale ? AreAll(Design.Constants.SoftCurrency) ? "missing.coins" : "missing.buy"
        : missing.Any(item => Design.BuildingGrounds.Any(ground => ground.Workers == item.Item)) ? "missing.workers"
        : missing.Any(item => item.Item == Design.Constants.HardCurrency) ? "missing.gems"
        : missing.All(item => item.Item.Group == InventoryGroupType.Goods) ? "missing.make"
        : "missing.other";

    Task GoToShopAsync(ShopTabIdentifier? tab)
    {
        var tools = Stage.Tools;
        var from = tab == ShopTabIdentifier.HardCurrency ? ShopClickOption.MissingHardCurrency
            : tab == ShopTabIdentifier.SoftCurrency ? ShopClickOption.MissingCoins
            : ShopClickOption.GuildFunds;
        CompleteWithDefault();
        return tools.OpenShopAsync(tab, from);
    }

    /// <summary>If gems are lacking too, a second dialog says so.</summary>
    async Task PurchaseWithHardCurrencyAsync(ItemTransaction price, UiNode button)
    {
        try
        {
            var gems = Get<IRequirementService>().PlayerInventory
                .InventoryItemsAvailableRequirementCheck(price, price with { Amount = ReservedHardCurrency });
            Complete(await gems.IsMetAsync() && (!ShouldBuyMissingResources || await BuyAsync(price, button)));
        }
        finally
        {
            CompleteWithDefault();
        }
    }

    /// <summary>Nothing flies: what is bought is about to be spent.</summary>
    async Task<bool> BuyAsync(ItemTransaction price, UiNode button)
    {
        var request = new BuyResourcesRequest
        {
            RequestedBuyItem = { missing.ToRepeatedItemParams() }, ExpectedCostItem = price.ToItemParam(),
        };
        var from = button.WindowBounds.Center;
        return await Get<IPlayerRequests>().AskAsync(request, from, dropsPellets: false, isShared: true) is not null;
    }
}
