/*
 * Gathers the offer runs of all sources, itself included, and turns them into the list that a
 * client shows. List drops runs that are over, keeps one run for each offer, picks the variants
 * that suit the player and works out what is left from the purchase history. On the way it writes
 * running variants to OfferState, so listing changes the player's state. When an event begins that
 * an offer depends on, OnFact tells the client to ask again.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>
/// Lists what each <see cref="IOfferSource"/> offers a player. It is the source of the offers that are always there,
/// and of those that go with an event or with what the player lacks.
/// </summary>
sealed class OfferFeature(
    DesignData design, Clock clock, Calendar calendar, RequirementChecker requirements, Receipts receipts,
    Features features, ServerOptions options) : Feature, IOfferSource
{
    /// <summary>Makes the player's client ask for its offers again.</summary>
    public static void AnnounceChange(Player player) => player.Push(new EvaluatePersonalOffersResponse());

    /// <summary>
    /// RunOf gives null for an offer that isn't on sale from this source, and OfType drops those.
    /// </summary>
    public IEnumerable<OfferRun> OffersFor(Player player) =>
        design.Offers.Select(offer => RunOf(player, offer)).OfType<OfferRun>();

    /// <summary>Running and coming ones. It notes the running ones as offered.</summary>
    public List<OfferParam> List(Player player)
    {
        var history = receipts.Of(player);
        // An end of 0 means no end. Sorting by start before DistinctBy keeps the earliest run of
        // each offer, so one without times, which starts at 0, wins over a timed one.
        var runs = features.All.OfType<IOfferSource>().SelectMany(source => source.OffersFor(player))
            .Where(run => run.End == 0 || run.End > clock.Now)
            .OrderBy(run => run.Start).DistinctBy(run => run.Offer).ToList();
        var listed = new List<OfferParam>();
        foreach (var run in runs)
        {
            var offer = design.Offers[run.Offer];
            if (!IsOpenTo(player, offer)) continue;
            // A run that names its variant skips VariantsFor, and with it the variant's own
            // requirements and HideFromView. The offer's requirements were still checked above.
            var variants = run.Variant is { } only
                ? [only]
                : VariantsFor(player, offer, history).Select(each => each.SpecificationId);
            foreach (var variant in variants)
            {
                var left = history.Left(offer, variant, run.Start);
                // Skipped before it is noted, so a variant that is sold out and hidden doesn't
                // renew its entry in OfferState.
                if (left == 0 && !StaysWhenSoldOut(offer, run)) continue;
                // Coming runs are listed but not noted, as they aren't on sale yet.
                if (run.Contains(clock.Now)) NoteOffered(player, new(offer.Id, variant, run.Start));
                // The maximum is rebuilt from both numbers: 2 bought and 1 left give 3. An
                // unlimited offer reports 0.
                var bought = history.CountOf(offer.Id, variant, run.Start);
                listed.Add(new()
                {
                    OfferId = offer.Id.Value, OfferSpecificationId = variant, Priority = offer.Priority,
                    StartTime = run.Start, EndTime = run.End,
                    Purchases = bought, MaxPurchases = offer.IsLimited ? bought + left : 0,
                });
            }
        }
        return listed;
    }

    /// <summary>A server that takes no receipts has nothing to sell.</summary>
    public bool IsOpenTo(Player player, OfferType offer) => options.TakesTestReceipts
        && offer is { IsActive: true, CommunityPageExclusive: false } && requirements.Meets(player, offer.Requirements);

    /// <summary>A variant that was bought makes way for its upsell.</summary>
    public IEnumerable<OfferSpecification> VariantsFor(Player player, OfferType offer, PurchaseHistory history)
    {
        // If A names B as its upsell and B is hidden, a player sees A until it is bought. Then A
        // is replaced and B shows despite HideFromView, provided its requirements are met.
        var replaced = offer.Specifications.Where(each =>
            each.UpsellSpecificationId is not null && history.CountOf(offer.Id, each.SpecificationId) > 0).ToList();
        return offer.Specifications.Except(replaced).Where(each =>
            (!each.HideFromView || replaced.Exists(bought => bought.UpsellSpecificationId == each.SpecificationId))
            && requirements.Meets(player, each.SpecificationRequirements));
    }

    public override void OnFact(Player player, Fact fact)
    {
        // Only an event that some offer names, as its bond or in a condition, is worth a push to
        // the client.
        if (fact is EventBegan { Run.Event: var begun } && design.Offers.Any(offer =>
                offer.FeatureDependent?.EventId == begun || offer.Conditions.Any(each => each.EventId == begun)))
            AnnounceChange(player);
    }

    [Command(CommandCode.OfferInfo)]
    OfferInfoResponse ListOffers(Player player, OfferInfoRequest request)
    {
        var all = List(player);
        // A lookup gives an empty sequence for a category without offers, so the groups below need
        // no checks.
        var offers = all.ToLookup(offer => design.Offers[new Id<OfferType>(offer.OfferId)].Category);
        // Without a running personal offer this is null, which equals no offer id, so
        // JourneyOffers stays empty.
        var journey = player.Get<OfferState>().Journey?.Offer.Value;
        return new()
        {
            AllOffers = { all },
            HardCurrencyOffers = { offers[OfferCategory.HardCurrency] },
            ScheduledOffers = { offers[OfferCategory.Scheduled] },
            SpecialOffers = { offers[OfferCategory.Special] },
            PersonalOffers = { offers[OfferCategory.Personal] },
            JourneyOffers = { offers[OfferCategory.Personal].Where(offer => offer.OfferId == journey) },
            FeatureDependentOffers =
            {
                offers[OfferCategory.FeatureDependent].Concat(offers[OfferCategory.PiggyBank]),
            },
        };
    }

    /// <summary>
    /// Hard currency and special offers have no times. A feature-dependent one needs an event or an
    /// item limit, and takes its times from the event if it has one. The rest, chain offers among
    /// them, give null here and are left to other sources.
    /// </summary>
    OfferRun? RunOf(Player player, OfferType offer)
    {
        if (offer.Category is OfferCategory.HardCurrency or OfferCategory.Special) return new(offer.Id);
        if (offer is not { Category: OfferCategory.FeatureDependent, FeatureDependent: { IsChainOffer: false } bond })
            return null;
        // The limit itself still qualifies: with a most of 5, a player who holds 5 gets the offer
        // and one who holds 6 doesn't.
        if (bond.MaxInventoryItemAmount is var (item, most) && player.Inventory.GetAmount(item) > most) return null;
        if (bond.EventId is not { } bound) return bond.MaxInventoryItemAmount is null ? null : new(offer.Id);
        return calendar.RunOf(bound) is { } run && requirements.Meets(player, design.Events[bound].Requirements)
            ? new(offer.Id, run.Start, run.End)
            : null;
    }

    /// <summary>The shop shows it as sold out until its end. On the HUD its button would lead nowhere.</summary>
    static bool StaysWhenSoldOut(OfferType offer, OfferRun run) =>
        run.End != 0 && !offer.DisplayOptions.ShouldShowInCategory(OfferDisplayCategory.HudSpotlight);

    /// <summary>
    /// Replaces the earlier entry of the same offer and variant, so the list holds one for each
    /// pair, with the start of the run noted last.
    /// </summary>
    static void NoteOffered(Player player, OfferedVariant offered)
    {
        var state = player.Get<OfferState>();
        if (state.FindOffered(offered.Offer, offered.Variant) is { } known)
            state.Offered[state.Offered.IndexOf(known)] = offered;
        else state.Offered.Add(offered);
    }
}
