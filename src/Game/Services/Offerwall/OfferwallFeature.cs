/*
 * Registers the offerwall service on top of the local network of offers, and has it started after
 * the first login.
 */
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Offerwall;

sealed class OfferwallFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var offerwall = game.Service(new OfferwallService(game.Service(new LocalOfferwall()), sdkKey: ""));
        game.AfterFirstLogin("Offerwall", offerwall.Start);
    }
}
