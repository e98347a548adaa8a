/*
 * Three shop pages that list packages: gems from the store, coins for gems, and bundles with the
 * season pass. Each hands its Refresh to FollowPackages, which runs it at once and again whenever
 * the offer packages change. Refresh asks a service for the active offers, lets a list creator
 * turn them into entries, and shows these or a note. The pages rebuild everything each time; only
 * the coin page remembers something, namely the level at which it last asked for new offers.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services.Offerwall;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;

namespace Kestrel.Tidewood.Game.Shop.Ui.Pages;

/// <summary>Packs of gems from the store, and the way to the offerwall where there is one.</summary>
sealed class HardCurrencyPackagesTabContent() : ATabContent<ASingleRewardOfferViewDataEntry>(
    ShopTabIdentifier.HardCurrency, new SingleRewardOfferPairScroller { HasOfferwallEntryPoint = true })
{
    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    protected override void OnEnabled() => FollowPackages(Refresh);

    void Refresh()
    {
        // Without offers the method ends at the note, so the offerwall entry appears only beside
        // packs of gems.
        if (!Offers.TryGetActiveOffersByCategory(OfferDisplayCategory.ShopDialog, Tab, out var offers))
        {
            ShowNote("gem", "shop.noGems");
            return;
        }
        var entries = new SingleRewardOfferViewDataListCreator(Stage.Tools, new())
            .GetSortedSingleRewardViewDataList(offers, PurchasePaymentOffer);
        // Added after the sorting, which makes it the last entry.
        if (Get<IOfferwallService>().IsOfferwallAvailable())
            entries.Add(new OfferwallEntryPointData { TrackingInfo = "Offerwall Entry point" });
        Show(entries);
    }

    Task PurchasePaymentOffer(PaymentOfferPackage package)
    {
        Offers.PurchaseOffer(package);
        // Says only that the purchase was handed over, not that it succeeded. What it changes
        // reaches the page through the package event.
        return Task.CompletedTask;
    }
}

/// <summary>Packs of coins for gems.</summary>
sealed class SoftCurrencyPackagesTabContent()
    : ATabContent<ASingleRewardOfferViewDataEntry>(ShopTabIdentifier.SoftCurrency, new SingleRewardOfferPairScroller())
{
    /// <summary>
    /// The level of the last request, 0 before the first. It lives as long as the page does.
    /// </summary>
    int askedAtLevel;

    protected override void OnEnabled() => FollowPackages(Refresh);

    void Refresh()
    {
        var exchanges = Get<IResourceExchangeOfferService>();
        var level = Get<IPlayerService>().PlayerLevel.Current;
        // The returned bool is ignored, so the code relies on a list that is empty, not null, when
        // nothing is active.
        exchanges.TryGetActiveOffersByCategory(ResourceExchangeCategory.ResourceExchange, out var offers);
        // Comparing null with a number gives false, and the negation keeps such packs. At level 12
        // a maximum of 11 drops out, while a maximum of 12 or none at all stays.
        var current = offers.Where(offer => !(offer.ResourceExchangeContainer.Requirements?.MaxPlayerLevel < level))
            .ToList();
        // Once for each level: the answer may list an outgrown pack again.
        if (current.Count < offers.Count && askedAtLevel != level)
        {
            // Set before the request, so that a refresh caused by the answer finds it and goes on
            // to show the packs that still fit. Otherwise an outgrown pack in the answer would
            // lead to request after request.
            askedAtLevel = level;
            ShowNote("hourglass", "shop.loading");
            exchanges.RequestResourceExchangeInfoInBackground();
        }
        else if (current.Count == 0) ShowNote("box", "shop.noDeals");
        else
            Show(new SingleRewardOfferViewDataListCreator(Stage.Tools, new()).GetSortedSingleRewardViewDataList(
                current, offer => Get<IPlayerRequests>().TryAsync(exchanges.PurchaseOfferAsync(offer))));
    }
}

/// <summary>Bundles from the store, and the season pass.</summary>
sealed class SpecialOfferTabContent()
    : ATabContent<ASpecialRewardOfferViewData>(ShopTabIdentifier.SpecialOffers, new SpecialRewardOfferScroller())
{
    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    protected override void OnEnabled()
    {
        if (Get<IQuestService>().SeasonalQuests.TryGetSeasonFestivalBalancingAsset(out var season))
            Listen<InventoryChangedEvent>(changed =>
            {
                // A change in the held passes can decide whether the season pass is still for
                // sale, so the offers are requested anew. The cards follow with the package event.
                if (changed.Changes.Any(change => change.Item == season.PassType))
                    Offers.RequestOfferInfoInBackground();
            });
        FollowPackages(Refresh);
    }

    void Refresh()
    {
        Offers.TryGetActiveOffersByCategory(OfferDisplayCategory.ShopDialog, Tab, out var offers);
        var cards = new SpecialRewardOfferViewDataListCreator(Stage.Tools)
            .GetSortedSpecialRewardViewDataList(offers, Offers.PurchaseOffer);
        // Counts the cards, not the offers: if the only offer is a season pass that can't be
        // bought now, the list is empty and the note is due.
        if (cards.Count > 0) Show(cards);
        else ShowNote("gift", "shop.noOffers");
    }
}
