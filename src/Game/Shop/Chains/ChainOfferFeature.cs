/*
 * Registers the chain service, feeds it the chain offer from the game state, and adds three scenes
 * that open the dialog at positions 1, 3 and 7.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Chains;

/// <summary>Offers of which each opens the next. Their button on the HUD is one of the spotlight's.</summary>
sealed class ChainOfferFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var chains = game.Service(new ChainOfferService());
        game.GameState(GameStateStep.ChainOffer, state => chains.SetData(state.ChainOffer));

        AddScene("chain/begun", position: 1);
        AddScene("chain/halfway", position: 3);
        AddScene("chain/complete", position: 7);

        void AddScene(string name, int position) => game.Scene(name, async () =>
        {
            var chain = game.Options.Design.ChainOffers["treasureTrail"];
            var run = await game.RunEventAsync(chain.RelatedEventId!.Value);
            var answer = await game.Get<INetworkService>()
                .SendNetworkMessageAsync(new SetChainOfferCheatRequest { BracketId = 1, Position = position });
            // The service must know the place before the next call, which looks it up by event to
            // find the offers that are missing. The dialog reads the same place when it draws its
            // steps.
            chains.SetData(answer.ChainOffer);
            await chains.UpdateOffersIfNeededAsync(new(run, chain));
            return new ChainOfferDialog(new(run, chain));
        });
    }
}
