/*
 * Arranges the offers of the spotlight dialog in one of two ways: with the usual cards of the
 * shop, or with hero cards below a shared timer. Each handler creates its cards in the constructor
 * and keeps them paired with their offers, so the number and order of offers stay fixed. The
 * dialog takes Title for its frame, places the handler in its content and calls UpdateOffers at
 * each refresh.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>The part of the spotlight that shows the offers: one card for each.</summary>
abstract class ASpotlightOfferLayoutHandler : Column
{
    /// <summary>Stands on the dialog.</summary>
    public abstract Localizer Title { get; }

    /// <summary>
    /// Runs repeatedly on the same cards, so it has to set all that may have changed, such as
    /// whether an offer is sold out.
    /// </summary>
    public abstract void UpdateOffers(SpecialRewardOfferViewDataListCreator creator, Action<PaymentOfferPackage> buy);

    protected static Panel Tray(IEnumerable<UiNode> cards) => new()
    {
        Style = Plates.Tray, Padding = 18, Grow = 1, Children = [new Row { Spacing = 15, Children = [.. cards] }],
    };
}

/// <summary>The cards of the shop, each with its own name and time.</summary>
sealed class DefaultSpotlightOfferLayoutHandler : ASpotlightOfferLayoutHandler
{
    readonly List<(PaymentOfferPackage Offer, SpecialRewardOfferView View)> cards;

    public DefaultSpotlightOfferLayoutHandler(IReadOnlyList<PaymentOfferPackage> offers)
    {
        // The list matters: a bare Select would make new views at each pass, and UpdateOffers
        // would then fill other cards than those in the tray.
        cards = [.. offers.Select(offer => (offer, new SpecialRewardOfferView(pictureSize: 270) { Width = 510 }))];
        Children = [Tray(cards.Select(card => card.View))];
    }

    public override Localizer Title { get; } = new("spotlight.title");

    public override void UpdateOffers(SpecialRewardOfferViewDataListCreator creator, Action<PaymentOfferPackage> buy)
    {
        foreach (var (offer, view) in cards)
            view.SetData(creator.GetSpecialRewardOfferViewDataForPackage(offer, buy, isSeasonPassOffer: false));
    }
}

/// <summary>The first offer's name and time, above cards that put the best rewards in front.</summary>
sealed class HeroRewardSpotlightOfferLayoutHandler : ASpotlightOfferLayoutHandler
{
    readonly List<(PaymentOfferPackage Offer, HeroRewardOfferView View)> cards;
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };

    public HeroRewardSpotlightOfferLayoutHandler(IReadOnlyList<PaymentOfferPackage> offers)
    {
        // Needs at least one offer, as an empty list fails here. The name depends on the
        // specification as well as on the offer.
        Title = new(offers[0].OfferBalancingAsset.OfferNameKey(offers[0].SpecificationId));
        // Two cards are narrower so that they fit side by side: 540 twice plus the spacing of 15
        // makes 1095. One alone gets 630.
        cards = [.. offers.Select(offer => (offer, new HeroRewardOfferView { Width = offers.Count > 1 ? 540 : 630 }))];
        Spacing = 15;
        Children = [timer, Tray(cards.Select(card => card.View))];
    }

    public override Localizer Title { get; }

    public override void UpdateOffers(SpecialRewardOfferViewDataListCreator creator, Action<PaymentOfferPackage> buy)
    {
        // Belongs to the same offer as the title. The end is read again at each update, so a
        // changed one shows.
        timer.EndTimestamp = cards[0].Offer.EndTimestamp;
        foreach (var (offer, view) in cards)
            view.SetData(HeroRewardOfferViewData.GetHeroRewardOfferViewDataForPackage(Stage.Tools, offer, buy));
    }
}
