/*
 * Keeps a player's personal offers in step with the clock, the purchases and the offers'
 * conditions. Evaluate ends the runs that are over, then starts those that may start, and returns
 * what is running. OfferState holds one entry for each offer, reused from run to run, so cooldown
 * and cycle count outlast a run. The purchase history is read once and handed through each step.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using static Kestrel.Tidewood.Design.Shop.OfferConditionKind;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>Starts and ends the offers that come up for one player. None starts while that player is away.</summary>
sealed class PersonalOffers(DesignData design, Clock clock, Calendar calendar, Receipts receipts, OfferFeature offers)
{
    /// <summary>Returns the runs that go on now.</summary>
    public List<OfferRun> Evaluate(Player player)
    {
        var state = player.Get<OfferState>();
        var history = receipts.Of(player);
        // The lowest priority number comes first, which decides between offers that exclude each
        // other.
        var personal = design.Offers.Where(offer => offer.Category == OfferCategory.Personal)
            .OrderBy(offer => offer.Priority).ToList();
        // Ending goes first, so that an offer which was shut out by a run, or waits for its
        // expiry, can start in this same evaluation.
        foreach (var offer in personal)
            if (state.FindPersonal(offer.Id) is { IsRunning: true } run && IsOver(player, offer, run, history))
                End(offer, run, history);
        // The filter must stay lazy: each offer is checked after the one before it has started. A
        // list made beforehand would let two offers start that exclude each other.
        foreach (var offer in personal.Where(offer => CanStart(player, offer, history)))
            Start(state, offer);
        return [.. personal.Select(offer => state.FindPersonal(offer.Id)).OfType<PersonalOffer>()
            .Where(run => run.IsRunning).Select(run => new OfferRun(run.Offer, run.Start, run.End))];
    }

    bool IsOver(Player player, OfferType offer, PersonalOffer run, PurchaseHistory history) =>
        clock.Now >= run.End || IsSoldOut(player, offer, run.Start, history)
        || (offer.EvaluateActivePersonalOfferState && !AreConditionsMet(player, offer, history));

    void End(OfferType offer, PersonalOffer run, PurchaseHistory history)
    {
        run.IsRunning = false;
        // A run that ended at 5000 but is looked at only at 9000 keeps its end, so a cooldown of
        // 3600 is over at 8600. One sold out early ends now.
        run.End = Math.Min(run.End, clock.Now);
        run.CooldownEnd = run.End + offer.Cooldown;
        // A single purchase of any variant in this run is enough for it not to count as expired.
        run.HasExpired = history.CountOf(offer.Id, runStart: run.Start) == 0;
    }

    bool CanStart(Player player, OfferType offer, PurchaseHistory history)
    {
        var state = player.Get<OfferState>();
        // Cycles counts starts, not purchases: with a maximum of 2, the third start is refused. A
        // maximum of 0 sets no limit.
        if (state.FindPersonal(offer.Id) is { } last && (last.IsRunning || clock.Now < last.CooldownEnd
                || (offer.MaxPurchaseCycles > 0 && last.Cycles >= offer.MaxPurchaseCycles)))
            return false;
        // The current time stands for the start that the new run would get.
        return offers.IsOpenTo(player, offer) && !IsSoldOut(player, offer, clock.Now, history)
            && !state.Personal.Exists(other => other.IsRunning && Exclude(offer, other.Offer))
            && AreConditionsMet(player, offer, history);
    }

    void Start(OfferState state, OfferType offer)
    {
        // The old entry is used again, or the cycle count would begin anew.
        if (state.FindPersonal(offer.Id) is not { } run) state.Personal.Add(run = new() { Offer = offer.Id });
        run.IsRunning = true;
        run.Start = clock.Now;
        run.End = clock.Now + offer.RunTime;
        run.Cycles++;
    }

    /// <summary>It is enough that one of the two names the other.</summary>
    bool Exclude(OfferType offer, Id<OfferType> other) => offer.MutualExclusionOffer.Contains(other)
        || design.Offers.Find(other)?.MutualExclusionOffer.Contains(offer.Id) == true;

    /// <summary>
    /// Also true without any variant for this player: such an offer doesn't start, and ends if it
    /// runs.
    /// </summary>
    bool IsSoldOut(Player player, OfferType offer, int runStart, PurchaseHistory history) =>
        offers.VariantsFor(player, offer, history)
            .All(variant => history.Left(offer, variant.SpecificationId, runStart) == 0);

    /// <summary>
    /// Before the first purchase the maximum time since the last one is not met, as a comparison
    /// with null is false, while the minimum counts from time 0. Item amounts include both bounds,
    /// and a missing bound is open.
    /// </summary>
    bool AreConditionsMet(Player player, OfferType offer, PurchaseHistory history) =>
        offer.AreConditionsMet(condition => condition.Kind switch
        {
            ActivationConditionOfferIdBought =>
                condition.ActivationConditionOfferIdBought.Sum(id => history.CountOf(id)) >= condition.ConditionCounter,
            ActivationConditionOfferIdExpired => condition.ConditionCounter <= player.Get<OfferState>().Personal
                .Count(run => run.HasExpired && condition.ActivationConditionOfferIdExpired.Contains(run.Offer)),
            MaxTimeSinceLastPurchase => clock.Now - history.LastTime <= condition.MaxTimeSinceLastPurchase,
            MinTimeSinceLastPurchase => clock.Now - (history.LastTime ?? 0) >= condition.MinTimeSinceLastPurchase,
            OfferConditionKind.EventId => condition.EventId is { } type && calendar.RunOf(type) is not null,
            MinLevelRequirement => player.Profile.Level >= condition.MinLevelRequirement,
            MaxLevelRequirement => player.Profile.Level <= condition.MaxLevelRequirement,
            _ => condition.InventoryItemOwned is { } owned && player.Inventory.GetAmount(owned.Item) is var held
                && held >= (owned.MinAmount ?? 0) && held <= (owned.MaxAmount ?? long.MaxValue),
        });
}
