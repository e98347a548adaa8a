/*
 * Connects the spotlight to the game: the HUD buttons and their controller, the promotion after
 * login, and scenes that show the dialog with offers created for them. The promotion step is added
 * only if the options ask for it, the rest in any case. Much of the work sits in callbacks that
 * run later, when the services they fetch are needed.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>Offers outside the shop: their buttons on the HUD, their dialog, and the one shown at the start.</summary>
sealed class SpotlightFeature : IFeature
{
    const int HudOrder = 30;

    public void AddTo(GameSetup game)
    {
        var hud = game.Service(new SpotlightOfferHudController());
        for (var i = 0; i < SpotlightOfferHudController.ButtonCount; i++)
            game.Hud(HudPlace.RightRail, HudOrder + i, hud.CreateButton);
        game.WhenComplete(hud.Start);

        // First throws if no such tab has been added yet, so the shop's tabs have to be registered
        // before this feature. Identifiers are records and are compared by name.
        var specialOffers = game.All<ShopTab>().First(tab => tab.Identifier == ShopTabIdentifier.SpecialOffers);
        // The unlock level is read once, here, and stays fixed in the handler's config, unlike the
        // tab's own, which is asked for each time.
        var promotion = game.Service(new PromoteOfferHandler(new(specialOffers.UnlockLevel())));
        var step = new PromoteOfferInitializer(async () =>
        {
            // The other steps of the login don't wait for the offers.
            var offers = game.Get<IPaymentOfferService>();
            // The handler counts the offers received from the server, so promoting before they are
            // there would show nothing.
            if (!offers.IsInitialized) await offers.RequestOfferInfoAsync();
            // After a lost connection the player may be fishing or building.
            await game.Get<IPlayerActivity>().UntilFreeAsync();
            await promotion.PromoteOfferAsync();
        }) { ContinueWithoutWaiting = true };
        if (game.Options.PromotesOffers) game.AfterLogin("PromoteOffer", step.InitializeAsync);

        AddScene(game, "bundle", "thankYou");
        AddScene(game, "gems", "gemTide");
        AddScene(game, "heroes", "warmWelcome");
        AddScene(game, "pair", "picnic", "grandPicnic");
    }

    static void AddScene(GameSetup game, string scene, params string[] names) =>
        game.Scene($"spotlight/{scene}", async () =>
        {
            var ids = names.Select(name => game.Options.Design.Offers[name].Id.Value).ToList();
            // One second in the past, so that the offers have already begun when they are
            // requested below.
            var start = game.Get<ITimeService>().CurrentUtcTimestampInt - 1;
            foreach (var id in ids)
                await game.Get<INetworkService>().SendNetworkMessageAsync(
                    new CreateScheduledOfferCheatRequest { BalancingId = id, StartTime = start, Duration = 100_000 });
            var offers = game.Get<IPaymentOfferService>();
            await offers.RequestOfferInfoAsync();
            var active = offers.GetAllActiveOffers();
            // Puts the offers in the order of the names, whatever order the service has: the first
            // decides on the look and the character. An offer that isn't active makes First throw.
            var shown = ids.ConvertAll(id => active.First(each => each.OfferId == id));
            var dialog = SpotlightDialog.For(game.Get<IUiStackingService>(), shown[0]);
            // Set by hand because the scene returns the dialog itself and doesn't go through the
            // Show methods.
            dialog.Offers = [.. shown];
            return dialog;
        });
}
