/*
 * Refreshes the offers in the background after a level-up or an unlocked extra market order. Only
 * the latter makes the server evaluate the personal offers first.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Offers;

/// <summary>Asks for the offers again when the player has got further, or when the server says so.</summary>
sealed class OfferUpdateListener : GameService
{
    public void RefreshInBackground(bool evaluatePersonalOffers) => Guard.InBackground(async () =>
    {
        // The answer is awaited so that the list is requested after the evaluation; asked for at
        // once, it could still lack the new personal offers.
        if (evaluatePersonalOffers)
            await Get<INetworkService>()
                .AskAcrossReconnectsAsync(new EvaluatePersonalOffersRequest { SendResponse = true });
        Get<IPaymentOfferService>().RequestOfferInfoInBackground();
    });

    protected override void Initialize()
    {
        Events.AddListener<PlayerLevelUpEvent>(_ => RefreshInBackground(evaluatePersonalOffers: false));
        Events.AddListener<ExtraMarketOrderUnlockedEvent>(_ => RefreshInBackground(evaluatePersonalOffers: true));
    }
}
