using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data;

/// <summary>What the player and the guild own, and what can be had for it.</summary>
sealed class DataFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var player = game.Service(new PlayerInventoryService());
        var guild = game.Service(new GuildInventoryService());
        game.Service(new PlayerFacts());
        game.Service(new RequirementService());
        game.Service(new RequirementDialogService());
        game.Service(new PlayerRequests());
        game.Received<IMessage>(player.Take);
        game.Received<IMessage>(guild.Take);
        game.GameState(GameStateStep.Items, state => player.Replace(state.Item));
        game.GameState(GameStateStep.Guild, state => guild.Replace(state.GuildItem));
        game.AtLogin("loading.inventory", () => LoadInventoryAsync(game.Get<INetworkService>()));
        AddHud(game);
        AddScenes(game);
    }

    /// <summary>After a refusal, the game state's items have to do.</summary>
    static async Task LoadInventoryAsync(INetworkService network)
    {
        try
        {
            await network.SendNetworkMessageAsync(new InventoryInfoRequest());
        }
        catch (NetworkException refusal)
        {
            Log.Exception<DataFeature>(refusal);
        }
    }

    static void AddHud(GameSetup game)
    {
        var (coins, gems) = (game.Options.Design.Constants.SoftCurrency, game.Options.Design.Constants.HardCurrency);
        game.Hud(HudPlace.TopRight, 30, () =>
            Counter(new(coins, 250), ShopTabIdentifier.SoftCurrency, ShopClickOption.AddSoftCurrencyButton));
        game.Hud(HudPlace.TopRight, 40, () =>
            Counter(new(gems, 20), ShopTabIdentifier.HardCurrency, ShopClickOption.AddHardCurrencyButton));
        game.Hud(HudPlace.BottomRight, 20, () => new StorageButton());

        InventoryDisplay Counter(ItemTransaction offer, ShopTabIdentifier tab, ShopClickOption from) => new(offer.Item)
        {
            AddAsync = () => game.Get<IPaymentDialogService>().IsShopOpen.Current
                && (offer.Item == coins || game.Get<IPaymentOfferService>().AreGemsForSale)
                ? game.Stage.Tools.OpenShopAsync(tab, from)
                : game.Get<IUiStackingService>().AskAsync(new CurrencyDialog(offer)),
        };
    }

    static void AddScenes(GameSetup game)
    {
        var design = game.Options.Design;
        game.Scene("missing/goods", () => Missing(Some("bread", 3), Some("wood", 12)));
        game.Scene("missing/coins", () => Missing(Some("coins", 187)));
        game.Scene("missing/workers", () => Missing(Some("population", 2)));
        game.Scene("missing/gems", () => Missing(Some("gems", 40)));
        game.Scene("currency/coins", () => new CurrencyDialog(Some("coins", 250)));
        game.Scene("currency/gems", () => new CurrencyDialog(Some("gems", 20)));
        game.Scene("storage", () => new StorageDialog());
        game.Scene("storage/full", () =>
            Full(Some("wheat", 2), InventoryItemStorageCapacityType.StorageDoesNotHaveSpace));
        game.Scene("storage/lost", () =>
            Full(Some("bread", 30), InventoryItemStorageCapacityType.ItemExceedsStorageSpace));

        MissingResourcesViewController Missing(params IReadOnlyList<ItemTransaction> items) => new(items);
        AutoSellDialog Full(ItemTransaction excess, InventoryItemStorageCapacityType type) => new(excess, type);
        ItemTransaction Some(string resource, long amount) => new(design.Resources[resource].Item, amount);
    }
}
