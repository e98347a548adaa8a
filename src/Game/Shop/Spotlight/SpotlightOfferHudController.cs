/*
 * Shares a small list of buttons out among running chain offers and payment offers, and shrinks
 * them away once nothing is on offer. CreateButton fills the list, and Start then begins to listen
 * to the condition and to the payment offer service. Both paths end in UpdateDisplayedOffers,
 * which deals the whole list out afresh, so no assignment is carried over from the update before.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>Hands the HUD's offer buttons out: to chains first, then to offers in their order.</summary>
sealed class SpotlightOfferHudController : GameService
{
    public const int ButtonCount = 3;

    /// <summary>Seconds that the last buttons take to shrink away.</summary>
    const float LeaveSeconds = .25f;

    readonly List<SpotlightOfferHudButton> buttons = [];

    public SpotlightOfferHudButton CreateButton()
    {
        buttons.Add(new());
        return buttons[^1];
    }

    /// <summary>Once the buttons are in the HUD.</summary>
    public void Start()
    {
        Get<OfferConditions>().SpotlightHudActiveCondition().Watch(hasAnything =>
        {
            // Only when the last offer goes while a button still shows one does the update wait
            // for the shrinking. In the other cases there is nothing to animate away, so it runs
            // at once.
            if (hasAnything || !buttons.Exists(button => button.Active)) UpdateDisplayedOffers();
            else Guard.InBackground(UpdateDisplayedOffersDelayedAsync);
        });
        Events.AddListener<PaymentOfferServiceInitializedEvent>(_ => UpdateDisplayedOffers());
    }

    async Task UpdateDisplayedOffersDelayedAsync()
    {
        // The tweens aren't awaited one by one, so the buttons shrink together. The delay of the
        // same length then keeps their content in place until they are gone.
        foreach (var button in buttons) _ = Tween.Scale(button, 0, LeaveSeconds, Ease.InQuad);
        await Loop.Delay(LeaveSeconds);
        UpdateDisplayedOffers();
    }

    void UpdateDisplayedOffers()
    {
        // Undoes an earlier shrinking, which would otherwise leave newly filled buttons at scale
        // 0.
        foreach (var button in buttons.Where(button => button.Scale.X < 1)) Tween.Scale(button, 1, LeaveSeconds);
        var free = new Queue<SpotlightOfferHudButton>(buttons);
        var chains = Get<IChainOfferService>();
        if (chains.IsAnyChainOfferActiveForPlayer()
            && Get<IEventService>().TryGetActiveEventsByEventType(EventKind.ChainOfferEvent, out var runs))
            foreach (var run in runs)
                if (chains.TryGetChainOfferBalancingForEvent(run, out var chain) && free.TryDequeue(out var button))
                    button.Setup(run, chain);
        // Take gets the count before the first Dequeue, so the shrinking queue doesn't cut the
        // offers short. With three buttons, one chain and four offers, the chain gets the first
        // button, two offers get the others, and none is left to clear.
        foreach (var offer in OffersToShow().Take(free.Count)) free.Dequeue().Setup(offer);
        foreach (var button in free) button.Clear();
    }

    /// <summary>A pair counts once, as its cheaper offer.</summary>
    IEnumerable<PaymentOfferPackage> OffersToShow()
    {
        var service = Get<IPaymentOfferService>();
        service.TryGetActiveOffersByCategory(OfferDisplayCategory.HudSpotlight, null, out var active);
        var offers = active.ByPriority().ToList();
        var paired = new HashSet<int>();
        foreach (var offer in offers)
            if (!service.TryGetPartnerOffer(offers, offer, out var first, out var second)) yield return offer;
            else if (!paired.Contains(offer.OfferId))
            {
                // Both ids are noted, so the partner is skipped when its turn comes, and the pair
                // stands where its earlier member was in the priority order.
                paired.UnionWith([first.OfferId, second.OfferId]);
                yield return first;
            }
    }
}
