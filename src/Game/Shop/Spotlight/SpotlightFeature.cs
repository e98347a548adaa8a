using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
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

        var specialOffers = game.All<ShopTab>().First(tab => tab.Identifier == ShopTabIdentifier.SpecialOffers);
        var promotion = game.Service(new PromoteOfferHandler(new(specialOffers.UnlockLevel)));
        if (game.Options.PromotesOffers)
            game.AfterLogin("PromoteOffer", () =>
            {
                Guard.InBackground(async () =>
                {
                    await game.Get<IPaymentOfferService>().RequestOfferInfoAsync();
                    await promotion.PromoteOfferAsync();
                });
                return Task.CompletedTask;
            });

        AddScene(game, "bundle", "thankYou");
        AddScene(game, "gems", "gemTide");
        AddScene(game, "heroes", "warmWelcome");
        AddScene(game, "pair", "picnic", "grandPicnic");
    }

    static void AddScene(GameSetup game, string scene, params string[] names) =>
        game.Scene($"spotlight/{scene}", async () =>
        {
            var ids = names.Select(name => game.Options.Design.Offers[name].Id.Value).ToList();
            var start = game.Get<ITimeService>().CurrentUtcTimestampInt - 1;
            foreach (var id in ids)
                await game.Get<INetworkService>().SendNetworkMessageAsync(
                    new CreateScheduledOfferCheatRequest { BalancingId = id, StartTime = start, Duration = 100_000 });
            var offers = game.Get<IPaymentOfferService>();
            await offers.RequestOfferInfoAsync();
            var active = offers.GetAllActiveOffers();
            return new SpotlightDialog([.. ids.Select(id => active.First(each => each.OfferId == id))]);
        });
}
