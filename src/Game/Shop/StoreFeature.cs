/*
 * Registers the services, login steps, server pushes, dialogs and test scenes that selling for
 * money needs. Purchases run through GamePaymentService, which gets its store connection from
 * Connect, while PaymentOfferService and OfferUpdateListener keep the offers current. Products and
 * IdOf give the test store and the local price list the same products and ids. Much is handed over
 * as lambdas that look services up only when they run, so they may name services that are
 * registered further down.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Shop.Billing.Stores;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Offers;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Shop.Pictures;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>What is sold for money, from the offer through the store to the server.</summary>
sealed class StoreFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new ShopTrackingService());
        game.Service(new OfferConditions(game.Stage.Tools, game.Stage.Events));
        // The lookup by id goes through GamePaymentService, which is registered only after this
        // store, so it has to stay inside the lambda. An id that matches no product gives the
        // default value. Prices are held in cents, so 499 is shown as 4.99.
        game.Service(new TestStore(
            game.Stage.Loop, game.Options.Settings, game.Options.Clock,
            productId => Products(game).FirstOrDefault(product => IdOf(game, product) == productId),
            cents => game.Get<ILocalizationService>()
                .Text("testStore.price", LocalizerParams.CreateNumber(cents / 100.0, precision: 2)),
            product => game.Get<IUiStackingService>().AskAsync(new TestPurchaseDialog(
                product, game.Get<OfferCheckout>().PurchasedNameKey))));
        // Connect is passed as a function and not called here, because it reads the plugin status
        // and the balancing data.
        var payments = game.Service(new GamePaymentService(() => Connect(game)));
        var offers = game.Service(new PaymentOfferService(game.Service(new OfferCheckout())));
        // The player's id is handed to the payment service before pending payments are requested,
        // so that the request is made for the player who has just logged in.
        game.AfterLogin("Payment", () =>
        {
            payments.UpdatePaymentService(game.Get<IPlayerService>().PlayerId.Current);
            payments.RequestPendingPayments();
            offers.RequestOfferInfoInBackground();
            return Task.CompletedTask;
        });
        var updates = game.Service(new OfferUpdateListener());
        game.Push<EvaluatePersonalOffersResponse>(_ => updates.RefreshInBackground(evaluatePersonalOffers: true));
        // The new shift level is stored before the refresh starts, so the refresh runs with the
        // level that came with the push.
        game.Push<CommunityPageOfferBoughtNotification>(push =>
        {
            game.Get<IPlayerService>().SetPlayerShiftLevel(push.PlayerShiftLevel);
            updates.RefreshInBackground(push.EvaluatePersonalOffers);
        });

        game.Service(new PayoutDialogs(game.All<CustomPayoutDialog>()));
        game.PayoutDialog("growthFund", () => new GrowthFundPayoutDialog());
        game.QuestGuidance(new("offers", async _ =>
        {
            await game.Stage.Tools.OpenShopAsync(ShopTabIdentifier.SpecialOffers, ShopClickOption.QuestShowMe);
            return true;
        }));
        OfferPictures.AddTo(game.Get<Portraits>());
        StoreScenes.AddTo(game);
    }

    /// <summary>
    /// Without the go-ahead of the plugin status the factory is given NoStore in place of the
    /// platform's store. The package list is a function too, so products and ids are read when it
    /// is called. Each price is turned from cents into whole units, 499 into 4.99.
    /// </summary>
    static IPaymentService Connect(GameSetup game) => PaymentServiceFactory.Create(
        game.Get<IPluginInitializationStatusService>().ShouldGamePaymentServiceInitialize
            ? StoreUtils.Current
            : Store.NoStore,
        game.Get<TestStore>(), game.Stage.Loop, game.Options.Clock,
        () => new([.. Products(game).Select(each => new LocalPaymentPackage(IdOf(game, each), each.Cents / 100f))]));

    static IEnumerable<StoreProductType> Products(GameSetup game) =>
        game.Get<IBalancingDataService>().Current.StoreProducts;

    /// <summary>
    /// The one place where a product's name becomes a package id. The test store compares ids made
    /// here with the id it is asked for, so both sides must keep using it.
    /// </summary>
    static string IdOf(GameSetup game, StoreProductType product) =>
        game.Get<GamePaymentService>().CreatePackageId(product.Name);
}
