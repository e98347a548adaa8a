/*
 * Sets up the shop: its services, the steps after login that fill them, the tabs, the HUD button,
 * the quest guidance and the scenes. The services are kept in locals because the handlers
 * registered below capture them. Daily deals come with the game state, whereas hot deals and
 * exchanges are loaded by steps of their own after login.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop.Deals;
using Kestrel.Tidewood.Game.Shop.Exchanges;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Pim's shop, with its deals and exchanges. What costs money comes from <see cref="StoreFeature"/>.</summary>
sealed class ShopFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var daily = game.Service(new DailyDealService());
        var hot = game.Service(new HotDealService());
        var exchanges = game.Service(new ResourceExchangeOfferService());
        // Has to exist before the login step, the HUD condition and the scenes below, which all
        // use this one instance.
        var shop = game.Service(new PaymentDialogService(game.All<ShopTab>(), game.All<ShopTabElsewhere>()));
        game.Service(new PurchasePayouts());
        game.GameState(GameStateStep.DailyDeals, state => daily.SetUpdatedInformation(state.DealContainerGroup));
        // Not before the first login, whose game state has the deals of the events that it announces.
        game.AfterLogin("DailyDealsServiceListener", () =>
        {
            daily.StartListeningToEventChanges();
            return Task.CompletedTask;
        });
        game.AfterLogin("HotDealInfo", hot.LoadAsync);
        game.AfterLogin("RequestResourceExchangeInfo", exchanges.LoadAsync);
        game.AfterLogin("ShowInboxPayout", () =>
        {
            // Its dialogs wait for the player; the steps after it shall not.
            Guard.InBackground(shop.CheckForOfferPurchaseMessageAsync);
            return Task.CompletedTask;
        });

        var tabs = new ShopTabs(game);
        tabs.Add();
        ShopIcons.AddTo(game.Get<Portraits>());
        // The same tabs object supplies the two unseen conditions, so the button's hints follow
        // the deals that the tabs show.
        game.Hud(HudPlace.BottomRight, 10,
            () => new ShopHudButton(tabs.DailyDealsUnseen(DailyDealGroup.StandardDailyDeal), tabs.HotDealsUnseen()),
            () => shop.IsShopOpen);
        // Answers true only after the shop has been opened, and disregards the argument it is
        // given.
        game.QuestGuidance(new("shop", async _ =>
        {
            await game.Stage.Tools.OpenShopAsync(ShopTabIdentifier.DailyDeals, ShopClickOption.QuestShowMe);
            return true;
        }));
        // Kept after tabs.Add, because the loop inside goes through the tabs right away and a tab
        // registered later would get no scene.
        AddScenes(game, shop);
    }

    static void AddScenes(GameSetup game, PaymentDialogService shop)
    {
        var constants = game.Options.Design.Constants;
        foreach (var tab in game.All<ShopTab>())
            game.Scene($"shop/{tab.Identifier.TabName}", () => shop.CreateShopDialog(tab.Identifier));
        game.Scene("shop/confirmation", () => Confirmation(new(constants.HardCurrency, 100)));
        // A null cost shows the confirmation for something free; the reward is the same as in the
        // scene above.
        game.Scene("shop/free", () => Confirmation(cost: null));
        game.Scene("shop/cancelled", PaymentDialogService.CreatePaymentCanceledDialog);
        game.Scene("links/present deals", () =>
        {
            var button = new OpenDealsFromPresents { Icon = "gift" };
            button.Setup(new(1));
            return button;
        });

        SingleCostRewardConfirmationDialog Confirmation(ItemTransaction? cost)
        {
            var dialog = new SingleCostRewardConfirmationDialog();
            // The call fills the dialog, and its task is dropped because a scene has no use for
            // the player's answer. Awaiting it would hold the dialog back until somebody answered
            // a dialog that isn't on screen yet.
            _ = dialog.GetConfirmationResultAsync(
                cost, new ItemTransaction(constants.SoftCurrency, 6500), "coin-sack",
                LocalizerParams.CreateText("resourceExchangeContainers.sackOfCoins"));
            return dialog;
        }
    }
}
